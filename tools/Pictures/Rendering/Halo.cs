/*
 * Lays a glow over a finished picture. Add turns the light of each pixel into a warm, partly
 * transparent bitmap, then blurs it three times at growing widths and adds each veil to the
 * picture, which is changed in place. Without any light it returns at once.
 */
namespace Velmora.Pictures;

/// <summary>At night, whatever shines throws a warm light around itself.</summary>
internal static class Halo
{
    /// <summary>Width in units and strength of the three veils that make up a halo.</summary>
    private static readonly (float Width, float Strength)[] Veils = [(0.07f, 0.55f), (0.26f, 1.7f), (0.75f, 3.2f)];

    /// <summary>
    /// The glow holds one entry per pixel in the order of the bitmap, and scale turns the widths of
    /// the veils into pixels: at 100 they are 7, 26 and 75.
    /// </summary>
    public static void Add(SKBitmap picture, ReadOnlySpan<Vector3> glow, float scale)
    {
        if (!glow.ContainsAnyExcept(Vector3.Zero))
            return;
        using var shine = new SKBitmap(picture.Info);
        var pixels = shine.GetPixelSpan();
        pixels.Clear();
        for (var i = 0; i < glow.Length; i++)
        {
            var light = glow[i];
            var strongest = MathF.Max(light.X, MathF.Max(light.Y, light.Z));
            if (strongest <= 0.02f)
                continue;
            // Brightness goes into alpha and the hue is scaled so that its strongest part is 1: a
            // strongest value of 0.5 gives alpha 0.6. White light keeps 0.8 of its second part and
            // 0.58 of its third, which makes it warm.
            var alpha = MathF.Min(1, strongest * 1.2f);
            light /= strongest;
            pixels[i * 4] = (byte)(255 * alpha * light.X);
            pixels[i * 4 + 1] = (byte)(255 * alpha * (0.25f + 0.55f * light.Y));
            pixels[i * 4 + 2] = (byte)(255 * alpha * (0.08f + 0.5f * light.Z));
            pixels[i * 4 + 3] = (byte)(255 * alpha);
        }
        using var canvas = new SKCanvas(picture);
        foreach (var (width, strength) in Veils)
        {
            // Only alpha is multiplied, and after the blur. Wide blurs spread the light thin, so
            // they need the greater strength.
            using var stronger = SKColorFilter.CreateColorMatrix([1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, strength, 0]);
            using var blur = SKImageFilter.CreateBlur(width * scale, width * scale);
            using var veil = SKImageFilter.CreateColorFilter(stronger, blur);
            using var paint = new SKPaint { ImageFilter = veil, BlendMode = SKBlendMode.Plus };
            canvas.DrawBitmap(shine, 0, 0, SKSamplingOptions.Default, paint);
        }
    }
}
