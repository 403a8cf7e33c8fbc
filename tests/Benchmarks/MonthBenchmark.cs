/*
 * Plays twelve simulated months side by side and prints a report for each. Play gives every game
 * its own clock, server, visitor and automatic player, lets the player visit, and then moves the
 * clock by hand, so that thirty days pass as fast as the simulation can go. Between visits it
 * counts villages with foreign helpers and gathers wars and truces; on days 3, 10, 20 and 30
 * Describe sums up how the player and his neighbours stand. Lines are collected for each game and
 * printed only when all games are over.
 */
using System.Threading.Tasks;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Alliances;
using Velmora.LocalWorld.Simulation.Statistics;
using Velmora.Tests.World;
using Village = Velmora.LocalWorld.Simulation.Village;

namespace Velmora.Tests.Benchmarks;

/// <summary>
/// A simple player plays for a month, in three new worlds and a grown one: how he and his neighbours stand after ten, twenty and
/// thirty days, and whether anything went wrong. Somebody who looks in only once a day does so in eight more.
/// </summary>
internal static class MonthBenchmark
{
    private const int Day = 86_400;
    private const int Often = 12;

    /// <summary>Whoever looks in only once a day stays for half an hour and sees to his builders every few minutes.</summary>
    private const int Evening = 6;

    /// <summary>
    /// In seconds, like Day.
    /// </summary>
    private const int Pause = 300;

    public static void Run()
    {
        WorldSettings[] worlds = [new() { IsGrown = false, Seed = 5 }, new() { IsGrown = false, Seed = 12, Tribe = Tribes.Romans }, new() { IsGrown = false, Seed = 77, Tribe = Tribes.Huns }, new()];
        (int Seed, int Tribe)[] others = [(21, Tribes.Germans), (42, Tribes.Egyptians), (101, Tribes.Spartans), (140, Tribes.Gauls), (300, Tribes.Huns)];
        // Four worlds looked at twelve times a day, the first three of them again at one look, and
        // five more seeds at one look: twelve games.
        var games = worlds.Select(static world => (World: world, Looks: Often)).Concat(worlds[..3].Select(static world => (World: world, Looks: 1)))
            .Concat(others.Select(static other => (World: new WorldSettings { IsGrown = false, Seed = other.Seed, Tribe = other.Tribe }, Looks: 1))).ToList();
        var told = new List<string>[games.Count];
        // Each game writes only its own place in the array, so no lock is needed, and the output
        // keeps the order of the list whichever game ends first.
        Parallel.For(0, games.Count, number => told[number] = Play(games[number].World, games[number].Looks));
        foreach (var line in told.SelectMany(static lines => lines))
            Console.WriteLine(line);
    }

