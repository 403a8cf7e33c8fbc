/*
 * Checks that resources given back when the stores have no room end up in the hero's bag as items.
 * Each test works on a human player's second village, whose stores and bag the constructor brings
 * to a known state: full and without resource items. A test then lets something be paid or taken
 * along, fills the stores again or leaves a known gap, calls the thing off, and reads the bag with
 * InTheBag. What fits goes into the stores, and only the rest may show up in the bag.
 */
using Velmora.LocalWorld;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Heroes;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.LocalWorld.Simulation.Reports;

namespace Velmora.Tests.World.Server;

/// <summary>Whoever takes something back has what he has paid, also when his stores are full.</summary>
public sealed class GivingBackTests : IDisposable
{
    private readonly WorldServer world = TurnedWorld.Start(settings: new WorldSettings { Size = 101, IsQuiet = true });
    private readonly Visitor visitor;
    /// <summary>
    /// Only the id is kept, and each use looks the village up inside world.With.
    /// </summary>
    private readonly int village;

    public GivingBackTests()
    {
        visitor = Visitor.LoggedIn(world);
        village = world.With(static it =>
        {
            var village = it.VillagesOf(it.Human).ElementAt(1);
            // Requests that name no village, such as the one for an offer, are meant for the
            // current one.
            it.Human.CurrentVillageId = village.Id;
            // The four resources are the types from Bag.Wood on, so the bag starts at zero for
            // them.
            it.Human.Hero.Items.RemoveAll(static item => item.Type >= Bag.Wood);
            // The tests fetch their offer or order with Single, which fails if an older one is
            // left.
            village.Offers.Clear();
            village.Orders.Clear();
            return village.Id;
        });
        FillStores();
    }

    [Fact]
    public void An_offer()
    {
        // Paying the 700 clay leaves room for 700 in a store that was full.
        Assert.Equal(200, visitor.Post("marketplace/offers", new { offering = new { resource = "clay", amount = 700 }, searching = new { resource = "iron", amount = 350 } }).Status);
        var offer = world.With(it => it.FindVillage(village)!.Offers.Single().Id);
        // Since then the clay pits have yielded 200.
        world.With(it => it.FindVillage(village)!.Stock[1] += 200);
        Assert.Equal(200, visitor.Send("DELETE", $"api/marketplace/offers/{offer}").Status);
        // Of the 700 that come back, 500 fit beside the 200 yielded since, and 200 go to the bag.
        Assert.Equal([0, 200, 0, 0], InTheBag());
        Assert.True(AreFull());
    }

    [Fact]
    public void An_order()
    {
        var slot = world.With(it => it.FindVillage(village)!.Buildings.First(static field => field.Type == BuildingTypes.Cropland).Slot);
        // Read before the request, as the expected amount depends on the level that stands at that
        // time.
        var (type, level) = world.With(it => (it.FindVillage(village)!.OnSlot(slot)!.Type, it.FindVillage(village)!.OnSlot(slot)!.Level));
        Assert.Equal(200, visitor.Post($"building/build/{slot}", new { buildingId = type }).Status);
        // Paying has made room; without filling it again the refund would vanish into the stores
        // and the bag stay empty.
        FillStores();
        var order = world.With(it => it.FindVillage(village)!.Orders.Single().Id);
        Assert.Equal(200, visitor.Post($"building/cancel/{order}").Status);
        // Expected is the cost of the level already standing, not of the one ordered: Cost(4) for
        // a field of level 4, and Cost(1) for level 0.
        Assert.Equal(Catalogue.Building(type).Cost(Math.Max(1, level)).Amounts, InTheBag());
    }

