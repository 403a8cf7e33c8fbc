/*
 * Draws soft clouds over a block, each with an opacity of its own that callers set through the
 * indexer. A write stores the share, turns the graphic on or off and reports the change; Draw then
 * passes over clouds at zero and lays down a picture for each of the others. Paint makes that
 * picture from size and colour alone, so opacity enters only when it is drawn.
 */
using System.Numerics;
using SkiaSharp;

namespace Velmora.Screens.Map;

/// <summary>Thin clouds over a block whose villages are not known yet. They go one after another.</summary>
public sealed class MapClouds : WorldGraphic
{
    /// <summary>Middle and width, in shares of the block.</summary>
    private static readonly (float X, float Y, float Width)[] Shapes =
        [(0.28f, 0.26f, 0.72f), (0.76f, 0.34f, 0.62f), (0.46f, 0.58f, 0.80f), (0.20f, 0.82f, 0.58f), (0.78f, 0.80f, 0.66f)];

    private readonly float[] opacity = new float[Shapes.Length];

    private readonly record struct Look(SKColor Color);

    public static int Count => Shapes.Length;

    public Vector2 Size { get; set => Set(ref field, value); }

    public override Vector2 Extent => Size;

    public float this[int cloud]
    {
        get => opacity[cloud];
        set
        {
            opacity[cloud] = value;
            // What cannot be seen is not even looked at.
            Enabled = Array.Exists(opacity, static share => share > 0);
            Changed();
        }
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        for (var i = 0; i < Shapes.Length; i++)
        {
            if (opacity[i] <= 0)
                continue;
            var width = Shapes[i].Width * area.Width;
            var image = Baked.Get(new Look(Color), new(width, width * 0.6f), static (canvas, size, look) => Paint(canvas, size, look.Color));
            // Shares run from 0 to 1; 0.5 gives 127, as the cast drops the fraction.
            using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(255 * opacity[i])) };
            // 0.3 is half the picture's height of 0.6 widths, which centres it. In a block 10 wide
            // and high the first cloud is 7.2 wide and starts at -0.8|0.44, hanging over the left
            // edge.
            Baked.Draw(canvas, image, new(area.Left + (Shapes[i].X * area.Width) - (width / 2), area.Top + (Shapes[i].Y * area.Height) - (width * 0.3f)), paint);
        }
    }

    private static void Paint(SKCanvas canvas, SKSize size, SKColor color)
    {
        ReadOnlySpan<(float X, float Y, float Radius)> puffs = [(0.28f, 0.62f, 0.26f), (0.48f, 0.42f, 0.36f), (0.70f, 0.56f, 0.28f), (0.52f, 0.62f, 0.30f)];
        foreach (var (x, y, radius) in puffs)
        {
            var (middle, reach) = (new SKPoint(x * size.Width, y * size.Height), radius * size.Width);
            // Solid to a fifth of the radius, then fading to the same colour without alpha, so
            // that the puffs melt into one another.
            using var shade = SKShader.CreateRadialGradient(middle, reach, [color, color.WithAlpha(0)], [0.2f, 1], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = shade };
            canvas.DrawOval(middle.X, middle.Y, reach, reach * 0.7f, paint);
        }
    }
}
