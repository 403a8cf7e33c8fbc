using SkiaSharp;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Map;

/// <summary>Points the way to the player's village.</summary>
public sealed class VillageArrow : Graphic
{
    private const float Line = 2.6f;

    /// <summary>Degrees from the village to where the player looks.</summary>
    [Stored] public float Direction { get; set => Set(ref field, value); }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.RotateDegrees(180 - Direction, area.MidX, area.MidY);
        Picture.Get("glyphs/arrow").Draw(canvas, SKRect.Inflate(area, -Line, -Line), Palette.TextOnInk);
    }
}
