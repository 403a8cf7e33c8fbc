/*
 * Drives the report list, its archive tab and an opened report by taps, then compares the states
 * of four reports. The constructor replaces the world's reports with four, Open gives them their
 * states and shows a tab, and Reports reads the states back from the world, so a test sees what
 * was stored and not what the screen says. The expected strings run from the oldest report to the
 * newest, and a deleted one is simply missing. Open resets the states, so it comes before the
 * orders under test.
 */
using DODezade.Utilities;
using Velmora.LocalWorld.Simulation.Reports;

namespace Velmora.Tests.Client.Social;

/// <summary>Each order about reports, as a player gives it with a finger.</summary>
public sealed class ReportOrdersTests : IDisposable
{
    private const int All = 0;
    private const int Archive = 1;

    /// <summary>
    /// xUnit builds a new instance for each row of data, so no row meets reports that another one
    /// changed.
    /// </summary>
    private readonly HeadlessClient client = new();

    /// <summary>The villages that they are about.</summary>
    private readonly string[] places;

    /// <summary>Three are on the page, the fourth is on the other one.</summary>
    public ReportOrdersTests() => places = client.World.With(static world =>
    {
        world.State.Reports.Clear();
        var villages = world.State.Villages.Take(4).ToArray();
        foreach (var village in villages)
            world.Archive.Add(world.Human, ReportKind.SettlingFailed, icon: 23, "No place", report => report.VillageId = village.Id);
        // Keeps the order of writing, so places[1] belongs to the second state in the expected
        // strings.
        return villages.Select(static village => village.Name).ToArray();
    });

    public void Dispose() => client.Dispose();

    /// <summary>
    /// Ticking 0 and 2 leaves a gap: "Unread Unread Unread Archived" becomes "Read Unread Read
    /// Archived". Without ticks the order covers the three on the tab, while the fourth on the
    /// other tab keeps its state.
    /// </summary>
    [Theory]
    [InlineData(All, true, "reports_markRead_ticked", "Read Unread Read Archived")]
    [InlineData(All, false, "reports_markRead_all", "Read Read Read Archived")]
    [InlineData(All, true, "reports_delete_ticked", "Unread Archived")]
    [InlineData(All, false, "reports_delete_all", "Archived")]
    [InlineData(Archive, true, "reports_delete_ticked", "Archived Unread")]
    [InlineData(Archive, false, "reports_delete_all", "Unread")]
    public void The_first_and_the_third_are_ticked_or_none(int page, bool areTicked, string button, string after)
    {
        Open(page);
        if (areTicked)
        {
            client.Tick(Title(0));
            client.Tick(Title(2));
            client.Program.Find("2 of 3 ticked");
        }

        client.Tap(button);
        if (client.Windows.OpenWindows[^1].WindowID == DetailWindows.ReportsDeleteConfirmPopup)
            client.Agree();
        Assert.Equal(after, Reports());
    }

    [Fact]
    public void A_late_answer_closes_no_report_that_is_read_again()
    {
        Open(All);
        client.Program.TapText(Title(1));
        client.Run(seconds: 1);
        // The order to archive is still unanswered when the same report is opened again. The 8
        // seconds below outlast this delay, so the old answer arrives while the new window is
        // open.
        client.World.AnswerAfter(seconds: 3);
        client.Tap("reports_archive");
        client.Program.Press(Key.Escape);
        client.Run(seconds: 0.5);
        client.Program.TapText(Title(1));
        client.Run(seconds: 8);
        Assert.Equal(DetailWindows.ReportDetail, client.Windows.OpenWindows[^1].WindowID);
    }

    /// <summary>
    /// Opening already turns the second report to Read. The row with "reports_older" moves on to
    /// the first, which becomes Read as well.
    /// </summary>
    [Theory]
    [InlineData("reports_archive", null, "Unread Archived Unread Archived")]
    [InlineData("reports_delete_this", "reports_delete_these", "Unread Unread Archived")]
    [InlineData("reports_more", "reports_markUnread", "Unread Unread Unread Archived")]
    [InlineData("reports_older", null, "Read Read Unread Archived")]
    public void The_second_is_open(string button, string? next, string after)
    {
        Open(All);
        client.Program.TapText(Title(1));
        client.Run(seconds: 1);
        Assert.Equal("Unread Read Unread Archived", Reports());
        client.Tap(button);
        if (next is not null)
            client.Tap(next);
        Assert.Equal(after, Reports());
    }

    [Theory]
    [InlineData("reports_markRead_all", "Unread Read Unread Archived")]
    [InlineData("reports_delete_all", "Unread Unread Archived")]
    public void Only_reports_of_the_second_kind_are_shown(string button, string after)
    {
        var kind = ReportIconUtil.GetCorrectIndex(ReportIcon.TRADER_DELIVERED_CLAY);
        // Index 2 is the second oldest of four, because the newest stands at index 0.
        client.World.With(world => world.State.Reports[2].Icon = kind);
        Open(All);
        client.Tap("reports_filter");
        client.Program.TapText(Translate.DoTranslate("berichte.report_tab_other"));
        client.Run(seconds: 0.5);
        client.Tick(Translate.DoTranslate($"berichte.report_icon_{kind}"));
        client.Agree();
        client.Tap(button);
        if (client.Windows.OpenWindows[^1].WindowID == DetailWindows.ReportsDeleteConfirmPopup)
            client.Agree();
        Assert.Equal(after, Reports());
    }

    private void Open(int page)
    {
        // Read the condition as (page == Archive) == (report is not the newest). On page 0 the
        // newest gives false == false and is archived, the other three stay unread; on page 1 it
        // is the other way round.
        client.World.With(world =>
        {
            foreach (var report in world.State.Reports)
                report.Status = page == Archive == (report != world.State.Reports[0]) ? ReportStatus.Archived : ReportStatus.Unread;
        });
        client.Open(DetailWindows.ReportsWindow).SetWindowTab(page);
        client.Run(seconds: 1);
    }

    private string Title(int report) => $"{places[report]} found no place for a village";

    /// <summary>In the order in which they were written.</summary>
    private string Reports() => client.World.With(static world => string.Join(' ', world.Archive.Of(world.Human).OrderBy(static report => report.Id).Select(static report => report.Status)));
}
