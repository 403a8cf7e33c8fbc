using Velmora.Pictures;

namespace Velmora.Tests.Pictures;

public sealed class PeopleTests
{
    [Fact]
    public void Every_unit_has_a_picture_and_none_looks_like_another()
    {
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
        var names = Enumerable.Range(1, 163).Where(static item => item is > 105 and < 115 or > 144 and < 149 || item % 3 == 1).Select(static item => $"items/{item}")
            .Concat(new[] { "wood", "clay", "iron", "crop", "upkeep", "gold", "silver", "culture", "pop", "time", "attack", "defence", "speed", "carry" }.Select(static thing => $"things/{thing}"));
        foreach (var name in names)
        {
            using var picture = Seen.Draw(name, width: 24);
            Assert.True(Seen.Cover(picture) > 0.03f, $"{name} is nearly empty");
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
}
