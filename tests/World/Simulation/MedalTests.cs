/*
 * Checks that finished weeks bring medals and that no medal of the same week, kind and rank is
 * given twice.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.Tests.World.Simulation;

public sealed class MedalTests
{
    private const long Start = 1_800_000_000;
    private const int Week = 7 * 86_400;

    [Fact]
    public void Each_week_ends_with_one_set_of_medals_from_the_first_on()
    {
        var fresh = Founding.Found(new WorldSettings { IsGrown = false }, Start);
        // The extra hour carries the clock past the end of the second week.
        fresh.AdvanceTo(Start + (2 * Week) + 3600);
        Assert.Equal([1, 2], WeeksOf(fresh));
        // This world begins with a past, yet holds medals of week 9 alone.
        Assert.Equal([9], WeeksOf(Founding.Found(new WorldSettings(), Start)));

        // Each medal is given once.
        static int[] WeeksOf(GameWorld world)
        {
            var all = world.State.Players.SelectMany(static player => player.Medals).ToList();
            Assert.Equal(all.Count, all.DistinctBy(static medal => (medal.Week, medal.Kind, medal.Rank)).Count());
            return [.. all.Select(static medal => medal.Week).Distinct().Order()];
        }
    }
}
