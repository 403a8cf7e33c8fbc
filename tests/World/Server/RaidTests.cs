/*
 * Follows troops from the order to their return, over the requests a client sends: raids, scouts,
 * reinforcements, recalls and the raid lists. The constructor gives the player's first village a
 * hundred of its first unit, and the nearest village that is no friend five defenders and a full
 * store; the tests keep only the two ids. Send asks for a nonce and then gives the order, the
 * clock is moved on, and Moving, Spearmen, Lumber and Upkeep read what became of it. WaitUntil
 * also logs in again after its jump in time, so the questions that follow have a fresh session.
 */
using System.Text.Json;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.Tests.World.Server;

public sealed class RaidTests : IDisposable
{
    /// <summary>
    /// These numbers go into the request as eventType, so they have to be the ones the server
    /// understands.
    /// </summary>
    private const int Raid = 4;
    private const int Reinforce = 5;
    private const int SendBack = 9;

    private readonly WorldServer world = TurnedWorld.Start(settings: new WorldSettings { Size = 101, IsQuiet = true });
    private readonly Visitor visitor;
    private readonly int home;
    private readonly int target;

    public RaidTests()
    {
        visitor = Visitor.LoggedIn(world);
        (home, target) = world.With(it =>
        {
            var village = it.State.Villages[0];
            village.Troops = [100, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0];
            village.Marches.Clear();
            // The nearest village keeps the journey short. Friends are left out, as an attack on
            // them could be refused.
            var victim = it.State.Villages.Where(other => !it.AreFriends(it.Human, it.Owner(other))).MinBy(other => it.Distance(village, other))!;
            victim.Troops = [5, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0];
            // Without guests the five men set above are the only defenders, so most of the raiders
            // should survive to carry something.
            victim.Guests.Clear();
            victim.Stock = [3000, 3000, 3000, 3000];
            return (village.Id, victim.Id);
        });
    }

