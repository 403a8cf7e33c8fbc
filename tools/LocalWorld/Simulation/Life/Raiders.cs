using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>Neighbours raid where there is something to get, and remember how it went.</summary>
internal sealed class Raiders(GameWorld world)
{
    private const int WorthSending = 8;
    private const int Targets = 12;
    private const int Avoided = 3;
    private const int LongestAvoided = 48;

    /// <summary>Losing more than this share of the men makes a raid a bad one.</summary>
    private const double Bearable = 1 / 3.0;

    private const double Venture = 0.5;

    /// <summary>Whoever can replace his men at once.</summary>
    private const double VentureOfRich = 0.7;

    private const double VentureOnHuman = 0.4;

    /// <summary>A village of the player's is raided by at most one man for every four who live there: whoever looks in once a day has a small one, and can hold it.</summary>
    private const int PeopleToAMan = 4;

    private const int FewestOnHuman = 10;

    /// <summary>All others, the nearest first, for each village that raids. Villages do not move, so this holds until there is a new one.</summary>
    private readonly Dictionary<int, Village[]> around = [];

    private int known;

    /// <summary>Sends half of the men of a village to the best place that they know.</summary>
    public void RaidFrom(Village home, IReadOnlyList<Player> ranking)
    {
        var owner = world.Owner(home);
        if (owner.ProtectedUntil > world.Now || home.Troops[..6].Sum() * Venture < WorthSending)
            return;

        var place = PlaceOf(owner);
        var target = Around(home).Where(other => other.PlayerId != world.Human.Id && IsPrey(home, other)).Take(Targets)
            .OrderByDescending(other => world.Diplomacy.AreAtWar(owner, world.Owner(other))).ThenByDescending(other => Math.Abs(PlaceOf(world.Owner(other)) - place) == 1).FirstOrDefault();
        if (target is not null)
            Send(home, target, Neighbours.HasPlenty(world, home) ? VentureOfRich : Venture);

        int PlaceOf(Player player)
        {
            for (var i = 0; i < ranking.Count; i++)
            {
                if (ranking[i] == player)
                    return i;
            }
            return -1;
        }
    }

    /// <summary>Somebody nearby who has not learned better tries whether there is anything to get.</summary>
    public void RaidHuman(int moment, Village target)
    {
        if (world.Settings.IsQuiet || world.Human.ProtectedUntil > world.Now)
            return;

        var from = world.State.Villages
            .Where(other => other.PlayerId != world.Human.Id && other.Troops[0] * VentureOnHuman >= WorthSending && IsPrey(other, target))
            .OrderBy(other => world.Distance(other, target)).Take(6).ElementAtOrDefault((int)(Chance.Hash(world.Settings.Seed, moment, 6) % 6));
        if (from is null)
            return;
        var most = world.IsPast ? int.MaxValue : Math.Max(FewestOnHuman, target.People / PeopleToAMan);
        Send(from, target, Math.Min(VentureOnHuman, (double)most / from.Troops[..6].Sum()));
    }

    /// <summary>After a bad raid a village is avoided for some days, each time for twice as many; after a good one they come again tomorrow.</summary>
    public void Learn(Clash clash)
    {
        if (clash.Place.Village is not { } village || clash.Home.PlayerId == world.Human.Id)
            return;

        var memory = clash.Home.Raided.Find(memory => memory.VillageId == village.Id);
        if (memory is null)
            clash.Home.Raided.Add(memory = new RaidMemory { VillageId = village.Id });
        var isBad = clash.Loot.Sum == 0 || clash.Battle.AttackerLoss > Bearable;
        memory.DaysAvoided = isBad ? Math.Clamp(memory.DaysAvoided * 2, Avoided, LongestAvoided) : 0;
        memory.NotBefore = world.Now + Math.Max(1, memory.DaysAvoided) * world.Day;
    }

    private Village[] Around(Village home)
    {
        if (known != world.State.Villages.Count)
            around.Clear();
        known = world.State.Villages.Count;
        if (!around.TryGetValue(home.Id, out var others))
            around[home.Id] = others = [.. world.State.Villages.OrderBy(other => world.Distance(home, other))];
        return others;
    }

    private bool IsPrey(Village home, Village other) => world.Owner(other) is var lord && lord.ProtectedUntil <= world.Now
        && !world.Diplomacy.AreAtPeace(world.Owner(home), lord)
        && !home.Raided.Exists(memory => memory.VillageId == other.Id && memory.NotBefore > world.Now);

    private void Send(Village from, Village target, double share)
    {
        var units = new int[11];
        for (var i = 0; i < 6; i++)
            units[i] = Catalogue.Unit(from.Tribe, i + 1).Scouts ? 0 : (int)(from.Troops[i] * share);
        if (units.Sum() >= WorthSending)
            Neighbours.Try(() => world.Marches.Start(from, from.Troops, world.TroopOrders.Plan(from, MarchKind.Raid, world.PlaceAt(world.CellOf(target).Id), units)));
    }
}
