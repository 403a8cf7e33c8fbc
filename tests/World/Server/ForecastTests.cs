/*
 * Sends chosen armies through the combat simulator and then on a real march, and checks that
 * losses, wall and building levels come out alike. Simulate describes the villages as they stand
 * at that moment, so it has to be called before March, which fights the battle and returns its
 * report. The constructor empties the three villages taking part, and each test puts in just the
 * troops it needs. The last test sends no march and only looks at the language of the simulator's
 * lines.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.LocalWorld.Simulation.Reports;

namespace Velmora.Tests.World.Server;

/// <summary>What the simulator says comes true when the troops really march.</summary>
public sealed partial class ForecastTests : IDisposable
{
    private readonly WorldServer world = TurnedWorld.Start(settings: new WorldSettings { Size = 101, IsQuiet = true });
    private readonly Visitor visitor;
    private readonly Village home;
    private readonly Village target;
    /// <summary>
    /// Its troops stand in the target as guests; it takes no other part.
    /// </summary>
    private readonly Village ally;

    public ForecastTests()
    {
        visitor = Visitor.LoggedIn(world);
        (home, target, ally) = world.With(it =>
        {
            var home = it.State.Villages[0];
            // Rams need a wall and catapults a marketplace to hit, so only villages with both will
            // do. The nearest becomes the target and the next one the ally; with fewer than two
            // the constructor fails.
            var enemies = it.State.Villages.Where(other => !other.IsCapital && other.LevelOf(BuildingTypes.Marketplace) > 0 && other.OnSlot(Village.WallSlot)!.Type > 0
                && !it.AreFriends(it.Human, it.Owner(other))).OrderBy(other => it.Distance(home, other)).Take(2).ToList();
            // Troops, guests or animals left from the start would fight along without being part
            // of the test's sums.
            foreach (var village in enemies.Append(home))
            {
                village.Marches.Clear();
                village.Guests.Clear();
                village.Animals = new int[11];
                village.Troops = new int[11];
            }
            return (home, enemies[0], enemies[1]);
        });
    }

    [Theory]
    [InlineData(40, 25)]
    [InlineData(20, 25)]
    [InlineData(15, 0)]
    public void Scouts_are_caught_by_scouts_alone(int sent, int atHome)
    {
        // These 500 are there to show that other troops neither catch scouts nor fall to them.
        target.Troops[0] = 500;
        target.Troops[Units.Scout(target.Tribe) - 1] = atHome;
        var army = new int[11];
        army[Units.Scout(home.Tribe) - 1] = sent;

        var forecast = Simulate(army);
        var battle = March(army);
        Assert.Equal(battle.Attacker.Troop.Dead!.Sum(), Fallen(forecast, "attackers"));
        Assert.Equal(0, Fallen(forecast, "defenders"));
        // The forecast says that the defenders lose nothing; here the village itself has to
        // confirm it.
        Assert.Equal((500, atHome), (target.Troops[0], target.Troops[Units.Scout(target.Tribe) - 1]));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Rams_catapults_and_helpers_do_what_was_forecast(bool isDrunk)
    {
        // Both are the live buildings, so after the march their levels show the damage done.
        var (wall, market) = (target.OnSlot(Village.WallSlot)!, target.Buildings.First(building => building.Type == BuildingTypes.Marketplace));
        (wall.Level, market.Level) = (14, 10);
        target.Troops = [300, 40, 0, 0, 0, 0, 0, 0, 0, 0, 0];
        // Simulate sends each guest as a further defending force, with the ally's tribe and unit
        // levels.
        target.Guests.Add(new Garrison { HomeId = ally.Id, Units = [120, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] });
        int[] army = [900, 200, 0, 0, 0, 30, 25, 90, 0, 0, 0];
        // The festival outlasts the march by far. The world is given its bonus directly, while the
        // simulator works from a celebration and a brewery of level 5, and both have to lead to
        // the same result.
        if (isDrunk)
            world.With(it => (it.Human.FestivalUntil, it.Human.FestivalBonus) = (it.Now + 10_000_000, 7.5));

        var forecast = Simulate(army, isDrunk, BuildingTypes.Marketplace, BuildingTypes.Cranny);
        // Noted before the march, because the battle changes the building objects themselves.
        var before = target.Buildings.ToDictionary(building => building.Slot, building => building.Level);
        var battle = March(army, BuildingTypes.Marketplace, BuildingTypes.Cranny);
        Assert.Equal(Sum(battle.Attacker.Troop), Fallen(forecast, "attackers"));
        // The forecast sums all defending forces, so the helpers' losses are added to those of the
        // village.
        Assert.Equal(Sum(battle.Defender.Troop) + battle.Helpers.Sum(Sum), Fallen(forecast, "defenders"));
        // The wall starts at 14. It has to be damaged but still standing, or the comparison of
        // levels would prove little.
        Assert.InRange(wall.Level, 1, 13);
        Assert.Equal(wall.Level, Levels(forecast, "RAMS_RESULT").Single());

        // Nothing can be said of houses that are hit by chance, and a cranny cannot be hit at all.
        var lines = Lines(forecast, "CATAPULTS_RESULT");
        // Catapults without a foreseeable target are reported with building 0. Sober, that is only
        // the shot at the cranny; drunk, both shots.
        Assert.Equal(isDrunk ? [0, 0] : [BuildingTypes.Marketplace, 0], lines.Select(line => line.GetProperty("buildingID").GetInt32()));
        if (!isDrunk)
        {
            // Down from 10 but not razed, for the same reason as with the wall.
            Assert.InRange(market.Level, 1, 9);
            Assert.Equal(market.Level, Levels(forecast, "CATAPULTS_RESULT")[0]);
        }
        // Checked by slot in both runs, so stray shots of the drunken one must spare these two as
        // well.
        Assert.All(target.Buildings.Where(building => building.Type is BuildingTypes.Cranny or BuildingTypes.StonemasonsLodge), building => Assert.Equal(before[building.Slot], building.Level));
    }

    [Fact]
    public void What_a_battle_does_is_told_in_the_language_of_the_player()
    {
        // The language belongs to the login: the code is exchanged for a new cookie, and the
        // requests after it are answered in German.
        var code = visitor.Post("auth/login", new { name = world.PlayerName, password = world.Password, language = "de-DE" }).Json.GetProperty("code");
        visitor.Cookie = visitor.Post($"auth?code={code}").NewCookie!;
        // A single t8 is sent so that the target stays whole, and the hero is there only to lose
        // some health. No wall, population or levels are given.
        var answer = visitor.Post("combatSimulator", new
        {
            type = "attack",
            attack = new { forces = new[] { new { tribe = 3, troops = new { amounts = new { t1 = 100, t8 = 1 } }, catapultTargets = new[] { BuildingTypes.Marketplace }, hero = new { enabled = true, health = 100 } } } },
            defence = new { forces = new[] { new { tribe = 3, troops = new { amounts = new { t1 = 10 } } } } },
        }).Json;
        // The German word means undamaged.
        Assert.Contains("unbeschädigt", Lines(answer, "CATAPULTS_RESULT").Single().GetProperty("text").GetString());
        Assert.StartsWith("Der Held verliert", Lines(answer, "HERO_LOST_HEALTH").Single().GetProperty("text").GetString());
    }

    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }

    /// <summary>
    /// Wounded may be missing from a report and then counts as 0; Dead has to be there.
    /// </summary>
    private static int Sum(ReportedTroop troop) => troop.Dead!.Sum() + (troop.Wounded?.Sum() ?? 0);

    /// <summary>
    /// Adds up all kinds of all forces on one side. Losses are negative in the answer, so -30 and
    /// -5 give 35.
    /// </summary>
    private static int Fallen(JsonElement forecast, string side) => -forecast.GetProperty(side).EnumerateArray()
        .Sum(force => force.GetProperty("casualties").EnumerateObject().Sum(unit => unit.Value.GetInt32()));

    /// <summary>
    /// Looks only at the first attacking force, which is where both tests expect the lines.
    /// </summary>
    private static List<JsonElement> Lines(JsonElement forecast, string type) =>
        [.. forecast.GetProperty("attackers")[0].GetProperty("reportLines").EnumerateArray().Where(line => line.GetProperty("type").GetString() == type)];

    /// <summary>
    /// Takes the first number that stands between tags, so "&gt;9&lt;" gives 9. Every line of the
    /// type needs such a number, even if the caller uses just the first line, because parsing an
    /// empty match throws.
    /// </summary>
    private static List<int> Levels(JsonElement forecast, string type) =>
        [.. Lines(forecast, type).Select(line => int.Parse(Outcome().Match(line.GetProperty("text").GetString()!).Groups[1].Value, CultureInfo.InvariantCulture))];

    [GeneratedRegex(">([0-9]+)<")]
    private static partial Regex Outcome();

    /// <summary>
    /// The defence is read from the target itself, so troops, guests and levels must be set before
    /// the call.
    /// </summary>
    private JsonElement Simulate(int[] army, bool isDrunk = false, params int[] targets)
    {
        var answer = visitor.Post("combatSimulator", new
        {
            myRole = "attack",
            type = "attack",
            attack = new
            {
                forces = new[] { Force(home, army, targets) },
                population = home.People,
                allyBonus = Smithy(home),
                celebration = isDrunk,
                brewery = isDrunk ? 5 : 0,
            },
            defence = new
            {
                forces = new[] { Force(target, target.Troops) }.Concat(target.Guests.Select(guest => Force(ally, guest.Units))),
                population = target.People,
                allyBonus = Smithy(target),
                wall = target.OnSlot(Village.WallSlot)!.Level,
                palace = target.LevelOf(BuildingTypes.Residence),
                stonemason = target.LevelOf(BuildingTypes.StonemasonsLodge),
            },
        });
        Assert.Equal(200, answer.Status);
        return answer.Json;
    }

    private double Smithy(Village village) => world.With(it => it.SmithyBonus(it.Owner(village)) / 100.0);

    /// <summary>
    /// Levels are sent for the first eight kinds only, and negative ones as 0. No hero takes part
    /// in these battles.
    /// </summary>
    private static object Force(Village village, int[] units, params int[] targets) => new
    {
        tribe = village.Tribe,
        troops = new
        {
            amounts = units.Select((amount, i) => (amount, i)).ToDictionary(unit => "t" + (unit.i + 1), unit => unit.amount),
            levels = village.UnitLevels.Take(8).Select((level, i) => (level, i)).ToDictionary(unit => "t" + (unit.i + 1), unit => Math.Max(0, unit.level)),
        },
        catapultTargets = targets,
        hero = new { enabled = false },
    };

    private ReportedBattle March(int[] army, params int[] targets) => world.With(it =>
    {
        // The village gets exactly the army that is to leave. Both uses are copies, so the
        // caller's array stays as it was.
        home.Troops = [.. army];
        var march = it.TroopOrders.Plan(home, MarchKind.Attack, it.PlaceAt(it.CellOf(target).Id), [.. army]);
        // A march has two targets, and missing ones become 0: one target gives [target, 0]. More
        // than two would ask for an array of negative length and throw.
        march.Targets = [.. targets, .. new int[2 - targets.Length]];
        it.AdvanceTo(it.Marches.Start(home, home.Troops, march).ArrivesAt);
        // Each test marches once in its own world, so the first report with a battle is the one
        // wanted.
        return it.Archive.Of(it.Human).First(report => report.Battle is not null).Battle!;
    });
}
