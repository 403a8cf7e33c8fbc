using System.Numerics;
using SkiaSharp;
using Velmora.Pictures;

namespace Velmora.Tests.Pictures;

public sealed class LandTests
{
    [Fact]
    public void Fields_lie_side_by_side_and_each_land_has_all_eighteen()
    {
        for (var slot = 1; slot <= FieldLayout.Count; slot++)
        {
            var outline = FieldLayout.Outline(slot);
            var turns = outline.Select((corner, i) => Cross(outline[(i + 1) % outline.Length] - corner, outline[(i + 2) % outline.Length] - outline[(i + 1) % outline.Length]));
            Assert.All(turns, turn => Assert.True(turn > 0, $"field {slot} bends inwards"));
        }
        for (var land = 1; land <= 12; land++)
            Assert.All(Enumerable.Range(1, FieldLayout.Count), slot => Assert.InRange(FieldLayout.TypeOf(land, slot), 1, 4));

        static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
    }

    [Theory]
    [InlineData("fields/1-1-3-3")]
    [InlineData("fields/2-2-9-3")]
    [InlineData("fields/6-3-14-3")]
    [InlineData("fields/7-4-18-3")]
    public void A_field_fills_its_place_and_not_more(string name)
    {
        using var picture = Seen.Draw(name, width: 96);
        Assert.InRange(Seen.Cover(picture), 0.2f, 0.9f);
        Assert.InRange(Seen.StrongestAtFrame(picture), 0, 60);
    }

    /// <summary>Buildings are drawn between the two halves, so neither may lie where the other one does.</summary>
    [Fact]
    public void The_wall_closes_around_the_village()
    {
        using var back = Seen.Draw("village/wall-3-2-back", width: 150);
        using var front = Seen.Draw("village/wall-3-2-front", width: 150);
        var both = back.Pixels.Zip(front.Pixels).Count(static pixel => pixel.First.Alpha > 200 && pixel.Second.Alpha > 200);
        Assert.True(both < 60, $"{both} pixels lie in both halves");
        Assert.True(HasInk(back, 0, 0.5f) && HasInk(front, 0.5f, 1));

        static bool HasInk(SKBitmap picture, float from, float to) =>
            picture.Pixels.Skip((int)(picture.Pixels.Length * from)).Take((int)(picture.Pixels.Length * (to - from))).Count(static pixel => pixel.Alpha > 200) > 300;
    }
}
