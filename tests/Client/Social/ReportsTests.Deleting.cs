/*
 * Checks that deleting and archiving touch just the reports that the player meant, also when a
 * filter changes or an answer comes late. Most tests note Ids() first, give the order through the
 * page or the detail window, answer the question and compare with Ids() again. With ticks
 * DeleteReports takes the ticked reports, without them what the applied filter or the archive
 * shows. It only opens the question, so nothing may be gone before that is answered, unless the
 * player has switched the question off for chosen reports.
 */
using DODezade.UIComponents.Windows.Reports;
using Velmora.LocalWorld.Simulation.Reports;

namespace Velmora.Tests.Client.Social;

// What is deleted or put into the archive, and what stays.
public sealed partial class ReportsTests
{
    [Fact]
    public void Ticked_reports_are_deleted_after_a_question_and_no_others()
    {
        var page = OpenList();
        var before = Ids();
        // Leaves the first report out, so that a deletion that counts from the top of the list
        // would be noticed.
        var ticked = page.paginatedData!.items.Skip(1).Take(2).ToList();
        ticked.ForEach(page.ToggleItemSelection);
        Assert.Equal(2, page.selectedReports);

        page.DeleteReports();
        client.Run(seconds: 1);
        Assert.Equal(before, Ids());
        client.Reads("Delete 2 reports?", "You can't get them back.");
        client.Agree();
        client.Run(seconds: 1);

        // Except keeps the order, so this also checks that the remaining reports have not changed
        // places.
        Assert.Equal(before.Except(ticked.Select(static report => report!.id)), Ids());
        Assert.Equal((0, before.Count - 2), (page.selectedReports, page.paginatedData.totalCount));
    }

    [Fact]
    public void One_report_is_no_several()
    {
        var page = OpenList();
        page.ToggleItemSelection(page.paginatedData!.items[1]);
        page.DeleteReports();
        client.Run(seconds: 1);
        client.Reads("Delete 1 report?", "You can't get it back.");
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
        // The items are one page, totalCount is everything that matches. Only if both agree does
        // shown name each report that "Delete all" will take.
        Assert.Equal(page.paginatedData.totalCount, shown.Count);
        var before = Ids();

        page.OpenFilters();
        // Ticked but never applied: Hide closes the filter without ApplyFilters. The deletion must
        // still follow the filter that the list was loaded with.
        filter.ToggleMainOption(filter.options[0]);
        filter.Hide();
        page.DeleteReports();
        client.Run(seconds: 1);
        client.Program.TapText("Delete all");
        client.Run(seconds: 1);

        // Without this an empty list would pass, as nothing would have been deleted.
        Assert.NotEmpty(shown);
        Assert.Equal(before.Except(shown), Ids());
    }

    [Fact]
    public void A_kind_that_commands_cannot_name_goes_whole_and_alone()
    {
        // Added in one go and checked by totalCount, so the deletion must reach the whole kind and
        // not just the items that are loaded.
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
        // The exact count also shows that the world held no greeting before, so before.Count -
        // greetings is right below.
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
        // Together with the line above: 103 fewer and still some left, so the other kinds were
        // spared.
        Assert.Equal(before.Count - greetings, Ids().Count);
        Assert.Equal(0, page.paginatedData.totalCount);
    }

    [Fact]
    public void What_the_player_looks_at_while_others_are_deleted_stays()
    {
        client.World.With(static world =>
        {
            var enemy = new ReportedSide { CellId = 1, PlayerId = world.State.Players[1].Id, Troop = new() { Tribe = 1, Units = new int[11] } };
            // One report of another kind, so that the filter chosen later has something to show,
            // and something to lose.
            world.Archive.Add(world.Human, ReportKind.Greeting, icon: 24, "A greeting", report => report.Battle = new() { Attacker = enemy, Defender = enemy });
        });
        var page = OpenList();
        var filter = client.Windows.GetWindow<ReportFilterPopup>(DetailWindows.ReportFilterPopup)!;
        filter.ToggleMainOption(filter.options[2]);
        filter.ApplyFilters();
        client.Run(seconds: 1);
        // What must remain is worked out while the first filter is still shown; after the change
        // the items are different ones.
        var left = Ids().Except(page.paginatedData!.items.Select(static report => report!.id)).ToList();
        page.DeleteReports();
        client.Run(seconds: 1);
        client.World.AnswerAfter(seconds: 1);
        client.Program.TapText("Delete all");
        client.Run(seconds: 0.5);
        // The answer takes a second and only half of one has passed. The first kind is unticked
        // and greetings are ticked while the deletion is under way, and it must keep to the kind
        // that was confirmed.
        filter.ToggleMainOption(filter.options[2]);
        filter.ToggleSubOption(filter.options[3], filter.options[3].subOptions!.Find(static option => option.value == (int)ReportIcon.GREETING)!);
        filter.ApplyFilters();
        client.Run(seconds: 8);
        Assert.Equal(left, Ids());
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
        // Starts the archiving without waiting for it, so that the player can move on before the
        // answer comes.
        window.Node.GetInChildren<ReportOptionsController>().Single().ArchiveReport().Done();
        client.Run(seconds: 0.5);
        // When the answer for the first report arrives, the window already shows another one. It
        // must stay open, and only the list drops the archived report.
        window.OpenDifferentReport(window.prevReport);
        client.Run(seconds: 4);
        Assert.True(window.IsRunning);
        Assert.DoesNotContain(first, page.paginatedData.items);
    }

    [Fact]
    public void A_report_in_the_archive_stays_there_when_it_is_read()
    {
        var id = Ids()[^1];
        // Read and Archived are values of the same Status, so marking the report as read on
        // opening would take it out of the archive.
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
        // Only the last report goes into the archive, so kept without its last id is what must
        // remain.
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
    public void A_deleted_report_is_no_longer_chosen()
    {
        var list = client.Open(DetailWindows.LinkReportsPopup).Node.GetInChildren<LinkReportsControllerWithPagination>().Single();
        list.OpenReport(list.paginatedData!.items[1]!);
        client.Run(seconds: 1);
        // With the question switched off a single report goes at once, so no Agree is needed here.
        ReportsDeleteConfirmPopup.ToggleWarningPopup(true);
        client.Windows.InstantiatedWindows[DetailWindows.ReportDetail].Node.GetInChildren<ReportOptionsController>().Single().DeleteReport();
        client.Run(seconds: 2);
        // Opening a report in this list also chooses it. A choice that outlived the deletion would
        // point to a report that no longer exists.
        Assert.Null(list.selectedReport);
    }
}
