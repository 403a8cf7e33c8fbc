/*
 * Checks what gold, the gold club, Plus and the store change in a running world. The test runner
 * makes a new instance for each test, so each one gets its own world and a visitor already logged
 * in to it. A test sets up its case by changing the state through world.With, then asks as a
 * player would through the visitor, and reads the outcome from the reply or again from the state.
 * Time passes only where a test advances the world's clock, so an end set a minute or an hour
 * ahead comes exactly when the test wants it.
 */
using System.Security.Cryptography;
using System.Text;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Reports;

namespace Velmora.Tests.World.Server;

public sealed class GoldTests : IDisposable
{
    private readonly WorldServer world = TurnedWorld.Start(settings: new WorldSettings { Size = 101, IsQuiet = true });
    private readonly Visitor visitor;

    public GoldTests() => visitor = Visitor.LoggedIn(world);

    [Fact]
    public void What_the_club_sells_is_closed_to_others()
    {
        var (home, target) = world.With(it => (it.State.Villages[0].Id, it.State.Villages[1]));
        world.With(it => it.State.Villages[0].Stock = [5000, 5000, 5000, 5000]);
        // A letter and a report have to exist before the two archive requests below can name them.
        var (letter, report) = world.With(it =>
        {
            it.Post.Warn("won", ("winner", "Maren"), ("village", "Ashford"));
            it.Archive.Add(it.Human, ReportKind.SettlingFailed, icon: 23, "No place", failed => failed.VillageId = home);
            return (it.State.Letters[0].Id, it.Archive.Of(it.Human).First().Id);
        });
        var list = new { villageId = home, name = "Farms", defaultUnits = new { t1 = 2 } };
        // These are functions and not replies, because the same requests are made twice: once with
        // the club and once without it.
        Func<Reply>[] all =
        [
            () => visitor.Post("farm-list", list),
            () => Send(runs: 3),
            () => visitor.Post("trade-routes", new
            {
                sourceVillageId = home, targetCoordinates = new { x = target.X, y = target.Y }, resources = new { lumber = 100 },
                mode = "deliver", deliveries = 1, hour = 8, minute = 0, repeatEvery = 24, enabled = true,
            }),
            () => visitor.Post("message/archive", new { id = new[] { letter } }),
            () => visitor.Put("report/status", new { ids = new[] { report }, status = "archived" }),
        ];
        // The first round proves that the requests are well formed, so that a 400 in the second
        // round can only come from what was taken away in between.
        Assert.All(all, ask => Assert.Equal(200, ask().Status));

        world.With(it => (it.Human.GoldClub, it.Human.PlusUntil) = (false, 0));
        Assert.All(all, ask => Assert.Equal(400, ask().Status));
        // Only repeated runs belong to the club: two are refused, while a single one still goes
        // through.
        Assert.Equal((400, 200), (Send(runs: 2).Status, Send(runs: 1).Status));
        // A query is refused inside its answer, by an "errors" property, so there is no status to
        // compare here.
        Assert.True(visitor.Query("{ croplands(first: 1) { edges { cursor } } }").Json.TryGetProperty("errors", out _));

        Reply Send(int runs) => visitor.Put("marketplace/resources/send", new { destination = new { x = target.X, y = target.Y }, resources = new { lumber = 100 }, runs });
    }

    [Fact]
    public void All_that_ends_in_one_second_goes_on_if_its_owner_wants_it_and_can_pay()
    {
        world.With(it =>
        {
            // Four things share the same last second: Plus and three of the bonuses. The fourth
            // bonus is 0 and has never run, so it must not be started.
            var soon = it.Now + 60;
            (it.Human.Gold, it.Human.PlusUntil, it.Human.BonusUntil) = (100, soon, [soon, soon, soon, 0]);
            // The third bonus runs out in the same second but is left out of this list, so it has
            // to end although there is gold enough.
            it.Human.Prolongs = ["plus", "productionboostLumber", "productionboostClay"];
        });
        world.Clock.Advance(61);
        var (now, plus, boosts) = world.With(it => (it.Now, it.Human.PlusUntil, it.Human.BonusUntil));
        // Plus is put in front of the four bonuses, so the five values stand for Plus, lumber,
        // clay, the bonus nobody prolongs and the one that never ran.
        Assert.Equal([true, true, true, false, false], boosts.Prepend(plus).Select(until => until > now));
        Assert.Equal(100 - GoldPrices.Plus - (2 * GoldPrices.ProductionBonus), world.With(it => it.Human.Gold));
    }