    [Fact]
    public void A_raid_travels_fights_and_brings_loot_and_a_report_home()
    {
        var sent = Send(Raid, home, new { t1 = 60, villageId = home });
        Assert.Equal(200, sent.Status);
        var arrival = sent.Json.GetProperty("troops")[0].GetProperty("timeArrive").GetInt64();
        // The march must show the same arrival as the reply to the order, since the test waits for
        // that moment.
        Assert.Equal(arrival, Moving("OUTGOING_ATTACK").GetProperty("troopEvent").GetProperty("arrivalTime").GetInt64());
        Assert.Equal(40, Spearmen());

        WaitUntil(arrival);
        var report = visitor.Ask("ownPlayer { reports(first: 1) { edges { node { id title ... on RaidReport { icon authKey attackerBooty { carryMax resources { lumber clay iron crop } } attackerTroop { casualties { t1 } wounded { t1 } } } } } } }")
            .GetProperty("reports").GetProperty("edges")[0].GetProperty("node");
        Assert.Contains("raids", report.GetProperty("title").GetString());
        Assert.InRange(report.GetProperty("icon").GetInt32(), 1, 2);
        // There is more than they can carry, and they take all that they can.
        var booty = report.GetProperty("attackerBooty");
        // loot is the lumber alone, which is compared with the march and the village later; all is
        // the sum of the four resources, which is compared with the carrying capacity.
        var (loot, all) = (booty.GetProperty("resources").GetProperty("lumber").GetInt32(), booty.GetProperty("resources").EnumerateObject().Sum(static each => each.Value.GetInt32()));
        // Neither the fallen nor the wounded carry anything. With 2 fallen, 3 wounded and a load
        // of 50 each, the remaining 55 of 60 men bring 2750.
        var most = (60 - Lost(report, "casualties") - Lost(report, "wounded")) * Catalogue.Unit(world.With(static it => it.State.Villages[0].Tribe), 1).Carry;
        Assert.Equal((most, most), (booty.GetProperty("carryMax").GetInt32(), all));

        var back = Moving("INCOMING_RETURNING");
        Assert.Equal(loot, back.GetProperty("lumber").GetInt32());
        // Read while the raiders are still on the road. The village goes on producing until they
        // arrive, so the later check asks for at least the loot on top and not for an exact sum.
        var before = Lumber();
        WaitUntil(back.GetProperty("troopEvent").GetProperty("arrivalTime").GetInt64());
        // The wounded are missing from the troops at home just as the fallen are.
        Assert.Equal(100 - Lost(report, "casualties") - Lost(report, "wounded"), Spearmen());
        Assert.True(Lumber() >= before + loot);

        // Others need the key; the reader can throw the report away, and is told how many that are.
        var id = report.GetProperty("id").GetInt32();
        var body = new { ids = new[] { id } };
        // Put deletes nothing yet: it tells how many reports are concerned and hands out the nonce
        // that the deletion needs.
        var offer = visitor.Put("report/bulk-delete", body);
        Assert.Equal(1, offer.Json.GetProperty("reportsCount").GetInt32());
        Assert.Equal(200, visitor.Post("report/bulk-delete", body, offer.Nonce).Status);
        // Without the key the deleted report can no longer be read, not even by its former owner,
        // and the query answers with errors.
        Assert.True(visitor.Query($"{{ report(id: {id}) {{ id }} }}").Json.TryGetProperty("errors", out _));
        Assert.DoesNotContain(id, world.With(it => it.Archive.Of(it.Human).Select(static each => each.Id)));

        // Whom he has shown it, and his raid list, know of it all the same.
        Assert.Equal(id, visitor.Ask($"report(id: {id}, authKey: \"{report.GetProperty("authKey").GetString()}\") {{ id }}").GetProperty("id").GetInt32());
        // The target joins the list only after the raid and is given no record of it, so the
        // lastRaid asked for below has to be found by its cell.
        var list = world.With(it =>
        {
            var list = it.Human.RaidLists.Find(list => list.VillageId == home)!;
            list.Targets.Insert(0, new() { Id = it.NextId(), CellId = it.CellOf(it.FindVillage(target)!).Id });
            return list.Id;
        });
        // Slots that were never raided have no object as lastRaid, and reading reportId from those
        // would throw, hence the check of the kind first.
        var raided = visitor.Ask($"farmList(id: {list}) {{ slots(onlyExpanded: false) {{ id lastRaid {{ reportId raidedResources {{ lumber }} }} }} }}").GetProperty("slots").EnumerateArray()
            .Select(static slot => slot.GetProperty("lastRaid")).First(last => last.ValueKind == JsonValueKind.Object && last.GetProperty("reportId").GetInt32() == id);
        Assert.Equal(loot, raided.GetProperty("raidedResources").GetProperty("lumber").GetInt32());
    }

    /// <summary>
    /// The rows go from far more scouts than watchers to far more watchers than scouts, and each
    /// outcome has its own icon.
    /// </summary>
    [Theory]
    [InlineData(1000, 1, 15)]
    [InlineData(20, 12, 16)]
    [InlineData(1, 50, 17)]
    public void Scouts_are_lost_in_the_headline_only_if_somebody_was_caught(int sent, int watching, int icon)
    {
        var scout = world.With(it =>
        {
            // The scout has a different number in different tribes, so it is looked up. Numbers
            // start at 1 and troops at index 0: unit 4 would be t4 in the order and Troops[3] in
            // the village.
            int Scout(int tribe) => Enumerable.Range(1, 10).First(number => Catalogue.Unit(tribe, number).Scouts);
            var (own, other) = (it.FindVillage(home)!, it.FindVillage(target)!);
            own.Troops[Scout(own.Tribe) - 1] = sent;
            other.Troops[Scout(other.Tribe) - 1] = watching;
            return Scout(own.Tribe);
        });
        // A dictionary is used because the name of the unit's field is known only at run time.
        var march = Send(Raid, home, new Dictionary<string, int> { [$"t{scout}"] = sent, ["scoutTarget"] = 1, ["villageId"] = home });
        Assert.Equal(200, march.Status);
        WaitUntil(march.Json.GetProperty("troops")[0].GetProperty("timeArrive").GetInt64());
        Assert.Equal(icon, world.With(it => it.Archive.Of(it.Human).First().Icon));
    }

