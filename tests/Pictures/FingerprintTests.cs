/*
 * Checks the fingerprint of a picture, which depends on the drawing code the picture uses and on
 * what it shows. The first test looks at the code found for a recipe, the second at the resulting
 * prints. Both directions matter: a print that changes too rarely keeps an outdated picture, and
 * one that changes too often draws equal pictures again.
 */
using Velmora.Pictures;

namespace Velmora.Tests.Pictures;

/// <summary>Pictures that were drawn before are found again by what they are made of.</summary>
public sealed class FingerprintTests
{
    /// <summary>
    /// The last column names code of a related kind that this picture does not use, so that a list
    /// which simply holds everything would fail.
    /// </summary>
    [Theory]
    [InlineData("buildings/3006-0", "Builder.Kiln", "Builder.SawBench")]
    [InlineData("buildings/3015-0", "Greencloaks.Raise", "Roadwrights.Raise")]
    [InlineData("buildings/3006-0-night", "Halo.Add", "Soldier.Build")]
    [InlineData("village/wall-1-2-front", "Roadwrights.Tower", "ShieldKin.Tower")]
    [InlineData("fields/3-4-1-1", "CropField.Grow", "IronField.Grow")]
    [InlineData("vid8dorf2", "ShieldKin.Raise", "RiverPeople.Raise")]
    [InlineData("sea-nw", "Coast.Sea", "Cells.Dunes")]
    [InlineData("units/21", "Figure.Body", "Animal.Wolf")]
    [InlineData("items/82", "Thing.Coat", "Thing.Boots")]
    [InlineData("heroes/base-light", "Hero.Bust", "Builder.House")]
    public void A_picture_is_made_of_what_it_shows_and_of_nothing_else(string name, string part, string other)
    {
        var code = Fingerprint.CodeOf(Catalogue.Find(name)!).ToHashSet();
        Assert.Contains(part, code);
        Assert.DoesNotContain(other, code);
    }

    /// <summary>
    /// A missing stage equals stage 1, and the order of hero keys does not count, nor does itm20 on
    /// this portrait. Different names may share a print, as some oases do, when their pictures are
    /// equal.
    /// </summary>
    [Theory]
    [InlineData("buildings/3015-1", "buildings/3015", true)]
    [InlineData("buildings/3015-1", "buildings/3015-2", false)]
    [InlineData("buildings/3015-1", "buildings/3015-1-night", false)]
    [InlineData("village/ground-1", "village/ground-8", false)]
    [InlineData("wald-nwse", "wald-nwse-1", false)]
    [InlineData("units/21", "units/22", false)]
    [InlineData("heroes/female,jaw2-light,base-dark", "heroes/base-dark,female,jaw2-light,itm20", true)]
    [InlineData("fullOasisType5Free", "fullOasisType6Free", false)]
    [InlineData("fullOasisType4Free", "fullOasisType1Free", true)]
    [InlineData("fullOasisType15Occupied", "fullOasisType14Occupied", true)]
    [InlineData("fullOasisType16Free", "fullOasisType13Free", true)]
    [InlineData("raid1", "spy1", false)]
    public void Equal_pictures_have_equal_prints(string name, string other, bool areEqual) =>
        Assert.Equal(areEqual, Fingerprint.Of(Catalogue.Find(name)!) == Fingerprint.Of(Catalogue.Find(other)!));
}
