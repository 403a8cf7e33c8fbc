using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Sends troops on their way, and lets happen what they came for.</summary>
public sealed class Marches(GameWorld world)
{
    private readonly Assaults assaults = new(world);
    private readonly Scouting scouting = new(world);

    public IEnumerable<(Village Home, March March)> All => world.State.Villages.Where(village => village.Marches.Count > 0)
        .SelectMany(village => village.Marches.Select(march => (village, march)));

    /// <summary>Troops that somebody else sends to a village, or to one of its oases.</summary>
    public IEnumerable<(Village Home, March March)> To(Village village)
    {
        var cells = world.OasesOf(village).Select(oasis => oasis.Cell.Id).Append(world.CellOf(village).Id).ToHashSet();
        return All.Where(entry => entry.March.Kind != MarchKind.Return && cells.Contains(entry.March.ToCell));
    }

    /// <summary>How long a group of troops takes, at the speed of the slowest. What their hero wears helps all.</summary>
    public int Seconds(Village home, Cell from, Cell to, IReadOnlyList<int> units)
    {
        var beyond = (IsMove(from, to, units) ? 100 : TournamentSquare(home)) + (units[^1] > 0 ? HeroBook.Worn(world.Owner(home), "MORE_TROOPS_SPEED") : 0);
        return Rounding.Whole(Travel.Seconds(Travel.Shortened(world.Distance(from, to), beyond), (float)Speed(home, from, to, units)));
    }

    /// <summary>Cells an hour.</summary>
    public double Speed(Village home, Cell from, Cell to, IReadOnlyList<int> units)
    {
        var speeds = units.Take(10).Select((amount, i) => amount > 0 ? Catalogue.Unit(home.Tribe, i + 1).Speed * world.Speed : int.MaxValue);
        var slowest = (units[^1] > 0 ? speeds.Append(world.Heroes.Speed(world.Owner(home))) : speeds).Min();
        return slowest * world.Relics.FactorIn(home, Relics.Power.Marching) * (100 + (units[^1] > 0 ? Haste(home, from, to) : 0)) / 100;
    }

    /// <summary>What the hero's things add to the speed of those who go with him, in per cent.</summary>
    private int Haste(Village home, Cell from, Cell to)
    {
        var owner = world.Owner(home);
        var haste = HeroBook.Worn(owner, "MORE_ARMY_SPEED");
        if (to.Id == world.CellOf(home).Id)
            haste += HeroBook.Worn(owner, "MORE_RETURN_SPEED");
        if (world.VillageAt(from.Id) is not { } first || world.VillageAt(to.Id) is not { } last)
            return haste;
        Player[] hosts = [world.Owner(first), world.Owner(last)];
        return haste + (hosts.All(host => host == owner) ? HeroBook.Worn(owner, "MORE_SPEED_BETWEEN_OWN_VILLAGES")
            : hosts.All(host => world.AreFriends(owner, host)) ? HeroBook.Worn(owner, "MORE_TROOPS_SPEED_BETWEEN_CONFEDERACY") : 0);
    }

    /// <summary>Lets troops leave a place. Whoever asks has made sure that they are there and may go.</summary>
    /// <param name="standing">The troops that they are taken from.</param>
    public March Start(Village home, int[] standing, March march)
    {
        var seconds = Seconds(home, world.Terrain.ById(march.FromCell), world.Terrain.ById(march.ToCell), march.Units);
        world.Settle(home);
        if (world.PlaceAt(march.FromCell).Lord is { } host && host != home)
            world.Settle(host);
        for (var i = 0; i < standing.Length; i++)
            standing[i] -= march.Units[i];
        march.Id = world.NextId();
        march.StartedAt = world.Now;
        march.ArrivesAt = world.Now + Math.Max(1, seconds);
        home.Marches.Add(march);
        return march;
    }

    /// <summary>Sends troops home from wherever they are.</summary>
    /// <returns>Their march, if anybody is left.</returns>
    public March? Return(Village home, int fromCell, int[] units, Goods loot = default) => units.All(amount => amount == 0)
        ? null
        : Start(home, new int[11], new March { Kind = MarchKind.Return, FromCell = fromCell, ToCell = world.CellOf(home).Id, Units = units, Loot = loot });