    [Fact]
    public void A_target_that_moves_to_another_list_stands_there_once_and_only_where_there_is_room()
    {
        var (from, to, far, moved) = world.With(it =>
        {
            var own = it.Human.RaidLists;
            // The third list must belong to another village, whose rally point has its own limit.
            // The first list needs at least two targets, as both are moved below.
            var (first, second, third) = (own[0], own[1], own.Find(list => list.VillageId != own[0].VillageId)!);
            // The first target now stands on both lists, which makes its move the duplicate that
            // is to be refused.
            second.Targets.Add(new() { Id = it.NextId(), CellId = first.Targets[0].CellId });
            // Fills the list exactly to the room of its rally point, so that one more target is
            // too many.
            while (third.Targets.Count < LocalWorld.Simulation.RaidLists.RaidPlanner.Room(it.FindVillage(third.VillageId)!))
                third.Targets.Add(new() { Id = it.NextId(), CellId = third.Targets.Count + 1 });
            return (first.Id, second.Id, third.Id, first.Targets.ConvertAll(static target => target.Id));
        });
        Assert.Equal("This target is on the list already.", Move(moved[0], to).Message);
        Assert.Equal("Your rally point cannot keep more targets in mind.", Move(moved[1], far).Message);
        Assert.Equal(200, Move(moved[1], to).Status);
        Assert.True(world.With(it => it.Human.RaidLists.Find(list => list.Id == to)!.Targets.Exists(target => target.Id == moved[1])));
        // Only the accepted move may have taken a target away; the two refused ones must leave the
        // list as it was.
        Assert.Equal(moved.Count - 1, world.With(it => it.Human.RaidLists.Find(list => list.Id == from)!.Targets.Count));

        Reply Move(int target, int list) => visitor.Send("PUT", "api/farm-list/slot", new { slots = new[] { new { id = target, listId = list, active = true } } });
    }

    [Fact]
    public void Troops_that_have_just_left_hear_a_call_and_others_do_not()
    {
        Send(Raid, home, new { t1 = 10, villageId = home });
        world.Clock.Advance(40);
        var id = Moving("OUTGOING_ATTACK").GetProperty("id").GetInt32();
        Assert.Equal(200, visitor.Post($"troop/{id}/recall").Status);
        // The way back takes as long as the way out so far: called after 40 seconds, the men are
        // home 40 seconds later.
        world.Clock.Advance(40);
        Assert.Equal(100, Spearmen());

        Send(Raid, home, new { t1 = 10, villageId = home });
        // The call after 40 seconds was heard, and the one after 61 seconds comes too late.
        world.Clock.Advance(61);
        Assert.Equal("Your troops are out of earshot.", visitor.Post($"troop/{Moving("OUTGOING_ATTACK").GetProperty("id")}/recall").Message);
    }

    [Fact]
    public void Helpers_who_were_moved_on_and_called_back_stand_where_they_stood()
    {
        const int MoveOn = 72;
        var (second, third) = world.With(it => (it.VillagesOf(it.Human).ElementAt(1), it.VillagesOf(it.Human).ElementAt(2)));
        // Thirty men of home stand in the second village as guests, apart from the hundred at
        // home, which must stay untouched throughout.
        world.With(_ => second.Guests.Add(new LocalWorld.Simulation.Military.Garrison { HomeId = home, Units = [30, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] }));
        // The order starts from the village where the men stand, while villageId in the group
        // names the one they belong to. Twenty of the thirty go on.
        Assert.Equal(200, Send(MoveOn, second.Id, new { t1 = 20, villageId = home }, troopType: 2, to: third.Id).Status);
        world.Clock.Advance(30);
        var id = Moving("FORWARDED").GetProperty("id").GetInt32();
        Assert.Equal((MoveOn, third.X), Way());
        Assert.Equal(200, visitor.Post($"troop/{id}/recall").Status);
        // The recall turns the same march round: it keeps its id but is now a reinforcement on its
        // way to the second village.
        Assert.Equal((Reinforce, second.X), Way());
        world.Clock.Advance(10);
        // They can be called back only once, although a first call after these 40 seconds would
        // still be heard.
        Assert.Equal("Your troops are out of earshot.", visitor.Post($"troop/{id}/recall").Message);
        // With the 10 seconds before, 40 have passed since the recall, enough to undo a journey of
        // 30.
        world.Clock.Advance(30);
        Assert.Equal(100, Spearmen());
        // The 10 who stayed and the 20 who returned must be one garrison again, since Single
        // throws if there are two from home.
        Assert.Equal((30, 0), world.With(it => (second.Guests.Single(guest => guest.HomeId == home).Units[0], it.FindVillage(home)!.Marches.Count)));

        (int, int) Way()
        {
            var way = Moving("FORWARDED").GetProperty("troopEvent");
            return (way.GetProperty("type").GetInt32(), way.GetProperty("cellTo").GetProperty("x").GetInt32());
        }
    }