    private static List<string> Play(WorldSettings settings, int looksADay)
    {
        // A fixed beginning, so that the games don't depend on the time of day at which the
        // benchmark runs.
        var clock = WorldClock.ByHand(DateTimeOffset.FromUnixTimeSeconds(1_800_000_000));
        using var world = WorldServer.Start(new() { Clock = clock, Settings = settings });
        using var visitor = new Visitor(world);
        var player = new AutomaticPlayer(world, visitor);
        var lines = new List<string> { $"{(settings.IsGrown ? "A grown" : "A new")} world, seed {settings.Seed}, tribe {settings.Tribe}, looked at {looksADay} times a day" };
        var relations = new Dictionary<int, RelationKind>();
        var (looksWithHelpers, hungryHosts) = (0, 0);
        for (var day = 1; day <= 30; day++)
        {
            for (var look = 0; look < looksADay; look++)
            {
                // The last visit of a look is the one below the loop, so the loop makes one fewer:
                // five for an evening, none for a short look.
                var visits = looksADay == 1 ? Evening : 1;
                for (var visit = 1; visit < visits; visit++)
                {
                    player.Visit(isLeaving: false);
                    clock.Advance(Pause);
                }

                player.Visit();
                // The pauses are taken off, so that each day lasts exactly 86,400 seconds. One
                // look: 5 × 300 in pauses and 84,900 here. Twelve looks: no pauses and 7,200 here.
                clock.Advance((Day / looksADay) - ((visits - 1) * Pause));
                // Looked at after the clock has moved, when the helpers have eaten for the whole
                // time until the next look.
                var hosts = world.With(Hosts);
                looksWithHelpers += hosts.Count > 0 ? 1 : 0;
                hungryHosts += hosts.Count(static host => host.Stock[3] <= 0);
            }

            // Keyed by id, a relation counts once however many days it lasts, and stays counted
            // after it has ended. One that begins and ends between two evenings is not seen.
            world.With(it =>
            {
                foreach (var relation in it.State.Relations.Where(static relation => relation.IsAccepted))
                    relations[relation.Id] = relation.Kind;
            });
            if (day is 3 or 10 or 20 or 30)
                lines.Add($"  day {day,2}: {world.With(Describe)}; so far {relations.Values.Count(static kind => kind == RelationKind.War)} wars, {relations.Values.Count(static kind => kind == RelationKind.Pact)} truces");
        }

        lines.Add($"  {string.Join(", ", player.Done.Select(static order => $"{order.Value} x {order.Key}"))}; {world.With(static it => it.Pulse.Mishaps)} events left out; helpers in his villages at {looksWithHelpers} looks, {hungryHosts} times beside an empty granary");
        return lines;
    }

    /// <summary>The player's villages that feed men of others.</summary>
    private static List<Village> Hosts(GameWorld it)
    {
        var hosts = it.VillagesOf(it.Human).Where(village => it.GuestsOf(village).Any(guest => it.FindVillage(guest.HomeId)!.PlayerId != it.Human.Id)).ToList();
        // Settled before Stock is read by the caller, as in Describe.
        hosts.ForEach(it.Settle);
        return hosts;
    }

    private static string Describe(GameWorld it)
    {
        var rankings = new Rankings(it);
        var others = it.State.Players.Where(player => player != it.Human).ToList();
        // In ascending order, for the picks below: of 50 neighbours, index 25 is the middle one,
        // and index 45 has five armies from there up, one in ten.
        var armies = others.Select(player => it.VillagesOf(player).Sum(village => Men(it, village))).Order().ToList();
        it.State.Villages.ForEach(it.Settle);
        var villages = it.State.Villages.Where(village => village.PlayerId != it.Human.Id).ToList();
        // The first three stocks count together: 1,000, 900 and 850 of a capacity of 1,000 average
        // 917, above 900, so the village is full although one store is not. The fourth stock is
        // left out.
        var full = villages.Count(static village => village.Stock[..3].Average() > 0.9 * village.StorageCapacity);
        // Only battles in which he was the defender and the attacker belongs to a player.
        var attacks = it.Archive.Of(it.Human).Where(report => report is { Battle: { } battle } && battle.Defender.PlayerId == it.Human.Id && battle.Attacker.PlayerId is not null).ToList();
        return $"{rankings.PlaceOf(it.Human)}. of {others.Count + 1} with {it.PeopleOf(it.Human)} people (first neighbour {others.Max(it.PeopleOf)}), {it.VillagesOf(it.Human).Sum(village => Men(it, village))} men; "
            + $"neighbours' armies {armies[armies.Count / 2]} in the middle, {armies[armies.Count * 9 / 10]} for one in ten, {armies[^1]} at most; {full} of {villages.Count} stores full; "
            + $"attacked {attacks.Count} times, {attacks.Count(static report => report.Battle!.Loot.Sum > 0)} with loot, {it.Human.Deeds.RobbedFrom} resources lost";
    }

    /// <summary>
    /// Adds the first ten kinds of units from three places: in the village, on marches and in
    /// garrisons. Kinds from index 10 on are not counted.
    /// </summary>
    private static int Men(GameWorld it, Village village) =>
        village.Troops[..10].Sum() + village.Marches.Sum(static march => march.Units[..10].Sum()) + it.GarrisonsOf(village).Sum(static entry => entry.Garrison.Units[..10].Sum());
}
