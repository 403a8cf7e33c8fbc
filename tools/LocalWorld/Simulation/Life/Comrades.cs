using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>
/// Whoever is attacked and asks his alliance for help gets men of the nearest member who can be there in time. They go home when nobody
/// is on his way to attack any more, or nobody can feed them.
/// </summary>
internal sealed class Comrades(GameWorld world)
{
    private const double Spared = 0.4;
    private const int WorthSending = 10;

    /// <returns>Who has sent men, and where they go; nothing if nobody could, or need be.</returns>
    public (Player Friend, Village Village)? Help(Player asking, IReadOnlyCollection<Player> asked)
    {
        var homes = asked.Where(friend => friend != asking && world.AreFriends(friend, asking)).SelectMany(world.VillagesOf).ToList();
        foreach (var village in world.VillagesOf(asking).ToList())
        {
            var place = world.CellOf(village);
            var attacks = Attacks(village).ToList();
            foreach (var home in homes.OrderBy(home => world.Distance(home, village)))
            {
                var units = Defenders(home);
                if (units.Sum() >= WorthSending && attacks.Exists(attack => attack.ArrivesAt > world.Now + world.Marches.Seconds(home, world.CellOf(home), place, units))
                    && Neighbours.Try(() => world.Marches.Start(home, home.Troops, world.TroopOrders.Plan(home, MarchKind.Reinforcement, world.PlaceAt(place.Id), units))))
                    return (world.Owner(home), village);
            }
        }

        return null;
    }

    /// <summary>Who writes that he is too far away when nobody can help, and which village is in danger; nothing while none is.</summary>
    public (Player Friend, Village Village)? Excuse(Player asking, IReadOnlyCollection<Player> asked)
    {
        if (world.VillagesOf(asking).FirstOrDefault(village => Attacks(village).Any()) is not { } village)
            return null;
        var farthest = asked.Where(friend => friend != asking && world.AreFriends(friend, asking)).MaxBy(friend => world.VillagesOf(friend).Min(home => world.Distance(home, village)));
        return farthest is null ? null : (farthest, village);
    }

    /// <summary>Whoever has come to help, and isn't needed any more, goes home.</summary>
    public void GoHome(Village host)
    {
        if (!world.Settings.IsQuiet && Others(host).Any() && !Attacks(host).Any())
            SendHome(host);
    }

    /// <summary>Those who belong to other players leave a village with all that they have.</summary>
    public void SendHome(Village host)
    {
        foreach (var (cellId, guests, guest) in Others(host).ToList())
        {
            world.Marches.Return(world.FindVillage(guest.HomeId)!, cellId, guest.Units);
            guests.Remove(guest);
        }
    }

    private IEnumerable<March> Attacks(Village village) =>
        world.Marches.To(village).Select(static entry => entry.March).Where(static march => march.Kind is MarchKind.Attack or MarchKind.Raid);

    /// <summary>Other players' men whom a village feeds, with where they stand.</summary>
    private IEnumerable<(int CellId, List<Garrison> Guests, Garrison Guest)> Others(Village host)
    {
        var oases = world.State.Oases.Where(taken => taken.VillageId == host.Id).Select(static taken => (taken.CellId, taken.Guests));
        foreach (var (cellId, guests) in oases.Prepend((world.CellOf(host).Id, host.Guests)))
        {
            foreach (var guest in guests.Where(guest => !guest.IsCaptive && world.FindVillage(guest.HomeId)!.PlayerId != host.PlayerId))
                yield return (cellId, guests, guest);
        }
    }

    /// <summary>A part of those who are better at keeping a wall than at climbing one.</summary>
    private static int[] Defenders(Village home) =>
        [.. home.Troops.Select((amount, i) => i < 6 && Catalogue.Unit(home.Tribe, i + 1) is { Scouts: false } unit && unit.DefenceFoot >= unit.Attack ? (int)(amount * Spared) : 0)];
}
