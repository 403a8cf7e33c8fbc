/*
 * Brings a world into a state where many things are under way at once, and tells from a saved file
 * which kinds of them it holds. GiveOrders first resets the human's first two villages and then
 * starts orders through the simulation's own parts, without requests. EndSoon builds on it and
 * sets the end of the world half an hour ahead. UnderWay works apart from both, on the bytes of a
 * save.
 */
using System.Text.Json;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Saving;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Feasts;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.LocalWorld.Simulation.Trade;

namespace Velmora.Tests.World;

/// <summary>A player who has given an order of each kind.</summary>
internal static class BusyWorld
{
    /// <summary>
    /// The world must offer what is picked here: two villages and an oasis of the human, an
    /// adventure for him, at least ten players, and a free valley. Otherwise a lookup throws.
    /// </summary>
    public static void GiveOrders(GameWorld it)
    {
        var (home, second) = (it.VillagesOf(it.Human).First(), it.VillagesOf(it.Human).ElementAt(1));
        (it.Human.Gold, it.Human.Silver, it.Human.Culture) = (500, 5000, 90_000);
        it.Human.Prolongs.Add(Subscriptions.Plus);
        it.Human.PlusUntil = it.Now + (2 * Duration.Day);
        foreach (var village in (Village[])[home, second])
        {
            (village.Daughters, village.Demolition) = (0, null);
            // What was under way before is dropped, so that queues are empty and the outcome
            // depends on the orders below alone.
            village.Marches.Clear();
            village.Orders.Clear();
            village.Batches.Clear();
            village.Studies.Clear();
            village.Feasts.Clear();
            // The slots matter: the orders below name 22 for the barracks, 23 for the smithy and
            // 27 for the embassy.
            Build(village, 19, BuildingTypes.Warehouse);
            Build(village, 20, BuildingTypes.Granary);
            Build(village, 21, BuildingTypes.MainBuilding);
            Build(village, 22, BuildingTypes.Barracks);
            Build(village, 23, BuildingTypes.Smithy);
            Build(village, 24, BuildingTypes.TownHall);
            Build(village, 25, BuildingTypes.Residence);
            Build(village, 26, BuildingTypes.Marketplace);
            Build(village, 27, BuildingTypes.Embassy);
            village.Stock = [60_000, 60_000, 60_000, 60_000];
            // Enough for the marches below, which ask the first village for 100 of the 200, 20 of
            // the 50 and all three at index 9. The last place is the hero's, and only the first
            // village gets him.
            village.Troops = [200, 50, 0, 0, 0, 0, 0, 0, 0, 3, 0];
        }
        (home.Troops[^1], it.Human.Hero.HomeId, it.Human.Hero.Health, it.Human.Hero.HealthAt) = (1, home.Id, 100, it.Now);

        // One order goes to the builders themselves and one to the master builder, so both kinds
        // are present.
        it.Builders.Order(home, slot: 2, home.OnSlot(2)!.Type, masterBuilder: false);
        it.Builders.Order(home, slot: 23, BuildingTypes.Smithy, masterBuilder: true);
        it.Demolitions.Begin(home, slot: 27);
        it.Training.Train(home, home.OnSlot(22)!, [40, 0, 0, 0, 0, 0, 0, 0, 0, 0]);
        it.Studies.Improve(home, 1);
        it.Feasts.Begin(home, FeastKind.Small);
        // Goods travel both ways: a shipment of two runs leaves the first village, while the trade
        // route belongs to the second and leads back.
        it.Market.Send(home, second, new Goods(500, 0, 100, 0), runs: 2);
        it.TradeRoutes.Add(second, new TradeRoute { ToId = home.Id, Goods = new Goods(0, 300, 0, 0), Hour = 6, EveryHours = 6, IsEnabled = true });
        it.Offers.Create(home, new Offer { Offered = 1, OfferedAmount = 300, Wanted = 2, WantedAmount = 300 });
        // Giving up takes time, and the oasis's EndsAt is what UnderWay looks for.
        it.Oases.GiveUp(it.State.Oases.First(taken => it.FindVillage(taken.VillageId)!.PlayerId == it.Human.Id));
        // The seller gets his item first, since Sell takes the last one he has. Then the human
        // bids on the last auction that is running.
        it.State.Players[9].Hero.Items.Add(new() { Id = it.NextId(), Type = 106, Amount = 5, Place = 1 });
        it.Auctions.Sell(it.State.Players[9], it.State.Players[9].Hero.Items[^1], amount: 5);
        it.Auctions.Bid(it.Human, it.Auctions.Running.Last(), limit: 900);
        it.Post.Send(it.Human, it.State.Players[7].Name, "Iron", "Have you got some?", topic: null);

        var neighbour = it.State.Villages.Where(village => !it.AreFriends(it.Owner(village), it.Human)).MinBy(village => it.Distance(home, village))!;
        // Ids count from 1 to Size * Size. Of all valleys without a village the nearest is
        // settled.
        var free = Enumerable.Range(1, it.Settings.Size * it.Settings.Size).Select(it.Terrain.ById).Where(cell => cell.Kind == LocalWorld.Land.CellKind.Valley && it.VillageAt(cell.Id) is null).MinBy(cell => it.Distance(it.CellOf(home), cell))!;
        Send(home, MarchKind.Raid, it.CellOf(neighbour).Id, [100, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0]);
        Send(home, MarchKind.Reinforcement, it.CellOf(second).Id, [0, 20, 0, 0, 0, 0, 0, 0, 0, 0, 0]);
        Send(home, MarchKind.Settling, free.Id, [0, 0, 0, 0, 0, 0, 0, 0, 0, 3, 0]);
        Send(home, MarchKind.Adventure, it.Human.Adventures[0].CellId, [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1]);
        // Set after the human's raid has started, so that the neighbour can spare the 20 men who
        // now march against the second village.
        neighbour.Troops = [30, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0];
        Send(neighbour, MarchKind.Raid, it.CellOf(second).Id, [20, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0]);

        // Plan makes the march out of the wish, and Start takes it from the troops of the village
        // that sends it.
        void Send(Village from, MarchKind kind, int cell, int[] units) => it.Marches.Start(from, from.Troops, it.TroopOrders.Plan(from, kind, it.PlaceAt(cell), units));
    }

