using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>Neighbours whose culture holds one village more, and who have made something of those they have, found one.</summary>
internal sealed class Colonists(GameWorld world, Mayor mayor)
{
    private const int GoodFields = 6;
    private const int FirstExpansion = 10;
    private const int Reach = 12;

    /// <summary>Returns the village that spends nothing on anything else meanwhile.</summary>
    /// <param name="player">Who may want one more.</param>
    /// <param name="waits">Whether he has other plans for the free place of a village.</param>
    public Village? Settle(Player player, Predicate<Village> waits)
    {
        var villages = world.VillagesOf(player).ToList();
        if (villages.Exists(static village => !village.HasWonderSite && Mayor.LowestField(village).Level < GoodFields) || !world.Settlers.HasCultureFor(player)
            || villages.Exists(static village => village.Marches.Exists(static march => march.Kind == MarchKind.Settling)))
            return null;
        if (villages.Find(static village => village.FreeExpansions > 0) is { } home)
        {
            if (waits(home))
                return null;
            SendFrom(home);
            return home;
        }

        var seat = villages.Find(static village => village is { HasWonderSite: false, LordsHouse: < FirstExpansion }) ?? villages[0];
        // Where no house can make room for another village, there is nothing to save for.
        if (seat.LordsHouse >= seat.ExpansionLevels[^1])
            return null;
        if (seat.Orders.Count == 0)
            mayor.Raise(seat, BuildingTypes.Residence, seat.ExpansionLevels[^1]);
        return seat;
    }

    private void SendFrom(Village home)
    {
        if (home.Troops[Units.Settler - 1] < Settling.Settlers)
        {
            Train(home, Settling.Settlers - home.AllOf(Units.Settler));
            return;
        }

        world.Settle(home);
        if (!home.Has(Settlers.Baggage) || FreeValley(home) is not { } cell)
            return;
        Neighbours.Try(() =>
        {
            var units = new int[11];
            units[Units.Settler - 1] = Settling.Settlers;
            var march = world.TroopOrders.Plan(home, MarchKind.Settling, world.PlaceAt(cell.Id), units);
            world.Pay(home, Settlers.Baggage);
            world.Marches.Start(home, home.Troops, march);
        });
    }

    private void Train(Village home, int missing)
    {
        world.Settle(home);
        if (missing <= 0 || !home.Has(Catalogue.Unit(home.Tribe, Units.Settler).Cost * missing)
            || home.Buildings.Find(static building => BuildingTypes.IsSeat(building.Type)) is not { } seat)
            return;
        Neighbours.Try(() => world.Training.Train(home, seat, [0, 0, 0, 0, 0, 0, 0, 0, 0, missing]));
    }

    /// <summary>The nearest one where nobody lives, and to which nobody is on his way.</summary>
    private Cell? FreeValley(Village home)
    {
        var from = world.CellOf(home);
        var wanted = world.Marches.All.Where(static entry => entry.March.Kind == MarchKind.Settling).Select(static entry => entry.March.ToCell).ToHashSet();
        var around = Enumerable.Range(-Reach, 2 * Reach + 1).ToList();
        return around.SelectMany(_ => around, (x, y) => world.Terrain[home.X + x, home.Y + y])
            .Where(cell => cell.Kind == CellKind.Valley && !Terrain.IsCore(cell.X, cell.Y) && world.VillageAt(cell.Id) is null && !wanted.Contains(cell.Id))
            .Select(static cell => (Cell?)cell).MinBy(cell => world.Distance(from, cell!.Value));
    }
}
