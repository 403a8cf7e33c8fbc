/*
 * Checks the training of troops, studies in the smithy and healing in the hospital, mostly through
 * a logged-in visitor's requests. Each test starts in a new world with filled stores and with Plus
 * switched off, which leaves the smithy a single place. The helpers at the end build requests for
 * the first village of the state and read its numbers back. Tests compare such readings before and
 * after advancing the clock by the durations that the server reported.
 */
using System.Text.Json;
using Velmora.LocalWorld;

namespace Velmora.Tests.World.Server;

public sealed class TrainingTests : IDisposable
{
    /// <summary>
    /// Forms the last two digits of the building id that the requests use, see Train.
    /// </summary>
    private const int BarracksSlot = 29;
    private const int Catapult = 8;

    private readonly WorldServer world = TurnedWorld.Start();
    private readonly Visitor visitor;

    public TrainingTests()
    {
        visitor = Visitor.LoggedIn(world);
        visitor.Post("debug", new { command = "resource --fillup" });
        // With Plus running, a second study would be queued instead of refused, and the check for
        // a busy smithy would fail.
        world.With(static it => it.Human.PlusUntil = 0);
    }

    [Fact]
    public void Recruits_cost_at_once_and_come_one_after_another()
    {
        // A snapshot from before the order; later stock and troop numbers are measured against it.
        var before = Village();
        Assert.Equal(200, Train(spearmen: 3).Status);

        var batch = Assert.Single(Village().GetProperty("trainingTroops").EnumerateArray());
        var each = batch.GetProperty("timePerUnit").GetInt32();
        Assert.Equal(3, batch.GetProperty("unitsLeft").GetInt32());
        // The base time of 330 seconds is multiplied by the bonus and rounded up: a bonus of 0.95
        // would give 313.5 and so 314 seconds.
        Assert.Equal(Math.Ceiling(Bonus() * 330), each);
        Assert.True(Stock(Village()) < Stock(before));

        // After one interval one recruit has arrived, not the whole batch. Two more intervals
        // bring the rest, and the batch leaves the list.
        world.Clock.Advance(each);
        Assert.Equal(Spearmen(before) + 1, Spearmen(Village()));
        world.Clock.Advance(2 * each);
        Assert.Equal(Spearmen(before) + 3, Spearmen(Village()));
        Assert.Empty(Village().GetProperty("trainingTroops").EnumerateArray());
    }

    [Fact]
    public void A_smithy_takes_its_time_and_gives_back_what_the_level_below_costs()
    {
        var village = Id();
        var full = Stock(Village());
        Assert.Equal(200, visitor.Post("units/improve", new { action = "research", villageId = village, unit = "t1" }).Status);
        var study = visitor.Ask($"ownVillage(id: {village}) {{ smithy {{ unitsUnderResearch {{ eventId finishedAt }} }} }}")
            .GetProperty("smithy").GetProperty("unitsUnderResearch")[0];
        // No time is advanced between the two readings, so the difference is the lumber price of
        // the study.
        var paid = full - Stock(Village());

        var body = new { action = "research", id = study.GetProperty("eventId").GetInt32() };
        // The Put announces the refund and gives the nonce; the Post with the same body then
        // cancels.
        var offer = visitor.Put("units/cancel-research", body);
        Assert.Equal(200, visitor.Post("units/cancel-research", body, offer.Nonce).Status);
        var refund = offer.Json.GetProperty("refund").GetProperty("resources").GetProperty("wood").GetInt32();
        // Something comes back, but less than was paid. With 100 paid and 60 refunded, the stock
        // must end 40 below the full one.
        Assert.InRange(refund, 1, paid - 1);
        Assert.Equal(full - paid + refund, Stock(Village()));

        // Cancelling has freed the smithy, so this one starts, and the same order right after it
        // is turned away.
        visitor.Post("units/improve", new { action = "research", villageId = village, unit = "t1" });
        Assert.Equal("The smithy is busy.", visitor.Post("units/improve", new { action = "research", villageId = village, unit = "t1" }).Message);
        var level = world.With(it => it.State.Villages[0].UnitLevels[0]);
        // This is the finishing time of the cancelled study. It fits the new one because the clock
        // was not advanced in between and unit and level are the same.
        world.Clock.Advance(study.GetProperty("finishedAt").GetInt64() - world.Clock.Now.ToUnixTimeSeconds());
        Assert.Equal(level + 1, world.With(it => it.State.Villages[0].UnitLevels[0]));
    }

