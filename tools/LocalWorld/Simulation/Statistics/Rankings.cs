/*
 * Counts the people of each player once, ranks players by them and gives each a place from 1.
 * Whoever is asked for by attack, defence, hero, village or alliance is sorted on the first
 * request and then kept, so such a list shows the world as it was at that request. Alliance
 * figures are sums over the members, and ties go to the lower id.
 */
namespace Velmora.LocalWorld.Simulation.Statistics;

/// <summary>Who is ahead of whom, as of one moment. Whoever asks a lot asks one of these.</summary>
public sealed class Rankings
{
    private readonly GameWorld world;
    /// <summary>
    /// Keyed by player id. Whoever has no village has no entry and counts as 0 people.
    /// </summary>
    private readonly Dictionary<int, int> people;
    private readonly Dictionary<int, int> places = [];

    public Rankings(GameWorld world)
    {
        this.world = world;
        people = world.State.Villages.GroupBy(village => village.PlayerId).ToDictionary(villages => villages.Key, villages => villages.Sum(village => village.People));
        // Sort asks PeopleOf, which reads the sums, so they must be filled before this.
        Players = Sort(world.State.Players, PeopleOf);
        for (var i = 0; i < Players.Count; i++)
            places[Players[i].Id] = i + 1;
    }

    /// <summary>By people.</summary>
    public IReadOnlyList<Player> Players { get; }

    public IReadOnlyList<Player> Attackers => field ??= Sort(world.State.Players, player => player.Deeds.Attack);
    public IReadOnlyList<Player> Defenders => field ??= Sort(world.State.Players, player => player.Deeds.Defence);
    public IReadOnlyList<Player> Heroes => field ??= Sort(world.State.Players, player => player.HeroExperience);
    public IReadOnlyList<Village> Villages => field ??= [.. world.State.Villages.OrderByDescending(village => village.People).ThenBy(village => village.Id)];
    public IReadOnlyList<Alliance> Alliances => field ??= [.. world.State.Alliances.OrderByDescending(PeopleOf).ThenBy(alliance => alliance.Id)];

    /// <summary>
    /// Players without an alliance lie together under null. An id that nobody carries gives an
    /// empty group, so its count and sum are 0.
    /// </summary>
    private ILookup<int?, Player> Members => field ??= world.State.Players.ToLookup(player => player.AllianceId);

    public int PeopleOf(Player player) => people.GetValueOrDefault(player.Id);

    public int PeopleOf(Alliance alliance) => SumOf(alliance, PeopleOf);

    public int CountOf(Alliance alliance) => Members[alliance.Id].Count();

    public int SumOf(Alliance alliance, Func<Player, int> value) => Members[alliance.Id].Sum(value);

    /// <summary>
    /// Throws for a player who was not in the world when the rankings were made.
    /// </summary>
    public int PlaceOf(Player player) => places[player.Id];

    /// <summary>None for whoever has no allies.</summary>
    public int? PlaceAmongAllies(Player player) =>
        player.AllianceId is { } alliance ? 1 + Members[alliance].Count(ally => PlaceOf(ally) < PlaceOf(player)) : null;

    public int PlaceOf(Alliance alliance) => PlaceIn(Alliances, alliance);

    /// <summary>From 1.</summary>
    public static int PlaceIn<T>(IReadOnlyList<T> ranking, T entry) where T : class
    {
        // Compares references, so the entry must be the very object in the list; 0 means that it
        // is not there.
        for (var i = 0; i < ranking.Count; i++)
        {
            if (ranking[i] == entry)
                return i + 1;
        }
        return 0;
    }

    /// <summary>
    /// Each value is worked out once, before the sorting. Values 50, 70 and 50 for ids 1, 2 and 3
    /// give the order 2, 1, 3.
    /// </summary>
    public static List<Player> Sort(IEnumerable<Player> players, Func<Player, int> value) =>
        [.. players.Select(player => (player, value: value(player))).OrderByDescending(entry => entry.value).ThenBy(entry => entry.player.Id)
            .Select(entry => entry.player)];
}
