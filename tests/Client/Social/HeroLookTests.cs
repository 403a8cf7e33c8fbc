/*
 * Checks how a hero's equipment and face become sprite keys, and how spending points changes an
 * attribute row, without starting a client. The portrait controller sits on a bare node and works
 * out its keys when heroObject is set; the rows are built directly. The Hero helper makes the hero
 * from JSON with a fixed face and varying equipment. Dispose resets the cache service because it
 * is static and would carry over into later tests.
 */
using DODezade.GraphQL.DTO;
using DODezade.Scripts.UIComponents.Windows.Hero;

namespace Velmora.Tests.Client.Social;

public sealed class HeroLookTests : IDisposable
{
    /// <summary>
    /// Shared by all portraits here. Hair 4 in black gives "back-hair4-black", light skin ends the
    /// arm keys, and the tribe colour shows in the clothing of a hero without armour.
    /// </summary>
    private const string Face = """{"hair":4,"eyes":3,"colors":{"hairColor":"black","eyeColor":"brown","skinColor":"light","tribeColor":"red"}}""";

    public void Dispose() => CacheService.ResetCacheService();

    /// <summary>
    /// With no equipment the plain keys remain. Worn items put their typeId into the key, and a
    /// helmet also changes the hair behind it. The item in the right hand is drawn in front or
    /// behind depending on its type: 20 gives a front key, 100 a back key.
    /// </summary>
    [Theory]
    [InlineData("null", "basic-clothing-red", "helmet", "back-hair4-black", "armBaseL-light", "armBaseR-light", null, null)]
    [InlineData("""{"helmet":{"typeId":12},"body":{"typeId":85}}""", "armor-85", "helmet12", "back-hair4-helmet-black", "armBaseL-light", "armBaseR-light", null, null)]
    [InlineData("""{"leftHand":{"typeId":30},"rightHand":{"typeId":20}}""", "basic-clothing-red", "helmet", "back-hair4-black", "armUpL-light", "armFistR-light", "itm20", null)]
    [InlineData("""{"rightHand":{"typeId":100}}""", "basic-clothing-red", "helmet", "back-hair4-black", "armBaseL-light", "armFistR-light", null, "itm100")]
    public void A_hero_wears_what_he_has(string equipment, string body, string helmet, string hair, string left, string right, string? front, string? back)
    {
        var portrait = new Node("portrait").Add<HeroPortraitController>();
        // A fully equipped hero comes first, so that any key the second assignment failed to clear
        // would show up as a leftover.
        portrait.heroObject = Hero("""{"body":{"typeId":1},"helmet":{"typeId":1},"leftHand":{"typeId":1},"rightHand":{"typeId":1}}""");
        portrait.heroObject = Hero(equipment);
        Assert.Equal((body, helmet, hair), (portrait.heroBodySpriteKey, portrait.heroHelmetSpriteKey, portrait.heroBackSpriteHairKey));
        Assert.Equal((left, right), (portrait.heroLeftArmSpriteKey, portrait.heroRightArmSpriteKey));
        Assert.Equal((front, back), (portrait.heroFrontRightItemSpriteKey, portrait.heroBackRightItemSpriteKey));
        Assert.Equal(("front-beard-black", null), (portrait.heroBeardSpriteKey, portrait.heroScarSpriteKey));
    }

    [Fact]
    public void On_foot_he_also_shows_his_boots_and_what_he_holds()
    {
        var portrait = new Node("portrait").Add<HeroPortraitController>();
        portrait.heroObject = Hero("""{"shoes":{"typeId":97},"leftHand":{"typeId":76},"rightHand":{"typeId":17}}""");
        // The order is boots, left hand, right hand, each as a name followed by its typeId.
        Assert.EndsWith(",boots97,itm76,itm17", portrait.standing);
        Assert.DoesNotContain("boots", portrait.picture);
    }

    /// <summary>
    /// Points are added to the value times the bonus: 100 + 3 * 80 = 340, and 4 + 2 * 1 = 6. The
    /// share row shows 6.2 percent as 0.062. The filled part is measured against the six points
    /// still free, so 3 gives 0.5 and 2 gives a third.
    /// </summary>
    [Theory]
    [InlineData("power", 100, 80, 3, 340, false, 0.5f)]
    [InlineData("offBonus", 5, 0, 6, 0.062f, true, 1)]
    [InlineData("productionPoints", 4, 1, 2, 6, false, 1 / 3f)]
    public void An_attribute_shows_what_more_points_would_make_of_it(string code, float value, int bonus, int points, float then, bool isShare, float filled)
    {
        var row = new HeroAttributeItem(new() { code = code, value = value, valueBonus = bonus, usedPoints = 4, maxPoints = 10 });
        row.AddPoint(points);
        Assert.Equal((then, isShare, filled, 4 + points), (row.modifiedAttributeValue, row.valueIsPercentage, row.selectedUnitPoints, row.modifiedUsedPoints));
        row.UpdatePointAddDisabled(1);
        // Only the row with six added points reaches the maximum, 4 + 6 = 10, and blocks further
        // ones.
        Assert.Equal(points == 6, row.addPointsDisabled);
    }

    /// <summary>
    /// With two dollar signs, double braces insert values and single ones stay JSON. The equipment
    /// goes in unquoted, so the text null becomes a JSON null.
    /// </summary>
    private static Hero Hero(string equipment) =>
        Answers.Filled<Hero, HeroDTO>($$"""{"gender":"male","appearance":{{Face}},"equipment":{{equipment}}}""");
}
