/*
 * Lets an automatic player look after one town for thirty simulated days, then checks which orders
 * it carried out, how the town did and that the world's pulse counted no mishap.
 */
using Velmora.LocalWorld;

namespace Velmora.Tests.World.Server;

public sealed class MonthOfPlayTests : IDisposable
{
    private readonly WorldServer world = TurnedWorld.Start(settings: new() { IsGrown = false, Seed = 77 });
    private readonly Visitor visitor;

    public MonthOfPlayTests() => visitor = new(world);

    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }

    /// <summary>He looks in four times a day.</summary>
    [Fact]
    public void A_month_of_orders_makes_a_town_and_nothing_fails()
    {
        var player = new AutomaticPlayer(world, visitor);
        // 120 visits with six hours after each make the thirty days; the clock moves only here,
        // between visits.
        for (var visit = 0; visit < 30 * 4; visit++)
        {
            player.Visit();
            world.Clock.Advance(6 * 3600);
        }

        var done = player.Done;
        // Comes before the lookups by name below, so a kind of order that was never carried out is
        // reported under its own name.
        Assert.All(["accept", "adventure", "build", "offer", "raid", "reward", "train"], order => Assert.Contains(order, done));
        Assert.True(done["build"] > 100 && done["adventure"] > 10, string.Join(", ", done));
        var (mishaps, people, taken, experience) = world.With(static it => (it.Pulse.Mishaps, it.PeopleOf(it.Human), it.Human.Deeds.TradedIn, it.Human.HeroExperience));
        Assert.Equal(0, mishaps);
        Assert.True(people > 100 && taken > 0 && experience > 0, $"{people} people, {taken} traded, {experience} experience");
    }
}
