namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>From some day on, raiders take weak villages from each other. The player's are safe: he cannot defend them while he is away.</summary>
internal sealed class Conquerors(GameWorld world, Assaults assaults)
{
    private const int FirstDay = 30;
    private const int Reach = 10;

    /// <summary>What was found out today, by the village that would send its men.</summary>
    private readonly Dictionary<int, bool> prospects = [];

    private int day = -1;

    /// <summary>Whether somebody rather waits for a village that others have built than founds one himself.</summary>
    public bool IsWaiting(Player raider, Village home)
    {
        if (world.DaysLived < FirstDay || raider == world.Human)
            return false;
        if (day != world.DaysLived)
            prospects.Clear();
        day = world.DaysLived;
        if (!prospects.TryGetValue(home.Id, out var hasPrey))
            prospects[home.Id] = hasPrey = FindPrey(raider, home) is not null;
        return hasPrey;
    }

    /// <summary>One of them at most, the first who can rule one more and wins.</summary>
    public void Conquer(IEnumerable<Player> raiders)
    {
        if (world.DaysLived < FirstDay)
            return;
        foreach (var raider in raiders.Where(world.Settlers.HasCultureFor))
        {
            if (world.VillagesOf(raider).FirstOrDefault(static village => village.FreeExpansions > 0) is { } home && FindPrey(raider, home) is { } prey)
            {
                Take(raider, home, prey);
                return;
            }
        }
    }

    private Village? FindPrey(Player raider, Village home) => world.State.Villages
        .Where(village => village is { IsCapital: false, HasLordsHouse: false } && world.Owner(village) is var lord && lord != world.Human && !world.Diplomacy.AreAtPeace(raider, lord)
            && lord.ProtectedUntil <= world.Now && world.VillagesOf(lord).Count() > 1 && world.Distance(home, village) <= Reach)
        .OrderBy(static village => village.People)
        .FirstOrDefault(village => assaults.Foretell(home, village).IsWon);

    private void Take(Player raider, Village home, Village prey)
    {
        var dead = assaults.Foretell(home, prey).AttackersDead;
        for (var i = 0; i < dead.Length; i++)
            home.Troops[i] -= dead[i];
        world.Gossip.Tell(HappeningKind.Conquered, world.CellOf(prey).Id, raider, happening => (happening.PassiveId, happening.VillageId) = (prey.PlayerId, prey.Id));
        world.HandOver(prey, raider, home);
    }
}
