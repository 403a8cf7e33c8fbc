/*
 * Paints a count in a red disk, or a plain dot in its place when Dot is set. The static Draw does
 * the work for a count and needs no node, so other graphics can paint a badge within their own
 * picture; the instance's Draw calls it with the middle of its area.
 */
using System.Globalization;
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>How many new things wait: "9+" above nine, "!" for something to collect (any negative number), nothing at 0.</summary>
public sealed class Badge : Graphic
{
    private const float Diameter = 28;

    private static readonly PanelLook Look = new()
    {
        Radius = Diameter / 2,
        Fill = new(0xFFDB4B33),
        FillBelow = new(0xFFB3332A),
        Border = new(0xFFFFF3DC),
        BorderWidth = 2,
        Shadow = new(0, 2, 4, new(0x59000000)),
    };

    [Stored] public int Count { get; set => Set(ref field, value); }

    /// <summary>Only a dot: new, and nobody has looked at it.</summary>
    [Stored]
    public bool Dot
    {
        get;
        set
        {
            field = value;
            // The box shrinks with the dot and gets its full 28 back when Dot is cleared.
            Box.Size = new(value ? 12 : Diameter);
            Changed();
        }
    }

    internal static void Draw(SKCanvas canvas, SKPoint centre, int count)
    {
        if (count == 0)
            return;
        var area = Signs.Around(centre, Diameter / 2);
        Look.Draw(canvas, area);
        // The sign is tested first: -1 gives "!", 9 gives "9" and 10 gives "9+".
        Signs.DrawMark(canvas, area, count < 0 ? "!" : count > 9 ? "9+" : count.ToString(CultureInfo.CurrentCulture), SKColors.White);
    }

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Size = new(Diameter);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (!Dot)
        {
            Draw(canvas, new(area.MidX, area.MidY), Count);
            return;
        }

        using var paint = new SKPaint { Color = new(0xFFD0452B), IsAntialias = true };
        // A radius of 5 leaves 1 free on each side of the 12 wide box.
        canvas.DrawCircle(area.MidX, area.MidY, 5, paint);
    }
}
