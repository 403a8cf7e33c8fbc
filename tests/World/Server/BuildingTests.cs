/*
 * Gives building orders in a running world through its web interface and checks cost, time,
 * refusals, cancelling and what gold buys. Build posts an order; Village, Gold and the small
 * readers at the end fetch what a client would see afterwards. world.With reaches the state behind
 * that to prepare a case directly, and world.Clock.Advance lets time pass. xUnit makes a new
 * instance for each case, so none finds the world as another left it.
 */
using System.Text.Json;
using Velmora.LocalWorld;

namespace Velmora.Tests.World.Server;

public sealed class BuildingTests : IDisposable
{
    private const int BarracksSlot = 29;
    private const int ResidenceSlot = 27;
    private const int FreeSlot = 35;

    private readonly WorldServer world = TurnedWorld.Start();
    private readonly Visitor visitor;

    public BuildingTests()
    {
        visitor = Visitor.LoggedIn(world);
        // Full stocks keep an order from being refused for want of resources, which would hide the
        // reason that a test is after.
        visitor.Post("debug", new { command = "resource --fillup" });
    }

    [Fact]
    public void An_order_costs_takes_its_time_and_finishes()
    {
        var before = Village();
        var level = Level(before, BarracksSlot);
        Assert.Equal(200, Build(BarracksSlot, BuildingTypes.Barracks).Status);

        var order = Assert.Single(Village().GetProperty("buildEvents").EnumerateArray());
        Assert.Equal((level + 1, BarracksSlot), (order.GetProperty("aspiredLevel").GetInt32(), order.GetProperty("slotId").GetInt32()));
        Assert.True(Stock(Village(), "lumberStock") < Stock(before, "lumberStock"));

        // The order carries the second at which it ends. One second earlier the old level must
        // still stand, and exactly on that second the new one, so the two steps pin the boundary
        // from both sides.
        var seconds = order.GetProperty("timestamp").GetInt64() - world.Clock.Now.ToUnixTimeSeconds();
        world.Clock.Advance(seconds - 1);
        Assert.Equal(level, Level(Village(), BarracksSlot));

        world.Clock.Advance(1);
        Assert.Equal(level + 1, Level(Village(), BarracksSlot));
        Assert.Empty(Village().GetProperty("buildEvents").EnumerateArray());
    }

    [Fact]
    public void Busy_builders_refuse_and_the_master_builder_waits_for_them()
    {
        // Without Plus the barracks take up the builders, so the residence is refused unless the
        // master builder takes the order.
        world.With(static it => it.Human.PlusUntil = 0);
        Build(BarracksSlot, BuildingTypes.Barracks);
        // "is var" matches whatever Build returns. It only gives the reply a name, so that one
        // request yields both status and message.
        Assert.Equal((400, "All builders are busy."), Build(ResidenceSlot, BuildingTypes.Residence) is var refused ? (refused.Status, refused.Message) : default);

        Assert.Equal(200, Build(ResidenceSlot, BuildingTypes.Residence, masterBuilder: true).Status);
        // Type 1 is the order being built, 38 the one with the master builder that waits.
        Assert.Equal([1, 38], Village().GetProperty("buildEvents").EnumerateArray().Select(order => order.GetProperty("type").GetInt32()));

        // Read after the waiting order was placed, so the one gold that is missing below was taken
        // when its work began.
        var gold = Gold();
        world.Clock.Advance(Village().GetProperty("buildEvents")[0].GetProperty("timestamp").GetInt64() - world.Clock.Now.ToUnixTimeSeconds());
        // Once the barracks are done the waiting order is the only one left, and its type has
        // changed from 38 to 1.
        Assert.Equal(1, Assert.Single(Village().GetProperty("buildEvents").EnumerateArray()).GetProperty("type").GetInt32());
        Assert.Equal(gold - 1, Gold());
    }

    /// <summary>Clients count by the player's tribe, too.</summary>
    [Theory]
    [InlineData(Tribes.Romans, Tribes.Gauls, 200)]
    [InlineData(Tribes.Gauls, Tribes.Romans, 400)]
    public void Builders_work_as_those_of_the_player_in_a_village_that_he_has_taken(int player, int village, int status)
    {
        // The two tribes differ on purpose. Slot 1 keeps the type it has, so the second order
        // raises what stands there and can only meet the question whether a builder is free.
        var field = world.With(it =>
        {
            (it.Human.PlusUntil, it.Human.Tribe, it.State.Villages[0].Tribe) = (0, player, village);
            return it.State.Villages[0].OnSlot(1)!.Type;
        });
        Assert.Equal(200, Build(BarracksSlot, BuildingTypes.Barracks).Status);
        Assert.Equal(status, Build(1, field).Status);
        // Status 200 alone could also mean that the second order waits. One distinct start time
        // for both shows that they run side by side.
        if (status == 200)
            Assert.Single(world.With(static it => it.State.Villages[0].Orders.Select(static order => order.StartsAt).Distinct().ToList()));
    }