    /// <summary>Neighbours act at :00, :20 and :40, and Plus may end in that very second.</summary>
    [Fact]
    public void What_ends_while_something_else_happens_goes_on_too()
    {
        world.With(static it =>
        {
            // A whole multiple of Beat makes Plus end exactly on a beat, which is the coincidence
            // this test is about.
            it.Human.PlusUntil = (it.Moment + 2L) * it.Beat;
            (it.Human.Gold, it.Human.BonusUntil, it.Human.Prolongs) = (100, [0, 0, 0, 0], ["plus"]);
        });
        world.Clock.Advance(3 * 1200);
        // The price is missing exactly once, so Plus was neither forgotten nor renewed twice
        // within the hour.
        Assert.Equal((100 - GoldPrices.Plus, true), world.With(static it => (it.Human.Gold, it.Human.PlusUntil > it.Now)));
    }

    [Fact]
    public void What_cannot_be_paid_for_ends_and_its_owner_hears_why()
    {
        // The gold is just the price of Plus. Plus ends after one hour and takes all of it, so
        // nothing is left when clay ends an hour later.
        world.With(static it =>
        {
            (it.Human.Gold, it.Human.PlusUntil, it.Human.BonusUntil) = (GoldPrices.Plus, it.Now + 3600, [0, it.Now + 7200, 0, 0]);
            it.Human.Prolongs = ["plus", "productionboostClay"];
        });
        // There is gold for the first one only.
        Assert.Equal(["EXPIRING_WITH_AUTO_PROLONGATION", "EXPIRING_CLAY_WITHOUT_AUTO_PROLONGATION"], Notices());
        // One second past the later of the two ends, so both renewals have been tried.
        world.Clock.Advance(7201);
        Assert.Equal((0, true), world.With(static it => (it.Human.Gold, it.Human.PlusUntil > it.Now)));
        Assert.Contains(world.With(static it => it.Post.To(it.Human).Select(static letter => letter.Text).ToList()), static text => text.StartsWith("Your bonus for clay has ended: renewing it costs 4 gold, and you had 0.", StringComparison.Ordinal));

        // Who buys it once doesn't buy it every week.
        world.With(static it => it.Human.Gold = 100);
        // The failed renewal has struck clay off the list, so gold that arrives afterwards doesn't
        // bring it back.
        Assert.Equal(["plus"], world.With(static it => it.Human.Prolongs.ToArray()));

        // A message has at most the one field of its own kind, so flattening the values gives one
        // text for each notice, in the order of the answer.
        string[] Notices() => [.. visitor.Ask("infoboxMessages { ... on PlusInfoboxMessage { plusMessageType } ... on ProductionBoostInfoboxMessage { productionBoostMessageType } }")
            .EnumerateArray().SelectMany(static message => message.EnumerateObject().Select(static member => member.Value.ToString()))];
    }

    [Fact]
    public void Four_waves_leave_together_and_twelve_with_the_builder()
    {
        var (home, target) = world.With(it =>
        {
            // Even thirteen waves of two need only 26 troops, so no request here fails for want of
            // them.
            it.State.Villages[0].Troops[0] = 100;
            return (it.State.Villages[0], it.State.Villages[1].Id);
        });
        Assert.Equal((200, 400, "At most 4 waves leave together."), (Send(4).Status, Send(5).Status, Send(5).Message));
        // This is the world's own village object and not a copy, so the next request already finds
        // the builder.
        home.HasWaveBuilder = true;
        Assert.Equal((200, 400), (Send(12).Status, Send(13).Status));

        Reply Send(int waves) => visitor.Put("troop/send", new
        {
            action = "troopsSend",
            villageId = home.Id,
            troopType = 1,
            eventType = 5,
            target = new { villageId = target },
            troops = Enumerable.Repeat(new { t1 = 2, villageId = home.Id }, waves),
        });
    }

