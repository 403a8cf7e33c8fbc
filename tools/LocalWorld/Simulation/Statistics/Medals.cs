/*
 * Gives medals to the three best players and alliances of a week in each of four kinds. Award
 * first works out what every player has gained since the week began, then ranks players by it and
 * alliances by the sum of their members. Chronicle calls it before it begins the new week, because
 * that overwrites the earlier values on which the gains rest.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Statistics;

/// <summary>What the best of a week are given, players and alliances alike.</summary>
/// <param name="Kind">A number from 1 on: attackers, defenders, climbers, robbers.</param>
public sealed record Medal(int Id, int Kind, int Rank, int Week, long Time, int Points);

internal static class Medals
{
    private const int Places = 3;

    /// <summary>
    /// The order is that of the gains in Award, and a medal's Kind is the index plus 1.
    /// </summary>
    private static readonly Wording[] Names =
    [
        new("Attackers of the week", "Angreifer der Woche"), new("Defenders of the week", "Verteidiger der Woche"),
        new("Climbers of the week", "Aufsteiger der Woche"), new("Raiders of the week", "Räuber der Woche"),
    ];

    public static string NameOf(Medal medal) => Names[medal.Kind - 1];

    public static void Award(GameWorld world, int week)
    {
        // Somebody without people at the start of the week gains 0 as a climber, however many he
        // has now; from 200 to 260 counts as 60.
        var done = world.State.Players.ToDictionary(player => player, player => new[]
        {
            player.Deeds.Attack - player.DeedsBefore.Attack,
            player.Deeds.Defence - player.DeedsBefore.Defence,
            player.PeopleBefore > 0 ? world.PeopleOf(player) - player.PeopleBefore : 0,
            player.Deeds.Robbed - player.DeedsBefore.Robbed,
        });
        for (var kind = 0; kind < Names.Length; kind++)
        {
            Give(world.State.Players, player => done[player][kind], (player, medal) =>
            {
                player.Medals.Add(medal);
                if (world.AllianceOf(player) is { } own)
                    world.Bulletin.Tell(own, medal, player);
            }, kind + 1);
            // Membership is read now, so a player who joined during the week brings his whole gain
            // along.
            Give(world.State.Alliances, alliance => world.MembersOf(alliance).Sum(member => done[member][kind]), (alliance, medal) =>
            {
                alliance.Medals.Add(medal);
                world.Bulletin.Tell(alliance, medal);
            }, kind + 1);
        }

        void Give<T>(IEnumerable<T> all, Func<T, int> points, Action<T, Medal> give, int kind)
        {
            // Those without a gain get nothing, even if places stay free. Equal points keep the
            // order of the list and still get different ranks.
            var best = all.Select(one => (One: one, Points: points(one))).Where(static one => one.Points > 0).OrderByDescending(static one => one.Points).Take(Places).ToList();
            for (var i = 0; i < best.Count; i++)
                give(best[i].One, new Medal(world.NextId(), kind, i + 1, week, world.Now, best[i].Points));
        }
    }
}
