/*
 * Checks the pages on which units are healed, trained or built as traps, mostly through their
 * controllers rather than by taps. xUnit makes a new instance for each test, so each one has its
 * own client and world. A test changes the world or the page, lets the client run for a moment and
 * then reads the controller's fields.
 */
using DODezade.UIComponents.Windows.Barracks;
using DODezade.UIComponents.Windows.HospitalWindow;
using DODezade.UIComponents.Windows.TrapperWindow;

namespace Velmora.Tests.Client.Military;

public sealed class HealingTests : IDisposable
{
    private readonly HeadlessClient client;

    public HealingTests()
    {
        client = new();
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_wounded_are_healed_and_stay_at_hand()
    {
        var page = (HospitalWoundedTabController)client.Open(DetailWindows.Hospital).SetWindowTab(1)!;
        client.Run(seconds: 0.5);
        Assert.Equal((19, 12), (page.allUnitsCount, page.maxHealable));
        page.SelectTroop(page.selectableAmounts!.GetUnit(2)!);
        page.Fill();
        client.Run(seconds: 0.1);
        client.Program.TapText("Heal 4");
        client.Run(seconds: 1);

        // Four of the 19 wounded are now in a batch, which leaves 15, and unit 2 stays selected
        // although its healing has begun.
        Assert.Equal((15, true, 2), (page.allUnitsCount, page.trainingInProgress, page.selectedUnitInfo!.tid));
        Assert.Equal(4, Assert.Single(page.batches).unitsLeft);
        Assert.Single(client.World.Received("hospital/heal"));
        Assert.Empty(client.Program.Errors);
    }

    [Theory]
    [InlineData(DetailWindows.Hospital)]
    [InlineData(DetailWindows.Trapper)]
    [InlineData(DetailWindows.Barracks)]
    public void What_is_missing_is_told_only_until_it_has_come(DetailWindows window)
    {
        var page = (UnitsTrainingTabController)client.Open(window).SetWindowTab(1)!;
        client.Run(seconds: 0.5);
        // The order matters: the empty stock must raise the error first, so that the full one can
        // show that it goes away on the same page.
        foreach (var stock in new[] { 0, 5_000 })
        {
            var village = OwnVillage.GetCurrent()!.id;
            client.World.With(world => world.FindVillage(village)!.Stock = [stock, stock, stock, stock]);
            // The stock was set behind the client's back, so the page can only react once the
            // resources are fetched again.
            client.Wait(OwnVillage.PromiseGet(village, OwnVillage.Query.Resources));
            client.Run(seconds: 0.1);
            Assert.Equal(stock == 0, page.generalErrorType != GeneralErrorType.None);
        }
    }

    [Fact]
    public void Whoever_is_wounded_is_at_hand_first()
    {
        // The array counts from 0 and tid from 1, so the five wounded at index 3 are unit 4.
        client.World.With(static world => world.VillagesOf(world.Human).First().Wounded = [0, 0, 0, 5, 0, 0]);
        var page = (HospitalWoundedTabController)client.Open(DetailWindows.Hospital).SetWindowTab(1)!;
        client.Run(seconds: 0.5);
        Assert.Equal(4, page.selectedUnitInfo!.tid);
    }

    [Fact]
    public void No_more_traps_than_the_trapper_looks_after()
    {
        var page = (TrapperConstructTabController)client.Open(DetailWindows.Trapper).SetWindowTab(1)!;
        client.Run(seconds: 0.5);
        var free = page.capacity - page.trapper!.total;
        // Far more than there is room for; the page cuts it down to the free places while the
        // client runs, not at the assignment.
        page.selectedAmount = 10_000;
        client.Run(seconds: 0.1);
        Assert.Equal(free, page.selectedAmount);
        client.Wait(page.Train());
        client.Run(seconds: 0.5);
        Assert.Equal((true, 0), (page.maxTrapsBuilt, page.selectableAmounts!.selectableUnits[0].info!.amount));
        Assert.Empty(client.Program.Errors);
    }
}