    /// <summary>Troops that have just left turn round and need as long for the way back. Those who were moved on go back to where they stood.</summary>
    public void Recall(Village home, March march)
    {
        if (march.Kind == MarchKind.Return || march.IsRecalled || world.Now > march.StartedAt + Travel.CallWithin)
            throw new RefusedException("Your troops are out of earshot.");

        if (march.Kind == MarchKind.Settling)
        {
            world.GiveBack(home, Settlers.Baggage);
        }
        (march.FromCell, march.ToCell) = (march.ToCell, march.FromCell);
        march.ArrivesAt = world.Now + Math.Max(1, world.Now - march.StartedAt);
        march.IsRecalled = true;
        if (march.Kind != MarchKind.Forwarding)
            march.Kind = MarchKind.Return;
    }

    /// <summary>When the first troops of a village arrive somewhere.</summary>
    internal static long FirstArrival(Village home)
    {
        var first = long.MaxValue;
        foreach (var march in home.Marches)
            first = Math.Min(first, march.ArrivesAt);
        return first;
    }

    internal WorldEvent? NextEvent(Village home) =>
        home.Marches.MinBy(march => march.ArrivesAt) is { } next ? new WorldEvent(next.ArrivesAt, () => Arrive(home, next), () => GiveUp(home, next)) : null;

    private void Arrive(Village home, March march)
    {
        world.Settle(home);
        home.Marches.Remove(march);
        switch (march.Kind)
        {
            case MarchKind.Attack or MarchKind.Raid:
                assaults.Strike(home, march);
                break;
            case MarchKind.Scouting:
                scouting.Look(home, march);
                break;
            case MarchKind.Reinforcement or MarchKind.Forwarding:
                Stay(home, march);
                break;
            case MarchKind.Settling:
                world.Settlers.Settle(home, march);
                break;
            case MarchKind.Adventure:
                world.Adventures.Finish(home, march);
                break;
            default:
                ComeHome(home, march);
                break;
        }
    }

    /// <summary>Troops whose arrival has failed are at home again, unless they have got somewhere.</summary>
    private void GiveUp(Village home, March march)
    {
        var isStillOnItsWay = home.Marches.Remove(march);
        if (!isStillOnItsWay && (march.Kind == MarchKind.Return || home.Marches.Exists(other => other.FromCell == march.ToCell && other.StartedAt == world.Now)
            || world.GarrisonsOf(home).Any(entry => entry.CellId == march.ToCell)))
            return;
        for (var i = 0; i < march.Units.Length; i++)
            home.Troops[i] += march.Units[i];
    }

    private static void ComeHome(Village home, March march)
    {
        for (var i = 0; i < march.Units.Length; i++)
            home.Troops[i] += march.Units[i];
        home.Add(march.Loot);
        for (var i = 0; i < march.Animals?.Length; i++)
            home.Animals[i] += march.Animals[i];
    }

    private void Stay(Village home, March march)
    {
        var place = world.PlaceAt(march.ToCell);
        if (place.Village == home)
        {
            ComeHome(home, march);
            return;
        }
        if (place.Guests is not { } guests || place.Lord is not { } lord)
        {
            Return(home, march.ToCell, march.Units);
            return;
        }

        // The report tells of him, too, who then lives there and is no guest.
        var staying = march.Units;
        if (march.MovesHero && lord.PlayerId == home.PlayerId && place.Village is { } newHome)
        {
            newHome.Troops[^1] += march.Units[^1];
            world.Owner(home).Hero.HomeId = newHome.Id;
            staying = [.. march.Units[..^1], 0];
        }
        world.Settle(lord);
        Join(guests, home, staying, world.Now);
        if (!march.IsRecalled)
            world.Heralds.Reinforcement(home, march, place);
    }

    /// <summary>Adds troops to those of the same village that are already there.</summary>
    internal static void Join(List<Garrison> guests, Village home, int[] units, long now, bool isCaptive = false)
    {
        if (units.All(amount => amount == 0))
            return;

        var garrison = guests.Find(guest => guest.HomeId == home.Id && guest.IsCaptive == isCaptive);
        if (garrison is null)
            guests.Add(garrison = new Garrison { HomeId = home.Id, IsCaptive = isCaptive, Since = now });
        for (var i = 0; i < units.Length; i++)
            garrison.Units[i] += units[i];
    }

    /// <summary>A hero who goes alone from one village of his player to another. No drill field makes that way shorter.</summary>
    private bool IsMove(Cell from, Cell to, IReadOnlyList<int> units) => units[^1] > 0 && units.Take(10).All(static amount => amount == 0)
        && world.VillageAt(from.Id)?.PlayerId is { } player && world.VillageAt(to.Id)?.PlayerId == player;

    private static float TournamentSquare(Village home) => home.LevelOf(BuildingTypes.TournamentSquare) is > 0 and var level
        ? (float)Catalogue.Building(BuildingTypes.TournamentSquare).Effect(level)
        : 100;
}
