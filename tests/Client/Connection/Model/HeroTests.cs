/*
 * Checks the hero's status, his items and the commands that move, use or buy something. The state
 * tests fill objects from JSON and read derived values, with GameState supplying the rules or the
 * clock where these matter. The command tests run a ConnectedClient against a simulated world, let
 * time pass with Run or Wait, and then look at the requests received or at the world itself.
 * Cached objects are shared between tests, so Dispose clears them.
 */
using DODezade.GraphQL.DTO;
using RestAPI.Client;
using RestAPI.Model;
using Velmora.Game.Backend.Rest;

namespace Velmora.Tests.Client.Model;

public sealed class HeroTests : IDisposable
{
    public void Dispose() => CacheService.ResetCacheService();

    /// <summary>
    /// The suffix is the status number, followed in some cases by the kind of place: 103 in a
    /// village gives 103Village and in an oasis 103Oasis, while 100 stays bare. The cell comes from
    /// the village's map id, from the oasis coordinates or from the id of the destination.
    /// </summary>
    [Theory]
    [InlineData("""{"status":100,"inVillage":{"id":1,"mapId":40401}}""", "100", 40401)]
    [InlineData("""{"status":103,"inVillage":{"id":1,"mapId":5,"type":1}}""", "103Village", 5)]
    [InlineData("""{"status":103,"inOasis":{"x":-1,"y":1}}""", "103Oasis", 1)]
    [InlineData("""{"status":3,"onWayTo":{"id":7,"oasis":{"__typename":"FreeOasis","id":1}}}""", "3Oasis", 7)]
    [InlineData("""{"status":4,"onWayTo":{"id":7,"village":{"id":1,"type":0}}}""", "4Village", 7)]
    [InlineData("""{"status":5,"onWayTo":{"id":7}}""", "5", 7)]
    [InlineData("""{"status":9,"onWayTo":{"id":7,"village":{"id":1}}}""", "9", 7)]
    [InlineData("""{"status":50}""", "50", 0)]
    [InlineData("""{"status":101}""", "101", 40)]
    public void A_hero_is_shown_where_he_is_or_goes(string answer, string suffix, int cell)
    {
        // On a map of 3 by 3 the ids run from 1 at (-1,1) to 9 at (1,-1), so the oasis at (-1,1)
        // must give cell 1.
        GameState.Rules("""{"mapConfiguration":{"width":3,"height":3}}""");
        // The first answer leaves cell 40 behind. Status 101 names no place and still shows 40,
        // whereas status 50, which names none either, shows 0.
        var status = Answers.Filled<HeroStatus, HeroStatusDTO>("""{"status":3,"onWayTo":{"id":40}}""");
        status.Fill<HeroStatusDTO>(answer);
        Assert.Equal((suffix, cell), (status.statusSuffix, status.shownMapCellId));
    }

    [Fact]
    public void A_travelling_hero_is_asked_for_again_when_he_has_arrived()
    {
        using var game = new GameState();
        var hero = OwnHero.GetNoFetchFromOwnPlayerHero();
        // Percentages become fractions of one, 37.5 giving 0.375, and the looks follow the gender.
        // An attribute with 5 of 20 points gives 0.25, and one with a maximum of 0 gives 0 instead
        // of a division by zero.
        hero.Fill<OwnHeroDTO>($$"""{"gender":"female","health":37.5,"xpPercentAchievedForNextLevel":45,"status":{"arrivalAt":{{GameHelper.GetTimestamp() + 5}},"status":50},"appearance":{"female":{"jaw":2},"male":{"jaw":1} },"attributes":[{"usedPoints":5,"maxPoints":20},{"maxPoints":0}]}""");
        Assert.Equal((0.375f, 0.45f, 2), (hero.healthUnitPercentage, hero.xpForNextLevelUnitPercentage, hero.GetAppearance!.jaw));
        Assert.Equal([0.25f, 0], hero.attributes!.Select(attribute => attribute.usedPointsPercent));

        // The arrival lies 5 seconds ahead, so a request before that is too early; the range up to
        // 9 leaves room for delay.
        var (queries, seconds) = game.WaitUntilAsked(hero);
        Assert.Equal([(int)OwnHero.Query.All], queries);
        Assert.InRange(seconds, 5, 9);
    }

    /// <summary>
    /// The type outranks the slot: a helmet marked as consumable is sorted as Consumable. With no
    /// type the slot decides, and a pocket falls under All. A typeId of 0 has the key Default, and
    /// only the resource item, 148, yields a resource.
    /// </summary>
    [Theory]
    [InlineData("helmet", "", 17, HeroInventoryItem.HeroItemCategory.HeadGear, "17", ResourceTypes.None)]
    [InlineData("helmet", "consumable", 0, HeroInventoryItem.HeroItemCategory.Consumable, "Default", ResourceTypes.None)]
    [InlineData("bag", "", 113, HeroInventoryItem.HeroItemCategory.Consumable, "ItemBandage", ResourceTypes.None)]
    [InlineData("pocket", "", 148, HeroInventoryItem.HeroItemCategory.All, "Crop", ResourceTypes.Crop)]
    public void An_item_is_sorted_by_its_place_and_kind(string slot, string type, int typeId, HeroInventoryItem.HeroItemCategory category, string key, ResourceTypes resource)
    {
        var item = Item($$"""{"slot":"{{slot}}","type":"{{type}}","typeId":{{typeId}}}""");
        Assert.Equal((category, key, resource), (item.heroItemCategory, item.translateKey, item.ItemResourceType()));
    }