    [Fact]
    public void A_field_that_may_not_grow_so_far_any_more()
    {
        var (cost, old) = world.With(it =>
        {
            var capital = it.VillagesOf(it.Human).Single(static each => each.IsCapital);
            it.Human.CurrentVillageId = capital.Id;
            capital.Orders.Clear();
            var field = capital.Buildings[0];
            // Near the capital's own limit, so the order for one level more is allowed now but no
            // longer once the village has lost its rank.
            field.Level = capital.MaxLevel(Catalogue.Building(field.Type)) - 3;
            // The order is added directly, so nothing is paid, and it ends late enough not to be
            // finished during the test.
            capital.Orders.Add(new() { Id = it.NextId(), Slot = field.Slot, Type = field.Type, Level = field.Level + 1, EndsAt = it.Now + 9999 });
            // The second village gets a palace so that it can be made the capital.
            it.FindVillage(village)!.OnSlot(26)!.Type = BuildingTypes.Palace;
            it.FindVillage(village)!.OnSlot(26)!.Level = 1;
            return (Catalogue.Building(field.Type).Cost(field.Level + 1).Amounts, capital.Id);
        });
        // Fills the old capital too, so the whole cost has to land in the bag.
        FillStores();
        Assert.Equal(200, visitor.Post($"village/{village}/make-capital", new { password = world.Password }).Status);
        Assert.Equal(cost, InTheBag());
        Assert.Empty(world.With(it => it.FindVillage(old)!.Orders));
    }

    /// <summary>Somebody else was faster.</summary>
    [Fact]
    public void What_settlers_took_along_who_found_no_place()
    {
        var (march, room) = world.With(it =>
        {
            var home = it.FindVillage(village)!;
            (home.Marches, home.Stock[2]) = ([], home.StorageCapacity - 300);
            // The last village's cell is taken, so the three settlers must fail. An empty array is
            // passed as the troops to draw from, instead of the village's own.
            var march = it.Marches.Start(home, new int[11], new() { Kind = MarchKind.Settling, FromCell = it.CellOf(home).Id, ToCell = it.CellOf(it.State.Villages[^1]).Id, Units = [0, 0, 0, 0, 0, 0, 0, 0, 0, 3, 0] });
            march.ArrivesAt = it.Now + 1;
            return (march, home.StorageCapacity - (int)home.Stock[2]);
        });
        world.Clock.Advance(1);
        // Wood and clay had no room at all, so their whole baggage is in the bag.
        Assert.Equal([Settling.Baggage, Settling.Baggage], InTheBag().Where((_, i) => i is 0 or 1));
        // Iron first fills the gap of about 300. Up to 10 more are allowed, because what the mines
        // yield meanwhile narrows that gap.
        Assert.InRange(InTheBag()[2], Settling.Baggage - room, Settling.Baggage - room + 10);
        // The pattern always matches and only gives the march a name. The settlers walk home
        // without loot, as the resources are back already.
        Assert.Equal((MarchKind.Return, 3, 0), world.With(it => it.FindVillage(village)!.Marches.Single()) is var back ? (back.Kind, back.Units[9], back.Loot.Sum) : default);
        Assert.NotSame(march, world.With(it => it.FindVillage(village)!.Marches.Single()));
        var place = world.With(static it => it.CellOf(it.State.Villages[^1]).Place);
        Assert.Equal($"No village was founded at {place}. Somebody lives there already. The settlers come home, and the resources that they took along are back.",
            world.With(static it => it.Archive.Of(it.Human).Single(static report => report.Kind == ReportKind.SettlingFailed).Title));
    }

    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }

    /// <summary>
    /// Covers all villages of the player, not just the current one; crop has a capacity of its own.
    /// </summary>
    private void FillStores() => world.With(static it =>
    {
        foreach (var village in it.VillagesOf(it.Human))
            village.Stock = [village.StorageCapacity, village.StorageCapacity, village.StorageCapacity, village.CropCapacity];
    });

    private bool AreFull() => world.With(it => it.FindVillage(village)!.Stock.SequenceEqual(
        [it.FindVillage(village)!.StorageCapacity, it.FindVillage(village)!.StorageCapacity, it.FindVillage(village)!.StorageCapacity, it.FindVillage(village)!.CropCapacity]));

    /// <summary>As the hero's page shows it.</summary>
    private int[] InTheBag()
    {
        var things = visitor.Ask("ownPlayer { hero { inventory { typeId amount } } }").GetProperty("hero").GetProperty("inventory").EnumerateArray().ToList();
        // The four types follow one another from Bag.Wood, in the order of Stock. Several stacks
        // of a type are added up, and a missing type gives 0.
        return [.. Enumerable.Range(Bag.Wood, 4).Select(type => things.Where(thing => thing.GetProperty("typeId").GetInt32() == type).Sum(static thing => thing.GetProperty("amount").GetInt32()))];
    }
}
