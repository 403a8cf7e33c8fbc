using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.AllianceInfo;
using DODezade.UIComponents.Windows.Messages;
using DODezade.UIComponents.Windows.Reports;
using Velmora.LocalWorld.Simulation.Reports;
using Velmora.Screens.Kit;
using Velmora.Screens.Social.Reports;

namespace Velmora.Tests.Client.Social;

public sealed partial class ReportsTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Ticked_reports_are_deleted_after_a_question_and_no_others()
    {
        var page = OpenList();
        var before = Ids();
        var ticked = page.paginatedData!.items.Skip(1).Take(2).ToList();
        ticked.ForEach(page.ToggleItemSelection);
        Assert.Equal(2, page.selectedReports);

        page.DeleteReports();
        client.Run(seconds: 1);
        Assert.Equal(before, Ids());
        client.Program.TapText("Delete them");
        client.Run(seconds: 1);

        Assert.Equal(before.Except(ticked.Select(static report => report!.id)), Ids());
        Assert.Equal((0, before.Count - 2), (page.selectedReports, page.paginatedData.totalCount));
    }

    [Fact]
    public void A_list_that_its_filter_has_emptied_leads_back_to_all()
    {
        var page = OpenList();
        var all = page.paginatedData!.totalCount;
        var filter = client.Windows.GetWindow<ReportFilterPopup>(DetailWindows.ReportFilterPopup)!;
        filter.ToggleSubOption(filter.options[3], filter.options[3].subOptions!.Find(static option => option.value == (int)ReportIcon.ANIMALS_IN_CAGE)!);
        filter.ApplyFilters();
        client.Run(seconds: 1);
        client.Program.Find("No reports of these kinds");
        client.Program.TapText("Show all reports");
        client.Run(seconds: 1);
        Assert.Equal((0, all), (page.activeFiltersCount, page.paginatedData!.totalCount));

        var news = client.Open(DetailWindows.AllianceInfo).SetWindowTab<AllianceReportsController>()!;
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

    [Fact]
    public void Today_is_yesterday_after_midnight()
    {
        client.World.With(static world => world.Archive.Add(world.Human, ReportKind.SettlingFailed, icon: 23, "No place", report => report.VillageId = world.Human.CurrentVillageId));
        OpenList();
        client.Run(seconds: 1);
        client.Program.Find("Today");
        client.Program.ShiftClock(Clock.Now.Date.AddDays(1) - Clock.Now.DateTime + TimeSpan.FromSeconds(5));
        client.Run(seconds: 1);
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("Today"));
        client.Program.Find("Yesterday");
    }

    [Fact]
    public void A_kind_that_commands_cannot_name_goes_whole_and_alone()
    {
        const int greetings = 103;
        client.World.With(static world =>
        {
            var enemy = new ReportedSide { CellId = 1, PlayerId = world.State.Players[1].Id, Troop = new() { Tribe = 1, Units = new int[11] } };
            for (var i = 0; i < greetings; i++)
                world.Archive.Add(world.Human, ReportKind.Greeting, icon: 24, "A greeting", report => report.Battle = new() { Attacker = enemy, Defender = enemy });
        });
        var page = OpenList();
        var before = Ids();
        var filter = client.Windows.GetWindow<ReportFilterPopup>(DetailWindows.ReportFilterPopup)!;
        var other = filter.options[3];
        filter.ToggleSubOption(other, other.subOptions!.Find(static option => option.value == (int)ReportIcon.GREETING)!);
        filter.ApplyFilters();
        client.Run(seconds: 1);
        Assert.Equal((1, greetings), (page.activeFiltersCount, page.paginatedData!.totalCount));

        // All of them never go without a question, whatever the player has ticked.
        ReportsDeleteConfirmPopup.ToggleWarningPopup(true);
        page.DeleteReports();
        client.Run(seconds: 1);
        Assert.Equal(before, Ids());
        client.Program.TapText("Delete all");
        client.Run(seconds: 2);

        Assert.Empty(client.Program.Errors);
        Assert.NotEmpty(Ids());
        Assert.Equal(before.Count - greetings, Ids().Count);
        Assert.Equal(0, page.paginatedData.totalCount);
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
        var key = client.World.With(world => world.State.Reports.Find(other => other.Id == report.id)!.Key);
        Assert.Contains($"{report.id}{key}", ViewModel.GetInstanceOf<NewMessagePopupController>()!.message);
    }

    [Fact]
    public void By_keys_one_reads_the_third_report_and_then_the_fourth()
    {
        var page = OpenList();
        int[] expected = [page.paginatedData!.items[2]!.id, page.paginatedData.items[3]!.id];
        var read = expected.Select((_, round) =>
        {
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
        Assert.Equal(1, client.Windows.GetOpenWindowAmount(ignorePopups: false));

        page.OpenReport(page.paginatedData.items[0]!);
        client.Run(seconds: 1);
        client.Windows.GetWindow<ReportDetailWindowController>(DetailWindows.ReportDetail)!.Node.GetInChildren<CloseButton>().Last().Click();
        client.Run(seconds: 1);
        Assert.Equal(0, client.Windows.GetOpenWindowAmount(ignorePopups: false));
    }

    [Fact]
    public void Ticks_outlive_a_report_that_was_opened_and_one_that_arrived()
    {
        var page = OpenList();
        page.ToggleItemSelection(page.paginatedData!.items[2]);
        var ticked = page.paginatedData.items[2]!.id;
        page.OpenReport(page.paginatedData.items[0]!);
        client.Run(seconds: 1);
        client.Windows.InstantiatedWindows[DetailWindows.ReportDetail].Hide();
        client.World.With(world => world.Archive.Add(world.Human, ReportKind.SettlingFailed, icon: 23, "No place", report => report.VillageId = world.Human.CurrentVillageId));
        // It comes into the list by itself.
        client.RunUntil(() => page.paginatedData.items[3]!.id == ticked);

        Assert.Equal(1, page.selectedReports);
        Assert.Equal(ticked, Assert.Single(page.paginatedData.items, static report => report!.selected)!.id);
        var before = Ids();
        page.DeleteReports();
        client.Run(seconds: 1);
        client.Program.TapText("Delete them");
        client.Run(seconds: 1);
        Assert.Equal(before.Where(id => id != ticked), Ids());
        Assert.Equal(0, page.selectedReports);
    }

    [Fact]
    public void Only_what_the_list_shows_is_deleted_whatever_is_ticked_in_its_filter()
    {
        var page = OpenList();
        var filter = client.Windows.GetWindow<ReportFilterPopup>(DetailWindows.ReportFilterPopup)!;
        filter.ToggleMainOption(filter.options[2]);
        filter.ApplyFilters();
        client.Run(seconds: 1);
        var shown = page.paginatedData!.items.Select(static report => report!.id).ToList();
        Assert.Equal(page.paginatedData.totalCount, shown.Count);
        var before = Ids();

        page.OpenFilters();
        filter.ToggleMainOption(filter.options[0]);
        filter.Hide();
        page.DeleteReports();
        client.Run(seconds: 1);
        client.Program.TapText("Delete all");
        client.Run(seconds: 1);

        Assert.NotEmpty(shown);
        Assert.Equal(before.Except(shown), Ids());
    }

    [Fact]
    public void What_the_player_looks_at_while_others_are_deleted_stays()
    {
        client.World.With(static world =>
        {
            var enemy = new ReportedSide { CellId = 1, PlayerId = world.State.Players[1].Id, Troop = new() { Tribe = 1, Units = new int[11] } };
            world.Archive.Add(world.Human, ReportKind.Greeting, icon: 24, "A greeting", report => report.Battle = new() { Attacker = enemy, Defender = enemy });
        });
        var page = OpenList();
        var filter = client.Windows.GetWindow<ReportFilterPopup>(DetailWindows.ReportFilterPopup)!;
        filter.ToggleMainOption(filter.options[2]);
        filter.ApplyFilters();
        client.Run(seconds: 1);
        var left = Ids().Except(page.paginatedData!.items.Select(static report => report!.id)).ToList();
        page.DeleteReports();
        client.Run(seconds: 1);
        client.World.AnswerAfter(seconds: 1);
        client.Program.TapText("Delete all");
        client.Run(seconds: 0.5);
        filter.ToggleMainOption(filter.options[2]);
        filter.ToggleSubOption(filter.options[3], filter.options[3].subOptions!.Find(static option => option.value == (int)ReportIcon.GREETING)!);
        filter.ApplyFilters();
        client.Run(seconds: 8);
        Assert.Equal(left, Ids());
    }

    /// <summary>The connection is slow, and he goes on.</summary>
    [Fact]
    public void Whoever_has_left_a_report_is_not_led_away_from_what_he_writes()
    {
        client.World.With(static world => world.Human.PlusUntil = world.Now + 1000);
        client.Wait(OwnPlayer.PromiseGet());
        var raid = OpenList().paginatedData!.items.OfType<RaidReport>().First(static raid => raid.attacker!.playerData!.id == OwnPlayer.Get().id);
        var window = client.Opener.OpenReportWindow(raid)!;
        client.Run(seconds: 1);
        client.World.AnswerAfter(seconds: 1);
        window.Node.GetInChildren<ReportOptionsController>().Single().DoRepeatAttack().Done();
        window.HideAll();
        var letter = client.Opener.ShowNewMessagePopup()!;
        client.Run(seconds: 3);
        Assert.True(letter.IsRunning);
    }

    [Fact]
    public void The_next_report_stays_open_when_the_one_before_is_archived()
    {
        var page = OpenList();
        var first = page.paginatedData!.items[0]!;
        page.OpenReport(first);
        client.Run(seconds: 1);
        var window = (ReportDetailWindowController)client.Windows.InstantiatedWindows[DetailWindows.ReportDetail];
        client.World.AnswerAfter(seconds: 1);
        window.Node.GetInChildren<ReportOptionsController>().Single().ArchiveReport().Done();
        client.Run(seconds: 0.5);
        window.OpenDifferentReport(window.prevReport);
        client.Run(seconds: 4);
        Assert.True(window.IsRunning);
        Assert.DoesNotContain(first, page.paginatedData.items);
    }

    [Fact]
    public void Reports_that_did_not_change_keep_their_rows_when_the_list_is_fetched_again()
    {
        var page = OpenList();
        var before = page.paginatedData!.items.ToList();
        Assert.Contains(before, static report => report is RaidReport);
        page.paginatedData.Refresh();
        client.Run(seconds: 1);
        Assert.Equal(before, page.paginatedData.items);
    }

    [Fact]
    public void A_row_that_waits_for_its_report_names_no_day()
    {
        OpenList();
        var row = client.Windows.InstantiatedWindows[DetailWindows.ReportsWindow].Node.GetInChildren<ReportRowController>().First(static row => row.isFirstOfDay);
        row.report = null;
        Assert.False(row.isFirstOfDay);
    }

    /// <summary>Windows that are closed go while nobody plays, and come anew.</summary>
    [Fact]
    public void Filters_work_after_a_rest()
    {
        var page = OpenList();
        page.ToggleItemSelection(page.paginatedData!.items[0]);
        client.Run(seconds: 5);
        Findings.Forget();
        page.OpenFilters();
        Assert.Equal(1, page.selectedReports);
        var filter = (ReportFilterPopup)client.Windows.InstantiatedWindows[DetailWindows.ReportFilterPopup];
        filter.ToggleMainOption(filter.options[2]);
        filter.ApplyFilters();
        Assert.Equal(filter.selectedFilters, page.activeFiltersCount);

        var news = client.Open(DetailWindows.AllianceInfo).SetWindowTab<AllianceReportsController>()!;
        client.Run(seconds: 5);
        Findings.Forget();
        news.OpenFilters();
        var others = (AllianceReportFilterPopup)client.Windows.InstantiatedWindows[DetailWindows.AllianceReportFilterPopup];
        others.ToggleHideAttacks();
        others.ApplyFilters();
        Assert.Equal(1, news.activeFiltersCount);
    }

    [Fact]
    public void An_alliance_hides_small_attacks_and_nothing_else()
    {
        client.Wait(StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new("report --createexamplesall")));
        var all = Ask(new());
        var shown = Ask(new() { hideAttacks = true });
        Assert.NotEqual(all.Count, shown.Count);
        Assert.All(all.ExceptBy(shown.Select(static report => report.objectId), static report => report.objectId), static report => Assert.InRange(report.icon, 1, 7));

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
        client.World.Faults.LoseAnswers(times: 1);
        page.OpenReport(first);
        client.Run(seconds: 0.2);
        page.OpenReport(second);
        client.Run(seconds: 5);
        Assert.Equal(second.objectId, $"{((ReportDetailWindowController)client.Windows.InstantiatedWindows[DetailWindows.ReportDetail]).report!.id}");
    }

    [Fact]
    public void A_report_in_the_archive_stays_there_when_it_is_read()
    {
        var id = Ids()[^1];
        client.World.With(world => world.State.Reports.Find(report => report.Id == id)!.Status = ReportStatus.Archived);
        var archive = (ReportsArchiveTabController)client.Open(DetailWindows.ReportsWindow).SetWindowTab(1)!;
        client.Run(seconds: 1);
        archive.OpenReport(archive.paginatedData!.items.Single(report => report!.id == id)!);
        client.Run(seconds: 1);

        client.World.With(world => Assert.Equal(ReportStatus.Archived, world.State.Reports.Find(report => report.Id == id)!.Status));
    }

    [Fact]
    public void Emptying_the_archive_asks_about_the_archive_and_leaves_the_rest()
    {
        var kept = Ids();
        client.World.With(world => world.State.Reports.Find(report => report.Id == kept[^1])!.Status = ReportStatus.Archived);
        var archive = (ReportsArchiveTabController)client.Open(DetailWindows.ReportsWindow).SetWindowTab(1)!;
        client.Run(seconds: 1);
        archive.DeleteReports();
        client.Run(seconds: 0.5);
        client.Program.Find("Delete all reports in the archive?");
        client.Program.TapText("Delete all");
        client.Run(seconds: 0.5);
        client.Program.Find("The archive is empty now");
        Assert.Equal(kept.SkipLast(1), Ids());
    }

    [Fact]
    public void An_open_report_is_read_and_leads_to_its_neighbours()
    {
        var page = OpenList();
        var reports = page.paginatedData!.items;
        page.OpenReport(reports[1]!);
        client.Run(seconds: 1);
        var window = (ReportDetailWindowController)client.Windows.InstantiatedWindows[DetailWindows.ReportDetail];
        Assert.Equal((reports[0]!.id, reports[2]!.id, 2), (window.nextReport!.id, window.prevReport!.id, window.position));

        client.Program.Press(Key.Right);
        client.Run(seconds: 1);

        int[] read = [reports[1]!.id, reports[2]!.id];
        client.World.With(world => Assert.Equal(read, world.State.Reports.Where(report => read.Contains(report.Id) && report.Status == ReportStatus.Read).Select(static report => report.Id)));
    }

    [Fact]
    public void A_deleted_report_is_no_longer_chosen()
    {
        var list = client.Open(DetailWindows.LinkReportsPopup).Node.GetInChildren<LinkReportsControllerWithPagination>().Single();
        list.OpenReport(list.paginatedData!.items[1]!);
        client.Run(seconds: 1);
        ReportsDeleteConfirmPopup.ToggleWarningPopup(true);
        client.Windows.InstantiatedWindows[DetailWindows.ReportDetail].Node.GetInChildren<ReportOptionsController>().Single().DeleteReport();
        client.Run(seconds: 2);
        Assert.Null(list.selectedReport);
    }

    private ReportsOverviewTabController OpenList()
    {
        var window = client.Open(DetailWindows.ReportsWindow);
        return (ReportsOverviewTabController)window.SetWindowTab(0)!;
    }

    private List<int> Ids()
    {
        List<int> ids = [];
        client.World.With(world => ids = [.. world.State.Reports.Where(report => report.OwnerId == world.Human.Id).Select(static report => report.Id)]);
        return ids;
    }
}
