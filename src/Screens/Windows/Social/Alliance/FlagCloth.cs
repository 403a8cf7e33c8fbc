/*
 * Draws the banner from back to front with one paint: the filled cloth, its dark outline, an inner
 * line in the edge colour, and last the pole, which covers the top of the cloth. The paint keeps
 * its settings from step to step, so the order of the changes matters as much as that of the
 * shapes.
 */
using SkiaSharp;

namespace Velmora.Screens.Social.Alliances;

/// <summary>A banner with two tails, hanging from its pole.</summary>
public sealed class FlagCloth : Graphic
{
    public static readonly SKColor Plain = new(0xFF3A7B96);
    public static readonly SKColor PlainEdge = new(0xFFFFF1D6);

    private const float PoleHeight = 11;
    private const float Inset = 11;
    private const float EdgeInset = 7;

    [Stored] public SKColor Cloth { get; set => Set(ref field, value); } = Plain;

    [Stored] public SKColor Edge { get; set => Set(ref field, value); } = PlainEdge;

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Cloth };
        // The cloth starts at half the height of the pole, so no gap shows between them.
        var cloth = new SKRect(area.Left + Inset, area.Top + (PoleHeight / 2), area.Right - Inset, area.Bottom);
        using (var shape = Hanging(cloth))
        {
            canvas.DrawPath(shape, paint);
            (paint.IsStroke, paint.StrokeWidth, paint.Color) = (true, 3, new(0xFF12303D));
            canvas.DrawPath(shape, paint);
        }

        // In an area of 100 by 200 the cloth spans 11 to 89 and 5.5 to 200; the inner line then
        // spans 18 to 82 and 16.5 to 186.
        cloth.Inflate(-EdgeInset, 0);
        cloth.Bottom -= EdgeInset * 2;
        cloth.Top += EdgeInset + 4;
        using (var line = Hanging(cloth))
        {
            (paint.StrokeWidth, paint.Color) = (2, Edge);
            canvas.DrawPath(line, paint);
        }

        var pole = SKRect.Create(area.Left, area.Top, area.Width, PoleHeight);
        (paint.IsStroke, paint.Color) = (false, new(0xFFE0A032));
        canvas.DrawRoundRect(pole, 4, 4, paint);
        (paint.IsStroke, paint.StrokeWidth, paint.Color) = (true, 2, new(0xFF5A3608));
        canvas.DrawRoundRect(pole, 4, 4, paint);
    }

    /// <summary>
    /// The notch between the tails is 0.28 of the width deep, 21.84 for a cloth 78 wide. The caller
    /// owns the path and has to dispose of it.
    /// </summary>
    private static SKPath Hanging(SKRect place)
    {
        using var path = new SKPathBuilder();
        path.AddPoly(
        [
            new(place.Left, place.Top), new(place.Right, place.Top), new(place.Right, place.Bottom),
            new(place.MidX, place.Bottom - (place.Width * 0.28f)), new(place.Left, place.Bottom),
        ]);
        return path.Detach();
    }
}
