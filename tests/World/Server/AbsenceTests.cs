/*
 * Plays the same seeded world twice over eight days, once with eight visits and once with one, and
 * compares the serialised states as text.
 */
using System.Text.Json;
using Velmora.LocalWorld.Saving;

namespace Velmora.Tests.World.Server;

public sealed class AbsenceTests
{
    private const int Days = 8;

    /// <summary>He has given an order of each kind before.</summary>
    [Fact]
    public void Whoever_was_away_for_days_finds_the_world_as_if_he_had_looked_in_each_day() => Assert.Equal(After(visits: Days), After(visits: 1));

    private static string After(int visits)
    {
        using var world = TurnedWorld.Start(settings: new() { Size = 101, Seed = 23, Tribe = 2 });
        using var visitor = Visitor.LoggedIn(world);
        world.With(BusyWorld.GiveOrders);
        for (var visit = 0; visit < visits; visit++)
        {
            // The division is whole only if visits divides 8: three visits would cover 6 days, not
            // 8.
            world.Clock.Advance(Days / visits * Duration.Day);
            visitor.Login(world.Password);
            Assert.Equal("Maren", visitor.Ask("ownPlayer { name }").GetProperty("name").GetString());
        }

        return world.With(static it =>
        {
            Assert.Equal((0, 4), (it.Pulse.Mishaps, it.VillagesOf(it.Human).Count()));
            // Absences and sessions depend on how often he logged in, so they go before the
            // comparison.
            it.State.Absences.Clear();
            it.State.Sessions.Clear();
            return JsonSerializer.Serialize(it.State, WorldJson.Default.WorldState);
        });
    }
}