    [Fact]
    public void A_hungry_village_raises_what_nobody_lives_in()
    {
        // With the croplands at level 0 free crop is negative, which stops buildings that bring
        // people. The cranny brings none and may still be raised.
        var cranny = world.With(static it =>
        {
            var village = it.State.Villages[0];
            foreach (var field in village.Buildings.Where(static building => building.Type == BuildingTypes.Cropland))
                field.Level = 0;
            Assert.True(it.FreeCrop(village) < 0);
            return village.Buildings.First(static building => building.Type == BuildingTypes.Cranny).Slot;
        });
        Assert.Equal("The village cannot feed more people. Raise a cropland first.", Build(BarracksSlot, BuildingTypes.Barracks).Message);
        Assert.Equal(200, Build(cranny, BuildingTypes.Cranny).Status);
    }

    /// <summary>As the page of the village's crop counts it, so what the hero does today changes nothing.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void People_move_in_where_the_fields_alone_feed_them(int resource)
    {
        var free = world.With(it =>
        {
            var village = it.State.Villages[0];
            village.Orders.Clear();
            (it.Human.Hero.HomeId, it.Human.Hero.IsDead, it.Human.Hero.Points[3], it.Human.Hero.Resource) = (village.Id, false, 50, resource);
            // The bonus and the hero are both switched on, so that a count which wrongly included
            // them would differ from the expected one.
            it.Human.BonusUntil[3] = it.Now + 9999;
            foreach (var field in village.Buildings.Where(static building => building.Type == BuildingTypes.Cropland))
                field.Level = 0;
            // Raises the croplands in turn, one level a round, until at least 10 crop are free.
            // The index i % 6 relies on the village having six of them or more.
            for (var i = 0; it.FreeCrop(village) < 10; i++)
                village.Buildings.Where(static building => building.Type == BuildingTypes.Cropland).ElementAt(i % 6).Level++;
            return it.FreeCrop(village);
        });
        var balance = visitor.Ask($"ownVillage(id: {world.With(static it => it.State.Villages[0].Id)}) {{ population productionOverview {{ balance {{ totalProductionPerHour totalProductionPerHourBonus heroProduction productionBoost }} }} }}");
        var fields = balance.GetProperty("productionOverview").GetProperty("balance");
        // Makes sure that the case tests something: the boost is there, and with resource 0 the
        // hero brings more than 100 crop an hour.
        Assert.True(fields.GetProperty("productionBoost").GetInt32() > 0 && (resource == 1 || fields.GetProperty("heroProduction").GetInt32() > 100));
        // Free crop is what the fields yield plus their bonus, less the population. The hero's
        // production is asked for as well but stays out of the sum.
        Assert.Equal(free, fields.GetProperty("totalProductionPerHour").GetInt32() + fields.GetProperty("totalProductionPerHourBonus").GetInt32() - balance.GetProperty("population").GetInt32());
        Assert.Equal(200, Build(BarracksSlot, BuildingTypes.Barracks).Status);

        world.With(static it =>
        {
            // The barracks ordered above would keep the builders busy. Without clearing them the
            // refusal below could have that reason instead of the missing crop.
            it.State.Villages[0].Orders.Clear();
            it.State.Villages[0].Buildings.ForEach(static building => building.Level = building.Type == BuildingTypes.Cropland ? 0 : building.Level);
        });
        Assert.Equal("The village cannot feed more people. Raise a cropland first.", Build(BarracksSlot, BuildingTypes.Barracks).Message);
    }

    [Fact]
    public void A_cancelled_first_level_gives_everything_back_and_leaves_the_place_free()
    {
        var before = Village();
        Assert.Equal(200, Build(FreeSlot, BuildingTypes.Treasury).Status);
        // An ordered building takes its place at once, before its first level is done.
        Assert.Equal(BuildingTypes.Treasury, Building(Village(), FreeSlot).GetProperty("buildingTypeId").GetInt32());

        var order = Village().GetProperty("buildEvents")[0].GetProperty("id").GetInt32();
        Assert.Equal(200, visitor.Post($"building/cancel/{order}").Status);

        // Type 0 is an empty place. Cancelling has to undo the entry that the order made there,
        // not just drop the order.
        Assert.Equal(0, Building(Village(), FreeSlot).GetProperty("buildingTypeId").GetInt32());
        Assert.Equal(Stock(before, "clayStock"), Stock(Village(), "clayStock"));
        // The order is gone after the first cancelling, so a second one cannot pay the resources
        // back again.
        Assert.Equal(400, visitor.Post($"building/cancel/{order}").Status);
    }