    [Fact]
    public void The_pretended_store_gives_gold_once_for_each_receipt()
    {
        var gold = world.With(it => it.Human.Gold);
        var package = visitor.Ask("appProducts(storeType: apple, locale: \"en_US\") { id creditAmount }")[1];
        var purchase = new { method = "APPLE", amount = "0", currency = "EUR", product_id = package.GetProperty("id").GetString(), receipt = "one", device_id = "d" };
        Assert.Equal(200, visitor.Post("coinvault/app-payments", purchase).Status);
        // The repeated receipt is answered with 200 as well. Only the sum below shows that it was
        // booked once.
        Assert.Equal(200, visitor.Post("coinvault/app-payments", purchase).Status);
        Assert.Equal(gold + package.GetProperty("creditAmount").GetInt32(), world.With(it => it.Human.Gold));
    }

    /// <summary>Else the store would offer the purchase again with each start.</summary>
    [Fact]
    public void What_was_paid_for_is_booked_in_a_world_that_has_ended_and_nothing_else_is_announced_there()
    {
        var gold = world.With(static it =>
        {
            (it.Human.PlusUntil, it.Human.Prolongs) = (it.Now + 3600, ["plus"]);
            it.EndWith(it.VillagesOf(it.Human).First());
            return it.Human.Gold;
        });
        Assert.Equal(200, visitor.Post("coinvault/app-payments", new { product_id = "2", receipt = "late" }).Status);
        // Other dealings in gold are refused after the end, which shows that the purchase above is
        // an exception.
        Assert.Equal(400, visitor.Post("premium/gold-to-silver", new { coins = 10 }).Status);
        Assert.Equal(gold + 150, world.With(static it => it.Human.Gold));

        Assert.Equal("WorldEndNoticeInfoboxMessage", Assert.Single(visitor.Ask("infoboxMessages { __typename }").EnumerateArray()).GetProperty("__typename").GetString());
        Assert.Equal(0, visitor.Ask("ownPlayer { dailyQuests { resetAt } }").GetProperty("dailyQuests").GetProperty("resetAt").GetInt32());
    }

    [Fact]
    public void Whoever_has_watched_a_video_builds_faster_once()
    {
        const int slot = 29;
        // The order must name the type that stands on the slot, so it is read from the village.
        var (village, type) = world.With(it => (it.State.Villages[0].Id, it.State.Villages[0].OnSlot(slot)!.Type));
        world.With(it => it.State.Villages[0].Stock = [5000, 5000, 5000, 5000]);
        var sale = visitor.Post("adsales/open", new { villageId = village, slotId = slot }).Json.GetProperty("vrid").GetString();
        // The proof is right, but the video hasn't been started yet, so it is refused.
        Assert.Equal(400, visitor.Post("adsales/ends", new { vrid = sale, hash = Proof(sale) }).Status);
        Assert.Equal(200, visitor.Post("adsales/start", new { vrid = sale }).Status);
        // A proof made for another sale is refused too, yet it doesn't use up this sale: the right
        // proof still gets a token afterwards.
        Assert.Equal(400, visitor.Post("adsales/ends", new { vrid = sale, hash = Proof("another") }).Status);
        var token = visitor.Post("adsales/ends", new { vrid = sale, hash = Proof(sale) }).Json.GetProperty("token").GetString();

        // The @ only lets a C# keyword serve as a name; the field is sent as "as".
        var order = new { action = "build", buildingId = type, @as = token };
        Assert.Equal(200, visitor.Post($"building/build/{slot}", order).Status);
        // The token was spent by the first order, so the very same order is now refused.
        Assert.Equal(400, visitor.Post($"building/build/{slot}", order).Status);
        visitor.Post($"building/build/{slot}", new { action = "build", buildingId = type });
        var seconds = world.With(it => it.State.Villages[0].Orders.Select(started => started.EndsAt - started.StartsAt).ToList());
        // The first order had the token and the second had none. If the second takes 1000 seconds,
        // the first must take between 500 and 750.
        Assert.InRange(seconds[0], 0.5 * seconds[1], 0.75 * seconds[1]);
    }

    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }

    /// <summary>
    /// The proof is the MD5 of the sale's id followed by the world's salt, in lower-case hex.
    /// </summary>
    private string Proof(string? sale) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(sale + world.With(it => it.Settings.AdvertSalt))));
}