    [Fact]
    public void Helpers_stay_eat_there_and_come_home_when_called()
    {
        var second = world.With(it => it.VillagesOf(it.Human).ElementAt(1).Id);
        // Emptied before the upkeep is read, so the thirty newcomers alone make the difference.
        world.With(it => it.FindVillage(second)!.Guests.Clear());
        var upkeep = Upkeep(second);
        Send(Reinforce, home, new { t1 = 30, villageId = home }, to: second);
        // A day is more than the journey takes, and it shows that the helpers stay; after such a
        // jump the visitor logs in again.
        world.Clock.Advance(86_400);
        visitor.Login(world.Password);
        Assert.Equal(upkeep + 30, Upkeep(second));

        Assert.Equal(200, Send(SendBack, second, new { t1 = 30, villageId = home }, troopType: 2).Status);
        // The upkeep falls as soon as the men set out, without waiting for them to reach home.
        Assert.Equal(upkeep, Upkeep(second));
    }

    [Theory]
    [InlineData(Raid, 101, "There are not so many troops.")]
    [InlineData(Raid, 0, "Choose at least one unit.")]
    [InlineData(10, 5, "Three settlers found a village, and nobody else.")]
    [InlineData(77, 5, "Your troops do not know this order.")]
    public void Impossible_orders_are_refused_with_a_sentence(int kind, int spearmen, string sentence)
    {
        // The refusal comes at the first step already, so no nonce is needed. 101 is one more than
        // the village has.
        var reply = visitor.Put("troop/send", Body(kind, home, new { t1 = spearmen, villageId = home }, target, 1));
        Assert.Equal((400, sentence), (reply.Status, reply.Message));
        Assert.Equal(100, Spearmen());
    }

    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }

    /// <summary>
    /// Without a destination the order goes to the target chosen in the constructor.
    /// </summary>
    private Reply Send(int kind, int from, object group, int troopType = 1, int? to = null)
    {
        var body = Body(kind, from, group, to ?? target, troopType);
        return visitor.Post("troop/send", body, visitor.Put("troop/send", body).Nonce);
    }

    private static object Body(int kind, int from, object group, int to, int troopType) =>
        new { action = "troopsSend", villageId = from, troopType, target = new { villageId = to }, eventType = kind, troops = new[] { group } };

    private static int Lost(JsonElement report, string how) => report.GetProperty("attackerTroop").GetProperty(how).GetProperty("t1").GetInt32();

    /// <summary>
    /// Takes a moment in Unix seconds, while the clock wants a span: at 1000, waiting until 1600
    /// advances it by 600. The moment should not lie in the past.
    /// </summary>
    private void WaitUntil(long moment)
    {
        world.Clock.Advance(moment - world.Clock.Now.ToUnixTimeSeconds());
        visitor.Login(world.Password);
    }

    private int Spearmen() => visitor.Ask($"ownVillage(id: {home}) {{ ownTroops {{ units {{ t1 }} }} }}").GetProperty("ownTroops").GetProperty("units").GetProperty("t1").GetInt32();

    private double Lumber() => visitor.Ask($"ownVillage(id: {home}) {{ resources {{ lumberStock }} }}").GetProperty("resources").GetProperty("lumberStock").GetDouble();

    /// <summary>
    /// Read from the world directly and not by a query, so it needs no login.
    /// </summary>
    private int Upkeep(int village) => world.With(it => it.TroopUpkeepOf(it.FindVillage(village)!));

    /// <summary>
    /// Gives the first march of this type that home has. Without one the index fails, so a call
    /// also proves that there is such a march.
    /// </summary>
    private JsonElement Moving(string type) => visitor.Ask(
        $"ownVillage(id: {home}) {{ troops {{ moving(first: 1, filter: {{types:[{type}],}}) {{ edges {{ node {{ id lumber troopEvent {{ type arrivalTime cellTo {{ x }} }} }} }} }} }} }}")
        .GetProperty("troops").GetProperty("moving").GetProperty("edges")[0].GetProperty("node");
}
