using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>The neighbours build, train and raid now and then, by the same rules as everybody.</summary>
internal sealed class Neighbours(GameWorld world)
{
    private const int Hour = 3600;
    private const int RaidOnHumanEvery = 9 * Hour;
    private const int WorthSending = 8;
    private const int Recruits = 5;

    /// <summary>The share of the troops that somebody risks against the player.</summary>
    private const double Venture = 0.4;

    public void Act()
    {
        var moment = (int)(world.Now / Pulse.Beat);
        Build(Any(moment, 1));
        Train(Any(moment, 2));
        if (moment % 3 == 0)
            RaidNeighbour(Any(moment, 3));
        if (world.Now % RaidOnHumanEvery < Pulse.Beat)
            RaidHuman(moment, world.VillagesOf(world.Human).ElementAt((int)(Chance.Hash(world.Settings.Seed, moment, 4) % (uint)world.VillagesOf(world.Human).Count())));
    }

    /// <summary>The lowest of all that stands grows first.</summary>
    private void Build(Village village)
    {
        var next = village.Buildings.Where(building => building.Level > 0 && building.Level < village.MaxLevel(Catalogue.Building(building.Type)))
            .MinBy(building => building.Level);
        if (next is not null && village.Orders.Count == 0 && CanPay(village, Catalogue.Building(next.Type).Cost(next.Level + 1)))
            Try(() => world.Builders.Order(village, next.Slot, next.Type, masterBuilder: false));
    }

    private void Train(Village village)
    {
        if (village.Buildings.Find(building => building is { Type: BuildingTypes.Barracks, Level: > 0 }) is { } barracks && village.Batches.Count == 0
            && CanPay(village, Catalogue.Unit(village.Tribe, 1).Cost * Recruits))
            Try(() => world.Training.Train(village, barracks, [Recruits, 0, 0, 0, 0, 0, 0, 0, 0, 0]));
    }

    private void RaidNeighbour(Village from)
    {
        var target = world.State.Villages
            .Where(other => other.PlayerId != world.Human.Id && !world.AreFriends(world.Owner(from), world.Owner(other)))
            .MinBy(other => world.Distance(from, other));
        if (target is not null)
            Raid(from, target, share: 0.5);
    }

    /// <summary>Somebody nearby tries whether there is anything to get.</summary>
    public void RaidHuman(int moment, Village target)
    {
        if (world.Settings.IsQuiet)
            return;

        var from = world.State.Villages
            .Where(other => !world.AreFriends(world.Human, world.Owner(other)) && other.Troops[0] * Venture >= WorthSending)
            .OrderBy(other => world.Distance(other, target)).Take(6).ElementAtOrDefault((int)(Chance.Hash(world.Settings.Seed, moment, 6) % 6));
        if (from is not null)
            Raid(from, target, Venture);
    }

    private void Raid(Village from, Village target, double share)
    {
        var units = new int[11];
        for (var i = 0; i < 6; i++)
            units[i] = Catalogue.Unit(from.Tribe, i + 1).Scouts ? 0 : (int)(from.Troops[i] * share);
        if (units.Sum() >= WorthSending)
            Try(() => world.Marches.Start(from, from.Troops, world.TroopOrders.Plan(from, MarchKind.Raid, world.PlaceAt(world.CellOf(target).Id), units)));
    }

    private bool CanPay(Village village, Goods cost)
    {
        world.Settle(village);
        return village.Has(cost);
    }

    private Village Any(int moment, int purpose)
    {
        var others = world.State.Villages.Count(village => village.PlayerId != world.Human.Id);
        return world.State.Villages.Where(village => village.PlayerId != world.Human.Id)
            .ElementAt((int)(Chance.Hash(world.Settings.Seed, moment, purpose) % (uint)others));
    }

    /// <summary>What the rules refuse, a neighbour does not do.</summary>
    public static void Try(Action act)
    {
        try
        {
            act();
        }
        catch (RefusedException)
        {
            // Another time.
        }
    }
}
