/*
 * Plays a young world through 150 days and then checks that its long memory and its neighbours
 * have held up. The player founds three villages, links them by hourly trade routes, and on each
 * day logs in, fills his stores and renames his villages before the clock moves on by a day. Only
 * after the last day is the state read, in one go, and compared. Any refused request on the way
 * fails the test at once.
 */
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Reports;

namespace Velmora.Tests.World.Server;

/// <summary>What no evening shows: somebody plays for five months.</summary>
public sealed class LateLifeTests : IDisposable
{
    private const int Day = 86_400;
    private const int Days = 150;

    /// <summary>
    /// The fixed seed gives the same start each time, and a world that isn't grown leaves the whole
    /// life to be played.
    /// </summary>
    private readonly WorldServer world = TurnedWorld.Start(settings: new() { IsGrown = false, Seed = 31 });
    private readonly Visitor visitor;

    public LateLifeTests() => visitor = Visitor.LoggedIn(world);

    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }

    /// <summary>He looks in once a day, fills his stores and renames his villages; his merchants go round every hour.</summary>
    [Fact]
    public void After_months_letters_reports_and_rumours_are_still_there_and_the_neighbours_are_alive()
    {
        // As many things as that get a number where somebody has hundreds of trade routes and raid targets.
        world.With(static it => it.State.LastId = 900_000);
        var villages = FoundVillages();
        // Pairs each village with the next and the last with the first, so the routes form a ring:
        // from 1 to 2, 2 to 3 and 3 to 1.
        foreach (var (from, to) in villages.Zip(villages.Skip(1).Append(villages[0])))
            Assert.Equal(200, visitor.AddRoute(from.Id, (to.X, to.Y), new { lumber = 100, clay = 0, iron = 0, crop = 0 }, world.Clock.Now.AddHours(1), repeatEvery: 1).Status);
        // He writes to himself, so that the letter can be found by its sender among everything
        // else that arrives.
        Order("message/send", new { recipients = new[] { world.PlayerName }, subject = "For later", message = "Where I hid the clay." });

        for (var day = 1; day <= Days; day++)
        {
            visitor.Login(world.Password);
            foreach (var village in villages)
            {
                Order("village/change-current", new { newVillageId = village.Id });
                Order("debug", new { command = "resource --fillup" });
            }
            // The day is part of the name, so each day brings a real change and not the same name
            // again.
            Assert.Equal(200, visitor.Put("village/change-names", new { data = villages.Select(village => new { villageId = village.Id, name = $"Clayton {village.SortIndex} ({day})" }) }).Status);
            world.Clock.Advance(Day);
        }

        // Everything is read within one call, so the ages and the villages belong to the same
        // moment. Where no attack is known, the age becomes -1 and falls outside the range
        // expected below.
        var (mishaps, letters, oldestAttack, lastRumour, starving, youngest) = world.With(static it => (
            it.Pulse.Mishaps,
            it.Post.To(it.Human).Where(letter => letter.SenderId == it.Human.Id).Select(static letter => letter.Subject).ToList(),
            AgeOf(it, it.Archive.Of(it.Human).Where(report => report.Battle?.Defender.PlayerId == it.Human.Id).Min(static report => (long?)report.Time)),
            AgeOf(it, it.State.Happenings.Find(static happening => happening.Kind == HappeningKind.Attacked)?.Time),
            it.State.Villages.Where(village => village.IsCapital && village.PlayerId != it.Human.Id && IsStarving(it, village)).Select(static village => village.Name).ToList(),
            it.State.Villages.MaxBy(static village => village.FoundedAt)!));
        // Numbering went on from 900000, so a number above a million proves that the life was busy
        // enough to reach seven digits. The last check then asks for a village with such a number.
        Assert.True(youngest.Id > 1_000_000);
        visitor.Login(world.Password);
        // Runs each check even if one fails, so that a single long run tells everything that went
        // wrong.
        Assert.Multiple(
            () => Assert.Equal(0, mishaps),
            () => Assert.Equal(["For later"], letters),
            () => Assert.InRange(oldestAttack, 100, Days),
            () => Assert.Equal(0, lastRumour),
            () => Assert.Empty(starving),
            () => Assert.Equal(youngest.Name, visitor.Ask($"village(id: {youngest.Id}) {{ name }}").GetProperty("name").GetString()));
    }

    /// <summary>In whole days; -1 for what isn't known any more.</summary>
    private static long AgeOf(GameWorld it, long? moment) => moment is { } known ? (it.Now - known) / Day : -1;

    /// <summary>Nobody builds without crop, so where that is gone and none comes back, time stands still.</summary>
    private static bool IsStarving(GameWorld it, Village village)
    {
        // The stock has to be brought up to the present before it is read.
        it.Settle(village);
        // Both must hold: an empty store that gains crop will recover, and a full one can still
        // pay while it shrinks.
        return village.Stock[3] < 1 && it.Production(village).Amounts[3] < it.UpkeepOf(village);
    }

    /// <summary>Three, with a market and stores.</summary>
    private List<Village> FoundVillages()
    {
        // The club comes first, because trade routes are refused without it.
        Order("debug", new { command = "premiumFeature -f club -d" });
        Order("debug", new { command = "village -c" });
        Order("debug", new { command = "village -c" });
        var villages = world.With(static it => it.VillagesOf(it.Human).ToList());
        foreach (var village in villages)
        {
            // The commands below work on the current village, so it has to be changed before each
            // set of them.
            Order("village/change-current", new { newVillageId = village.Id });
            Order("debug", new { command = """village -i [{"aid":22,"gid":17,"stufe":10},{"aid":23,"gid":10,"stufe":5},{"aid":24,"gid":11,"stufe":5}]""" });
            // Filling comes after building, so that it reaches the larger stores.
            Order("debug", new { command = "resource --fillup" });
        }
        return villages;
    }

    private void Order(string path, object body) => Assert.Equal(200, visitor.Post(path, body).Status);
}
