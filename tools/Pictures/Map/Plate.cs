/*
 * Paints the round or six-sided plates on which the map's signs lie. Draw stacks a blurred shadow,
 * the rim and a smaller face, and both of the latter go through Layer, which fills the outline
 * from Path with a gradient and strokes it. Measures are fractions of the radius, so a plate keeps
 * its proportions at any size.
 */
namespace Velmora.Pictures;

internal enum PlateShape
{
    Round,
    Hexagon,
}

/// <summary>A coloured plate with a bevelled rim, lit from the upper left, as the signs of the map have it.</summary>
internal sealed record Plate(PlateShape Shape, string Color, string Rim)
{
    private static readonly SKColor Line = new(0x28, 0x18, 0x0C, 0xDC);

    public void Draw(SKCanvas canvas, SKPoint middle, float radius)
    {
        using (var shadow = new SKPaint { IsAntialias = true, Color = new(0x14, 0x0A, 0, 0x78), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, radius * 0.10f) })
        using (var path = Path(middle + new SKSize(0, radius * 0.10f), radius))
            canvas.DrawPath(path, shadow);
        // The face covers 0.86 of the radius, so a radius of 50 leaves 7 of the rim showing. It
        // has to be painted after the rim.
        Layer(canvas, middle, radius, SKColor.Parse(Rim), 1.25f, 0.62f);
        Layer(canvas, middle, radius * 0.86f, SKColor.Parse(Color), 1.28f, 0.66f);
    }

    /// <summary>
    /// Scales the three colours and keeps alpha. Clamping matters when brightening: 240 * 1.25 is
    /// 300, which does not fit a byte and becomes 255.
    /// </summary>
    public static SKColor Shade(SKColor color, float light) =>
        new((byte)Math.Clamp(color.Red * light, 0, 255), (byte)Math.Clamp(color.Green * light, 0, 255), (byte)Math.Clamp(color.Blue * light, 0, 255), color.Alpha);

    private void Layer(SKCanvas canvas, SKPoint middle, float radius, SKColor color, float light, float dark)
    {
        using var path = Path(middle, radius);
        using var shader = SKShader.CreateLinearGradient(middle - new SKSize(radius, radius), middle + new SKSize(radius, radius), [Shade(color, light), Shade(color, dark)], SKShaderTileMode.Clamp);
        using var fill = new SKPaint { IsAntialias = true, Shader = shader };
        using var line = new SKPaint { IsAntialias = true, Color = Line, Style = SKPaintStyle.Stroke, StrokeWidth = radius * 0.05f };
        canvas.DrawPath(path, fill);
        canvas.DrawPath(path, line);
    }

    /// <summary>
    /// The caller owns the path and disposes it.
    /// </summary>
    private SKPath Path(SKPoint middle, float radius)
    {
        using var path = new SKPathBuilder();
        // The corners lie at 30, 90 and further steps of 60 degrees, so the hexagon stands on a
        // point. At 1.06 of the radius, its flat sides are 0.92 of the radius from the middle.
        if (Shape == PlateShape.Round)
            path.AddCircle(middle.X, middle.Y, radius);
        else
            path.AddPoly([.. Enumerable.Range(0, 6).Select(i => middle + new SKSize(radius * 1.06f * Cos((i + 0.5f) * MathF.PI / 3), radius * 1.06f * Sin((i + 0.5f) * MathF.PI / 3)))], true);
        return path.Detach();
    }
}
