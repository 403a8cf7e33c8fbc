/*
 * Draws shares of a sum as a ring with a title and total in its middle, and the small colour spot
 * that goes with a list. Draw adds up the slices and either shows an empty ring or hands over to
 * DrawSlices, which goes round twice: first for the coloured arcs, then for the gaps and pictures
 * on top. Both rounds turn each value into the same angle, so they meet at the same borders.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>A part of a whole: in a <see cref="PieChart"/> and as a line of the list beside it.</summary>
/// <param name="Value">Against the values of the others.</param>
/// <param name="Amount">What the list says.</param>
/// <param name="Picture">Empty for a spot of the colour.</param>
public sealed record PieSlice(
    [property: ObservableValue] string Name,
    [property: ObservableValue] float Value,
    [property: ObservableValue] SKColor Color,
    [property: ObservableValue] string Amount = "",
    [property: ObservableValue] int Percent = 0,
    [property: ObservableValue] string Picture = "");

/// <summary>A ring of shares, clockwise from the top, with room for the sum in its middle.</summary>
public sealed class PieChart : Graphic
{
    private const float Gap = 3;
    private const float PictureRadius = 20;
    /// <summary>
    /// A share of 0.09 is 32.4 degrees. In a ring of radius 100 that is about 42 along the middle
    /// of the band, just enough for a disk 40 wide.
    /// </summary>
    private const float LeastWithPicture = 0.09f;
    private const float TopOfCircle = -90;

    private static readonly TextFormat Second = new() { Size = 16, MaxLines = 1 };
    private static readonly TextFormat Number = new() { Size = 21, Weight = 700, MaxLines = 1 };

    public ObservableList<PieSlice>? Slices { get; set => Set(ref field, value); }

    /// <summary>What the sum counts; without a sum it isn't shown.</summary>
    [Stored] public string Title { get; set => Set(ref field, value ?? ""); } = "";

    [Stored] public string Total { get; set => Set(ref field, value ?? ""); } = "";

    protected override float Overhang => 0;

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var radius = MathF.Min(area.Width, area.Height) / 2;
        // A missing list sums to 0 and so takes the branch for the empty ring; DrawSlices can rely
        // on a list and on a sum it can divide by.
        var (centre, whole) = (new SKPoint(area.MidX, area.MidY), Slices?.Sum(static slice => slice.Value) ?? 0);
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = radius / 2, Color = Palette.Recess };
        // The stroke is half a radius wide and lies around 0.75 of it, so the band covers 0.5 to 1
        // times the radius.
        var middle = SKRect.Create(centre.X - radius * 0.75f, centre.Y - radius * 0.75f, radius * 1.5f, radius * 1.5f);
        if (whole <= 0)
            canvas.DrawOval(middle, paint);
        else
            DrawSlices(canvas, Slices!, whole, centre, radius, middle, paint);
        if (Total.Length == 0)
            return;
        DrawCentred(canvas, Title, Second, Palette.SecondText, centre, -12);
        // With a title the two stand above and below the centre; alone, the total moves into it.
        DrawCentred(canvas, Total, Number, Palette.Text, centre, Title.Length > 0 ? 11 : 0);
    }

    private static void DrawSlices(SKCanvas canvas, ObservableList<PieSlice> slices, float whole, SKPoint centre, float radius, SKRect middle, SKPaint paint)
    {
        var start = TopOfCircle;
        foreach (var slice in slices)
        {
            // A value of 3 in a sum of 12 sweeps 90 degrees, from the top to the right.
            var sweep = slice.Value / whole * 360;
            paint.Color = slice.Color;
            canvas.DrawArc(middle, start, sweep, false, paint);
            start += sweep;
        }

        // Gaps wait until all arcs are drawn, or the last arc would cover half of the first gap.
        // They are strokes in the card's colour, not holes. The angle needs no reset: a full turn
        // has brought it from -90 to 270, the same direction.
        using var gap = new SKPaint { IsAntialias = true, Color = Palette.CardTop, StrokeWidth = Gap };
        using var disk = new SKPaint { IsAntialias = true, Color = SKColors.White };
        // Slices of nothing take no angle and would only add a second gap at the same place. One
        // that is the whole ring has no neighbour to be parted from, and goes without a picture
        // too.
        foreach (var slice in slices.Where(slice => slice.Value > 0 && slice.Value < whole))
        {
            var share = slice.Value / whole;
            // Starts a little inside the band and ends a little outside it, so that no coloured
            // rim is left at either end.
            canvas.DrawLine(centre + On(start, radius * 0.48f), centre + On(start, radius + 1), gap);
            if (slice.Picture.Length > 0 && share >= LeastWithPicture)
            {
                // Half of the slice's sweep, since 180 is half a turn: a quarter that starts at
                // 270 has its picture at 315, up and to the right.
                var place = centre + On(start + share * 180, radius * 0.75f);
                canvas.DrawCircle(place, PictureRadius, disk);
                var inside = SKRect.Create(place.X - 13, place.Y - 13, 26, 26);
                var picture = Picture.Get(slice.Picture);
                picture.Draw(canvas, inside, picture.IsTinted ? Palette.Text : SKColors.White);
            }

            start += share * 360;
        }
    }

    /// <summary>
    /// The offset from a centre. 0 degrees points right and 90 down, as canvas heights grow
    /// downwards; this matches the angles of DrawArc.
    /// </summary>
    private static SKPoint On(float degrees, float distance)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        return new(cos * distance, sin * distance);
    }

    private static void DrawCentred(SKCanvas canvas, string text, TextFormat format, SKColor color, SKPoint centre, float below)
    {
        if (text.Length > 0)
            new TextLayout(text, format).Draw(canvas, SKRect.Create(centre.X - 60, centre.Y + below - 14, 120, 28), color, HorizontalAlign.Center, VerticalAlign.Middle);
    }
}

/// <summary>A spot of a colour, in the list beside a chart.</summary>
public sealed class Swatch : Graphic
{
    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Size = new(24);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Color };
        // Negative numbers shrink the area: the box of 24 holds a spot of 20.
        canvas.DrawRoundRect(SKRect.Inflate(area, -2, -2), 6, 6, paint);
    }
}
