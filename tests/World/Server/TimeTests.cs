/*
 * Runs a world server against a clock that is set by hand and checks where the world's time, state
 * and letters stand afterwards. A test starts a world, moves the clock, and then reads through
 * With, whose answer shows the world caught up with that clock. Tests about restarts open the same
 * WorldFile several times, and each world is disposed before the next start so that it resumes
 * what the last one left. The later tests also shift or spoil the state inside With before more
 * time passes.
 */
using System.IO;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.LocalWorld.Simulation.Trade;

namespace Velmora.Tests.World.Server;

/// <summary>Clocks are set, things fail, worlds end: time goes on as it should.</summary>
public sealed class TimeTests : IDisposable
{
    private static readonly DateTimeOffset Start = DateTimeOffset.FromUnixTimeSeconds(1_800_000_000);

    /// <summary>
    /// xUnit makes a new instance for each test and each row of a theory, so no case finds the
    /// world file of another.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("velmora-world").FullName;

    private string WorldFile => Path.Combine(folder, "world.json");

    [Fact]
    public void A_clock_that_is_put_back_stops_nothing()
    {
        var clock = WorldClock.ByHand(Start);
        long left;
        using (var world = TurnedWorld.Start(WorldFile, clock))
        {
            clock.Advance(30 * 86_400);
            left = world.With(it => it.Now);
        }

        // The new clock stands 30 days behind the saved world. Time must go on from where the
        // world was, so 600 seconds by the clock are 600 seconds in the world.
        clock = WorldClock.ByHand(Start);
        using (var world = TurnedWorld.Start(WorldFile, clock))
        {
            clock.Advance(600);
            Assert.Equal(left + 600, world.With(it => it.Now));
        }
    }

    [Fact]
    public void Time_stops_on_the_last_day()
    {
        using var world = TurnedWorld.Start();
        // It is older than it was lived in, so that its end comes soon.
        var end = world.With(it =>
        {
            // Moves the founding back by all the time left but one day: with 100 days to go it
            // moves 99, and the end is one day off. EndsAt is read after the shift, since it moves
            // along.
            it.State.FoundedAt -= it.EndsAt - it.Now - 86_400;
            return it.EndsAt;
        });
        // Goes two days past the end, so a world that ran on would show a later time than the end.
        world.Clock.Advance(3 * 86_400);
        using var visitor = Visitor.LoggedIn(world);

        Assert.Equal(end, world.With(it => it.Now));
        Assert.Equal("Maren", visitor.Ask("ownPlayer { name }").GetProperty("name").GetString());
        Assert.Equal("This world has ended.", visitor.Post("debug", new { command = "player --setgold 7" }).Message);
        // The simulator may answer or refuse for a reason of its own; only the refusal for the
        // world's end fails here. An answer of 200 counts as an empty message.
        Assert.NotEqual("This world has ended.", visitor.Post("combatSimulator", new { type = "raid" }) is { Status: not 200 } refused ? refused.Message : "");
    }

    [Fact]
    public void Whoever_has_put_his_clock_right_hears_once_that_the_world_waits_for_it()
    {
        using (var world = TurnedWorld.Start(WorldFile, WorldClock.ByHand(Start)))
        {
            world.Clock.Advance(6 * 86_400);
            world.With(static it => it.Now);
        }

        // The first start is six days behind the world, the second only five and a half. One
        // letter that still says 6 shows that the second start neither wrote another nor changed
        // the first.
        for (var start = 0; start < 2; start++)
        {
            using var world = TurnedWorld.Start(WorldFile, WorldClock.ByHand(Start.AddHours(12 * start)));
            var letter = Assert.Single(world.With(static it => it.State.Letters.Where(static letter => letter.Subject == "Your clock was ahead").ToList()));
            Assert.Contains("full days: 6", letter.Text, StringComparison.Ordinal);
        }
    }

