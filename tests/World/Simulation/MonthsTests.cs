/*
 * Lets worlds run for weeks and checks that their size, armies, market and alliances end up within
 * wide bounds. Play moves the clock beat by beat, lets Neighbours act for the human if asked and
 * counts changes of ownership and alliance day by day. It starts from the world's present time, so
 * a second call carries on where the first one stopped. The ranges depend on seeds and rules
 * together, so a change of rules can move the results out of them.
 */
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Life;

namespace Velmora.Tests.World.Simulation;

/// <summary>What becomes of a world in which somebody plays for weeks: he only builds, six hours a day.</summary>
public sealed class MonthsTests
{
    private const long Start = 1_800_000_000;
    private const int Day = 86_400;
    private const int BeatsADay = Day / Pulse.Beat;

    [Theory]
    [InlineData(5)]
    [InlineData(12)]
    public void A_new_world_comes_to_life(int seed)
    {
        var world = Founding.Found(new WorldSettings { Seed = seed, IsGrown = false }, Start);
        Assert.Equal(60, world.State.Villages.Count);
        Assert.All(world.State.Players, player => Assert.Equal(Start + 5 * Day, player.ProtectedUntil));

        // The conquests of the first month are dropped; only those of the second have to be above
        // zero.
        var (_, changes) = Play(world, days: 30);
        var place = new LocalWorld.Simulation.Statistics.Rankings(world).PlaceOf(world.Human);
        Assert.InRange(place, 2, 15);
        Assert.InRange(world.State.Villages.Count, 65, 110);
        Assert.NotEmpty(world.State.Alliances);

        // Whoever cannot spend what he has feeds men with it.
        var armies = world.State.Players.Skip(1).Select(player => world.VillagesOf(player).Sum(static village => village.Troops.Sum() + village.Marches.Sum(static march => march.Units.Sum()))).Order().ToList();
        // The list is in ascending order, so everyone from index 30 on has more than 100 men, and
        // everyone from index 54 on more than 200.
        Assert.True(armies[30] > 100 && armies[54] > 200, string.Join(", ", armies));

        // The market moves: nothing lies about for long, and others take what is cheap.
        Assert.NotEmpty(world.Offers.For(world.VillagesOf(world.Human).First()));
        // The human's own offers are left out, as nothing here makes sure that anybody wants them.
        Assert.All(world.Offers.All.Where(entry => entry.Seller.PlayerId != world.Human.Id), entry => Assert.InRange(entry.Offer.Since, world.Now - (2 * Day), world.Now));
        Assert.True(world.State.Players.Sum(static player => player.Deeds.Trades) > 200);

        var news = Play(world, days: 30);
        Assert.True(news.Conquests > 0, "Nobody has taken a village.");
        // Changes of alliance may fall in either month, so both counts are added.
        Assert.True(changes + news.Changes > 0, "Nobody has changed his alliance.");
        // A march whose arrival has passed must have been dealt with and removed.
        Assert.DoesNotContain(world.State.Villages, village => village.Marches.Exists(march => march.ArrivesAt < world.Now));
    }

    [Fact]
    public void A_grown_world_goes_on_growing()
    {
        var world = Founding.Found(new WorldSettings(), Start);
        var (villages, people) = (world.State.Villages.Count, world.State.Players.Sum(world.PeopleOf));
        // Nobody acts for the human here, which is why he still has his three villages at the end.
        var news = Play(world, days: 30, playsHimself: false);

        Assert.InRange(world.State.Villages.Count, villages + 20, villages + 90);
        Assert.InRange(world.State.Players.Sum(world.PeopleOf), people * 1.5, people * 3);
        Assert.True(news is { Conquests: > 0, Changes: > 0 });
        Assert.Equal(3, world.VillagesOf(world.Human).Count());
    }

    [Fact]
    public void In_a_fast_world_neighbours_live_as_fast()
    {
        var settings = new WorldSettings { IsGrown = false, Speed = 60 };
        var world = Founding.Found(settings, Start);
        var slow = Founding.Found(settings with { Speed = 1 }, Start);
        // Ten days at speed 60 pass in 864,000 / 60 = 14,400 seconds, or four hours.
        world.AdvanceTo(Start + 10 * Day / settings.Speed);
        slow.AdvanceTo(Start + 10 * Day);

        // Both worlds have lived through the same span of their own time, so their people should
        // be alike, though not equal.
        Assert.InRange(People(world), People(slow) * 0.7, People(slow) * 1.4);
        Assert.All(world.State.Players, player => Assert.True(player.ProtectedUntil < world.Now));
        Assert.Equal(0, world.Pulse.Mishaps);

        static int People(GameWorld world) => world.State.Players.Sum(world.PeopleOf);
    }

    /// <summary>Counts villages that went from one to another, and players who did.</summary>
    private static (int Conquests, int Changes) Play(GameWorld world, int days, bool playsHimself = true)
    {
        var himself = new Neighbours(world);
        var (conquests, changes) = (0, 0);
        var begin = world.Now;
        for (var day = 0; day < days; day++)
        {
            // Owners and alliances are noted once a day. Whatever changes and changes back before
            // evening is not counted.
            var owners = world.State.Villages.ToDictionary(village => village.Id, village => village.PlayerId);
            var allies = world.State.Players.ToDictionary(player => player.Id, player => player.AllianceId);
            for (var beat = 0; beat < BeatsADay; beat++)
            {
                // Worked out from the beginning and not from the last step, so that each beat
                // falls on its exact time.
                world.AdvanceTo(begin + day * Day + (beat + 1) * Pulse.Beat);
                // Three beats in twelve are a quarter of the day: he plays in beats 0, 1 and 2,
                // rests from 3 to 11 and returns at 12. The first of the three begins an hour.
                if (playsHimself && beat % 12 < 3)
                    himself.Play(world.Human, beginsHour: beat % 3 == 0);
            }
            // A village founded during the day is not in the dictionary. It is then compared with
            // its present owner, so it does not count as conquered.
            conquests += world.State.Villages.Count(village => owners.GetValueOrDefault(village.Id, village.PlayerId) != village.PlayerId);
            // Only players who had an alliance in the morning can count. Leaving one counts,
            // joining a first one does not.
            changes += world.State.Players.Count(player => allies[player.Id] is { } former && former != player.AllianceId);

            // Whoever looks into his letters never reads the same again.
            var letters = world.State.Letters.Where(letter => letter.SentAt > world.Now - 30 * Day && letter.SenderId > 0).Select(letter => letter.Text).ToList();
            Assert.Equal(letters.Count, letters.Distinct().Count());
        }
        Assert.Equal(0, world.Pulse.Mishaps);
        return (conquests, changes);
    }
}