    [Fact]
    public void Gold_finishes_what_is_being_built_once_and_never_a_residence()
    {
        Build(BarracksSlot, BuildingTypes.Barracks);
        var level = Level(Village(), BarracksSlot);
        var body = new { action = "premiumFeature" };
        // PUT asks for the offer and brings the price and a nonce; POST accepts it with that
        // nonce. Without one, or with one that has been used, nothing is bought.
        var offer = visitor.Put("premium/construct-immediately", body);
        Assert.Equal(2, offer.Json.GetProperty("data").GetProperty("gold").GetInt32());

        Assert.Equal(400, visitor.Post("premium/construct-immediately", body).Status);
        var gold = Gold();
        Assert.Equal(200, visitor.Post("premium/construct-immediately", body, offer.Nonce).Status);
        Assert.Equal(400, visitor.Post("premium/construct-immediately", body, offer.Nonce).Status);
        Assert.Equal((gold - 2, level + 1), (Gold(), Level(Village(), BarracksSlot)));

        Build(ResidenceSlot, BuildingTypes.Residence);
        offer = visitor.Put("premium/construct-immediately", body);
        // The offer lists the residence but marks it as one that gold cannot complete. Accepting
        // it all the same fails and costs nothing.
        Assert.False(offer.Json.GetProperty("data").GetProperty("constructionInProgress")[0].GetProperty("canBeCompleted").GetBoolean());
        Assert.Equal(400, visitor.Post("premium/construct-immediately", body, offer.Nonce).Status);
        Assert.Equal(gold - 2, Gold());
    }

    [Fact]
    public void A_bought_bonus_makes_fields_yield_more_until_it_ends()
    {
        var before = Stock(Village(), "lumberProduction");
        var body = new { action = "premiumFeature", feature = "productionboostLumber" };
        Assert.Equal(200, visitor.Post("premium/book-feature", body, visitor.Put("premium/book-feature", body).Nonce).Status);
        Assert.True(Stock(Village(), "lumberProduction") > before * 1.2);

        // One hour with the bonus and one without: the stock has to know when it ended.
        world.Clock.Advance(7 * 86_400 - 3600);
        world.With(it =>
        {
            // Settling first books what has grown so far. If the stock were set to zero without
            // it, those hours could still be added later and spoil the count.
            it.Settle(it.State.Villages[0]);
            it.State.Villages[0].Stock[0] = 0;
        });
        // Two hours across the end of the bonus. With 100 an hour and a bonus of 25%, that makes
        // 125 + 100 = 225, inside the range of 220 to 230 checked below.
        world.Clock.Advance(7200);
        visitor.Login(world.Password);
        Assert.Equal(before, Stock(Village(), "lumberProduction"));
        Assert.InRange(Stock(Village(), "lumberStock"), before * 2.2, before * 2.3);
    }

    [Theory]
    [InlineData(FreeSlot, 999, "Nobody here knows this building.")]
    [InlineData(99, BuildingTypes.Barracks, "There is no such place in this village.")]
    [InlineData(BarracksSlot, BuildingTypes.Residence, "Something else stands there.")]
    [InlineData(FreeSlot, BuildingTypes.Barracks, "Barracks: one village has no room for more.")]
    [InlineData(FreeSlot, BuildingTypes.Palace, "Palace needs something else first: no Residence.")]
    [InlineData(FreeSlot, BuildingTypes.Brewery, "Brewery cannot stand there.")]
    [InlineData(FreeSlot, BuildingTypes.Cropland, "Cropland cannot stand there.")]
    public void What_cannot_stand_somewhere_is_refused_with_a_sentence(int slot, int type, string sentence)
    {
        // Comparing the raw answers covers levels, stocks and orders together: a refused order
        // must leave no trace in them.
        var before = Village().GetRawText();
        var reply = Build(slot, type);
        Assert.Equal((400, sentence), (reply.Status, reply.Message));
        Assert.Equal(before, Village().GetRawText());
    }

    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }

    private Reply Build(int slot, int type, bool masterBuilder = false) =>
        visitor.Post($"building/build/{slot}", new { action = "build", buildingId = type, masterBuilder });

    private int Gold() => visitor.Ask("ownPlayer { wallet { goldAmount } }").GetProperty("wallet").GetProperty("goldAmount").GetInt32();

    /// <summary>
    /// Asks for the current village first and then for its data. The result is a snapshot, so a
    /// test has to call this again after each change.
    /// </summary>
    private JsonElement Village() => visitor.Ask(
        $"ownVillage(id: {visitor.Ask("ownPlayer { currentVillageId }").GetProperty("currentVillageId")}) {{ "
        + "buildings { buildingTypeId slotId level } resources { lumberStock clayStock lumberProduction } buildEvents { id type slotId aspiredLevel timestamp } }");

    /// <summary>
    /// Single also fails if a slot is missing or listed twice.
    /// </summary>
    private static JsonElement Building(JsonElement village, int slot) =>
        village.GetProperty("buildings").EnumerateArray().Single(building => building.GetProperty("slotId").GetInt32() == slot);

    private static int Level(JsonElement village, int slot) => Building(village, slot).GetProperty("level").GetInt32();

    /// <summary>
    /// Reads any number under resources, so it serves for the production as well as for the stocks.
    /// </summary>
    private static double Stock(JsonElement village, string name) => village.GetProperty("resources").GetProperty(name).GetDouble();
}