    /// <summary>Some machines learn the time only after their start.</summary>
    [Fact]
    public void A_clock_that_is_behind_for_a_minute_at_each_start_leaves_the_world_on_time()
    {
        var now = Start;
        for (var start = 0; start < 3; start++)
        {
            now += TimeSpan.FromHours(1);
            // Here now is the true time, and the clock is eight hours behind it at the second and
            // third start. The world first counts a minute from its own time, then jumps to the
            // true time once the clock is set.
            var clock = WorldClock.ByHand(start == 0 ? now : now - TimeSpan.FromHours(8));
            using var world = TurnedWorld.Start(WorldFile, clock);
            var before = world.With(static it => it.Now);
            clock.Advance(60);
            Assert.Equal(before + 60, world.With(static it => it.Now));

            // The minute added to now matches the 60 seconds just advanced, so at the first start,
            // where the clock was right, this changes nothing.
            clock.Set(now += TimeSpan.FromMinutes(1));
            Assert.Equal(now.ToUnixTimeSeconds(), world.With(static it => it.Now));
            clock.Advance(60);
            now += TimeSpan.FromMinutes(1);
            Assert.Equal(now.ToUnixTimeSeconds(), world.With(static it => it.Now));
        }
    }

    /// <summary>
    /// By a clock that is a year ahead at one start, the world ends, or somebody wins before; the player hears of it, and it is undone once the
    /// clock is right. On a disk that is nearly full, what the last start found makes room for it.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_world_that_a_wrong_clock_has_ended_goes_on_as_it_was(bool isWon, bool isDiskFull)
    {
        Assert.SkipUnless(!isDiskFull || OperatingSystem.IsLinux(), "Only there a full disk is a file.");
        List<KeptWorld> kept = [];
        long left;
        Open(Start).Dispose();
        // A copy left over from an end that does not hold must be gone once a world that still
        // runs is opened.
        File.WriteAllText(WorldFile + ".unended", "Of another end, which never came.");
        using (var world = Open(Start))
        {
            Assert.False(File.Exists(WorldFile + ".unended"));
            if (isWon)
                world.With(static it => BusyWorld.EndSoon(it, isWon: true));
            // Marks the state before the wrong clock, so that the last start can tell that this
            // very world came back.
            world.With(static it => it.Human.Gold = 4711);
            left = world.With(static it => it.Now);
        }

        // Every write to /dev/full fails for lack of space, so a copy cannot be completed under
        // this name. The results asked for below stay the same.
        if (isDiskFull)
            File.CreateSymbolicLink(WorldFile + ".unended.new", "/dev/full");
        using (var world = Open(Start + TimeSpan.FromDays(365)))
            Assert.True(world.With(static it => it.HasEnded));
        Assert.Equal([new(WorldFile + ".unended", isWon ? WhyKept.Won : WhyKept.Ended)], kept);
        // A second start with the wrong clock must not replace the kept world by the ended one,
        // nor report it again.
        using (var world = Open(Start + TimeSpan.FromDays(366)))
            Assert.True(world.With(static it => it.HasEnded));

        // The clock is now 20 minutes past Start, so the world taken up again has lived 1200
        // seconds more than when it was left.
        using (var world = Open(Start + TimeSpan.FromMinutes(20)))
            Assert.Equal((4711, left + 1200), world.With(static it => (it.Human.Gold, it.Now)));
        Assert.Single(kept);

        WorldServer Open(DateTimeOffset now) =>
            WorldServer.Start(new() { Clock = WorldClock.ByHand(now), File = WorldFile, Settings = new() { Size = 101, IsQuiet = true }, WasKept = kept.Add });
    }

    [Fact]
    public void Whoever_was_away_for_days_hears_how_far_his_world_is()
    {
        List<double> shares = [];
        using var world = WorldServer.Start(new() { Clock = WorldClock.ByHand(Start), Settings = new() { Size = 101, IsQuiet = true }, CatchesUp = shares.Add });
        world.Clock.Advance(2 * 86_400);
        world.With(static it => it.Now);
        Assert.Empty(shares);

        // Three shares come for these three days, and none came for the two before. They never
        // fall, and the last is exactly 1.
        world.Clock.Advance(3 * 86_400);
        world.With(static it => it.Now);
        Assert.Equal(3, shares.Count);
        Assert.Equal(shares.Order(), shares);
        Assert.Equal(1, shares[^1]);
    }

