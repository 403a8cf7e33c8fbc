/*
 * Checks the ground of the game: the plan of the fields, their pictures and lights, the village
 * wall and the map cells. The plan is tested by geometry alone, the rest by drawing and counting
 * pixels. Several tests compare two pictures pixel by pixel, which works only because both are
 * drawn at the same width and scale.
 */
using System.Numerics;
using SkiaSharp;
using Velmora.Pictures;
using Velmora.Rules;

namespace Velmora.Tests.Pictures;

public sealed class LandTests
{
    [Fact]
    public void Fields_lie_side_by_side_and_each_land_has_all_eighteen()
    {
        for (var slot = 1; slot <= FieldPlan.Count; slot++)
        {
            var outline = FieldPlan.Outline(slot);
            // The cross product of two successive edges is positive when they turn the same way,
            // as 1 for (1, 0) and (0, 1). If it is positive at each corner, none bends inwards.
            // The remainder closes the outline, so the last corners use the first ones again.
            var turns = outline.Select((corner, i) => Cross(outline[(i + 1) % outline.Length] - corner, outline[(i + 2) % outline.Length] - outline[(i + 1) % outline.Length]));
            Assert.All(turns, turn => Assert.True(turn > 0, $"field {slot} bends inwards"));
        }
        for (var land = 1; land <= 12; land++)
            Assert.All(Enumerable.Range(1, FieldPlan.Count), slot => Assert.InRange(FieldPlan.TypeOf(land, slot), 1, 4));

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

    [Theory]
    [InlineData("fields/3-4-2-1")]
    [InlineData("vulcano0")]
    public void Lights_are_all_that_is_left_in_the_dark(string name)
    {
        // The cover must be above zero, so an empty picture fails, and at most a tenth, so a full
        // one does too.
        using var lights = Seen.Draw($"{name}-lights", width: 192);
        Assert.InRange(Seen.Cover(lights), 0.0001f, 0.1f);
        Assert.True(Seen.Warmest(lights) > 0.9f, "they do not shine");
        // A field without lights has no such picture at all, not an empty one.
        Assert.Null(Catalogue.Find("fields/3-2-5-1-lights"));
    }

    /// <summary>Buildings are drawn between the two halves, so neither may lie where the other one does.</summary>
    [Fact]
    public void The_wall_closes_around_the_village()
    {
        using var back = Seen.Draw("village/wall-3-2-back", width: 150);
        using var front = Seen.Draw("village/wall-3-2-front", width: 150);
        // Pixels are paired by position. A few may overlap where the halves meet.
        var both = back.Pixels.Zip(front.Pixels).Count(static pixel => pixel.First.Alpha > 200 && pixel.Second.Alpha > 200);
        Assert.True(both < 60, $"{both} pixels lie in both halves");
        Assert.True(HasInk(back, 0, 0.5f) && HasInk(front, 0.5f, 1));

        // Pixels are stored row by row, so a share of the array is a band of the picture: 0 to 0.5
        // is the upper half, where the back wall must be, and 0.5 to 1 the lower one for the
        // front.
        static bool HasInk(SKBitmap picture, float from, float to) =>
            picture.Pixels.Skip((int)(picture.Pixels.Length * from)).Take((int)(picture.Pixels.Length * (to - from))).Count(static pixel => pixel.Alpha > 200) > 300;
    }

    /// <summary>The last column of one cell and the first of the next show the same place.</summary>
    [Theory]
    [InlineData("sea-nwse", "sea-nwse")]
    [InlineData("sea-wse", "sea-wse")]
    [InlineData("desert-nwe", "desert-nwse")]
    [InlineData("dark-nwse", "dark-nwse")]
    public void Neighbours_on_the_map_fit_together(string west, string east)
    {
        // The picture is one and a half cells wide, 192 pixels, so a margin of 32 lies on either
        // side of the cell. Column 160 of the western picture and column 32 of the eastern one are
        // therefore the same place on the map.
        const int cell = 128;
        using var left = Seen.Draw(west, cell * 3 / 2);
        using var right = Seen.Draw(east, cell * 3 / 2);
        // Sixteen rows are left out at the top and bottom of the cell, where other neighbours have
        // their say.
        var (bottom, top) = (left.Height - cell / 4 - 16, left.Height - cell / 4 - cell + 16);
        for (var y = top; y < bottom; y++)
        {
            var (a, b) = (left.GetPixel(cell / 4 + cell, y), right.GetPixel(cell / 4, y));
            Assert.True(Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue) < 12, $"{west} and {east} differ in row {y}: {a}, {b}");
        }
    }

    [Theory]
    [InlineData("sea-sn")]
    [InlineData("sea-x")]
    [InlineData("grassland12")]
    [InlineData("hill7")]
    [InlineData("vid1dorf4")]
    public void The_map_has_no_such_land(string name) => Assert.Null(Catalogue.Find(name));
}
