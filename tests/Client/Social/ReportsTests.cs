using DODezade.UIComponents.Windows.RallyPoint;
using DODezade.UIComponents.Windows.Reports;
using Velmora.LocalWorld.Simulation.Reports;

namespace Velmora.Tests.Client.Social;

public sealed class ReportsTests : IDisposable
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
    public void A_kind_that_commands_cannot_name_never_deletes_all_the_others()
    {
        var page = OpenList();
        var before = Ids();
        var filter = client.Windows.GetWindow<ReportFilterPopup>(DetailWindows.ReportFilterPopup)!;
        var other = filter.options[3];
        filter.ToggleSubOption(other, other.subOptions!.Find(static option => option.value == (int)ReportIcon.GREETING)!);
        filter.ApplyFilters();
        client.Run(seconds: 1);
        Assert.Equal((1, 0), (page.activeFiltersCount, page.paginatedData!.totalCount));

        ReportsDeleteConfirmPopup.ToggleWarningPopup(true);
        page.DeleteReports();
        client.Run(seconds: 1);

        Assert.Equal(before, Ids());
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

        window.OpenDifferentReport(window.prevReport);
        client.Run(seconds: 1);

        int[] read = [reports[1]!.id, reports[2]!.id];
        client.World.With(world => Assert.Equal(read, world.State.Reports.Where(report => read.Contains(report.Id) && report.Status == ReportStatus.Read).Select(static report => report.Id)));
    }

    [Theory]
    [InlineData(1000, SendTroopsView.Checkout)]
    [InlineData(1, SendTroopsView.SelectUnits)]
    public void A_raid_is_prepared_again_with_the_troops_that_are_at_home(int atHome, SendTroopsView view)
    {
        client.World.With(world =>
        {
            world.Human.PlusUntil = world.Now + 1000;
            Array.Fill(world.FindVillage(world.Human.CurrentVillageId)!.Troops, atHome, 0, 10);
        });
        client.Wait(OwnPlayer.PromiseGet());
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        var raid = OpenList().paginatedData!.items.OfType<RaidReport>().First(static raid => raid.attacker!.playerData!.id == OwnPlayer.Get().id);
        var options = client.Open(DetailWindows.ReportDetail).Node.GetInChildren<ReportOptionsController>(includeInactive: true).Single();
        options.report = raid;
        Assert.True(options.canRepeat);

        client.Wait(options.DoRepeatAttack());

        var sending = client.Windows.InstantiatedWindows[DetailWindows.RallyPoint].Node.GetInChildren<SendTroopsMainController>().Single();
        Assert.Equal((view, raid.defender!.village!.id), (sending.activeView, sending.sendTroopInfo!.targetVillage!.id));
        var chosen = sending.sendTroopInfo.waves![0].selectableAmounts;
        Assert.All(chosen.selectableUnits, unit => Assert.Equal(Math.Min(raid.attackerTroop!.amounts!.GetUnitAmount(unit.info!.tid), unit.info.amount), unit.selectedAmount));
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