    /// <summary>A long absence is lived through in larger steps, and nobody is the smaller for it.</summary>
    [Fact]
    public void After_weeks_away_the_neighbours_are_as_large_as_if_somebody_had_looked_each_day()
    {
        var usual = PeopleAfter(visits: 40);
        Assert.InRange(PeopleAfter(visits: 1), usual * 0.95, usual * 1.05);

        static int PeopleAfter(int visits)
        {
            using var world = TurnedWorld.Start(settings: new() { Size = 101, IsGrown = false });
            for (var i = 0; i < visits; i++)
            {
                // Both calls cover 40 days: 40 steps of 86,400 seconds, or a single one of
                // 3,456,000. A number of visits that does not divide this evenly would lose
                // seconds.
                world.Clock.Advance(40 * 86_400 / visits);
                world.With(static it => it.Now);
            }

            return world.With(static it => it.State.Players.Sum(it.PeopleOf));
        }
    }

    /// <summary>Orders as a client gives them, and then something that no rule foresees.</summary>
    [Theory]
    [InlineData("shipment")]
    [InlineData("route")]
    [InlineData("march")]
    [InlineData("building")]
    [InlineData("training")]
    public void What_cannot_happen_is_left_out_and_time_goes_on(string what)
    {
        using var world = TurnedWorld.Start(settings: new() { Size = 101, IsQuiet = true });
        using var visitor = Visitor.LoggedIn(world);
        // Everybody is at home.
        world.Clock.Advance(2 * 86_400);
        var men = world.With(static it => it.VillagesOf(it.Human).First().AllOf(1));
        visitor.Login(world.Password);
        Assert.Equal(200, visitor.Post("debug", new { command = "resource --fillup" }).Status);
        world.With(it =>
        {
            var home = it.VillagesOf(it.Human).First();
            var other = it.VillagesOf(it.Human).Last();
            // Each case places a valid order and then spoils the entry just made, which must
            // therefore be the last of its list.
            switch (what)
            {
                case "shipment":
                    it.Market.Send(home, other, new(10, 0, 0, 0));
                    home.Shipments[^1].ToId = 0;
                    break;
                case "route":
                    it.Human.GoldClub = true;
                    it.TradeRoutes.Add(home, new TradeRoute { ToId = other.Id, Goods = new(10, 0, 0, 0), EveryHours = 1, IsEnabled = true });
                    home.Routes[^1].ToId = 0;
                    break;
                case "march":
                    // One man sets out before the march is spoiled, so the count of men at the end
                    // also shows that he is not lost with it.
                    it.Marches.Start(home, home.Troops, it.TroopOrders.Plan(home, MarchKind.Reinforcement, it.PlaceAt(it.CellOf(other).Id), [1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0]));
                    (home.Marches[^1].Kind, home.Marches[^1].Animals) = (MarchKind.Return, new int[99]);
                    break;
                case "building":
                    it.Builders.Order(home, 1, home.OnSlot(1)!.Type, masterBuilder: false).Slot = 99;
                    break;
                default:
                    it.Training.Train(home, home.Buildings.Find(static building => building.Type == BuildingTypes.Barracks)!, [1, 0, 0, 0, 0, 0, 0, 0, 0, 0]);
                    home.Batches[^1].Unit = 77;
                    break;
            }
        });

        world.Clock.Advance(5 * 86_400);
        var (now, mishaps, left) = world.With(static it => (it.Now, it.Pulse.Mishaps, it.VillagesOf(it.Human).First()));
        // Exactly one mishap: the hourly route would fall due some 120 times in five days, so it
        // must be dropped at its first failure.
        Assert.Equal((world.Clock.Now.ToUnixTimeSeconds(), 1), (now, mishaps));
        Assert.Equal(0, left.Shipments.Count + left.Routes.Count + left.Marches.Count + left.Orders.Count + left.Batches.Count);
        Assert.Equal(men, left.AllOf(1));
        Assert.Equal(200, visitor.Login(world.Password).Status);
    }

    /// <summary>
    /// The worlds are disposed within the tests, before this runs. Deleting the folder removes the
    /// link to /dev/full, not the device.
    /// </summary>
    public void Dispose() => Directory.Delete(folder, recursive: true);
}