    [Fact]
    public void A_smithy_goes_on_at_once_when_what_it_works_on_is_cancelled()
    {
        var village = Id();
        world.With(it =>
        {
            // Running Plus lets the smithy take a second study, which waits behind the first.
            it.Human.PlusUntil = it.Now + 86_400;
            (it.State.Villages[0].UnitLevels[0], it.State.Villages[0].UnitLevels[1]) = (0, 0);
        });
        foreach (var unit in new[] { "t1", "t2" })
            Assert.Equal(200, visitor.Post("units/improve", new { action = "research", villageId = village, unit }).Status);
        // Takes the planned length of the waiting study, not its end, which still includes the
        // wait for the first.
        var (first, length) = world.With(it => (it.State.Villages[0].Studies[0].Id, it.State.Villages[0].Studies[1].EndsAt - it.State.Villages[0].Studies[1].StartsAt));

        var body = new { action = "research", id = first };
        Assert.Equal(200, visitor.Post("units/cancel-research", body, visitor.Put("units/cancel-research", body).Nonce).Status);
        // Just long enough if the second study starts at the moment of the cancellation. Had it
        // kept its old start, t2 would still be at level 0.
        world.Clock.Advance(length);
        Assert.Equal((0, 1), world.With(it => (it.State.Villages[0].UnitLevels[0], it.State.Villages[0].UnitLevels[1])));
    }

    [Fact]
    public void Barracks_that_have_fallen_say_so()
    {
        world.With(it => it.State.Villages[0].OnSlot(BarracksSlot)!.Level = 0);
        Assert.Equal("The building that trains them has fallen.", Train(spearmen: 1).Message);
    }

    [Fact]
    public void Wounded_leave_the_hospital_healed_and_nobody_else_does()
    {
        world.With(it => it.State.Villages[0].Wounded[0] = 4);
        var before = Spearmen(Village());
        Assert.Equal(200, Heal(3).Status);
        // Three of the four wounded are already taken by the first order, so one is left and two
        // are too many.
        Assert.Equal("There are not so many wounded.", Heal(2).Message);
        // Three times the base time of 330 seconds is enough for three patients treated one after
        // another.
        world.Clock.Advance(3 * 330);
        Assert.Equal(before + 3, Spearmen(Village()));
        Assert.Equal(1, world.With(it => it.State.Villages[0].Wounded[0]));
    }

    [Fact]
    public void Units_that_nobody_knows_yet_are_refused()
    {
        var units = new Dictionary<string, int> { [$"t{Catapult}"] = 1 };
        // The var pattern names the reply inside the expression, so status and message come from
        // one request. It matches whatever comes, so the default branch is not reached.
        Assert.Equal((400, "Catapult: not trained here."), Train(units) is var refused ? (refused.Status, refused.Message) : default);
        Assert.Equal((400, "Choose at least one unit."), Train(spearmen: 0) is var empty ? (empty.Status, empty.Message) : default);
        Assert.Equal((400, "You do not have enough resources."), Train(spearmen: 9999) is var dear ? (dear.Status, dear.Message) : default);
    }

    /// <summary>
    /// Runs after each test, closing the visitor before the world it speaks to.
    /// </summary>
    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }

    private Reply Train(int spearmen) => Train(new Dictionary<string, int> { ["t1"] = spearmen });

    /// <summary>
    /// A building id is the village id times 100 plus the slot, so village 12 would have its
    /// barracks at 1229.
    /// </summary>
    private Reply Train(Dictionary<string, int> units) => visitor.Post($"building/{Id() * 100 + BarracksSlot}/trainUnits", new { action = "trainTroops", units });

    private Reply Heal(int spearmen) => visitor.Post("hospital/heal", new { villageId = Id(), troops = new { t1 = spearmen } });

    private double Bonus() => visitor.Ask($"trainingBonus(buildingId: {Id() * 100 + BarracksSlot}) {{ value }}").GetProperty("value").GetDouble();

    /// <summary>
    /// The tests rely on the first village of the state belonging to the logged-in player, as the
    /// ownVillage queries need it.
    /// </summary>
    private int Id() => world.With(it => it.State.Villages[0].Id);

    private JsonElement Village() => visitor.Ask(
        $"ownVillage(id: {Id()}) {{ resources {{ lumberStock }} ownTroops {{ units {{ t1 }} }} trainingTroops {{ unitsLeft timePerUnit }} }}");

    private static double Stock(JsonElement village) => village.GetProperty("resources").GetProperty("lumberStock").GetDouble();

    private static int Spearmen(JsonElement village) => village.GetProperty("ownTroops").GetProperty("units").GetProperty("t1").GetInt32();
}
