/*
 * Prepares a village so that something stands in the way of a building, and checks the text that
 * its page then shows. Expect does the main work: it restores the village, applies a change in the
 * world, makes the client fetch the village again, opens the building's page and looks for the
 * text. Levels, stock and the first kind of troops are restored, but orders are not, so the
 * sequence of Expect calls within a test matters. Other tests change the world behind an open page
 * and watch what the page makes of it.
 */
using DODezade.UIComponents.Windows;
using Velmora.Screens.Windows;
using LivingVillage = Velmora.LocalWorld.Simulation.Village;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Tests.Client.Economy;

/// <summary>Whatever can't be built says why, and until when.</summary>
public sealed class ObstacleTests : IDisposable
{
    private const int Plenty = 30_000;

    private readonly HeadlessClient client;
    /// <summary>
    /// The building levels as the first Expect found them, by position in the village's list. xUnit
    /// makes a new instance for each case, so this starts as null every time.
    /// </summary>
    private int[]? levels;

    public ObstacleTests()
    {
        client = new();
        // Without Plus a single order keeps the builders busy, which
        // Each_obstacle_has_its_own_text needs. The client has to fetch the player again to know
        // of it.
        client.World.With(static world => world.Human.PlusUntil = 0);
        OwnPlayer.Get(forceRefresh: true, OwnPlayer.Query.GoldFeatures);
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void Each_obstacle_has_its_own_text()
    {
        // The text stops after "00:0", so any wait of less than ten minutes fits.
        Expect(TypeId.Warehouse, "There will be enough resources in 00:0", static village => village.Stock[0] = 2700);
        Expect(TypeId.Warehouse, "You lack resources, and this village eats all", static village =>
        {
            // With 2000 troops to feed the crop does not grow, so no moment can be named at which
            // 10 will have become enough.
            village.Stock = [Plenty, Plenty, Plenty, 10];
            village.Troops[0] = 2000;
        });
        Expect(TypeId.MainBuilding, "There is not enough free crop.", static village => LevelOf(village, TypeId.Cropland, 0));
        Expect(TypeId.MainBuilding, "Your warehouse is too small", static village => LevelOf(village, TypeId.Warehouse, 1));
        Expect(TypeId.MainBuilding, "Your granary is too small", static village => LevelOf(village, TypeId.Granary, 1));
        Expect(TypeId.MainBuilding, "Your warehouse and granary are too small", static village =>
        {
            LevelOf(village, TypeId.Warehouse, 1);
            LevelOf(village, TypeId.Granary, 1);
        });
        Expect(TypeId.MainBuilding, "Nothing left to improve", static village => LevelOf(village, TypeId.MainBuilding, 20));

        // One level below the highest, the tap that follows orders the last level there is.
        var highest = BootstrapData.Get().buildings!.Find(static definition => definition.type == (int)TypeId.Cranny)!.maxLevel;
        Expect(TypeId.Cranny, "", village => LevelOf(village, TypeId.Cranny, highest - 1));
        client.Program.TapText("Upgrade");
        client.Run(seconds: 1);
        // Expect sets the level back but leaves the order from the tap running. That same order
        // keeps the builders busy for the warehouse in the next call.
        Expect(TypeId.Cranny, "The highest level is ordered already.", village => LevelOf(village, TypeId.Cranny, highest - 1));
        Expect(TypeId.Warehouse, "Your builders are busy. They are free again in 0", static _ => { });

        var choice = client.Opener.ShowNewBuilding(37)!;
        choice.OpenDetailPopup(choice.lockedBuildings[0]);
        client.Run(seconds: 0.5);
        AssertShown("Other buildings are needed first.");
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>With Plus they take another order while one is left.</summary>
    [Fact]
    public void Builders_with_two_orders_are_free_when_the_first_is_done()
    {
        client.World.With(static world => world.Human.PlusUntil = world.Now + 1_000_000);
        client.Wait(OwnPlayer.PromiseGet());
        // With Plus and no orders nothing stands in the way, so the refusal further down must come
        // from the two orders.
        Expect(TypeId.Warehouse, "Upgrade to level", static _ => { });
        client.World.With(static world =>
        {
            // The academy's end counts, not the barracks': 605 seconds are 00:10:05, and "00:10:0"
            // still fits while at least 600 are left. That allows for the seconds that pass until
            // the page is read.
            foreach (var (type, seconds) in new[] { (TypeId.Academy, 605), (TypeId.Barracks, 3000) })
            {
                var house = Current(world).Buildings.Find(building => building.Type == (int)type)!;
                world.Builders.Order(Current(world), house.Slot, house.Type, masterBuilder: false).EndsAt = world.Now + seconds;
            }
        });
        Expect(TypeId.Warehouse, "They are free again in 00:10:0", static _ => { });
    }

    /// <summary>A capital's fields grow higher, so the rules know a next level. The builders are busy elsewhere, and there is gold for the master builder.</summary>
    [Theory]
    [InlineData(TypeId.ClayPit)]
    [InlineData(TypeId.Cranny)]
    public void Nothing_is_offered_after_the_last_level(TypeId type)
    {
        // The player moves before the first Expect, because that call records the levels which the
        // later ones restore.
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(OwnVillage.CollectionGetFromOwnPlayerVillages()[1].id));
        var last = BootstrapData.Get().buildings!.Find(definition => definition.type == (int)type)!.maxLevel;
        client.World.With(static world => world.Human.Gold = 500);
        // The warehouse order occupies the builders, so that the last level of the other building
        // goes to the master builder.
        Expect(TypeId.Warehouse, "", static _ => { });
        client.Tap("upgradeTab_upgrade");
        Expect(type, $"Upgrade to level {last}", village => LevelOf(village, type, last - 1));
        client.Tap("upgradeTab_masterBuilder_queue");
        Assert.Equal(["The highest level is ordered already.", "Upgrade"], Offered());

        Expect(type, "Nothing left to improve", village => LevelOf(village, type, last));
        // Offered gives nothing when the heading it looks for is missing, too. The Expect just
        // before has made sure that the heading is shown.
        Assert.Empty(Offered());

        // What it costs, the master builder, and what stands at the foot.
        IEnumerable<string> Offered() => client.Windows.OpenWindows[^1].Node.Says().SkipWhile(static text => text != "Nothing left to improve").Skip(2);
    }

    [Fact]
    public void What_can_be_paid_soon_can_be_ordered_just_then()
    {
        // "00:00:" stands for less than a minute, which keeps the wait below short.
        Expect(TypeId.Warehouse, "There will be enough resources in 00:00:", static village => village.Stock[0] = 2750);
        // Can be read once Expect has opened the page. The same object is watched to the end, so
        // the refusal has to go from it without the page being opened again.
        var page = ViewModel.GetInstanceOf<GenericUpgradeTabController>()!.selectedBuilding!;
        var time = page.possibleAt;
        client.Run(seconds: 6);
        // It is a moment, not a length of time that begins anew with each look.
        Assert.Equal(time, page.possibleAt);
        // Waits as long as the page itself has promised, with ten seconds to spare.
        client.RunUntil(() => page.upgradeError == 0, atMost: time - GameHelper.GetTimestamp() + 10);
        client.Program.TapText("Upgrade");
        client.Run(seconds: 1);
        Assert.Single(OwnVillage.GetCurrent()!.buildEvents!);
    }

    [Fact]
    public void What_the_master_builder_will_take_is_not_there_for_others()
    {
        client.World.With(static world => world.Human.PlusUntil = world.Now + 1_000_000);
        client.Wait(OwnPlayer.PromiseGet());
        // Wood is the one resource that falls short, so the moment depends on wood alone and can
        // be worked out below.
        Expect(TypeId.Warehouse, "There will be enough resources in", static village => village.Stock[0] = 100);
        var page = ViewModel.GetInstanceOf<GenericUpgradeTabController>()!.selectedBuilding!;
        var (before, cost) = (page.possibleAt, 0);
        client.World.With(world =>
        {
            var (village, cellar) = (Current(world), Current(world).Buildings.Find(static building => building.Type == (int)TypeId.Cranny)!);
            // "is var order" fits any value and merely names the order inside the expression, so
            // that its type and level give the wood it costs.
            cost = world.Builders.Order(village, cellar.Slot, cellar.Type, masterBuilder: true) is var order ? LocalWorld.Data.Catalogue.Building(order.Type).Cost(order.Level).Wood : 0;
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        client.Run(seconds: 1);
        // The wood for the master builder has to be produced on top. At a cost of 360 and 720 wood
        // an hour the moment moves by 360 * 3600 / 720 = 1800 seconds. Ten seconds either way
        // allow for rounding and for the time between the two looks.
        Assert.InRange(page.possibleAt - before - (cost * 3600L / OwnVillage.GetCurrent()!.resources!.lumberProduction), -10, 10);
    }

    [Fact]
    public void A_wonder_says_that_its_plan_is_missing()
    {
        client.Open(DetailWindows.WonderOfTheWorld);
        client.World.With(static world =>
        {
            // A stock of 10 each would be a reason to refuse as well, yet the missing plan is what
            // has to be named.
            world.State.Artefacts.Clear();
            (Current(world).Stock, Current(world).OnSlot(LivingVillage.WonderSlot)!.Level) = ([10, 10, 10, 10], 2);
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        client.Open(DetailWindows.WonderOfTheWorld).SetWindowTab(0);
        client.Run(seconds: 1);
        AssertShown("A wonder only grows for whoever has its plan.");
        Assert.False(client.Shown<Velmora.Screens.Kit.Button>().Last().Interactable);
    }

    [Fact]
    public void A_stock_that_fell_short_on_the_server_is_told_and_shown()
    {
        BuildingWindowSamples.Show(TypeId.Warehouse);
        client.Run(seconds: 1);
        // The client is not told of this, so its page still offers the upgrade and the refusal has
        // to come from the world.
        client.World.With(static world => Current(world).Stock = [100, Plenty, Plenty, Plenty]);
        client.Program.TapText("Upgrade");
        client.Run(seconds: 0.5);
        AssertShown("You do not have enough resources.");
        AssertShown("There will be enough resources in");
        // The refusal has to bring the true stock to the client, without closing the window.
        Assert.Equal(100, OwnVillage.GetCurrent()!.resources!.resourceAmounts.wood);
        Assert.Single(client.Windows.OpenWindows);
    }

    private static LivingVillage Current(LocalWorld.Simulation.GameWorld world) => world.State.Villages.First(village => village.Id == world.State.Players[0].CurrentVillageId);

    /// <summary>
    /// Sets all buildings of the type, so every cropland of the village changes and not just one. A
    /// type that the village lacks changes nothing.
    /// </summary>
    private static void LevelOf(LivingVillage village, TypeId type, int level) => village.Buildings.FindAll(building => building.Type == (int)type).ForEach(building => building.Level = level);

    /// <summary>
    /// Looks at the running labels of all canvases, not just the top window. The text may be part
    /// of a label, but the line breaks keep it from matching across two of them.
    /// </summary>
    private static void AssertShown(string text)
    {
        var shown = string.Join("\n", Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Label>()).Where(static label => label.IsRunning).Select(static label => label.Text));
        Assert.Contains(text, shown, StringComparison.Ordinal);
    }

    /// <summary>Changes a village that has plenty of everything, and looks at one of its buildings.</summary>
    private void Expect(TypeId type, string text, Action<LivingVillage> change)
    {
        client.World.With(world =>
        {
            var village = Current(world);
            // Recorded before the first change, and matched by position afterwards, so the list
            // must keep its order and must not become shorter.
            levels ??= [.. village.Buildings.Select(static building => building.Level)];
            for (var index = 0; index < levels.Length; index++)
                village.Buildings[index].Level = levels[index];
            (village.Stock, village.Troops[0]) = ([Plenty, Plenty, Plenty, Plenty], 0);
            // Comes after the restoring, so that it has the last word on levels, stock and troops.
            change(village);
        });
        // The page is built from what the client knows, so the changed village has to be fetched
        // before the page is shown.
        OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId);
        client.Run(seconds: 0.2);
        BuildingWindowSamples.Show(type);
        client.Run(seconds: 0.5);
        AssertShown(text);
    }
}
