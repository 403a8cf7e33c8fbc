using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.VillageOverview;
using Velmora.LocalWorld.Simulation;
using Velmora.Rules;

namespace Velmora.Tests.Client.Economy;

public sealed class ProductionTests : IDisposable
{
    private readonly HeadlessClient client;

    public ProductionTests()
    {
        client = new(static world =>
        {
            var player = world.State.Players[0];
            var village = world.State.Villages[0];
            player.BonusUntil = [world.Now + 86_400, 0, world.Now + 86_400, world.Now + 86_400];
            player.Hero.HomeId = village.Id;
            village.Troops[0] = 3_000;
            village.Orders.Clear();
            // One for each resource.
            var oases = world.State.Oases.DistinctBy(oasis => Array.FindIndex(world.OasisAt(world.Terrain.ById(oasis.CellId))!.Bonus, static bonus => bonus > 0)).ToArray();
            world.State.Oases.RemoveAll(oases.Contains);
            world.State.Oases.AddRange(oases.Select(oasis => new TakenOasis(oasis.CellId, village.Id, world.Now)));
            var site = village.Buildings.First(static building => building is { Type: 0, Slot: < 39 });
            (site.Type, site.Level) = (BuildingTypes.Waterworks, 9);
        });
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void Fields_yield_more_as_soon_as_that_is_paid_for()
    {
        client.World.With(static world => (world.Human.Gold, world.Human.BonusUntil[3]) = (100, 0));
        client.Wait(OwnPlayer.PromiseGet());
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        var crop = (CropBalanceTabController)client.Open(DetailWindows.ResourceOverview).SetWindowTab(4)!;
        client.Run(seconds: 1);
        var (before, offer) = (crop.balanceNow, crop.goldOffer);
        client.Wait(crop.ActivateFeature());
        client.Run(seconds: 1);
        Assert.Equal(before + offer, crop.balanceNow);
    }

    [Fact]
    public void Top_bar_pages_and_overview_say_what_the_world_adds()
    {
        var (real, balance) = client.World.With(static world => (world.Production(world.State.Villages[0]).Amounts, world.Production(world.State.Villages[0]).Amounts[3] - world.UpkeepOf(world.State.Villages[0])));
        Assert.True(balance < 0);
        var village = OwnVillage.GetCurrent()!;
        Assert.Equal([.. real[..3], balance], village.resources!.resourcesProduction);

        var window = client.Open(DetailWindows.ResourceOverview);
        var helped = 0;
        for (var page = 0; page < 4; page++)
        {
            var tab = (ResourceOverviewTabController)window.SetWindowTab(page)!;
            client.Run(seconds: 1);
            Assert.Equal(real[page], tab.productionTotal);
            Assert.Equal(tab.productionTotal + (tab.goldFeature!.isActive ? 0 : tab.goldOffer), tab.productionWithBonus);
            Assert.Equal(tab.bonusOases.Count > 0, tab.productionFromOases > 0);
            helped += tab.bonusOases.Count;
            Assert.True(tab.goldOffer > 0);
        }

        Assert.True(helped > 1);
        var crop = (CropBalanceTabController)window.SetWindowTab(4)!;
        client.Run(seconds: 1);
        Assert.Equal(balance, crop.balanceNow);
        Assert.Equal(
            crop.cropBalance,
            crop.buildingsAndOases + crop.populationAndConstructions + crop.productionFromHero + crop.productionFromGoldFeature + crop.ownTroops + crop.foreignTroops);

        var overview = (VillageOverviewMainController)client.Open(DetailWindows.VillageOverview);
        var sums = client.World.With(static world => Enumerable.Range(0, 4).Select(index => world.VillagesOf(world.State.Players[0])
            .Sum(each => world.Production(each).Amounts[index] - (index == 3 ? world.UpkeepOf(each) : 0))).ToArray());
        client.RunUntil(() => overview.ownVillages.Count > 0 && overview.ownVillages.All(static row => row.ownVillage!.resources is { isFilled: true }));
        Assert.Equal(sums, ViewModel.GetInstanceOf<VillageOverviewResourcesController>()!.productionSum!.GetAsArray());
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void An_oasis_that_was_lost_since_the_last_look_counts_no_more()
    {
        var before = Clay();
        client.World.With(static world => world.State.Oases.RemoveAll(oasis => oasis.VillageId == world.State.Villages[0].Id));
        client.Windows.OpenWindows[^1].Hide();
        Assert.True(Clay() < before);
        Assert.Equal((int)client.World.With(static world => world.Production(world.State.Villages[0]).Amounts[1]), Clay());
    }

    private int Clay()
    {
        var page = (ResourceOverviewTabController)client.Open(DetailWindows.ResourceOverview).SetWindowTab(1)!;
        client.Run(seconds: 1);
        return page.productionTotal;
    }
}
