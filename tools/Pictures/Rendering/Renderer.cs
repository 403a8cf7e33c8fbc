using System.Runtime.InteropServices;

namespace Velmora.Pictures;

/// <summary>Draws one shot in strips, each by one worker from the first sample to the last pixel, so that large pictures need little memory.</summary>
public sealed class Renderer
{
    private const int StripHeight = 16;

    private readonly Triangle[] model;
    private readonly byte[][] pictures;
    private readonly Vector3[] glow;

    public Renderer(Shot shot, Lighting[] lights)
    {
        (Shot, Lights) = (shot, lights);
        model = shot.Model.Faces.ToArray();
        Sun = Lighting.SunFor(shot.View);
        Rays = new(model, Sun, shot.Quality);
        pictures = Array.ConvertAll(lights, _ => new byte[shot.View.Width * shot.View.Height * 4]);
        glow = Array.Exists(lights, static light => light.IsNight) ? new Vector3[shot.View.Width * shot.View.Height] : [];
    }

    public Shot Shot { get; }

    public Lighting[] Lights { get; }

    public Vector3 Sun { get; }

    public LightRays Rays { get; }

    public ReadOnlySpan<Triangle> Model => model;

    public SKBitmap[] Draw()
    {
        var (width, height) = (Shot.View.Width, Shot.View.Height);
        Workshop.For((height + StripHeight - 1) / StripHeight, () => new Strip(this, StripHeight), (i, strip) => strip.Draw(i * StripHeight));
        return pictures.Select((pixels, i) =>
        {
            var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
            Marshal.Copy(pixels, 0, bitmap.GetPixels(), pixels.Length);
            if (Lights[i].IsNight)
                Halo.Add(bitmap, glow, Shot.View.Scale);
            return bitmap;
        }).ToArray();
    }

    /// <summary>Writes one finished pixel: light and alpha from 0 to 1, not yet multiplied.</summary>
    internal void Write(int light, int x, int y, Vector3 color, float alpha)
    {
        var at = (y * Shot.View.Width + x) * 4;
        var pixels = pictures[light];
        pixels[at] = Encode(color.X, alpha);
        pixels[at + 1] = Encode(color.Y, alpha);
        pixels[at + 2] = Encode(color.Z, alpha);
        pixels[at + 3] = (byte)(alpha * 255 + 0.5f);
    }

    internal void WriteGlow(int x, int y, Vector3 light)
    {
        if (glow.Length > 0)
            glow[y * Shot.View.Width + x] = light;
    }

    private static byte Encode(float light, float alpha) => (byte)(MathF.Pow(Clamp(light), 1 / 2.2f) * alpha * 255 + 0.5f);
}
