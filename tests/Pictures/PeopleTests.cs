/*
 * Checks the pictures of units, items, values and heroes, and how a hero's look is read from its
 * keys. Units and headgear are compared by their exact pixels, turned into text so that they can
 * serve as keys. HeroLook.Parse is tested without drawing, and the hero pictures then show that
 * different keys lead to different pixels.
 */
using Velmora.Pictures;

namespace Velmora.Tests.Pictures;

public sealed class PeopleTests
{
    [Fact]
    public void Every_unit_has_a_picture_and_none_looks_like_another()
    {
        // From pixels to the first unit that has them. The message below is put together even when
        // the test passes; its lookup is sure to find an entry, because TryAdd has run by then.
        var seen = new Dictionary<string, string>();
        for (var unit = 1; unit <= 80; unit++)
        {
            using var picture = Seen.Draw($"units/{unit}", width: 24);
            Assert.True(Seen.Cover(picture) > 0.15f, $"units/{unit} is nearly empty");
            // Siege engines of one build and settlers may look alike.
            if (unit % 10 is not (0 or 7 or 8))
                Assert.True(seen.TryAdd(Convert.ToBase64String(picture.Bytes), $"units/{unit}"), $"units/{unit} looks like {seen[Convert.ToBase64String(picture.Bytes)]}");
        }
    }

    [Fact]
    public void Every_item_and_value_has_a_picture()
    {
        // "and" binds before "or": items 106 to 114 and 145 to 148 are all drawn, and of the
        // others each third one, as 1, 4 and 7.
        var names = Enumerable.Range(1, 163).Where(static item => item is > 105 and < 115 or > 144 and < 149 || item % 3 == 1).Select(static item => $"items/{item}")
            .Concat(new[] { "wood", "clay", "iron", "crop", "upkeep", "gold", "silver", "culture", "pop", "time", "attack", "defence", "speed", "carry" }.Select(static thing => $"things/{thing}"));
        foreach (var name in names)
        {
            using var picture = Seen.Draw(name, width: 24);
            Assert.True(Seen.Cover(picture) > 0.03f, $"{name} is nearly empty");
            // A picture that fills its whole square would hide the slot behind it.
            Assert.True(picture.Pixels.Count(static pixel => pixel.Alpha == 0) > 20, $"{name} has no free corner");
        }
    }

    [Theory]
    [InlineData("units/0")]
    [InlineData("units/81")]
    [InlineData("items/0")]
    [InlineData("items/164")]
    [InlineData("things/sun")]
    public void There_is_nobody_and_nothing_else(string name) => Assert.Null(Catalogue.Find(name));

    [Fact]
    public void A_hero_is_made_of_all_his_keys_in_any_order()
    {
        // The keys come unsorted and mixed: some carry a number, some a colour, some both, and the
        // eyes come twice.
        var look = HeroLook.Parse("front-hair4-helmet-black,female,base-dark,jaw2-dark,eyes3-dark,eyes3-green,front-beard-black,armor-85,helmet12,itm20,itm77,brows1-dark");
        Assert.Equal((4, 2, 3, 1, true), (look.Hair, look.Jaw, look.Eyes, look.Brows, look.IsWoman));
        // Both itm keys look alike, so the number decides the hand: 20 is the weapon and 77 goes
        // to the left.
        Assert.Equal((85, 12, 20, 77), (look.Armour, look.Helmet, look.Weapon, look.LeftHand));
        // The look on the left gets the numbers by hand, so equality shows that the remaining
        // values, such as the colours, were read alike from both texts.
        Assert.Equal(HeroLook.Parse("front-hair0-black,base-dark,eyes0-green") with { Hair = 4, Jaw = 2, Eyes = 3, Brows = 1, IsWoman = true, Armour = 85, Helmet = 12, Weapon = 20, LeftHand = 77 }, look);
    }

    /// <summary>A beard without a number is none.</summary>
    [Theory]
    [InlineData("front-beard-black", null)]
    [InlineData("front-beard0-black", 0)]
    [InlineData("nonsense-7,front-beard5-red", 5)]
    public void A_beard_has_a_number(string keys, int? beard) => Assert.Equal(beard, HeroLook.Parse(keys).Beard);

    [Fact]
    public void Heroes_differ_and_stay_in_their_pictures()
    {
        // Three recipes that share few keys: two portraits to compare and a standing figure, which
        // must not be cut off at the frame.
        using var one = Seen.Draw("heroes/base-light,front-hair1-brown", width: 48);
        using var other = Seen.Draw("heroes/female,base-dark,front-hair7-black,helmet12", width: 48);
        using var standing = Seen.Draw("heroes/standing,base-light,armor-91,itm19,itm78", width: 48);
        Assert.InRange(Seen.Cover(one), 0.3f, 0.8f);
        Assert.NotEqual(one.Bytes, other.Bytes);
        Assert.InRange(Seen.StrongestAtFrame(standing), 0, 80);
    }

    /// <summary>A wreath, a hood, a circlet, a helmet and a hat of the same quality.</summary>
    [Fact]
    public void A_hero_wears_on_his_head_what_lies_in_his_bag()
    {
        // The query is lazy: the heads are drawn when Distinct runs below, and a second pass would
        // draw them again.
        var heads = new[] { 1, 4, 7, 10, 13 }.Select(static item =>
        {
            using var head = Seen.Draw($"heroes/base-light,helmet{item}", width: 48);
            return Convert.ToBase64String(head.Bytes);
        });
        Assert.Equal(5, heads.Distinct().Count());
    }
}