    /// <summary>Half an hour later the player finishes a wonder, or the last day is over.</summary>
    public static void EndSoon(GameWorld it, bool isWon)
    {
        it.State.IsUntouched = false;
        GiveOrders(it);
        if (!isWon)
        {
            // The founding is moved back by all the time left except 1800 seconds. With 10,000
            // seconds to go it moves by 8,200, and the end moves along with it.
            it.State.FoundedAt -= it.EndsAt - it.Now - 1800;
            return;
        }

        var village = it.VillagesOf(it.Human).ElementAt(1);
        (village.HasWonderSite, village.OnSlot(Village.WonderSlot)!.Type, village.OnSlot(Village.WonderSlot)!.Level) = (true, BuildingTypes.WonderOfTheWorld, 99);
        // Put into the list directly, past the builders and their conditions. GiveOrders left this
        // village without building orders, so it is the only one there.
        village.Orders.Add(new() { Id = it.NextId(), Slot = Village.WonderSlot, Type = BuildingTypes.WonderOfTheWorld, Level = 100, StartsAt = it.Now, EndsAt = it.Now + 1800 });
    }

    /// <summary>All in a world's file that somebody would wait for.</summary>
    public static string UnderWay(byte[] file)
    {
        var state = JsonSerializer.Deserialize(file, WorldJson.Default.WorldState)!;
        // Things of different types are gathered as objects and told by the names of their types,
        // each name once. OfType drops nulls, such as the demolition of a village that has none.
        // An oasis appears under the type of its time, not its own.
        return string.Join(", ", state.Villages.SelectMany(static village => (IEnumerable<object?>)
            [.. village.Marches, .. village.Shipments, .. village.Orders, .. village.Batches, .. village.Studies, .. village.Feasts, village.Demolition, .. village.Routes.Where(static route => route.IsEnabled)])
            .Concat(state.Oases.Select(static taken => (object?)taken.EndsAt)).Concat(state.Auctions.Where(static auction => !auction.IsOver)).OfType<object>().Select(static thing => thing.GetType().Name).Distinct());
    }

    private static void Build(Village village, int slot, int type)
    {
        // A type stands only once afterwards: any other slot with it is emptied, and whatever
        // stood on the wanted slot is replaced.
        foreach (var other in village.Buildings.Where(other => other.Type == type && other.Slot != slot))
            other.Type = other.Level = 0;
        (village.OnSlot(slot)!.Type, village.OnSlot(slot)!.Level) = (type, 10);
    }
}
