/*
 * Drives the report list, its filters and the open report through a headless client, and compares
 * what is shown with what the simulated world behind it holds. A test changes or reads the world
 * inside World.With, acts through windows, taps or keys, then lets the client run so that answers
 * and redraws come in before it asserts. Most of the tests begin with OpenList, which hands back
 * the first tab of the report window with its paginated data. World.Faults and World.AnswerAfter
 * spoil or delay answers, and they must be set before the request they are meant for.
 */
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.AllianceInfo;
using DODezade.UIComponents.Windows.Messages;
using DODezade.UIComponents.Windows.Reports;
using Velmora.Game.Model;
using Velmora.LocalWorld.Simulation.Reports;
using Velmora.Rules;
using Velmora.Screens.Kit;
using Velmora.Screens.Social.Reports;

namespace Velmora.Tests.Client.Social;

public sealed partial class ReportsTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so each one starts with its
    /// own client and world, and Dispose ends it. Nothing may rely on reports left by another test.
    /// </summary>
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData(DetailWindows.ReportFilterPopup)]
    [InlineData(DetailWindows.AllianceReportFilterPopup)]
    public void Each_kind_in_the_filter_has_the_seal_of_its_reports(DetailWindows filter)
    {
        client.Open(filter);
        client.Program.TapText("Scouting");
        client.Run(seconds: 1);
        // The first seal in sight does not belong to the kinds of this group, hence Skip(1). The
        // order counts too: the second seal must look like icon 15, the third like 16, and so on
        // up to 19.
        Assert.Equal(
            new[] { 15, 16, 17, 18, 19 }.Select(ReportLook.Of),
            client.Shown<Seal>().Skip(1).Select(static seal => new ReportLook(seal.Symbol, seal.Kind, seal.Result)));
    }

    [Fact]
    public void A_list_that_its_filter_has_emptied_leads_back_to_all()
    {
        var page = OpenList();
        var all = page.paginatedData!.totalCount;
        var filter = client.Windows.GetWindow<ReportFilterPopup>(DetailWindows.ReportFilterPopup)!;
        // The sub option is looked up by its icon value and not by its place. It must be a kind of
        // which the list holds no report, or the text for an empty list would not appear.
        filter.ToggleSubOption(filter.options[3], filter.options[3].subOptions!.Find(static option => option.value == (int)ReportIcon.ANIMALS_IN_CAGE)!);
        filter.ApplyFilters();
        client.Run(seconds: 1);
        // Find throws InvalidOperationException when the text is not in sight, so a bare call to
        // it is an assertion in itself.
        client.Program.Find("No reports of these kinds");
        client.Program.TapText("Show all reports");
        client.Run(seconds: 1);
        Assert.Equal((0, all), (page.activeFiltersCount, page.paginatedData!.totalCount));

        var news = client.Open(DetailWindows.AllianceInfo).SetWindowTab<AllianceReportsController>()!;
        // With no reports left the list stays empty whether it is filtered or not. The button at
        // the end can then only have gone because the filter was lifted, not because rows came
        // back.
        client.World.With(static world => world.State.Reports.Clear());
        news.OpenFilters();
        var others = (AllianceReportFilterPopup)client.Windows.InstantiatedWindows[DetailWindows.AllianceReportFilterPopup];
        others.ToggleHideAttacks();
        others.ApplyFilters();
        client.Run(seconds: 1);
        client.Program.TapText("Show all reports");
        client.Run(seconds: 1);
        Assert.Equal(0, news.activeFiltersCount);
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("Show all reports"));
    }

    /// <summary>It may be left out of an answer.</summary>
    [Fact]
    public void Without_the_length_of_a_list_its_rows_are_counted()
    {
        // The count is int.MaxValue so that later fetches of this test lose their length as well,
        // not just the first one.
        client.World.Faults.ChangeAnswers(static answer => TotalCount().Replace(answer, "\"totalCount\":null"), int.MaxValue, to: "");
        var page = OpenList();
        Assert.Equal(page.paginatedData!.items.Count, page.paginatedData.totalCount);
        page.OpenReport(page.paginatedData.items[1]!);
        client.Run(seconds: 1);
        // The place in the title counts from one: items[1] reads "2 of" the total, and that total
        // is the number of rows counted in place of the missing length.
        Assert.Contains(client.Windows.OpenWindows[^1].Node.Says(), text => text.EndsWith($" · 2 of {page.paginatedData.totalCount}", StringComparison.Ordinal));
        client.Windows.OpenWindows[^1].Hide();
        client.Run(seconds: 1);
        client.Tap("reports_markRead_all");
        // The status is read from the archive of the world, so marking must have reached the
        // server side and not only the rows in sight.
        Assert.DoesNotContain(ReportStatus.Unread, client.World.With(static world => world.Archive.Of(world.Human).Select(static report => report.Status).ToArray()));
    }

    [Fact]
    public void Today_is_yesterday_after_midnight()
    {
        // A report added now makes sure that the list has an entry of today, whatever the prepared
        // world contains.
        client.World.With(static world => world.Archive.Add(world.Human, ReportKind.SettlingFailed, icon: 23, "No place", report => report.VillageId = world.Human.CurrentVillageId));
        OpenList();
        client.Run(seconds: 1);
        client.Program.Find("Today");
        // The shift is the time left until midnight plus five seconds. At 22:00:00 it is 2:00:05,
        // which puts the clock at 00:00:05 of the next day. The list is not opened again, so the
        // heading has to change by itself.
        client.Program.ShiftClock(Clock.Now.Date.AddDays(1) - Clock.Now.DateTime + TimeSpan.FromSeconds(5));
        client.Run(seconds: 1);
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("Today"));
        client.Program.Find("Yesterday");
    }

    [Fact]
    public void A_message_with_a_shared_report_links_to_that_report()
    {
        var page = OpenList();
        var report = page.paginatedData!.items.Last(static report => report is IShareableReportInterface)!;
        page.OpenReport(report);
        client.Run(seconds: 1);
        client.Tap("reports_more");
        client.Tap("reports_share");
        // The key is taken from the world. The message must contain the id directly followed by
        // it: id 12 with key "ab" would give "12ab".
        var key = client.World.With(world => world.State.Reports.Find(other => other.Id == report.id)!.Key);
        Assert.Contains($"{report.id}{key}", ViewModel.GetInstanceOf<NewMessagePopupController>()!.message);
    }

    [Fact]
    public void By_keys_one_reads_the_third_report_and_then_the_fourth()
    {
        var page = OpenList();
        int[] expected = [page.paginatedData!.items[2]!.id, page.paginatedData.items[3]!.id];
        // Select is lazy: the keys are pressed only while Assert.Equal walks through the sequence.
        // Going through it a second time would press them all again and read other reports.
        var read = expected.Select((_, round) =>
        {
            // The first Down lands on the first row, so three of them reach items[2]. In the
            // second round a single Down reaches items[3], which works only if the list still
            // knows its row after Escape has closed the report.
            for (var step = round == 0 ? 3 : 1; step > 0; step--)
                client.Program.Press(Key.Down);
            client.Program.Press(Key.Enter);
            client.Run(seconds: 1);
            var id = client.Windows.GetWindow<ReportDetailWindowController>(DetailWindows.ReportDetail)!.report!.id;
            client.Program.Press(Key.Escape);
            client.Run(seconds: 1);
            return id;
        });
        Assert.Equal(expected, read);
    }

    [Fact]
    public void Escape_leads_from_a_report_to_the_list_and_its_cross_out_of_both()
    {
        var page = OpenList();
        page.OpenReport(page.paginatedData!.items[0]!);
        client.Run(seconds: 1);
        client.Program.Press(Key.Escape);
        client.Run(seconds: 1);
        Assert.True(page.IsRunning);
        // Popups are counted as well, so the list must be the only thing left open.
        Assert.Equal(1, client.Windows.GetOpenWindowAmount(ignorePopups: false));

        page.OpenReport(page.paginatedData.items[0]!);
        client.Run(seconds: 1);
        // The last close button in the report window is the cross meant here. Unlike Escape it
        // takes the list along, so no window at all remains.
        client.Windows.GetWindow<ReportDetailWindowController>(DetailWindows.ReportDetail)!.Node.GetInChildren<CloseButton>().Last().Click();
        client.Run(seconds: 1);
        Assert.Equal(0, client.Windows.GetOpenWindowAmount(ignorePopups: false));
    }

    [Fact]
    public void Ticks_outlive_a_report_that_was_opened_and_one_that_arrived()
    {
        var page = OpenList();
        page.ToggleItemSelection(page.paginatedData!.items[2]);
        // The id is kept because the index of the ticked report shifts when a newer one arrives.
        var ticked = page.paginatedData.items[2]!.id;
        page.OpenReport(page.paginatedData.items[0]!);
        client.Run(seconds: 1);
        client.Windows.InstantiatedWindows[DetailWindows.ReportDetail].Hide();
        // The new report goes to the front and moves the ticked one from index 2 to 3. The wait
        // below ends at that moment, without the test asking for a refresh.
        client.World.With(world => world.Archive.Add(world.Human, ReportKind.SettlingFailed, icon: 23, "No place", report => report.VillageId = world.Human.CurrentVillageId));
        // It comes into the list by itself.
        client.RunUntil(() => page.paginatedData.items[3]!.id == ticked);

        Assert.Equal(1, page.selectedReports);
        Assert.Equal(ticked, Assert.Single(page.paginatedData.items, static report => report!.selected)!.id);
        // Taken after the arrival, so the new report is among these ids and deleting must spare it
        // as well.
        var before = Ids();
        page.DeleteReports();
        client.Run(seconds: 1);
        // DeleteReports only asks first; the reports go once the question has been agreed to.
        client.Agree();
        client.Run(seconds: 1);
        Assert.Equal(before.Where(id => id != ticked), Ids());
        Assert.Equal(0, page.selectedReports);
    }

    /// <summary>The connection is slow, and he goes on.</summary>
    [Fact]
    public void Whoever_has_left_a_report_is_not_led_away_from_what_he_writes()
    {
        client.World.With(static world => world.Human.PlusUntil = world.Now + 1000);
        // The own player is asked for after the world has changed, so this must stay below the
        // line that sets PlusUntil.
        client.Wait(OwnPlayer.PromiseGet());
        // Only a raid in which the player himself was the attacker will do, since it is his own
        // attack that is repeated.
        var raid = OpenList().paginatedData!.items.OfType<RaidReport>().First(static raid => raid.attacker!.playerData!.id == OwnPlayer.Get().id);
        var window = client.Opener.OpenReportWindow(raid)!;
        client.Run(seconds: 1);
        // The delay starts only once the report is open. The answer to the repeated attack is then
        // still on its way when the windows are hidden and the letter opens; the three seconds
        // below let it arrive, and it must not close the letter.
        client.World.AnswerAfter(seconds: 1);
        window.Node.GetInChildren<ReportOptionsController>().Single().DoRepeatAttack().Done();
        window.HideAll();
        var letter = client.Opener.ShowNewMessagePopup()!;
        client.Run(seconds: 3);
        Assert.True(letter.IsRunning);
    }

    [Fact]
    public void Reports_that_did_not_change_keep_their_rows_when_the_list_is_fetched_again()
    {
        var page = OpenList();
        // ToList takes a copy, as the refresh may change the items in place and the comparison
        // would then hold trivially.
        var before = page.paginatedData!.items.ToList();
        // Makes sure that a raid is among the rows, so that the comparison covers this type too.
        Assert.Contains(before, static report => report is RaidReport);
        page.paginatedData.Refresh();
        client.Run(seconds: 1);
        Assert.Equal(before, page.paginatedData.items);
    }

    /// <summary>A new report comes with the answer that brings the name: the others are the same as before.</summary>
    [Fact]
    public void All_titles_say_how_a_village_is_called_now()
    {
        var page = OpenList();
        var rows = page.paginatedData!.items.ToList();
        var named = Titles("Oakwater").Count;
        // At least two titles must carry the old name. With fewer, the test would hardly show that
        // titles other than the newest are written anew.
        Assert.InRange(named, 2, int.MaxValue);
        client.World.With(static world =>
        {
            world.State.Villages.Find(static village => village.Name == "Oakwater")!.Name = "Elmwater";
            world.Archive.Add(world.Human, ReportKind.SettlingFailed, icon: 23, "No place", report => report.VillageId = world.Human.CurrentVillageId);
        });
        page.paginatedData.Refresh();
        client.Run(seconds: 1);
        // The new report takes the first place and the last row drops off the page. With ten rows,
        // the old 0 to 8 must equal the new 1 to 9. The items stay the same although their titles
        // read differently.
        Assert.True(rows[..^1].SequenceEqual(page.paginatedData.items.Skip(1)));
        Assert.Empty(Titles("Oakwater"));
        // The report that arrived may name the village too, which allows for one title more than
        // before.
        Assert.InRange(Titles("Elmwater").Count, named, named + 1);

        List<string> Titles(string name) => [.. page.Node.GetInChildren<Label>().Select(static label => label.Text).Where(text => text.Contains(name, StringComparison.Ordinal))];
    }

    [Fact]
    public void A_row_that_waits_for_its_report_names_no_day()
    {
        OpenList();
        var row = client.Windows.InstantiatedWindows[DetailWindows.ReportsWindow].Node.GetInChildren<ReportRowController>().First(static row => row.isFirstOfDay);
        // The row was the first of its day until now. Once its report is taken away the answer
        // must follow at once, without an error and without the old value.
        row.report = null;
        Assert.False(row.isFirstOfDay);
    }

    /// <summary>Windows that are closed go while nobody plays, and come anew.</summary>
    [Fact]
    public void Filters_work_after_a_rest()
    {
        var page = OpenList();
        // Ticked before the rest, to show below that opening the filters anew does not lose the
        // selection.
        page.ToggleItemSelection(page.paginatedData!.items[0]);
        client.Run(seconds: 5);
        Findings.Forget();
        page.OpenFilters();
        Assert.Equal(1, page.selectedReports);
        var filter = (ReportFilterPopup)client.Windows.InstantiatedWindows[DetailWindows.ReportFilterPopup];
        filter.ToggleMainOption(filter.options[2]);
        filter.ToggleSubOption(filter.options[0], filter.options[0].subOptions![1]);
        filter.ApplyFilters();
        // One whole main option and one sub option of another touch two groups, while the number
        // of active filters is whatever the popup itself counted.
        Assert.Equal((filter.selectedFilters, 2), (page.activeFiltersCount, page.chosenGroups));

        var news = client.Open(DetailWindows.AllianceInfo).SetWindowTab<AllianceReportsController>()!;
        client.Run(seconds: 5);
        Findings.Forget();
        news.OpenFilters();
        var others = (AllianceReportFilterPopup)client.Windows.InstantiatedWindows[DetailWindows.AllianceReportFilterPopup];
        others.ToggleHideAttacks();
        others.ApplyFilters();
        Assert.Equal((1, 1), (news.activeFiltersCount, news.chosenGroups));
    }

    [Fact]
    public void An_alliance_hides_small_attacks_and_nothing_else()
    {
        client.Wait(StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new("report --createexamplesall")));
        // Asked first without a filter, so that what the filter leaves out can be told by
        // comparing the two lists.
        var all = Ask(new());
        var shown = Ask(new() { hideAttacks = true });
        Assert.NotEqual(all.Count, shown.Count);
        // ExceptBy leaves the reports that only the unfiltered list has. The check before it rules
        // out that this remainder is empty, in which case Assert.All would pass without testing
        // anything.
        Assert.All(all.ExceptBy(shown.Select(static report => report.objectId), static report => report.objectId), static report => Assert.InRange(report.icon, 1, 7));

        // Goes past the windows and asks the pagination directly for up to 100 reports; entries of
        // other types among the list items are dropped.
        List<AllianceReport> Ask(AllianceReportsFilter filter) =>
            [.. client.Wait(AllianceReportPagination.PromiseGetFromOwnAllianceReports(OwnPlayer.Get().alliance!.id, 100, null, filter)).Value.CreateListItems().OfType<AllianceReport>()];
    }

    /// <summary>The answer about the one before was lost, and comes again a little later.</summary>
    [Fact]
    public void The_report_of_the_alliance_that_was_chosen_last_opens()
    {
        client.Wait(StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new("report --createexamplesall")));
        var page = client.Open(DetailWindows.AllianceInfo).SetWindowTab<AllianceReportsController>()!;
        client.Run(seconds: 1);
        var (first, second) = (page.paginatedData!.items[0]!, page.paginatedData.items[1]!);
        // Only one answer is lost, the one for the first report. The second is opened 0.2 seconds
        // later, and five seconds leave time for the late answer to come in and, if it were not
        // ignored, to replace the report chosen last.
        client.World.Faults.LoseAnswers(times: 1);
        page.OpenReport(first);
        client.Run(seconds: 0.2);
        page.OpenReport(second);
        client.Run(seconds: 5);
        Assert.Equal(second.objectId, $"{((ReportDetailWindowController)client.Windows.InstantiatedWindows[DetailWindows.ReportDetail]).report!.id}");
    }

    /// <summary>By itself nobody knows whether it is the newest.</summary>
    [Fact]
    public void A_report_of_the_alliance_says_which_oasis_and_has_no_arrows()
    {
        // The raid is archived for another member, so the player can come across it only through
        // his alliance. The cell id of the oasis is handed out because the title must name that
        // place.
        var cell = client.World.With(static world =>
        {
            var ally = world.MembersOf(world.AllianceOf(world.Human)!).First(player => player != world.Human);
            // Cell ids run from 1 to Size times Size; the first one with an oasis is taken, and
            // First throws if the map has none.
            var oasis = Enumerable.Range(1, world.Settings.Size * world.Settings.Size).First(id => world.OasisAt(world.Terrain.ById(id)) is not null);
            var home = world.VillagesOf(ally).First();
            world.Archive.Add(ally, ReportKind.Raid, icon: 1, $"{home.Name} raids Ore oasis", report => report.Battle = new()
            {
                Attacker = new() { CellId = world.CellOf(home).Id, PlayerId = ally.Id, PlayerName = ally.Name, Troop = new() { Tribe = home.Tribe, Units = new int[11], Dead = new int[11] } },
                Defender = new() { CellId = oasis, Troop = new() { Tribe = Tribes.Nature, Units = new int[11], Dead = new int[11] } },
            });
            return oasis;
        });
        client.Open(DetailWindows.AllianceInfo).SetWindowTab<AllianceReportsController>();
        client.Run(seconds: 1);
        // The written place carries invisible marks: U+2066 and U+2069 around it for the direction
        // of the text, and U+2060 to keep it on one line. They are taken off here because the
        // label is compared without them.
        Assert.Contains(client.Shown<Label>(), label => label.Text.EndsWith($"raids Ore oasis {WrittenPlace.Write(cell).Trim('\u2066', '\u2069').Replace("\u2060", "", StringComparison.Ordinal)}", StringComparison.Ordinal));
        client.Tap(client.Shown<ListRow>().First());
        Assert.False(HasArrows());

        OpenList();
        client.Run(seconds: 1);
        client.Tap(client.Shown<ListRow>().First());
        // The counterpart from the player's own list: it shows that HasArrows does find the button
        // when there is one, so the False above means something.
        Assert.True(HasArrows());

        bool HasArrows() => client.Shown<IconButton>().Any(static button => Hand.NameOf(button) == Translate.DoTranslate("reports_newer"));
    }

    [Fact]
    public void The_filters_can_be_applied_while_all_kinds_are_in_sight()
    {
        OpenList().OpenFilters();
        client.Run(seconds: 1);
        // ToList fixes the groups beforehand, since each tap unfolds one and changes what is shown
        // while the loop runs.
        foreach (var group in client.Shown<Fold>().ToList())
            client.Tap(group);
        client.Agree();
        // The popup must be gone and the list on top again, so the button could be reached with
        // all groups unfolded.
        Assert.Equal(DetailWindows.ReportsWindow, client.Windows.OpenWindows[^1].WindowID);
    }

    [Fact]
    public void An_open_report_is_read_and_leads_to_its_neighbours()
    {
        var page = OpenList();
        var reports = page.paginatedData!.items;
        page.OpenReport(reports[1]!);
        client.Run(seconds: 1);
        var window = (ReportDetailWindowController)client.Windows.InstantiatedWindows[DetailWindows.ReportDetail];
        // The items run from new to old: next is the newer neighbour at index 0, prev the older
        // one at index 2. The position counts from one, so index 1 is 2.
        Assert.Equal((reports[0]!.id, reports[2]!.id, 2), (window.nextReport!.id, window.prevReport!.id, window.position));

        client.Program.Press(Key.Right);
        client.Run(seconds: 1);

        int[] read = [reports[1]!.id, reports[2]!.id];
        // Right has led to the older neighbour, so both must now be read. Assert.Equal minds the
        // order: the world has to hold the newer of the two first, as the list does.
        client.World.With(world => Assert.Equal(read, world.State.Reports.Where(report => read.Contains(report.Id) && report.Status == ReportStatus.Read).Select(static report => report.Id)));
    }

    /// <summary>
    /// Matches digits only, so an answer whose length is already null stays as it is.
    /// </summary>
    [System.Text.RegularExpressions.GeneratedRegex("\"totalCount\":\\d+")]
    private static partial System.Text.RegularExpressions.Regex TotalCount();

    /// <summary>
    /// Returns without running the client any further. Callers use paginatedData straight away,
    /// while those that look for text on the screen let some time pass first.
    /// </summary>
    private ReportsOverviewTabController OpenList()
    {
        var window = client.Open(DetailWindows.ReportsWindow);
        return (ReportsOverviewTabController)window.SetWindowTab(0)!;
    }

    /// <summary>
    /// Reads the ids from the world and not from the list, so deleted reports are missing here only
    /// if the server side has dropped them. The list is filled inside With and is a copy.
    /// </summary>
    private List<int> Ids()
    {
        List<int> ids = [];
        client.World.With(world => ids = [.. world.Archive.Of(world.Human).Select(static report => report.Id)]);
        return ids;
    }
}