    /// <summary>
    /// Each row gives an item, a hero and the first reason against its use, or null when it may be
    /// used. Item 110 needs spent skill points, and one point is enough even while the hero has
    /// status 3. A hero without data counts as dead, which blocks consumable 112 unless the item
    /// says it is usable then.
    /// </summary>
    [Theory]
    [InlineData("""{"slot":"bag","typeId":110}""", """{"isAlive":true}""", "hero.noSpentSkillPoints")]
    [InlineData("""{"slot":"bag","typeId":110}""", """{"attributes":[{"usedPoints":1}],"status":{"status":3}}""", null)]
    [InlineData("""{"slot":"bag","typeId":108}""", """{"isAlive":true}""", "hero.waterbucketHeroAlive")]
    [InlineData("""{"slot":"bag","typeId":112}""", "{}", "hero.tooltip_heroDead_consumable")]
    [InlineData("""{"slot":"bag","typeId":112,"isUsableIfDead":true}""", "{}", null)]
    [InlineData("""{"slot":"body","cooldown":{"duration":5400,"nextUsageAt":2000000000}}""", """{"status":{"status":100}}""", "1 until 2000000000")]
    [InlineData("""{"slot":"body"}""", """{"status":{"status":40}}""", "hero.tooltip_heroUnderway_item")]
    [InlineData("""{"slot":"body"}""", """{"status":{"status":102}}""", "hero.tooltip_heroTrapped_item")]
    [InlineData("""{"slot":"body"}""", """{"status":{"status":100}}""", null)]
    public void An_item_says_why_it_cannot_be_used(string item, string hero, string? reason)
    {
        // The clock stands at 1900000000, before the nextUsageAt of 2000000000, so the cooldown is
        // still running whatever the real date is. Its duration of 5400 is shown as 1.
        using var game = new GameState(DateTimeOffset.FromUnixTimeSeconds(1_900_000_000));
        // Only the cooldown has a text here. The other reasons are expected as bare keys, which is
        // why exclamation marks at the ends are trimmed before comparing.
        Config.language = new Dictionary<string, string> { ["hero.cooldownWithTime"] = "{{COOLDOWN}} until {{DATE}}" };
        Assert.Equal(reason, Item(item).GetError(Answers.Filled<OwnHero, OwnHeroDTO>(hero))?.Trim('!'));
    }

    [Fact]
    public void What_is_worn_can_be_shown_like_the_gear_of_others()
    {
        // The bag comes first although the answer names the horse first: the array follows an
        // order of its own and leaves out empty slots.
        var worn = Answers.Filled<HeroEquipment, HeroEquipmentDTO>("""{"horse":{"id":1,"typeId":103,"name":"Grey"},"bag":{"id":2}}""");
        Assert.Equal([2, 1], worn.GetAsArray().Select(item => item.id));

        var shown = worn.ConvertToEquipment();
        Assert.Equal((103, "Grey", null), (shown.horse!.typeId, shown.horse.name, shown.helmet));
    }

    /// <summary>
    /// A negative place means that the item is worn. Without a target, a worn helmet goes to place
    /// 0 and one lying at place 4 goes to -1. A target of 0 is sent as it stands and is not
    /// mistaken for a missing one.
    /// </summary>
    [Theory]
    [InlineData(-3, null, 0)]
    [InlineData(4, null, -1)]
    [InlineData(4, 0, 0)]
    public void An_item_is_put_on_or_taken_off(int place, int? target, int sent)
    {
        using var client = new ConnectedClient();
        client.World.Faults.AnswerWith(200, to: "hero/v2/inventory/move-item", body: "{}");
        var moved = 0;

        Item($$"""{"id":9,"slot":"helmet","placeId":{{place}}}""").CallMoveInventory(target, 1, () => moved++, error => Assert.Fail(error.Message));
        // The callback and the request are checked only after the client has run, since the answer
        // has to be handled first.
        client.Run(seconds: 1);

        Assert.Equal(1, moved);
        Assert.Equal($$"""{"action":"inventory","itemId":9,"amount":1,"targetPlaceId":{{sent}}}""", Assert.Single(client.World.Received("hero/v2/inventory/move-item")).Body);
    }

    [Fact]
    public void An_item_is_not_used_up_without_the_servers_number()
    {
        using var client = new ConnectedClient();
        // The empty body carries no number for the second step. The use must therefore end in the
        // error callback after a single PUT, with no confirming request behind it.
        client.World.Faults.AnswerWith(200, to: "hero/v2/inventory/use-item", body: "{}");
        var errors = new List<string>();

        Item("""{"id":9,"slot":"bag"}""").CallUseInventory(2, () => Assert.Fail("It was not used."), error => errors.Add(error.Message));
        client.Run(seconds: 1);

        Assert.Contains("xNonce", Assert.Single(errors));
        Assert.Equal("PUT", Assert.Single(client.World.Received("hero/v2/inventory/use-item")).Method);
    }

    [Fact]
    public void A_command_in_two_steps_is_done_once()
    {
        using var client = new ConnectedClient();
        var api = client.Commands.PremiumApi;
        var body = new BookFeatureRequestBody(BookFeatureRequestBody.ActionEnum.PremiumFeature, BookFeatureRequestBody.FeatureEnum.Plus);

        // The first call fetches the token, and the second repeats the same body together with it.
        // The world's PlusUntil shows that the booking really took effect, which a resolved
        // promise alone would not prove.
        Promise<ApiResponse<object>> booked = TwoStepCommand.Send(api.BookFeatureGetOneTimeToken(body), nonce => api.BookFeatureConfirmAction(nonce, body));

        Assert.True(client.Wait(booked).IsResolved);
        Assert.True(client.World.With(world => world.State.Players[0].PlusUntil) > 0);
    }

    private static HeroInventoryItem Item(string answer) => Answers.Filled<HeroInventoryItem, HeroInventoryItemDTO>(answer);
}
