/*
 * Turns a shot into one bitmap for each light. The constructor prepares what the strips read,
 * namely the faces, the sun's direction and the light rays, and takes unmanaged buffers for pixels
 * and glow. Draw hands strips to workers, which deliver through Write and WriteGlow, and then
 * copies the buffers into bitmaps. The strips fill these buffers without a lock, because each
 * writes only its own rows.
 */
namespace Velmora.Pictures;

/// <summary>Draws one shot in strips, each by one worker from the first sample to the last pixel, so that large pictures need little memory.</summary>
internal sealed class Renderer : IDisposable
{
    private const int StripHeight = 16;

    private readonly Triangle[] model;
    private readonly Scratch<byte>[] pictures;
    private readonly Scratch<Vector3> glow;

    public Renderer(Shot shot, Lighting[] lights)
    {
        (Shot, Lights) = (shot, lights);
        model = shot.Model.Faces.ToArray();
        Sun = Lighting.SunFor(shot.View);
        Rays = new(model, Sun, shot.Quality);
        var size = shot.View.Width * shot.View.Height;
        pictures = Array.ConvertAll(lights, _ => new Scratch<byte>(size * 4));
        glow = new(Array.Exists(lights, static light => light.IsNight) ? size : 0);
    }

    public Shot Shot { get; }

    public Lighting[] Lights { get; }

    public Vector3 Sun { get; }

    public LightRays Rays { get; }

    public ReadOnlySpan<Triangle> Model => model;

    public SKBitmap[] Draw()
    {
        var (width, height) = (Shot.View.Width, Shot.View.Height);
        // Rounds up, so that a height of 100 makes 7 strips, the last of which starts at row 96
        // and draws only 4 rows.
        Workshop.For((height + StripHeight - 1) / StripHeight, () => new Strip(this, StripHeight), (i, strip) => strip.Draw(i * StripHeight));
        return pictures.Select((pixels, i) =>
        {
            var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
            pixels.All.CopyTo(bitmap.GetPixelSpan());
            if (Lights[i].IsNight)
                Halo.Add(bitmap, glow.All, Shot.View.Scale);
            return bitmap;
        }).ToArray();
    }

    public void Dispose()
    {
        Rays.Dispose();
        glow.Dispose();
        foreach (var pixels in pictures)
            pixels.Dispose();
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
        // Without a night among the lights the constructor gives glow no length, and there is
        // nowhere to write.
        if (!glow.All.IsEmpty)
            glow[y * Shot.View.Width + x] = light;
    }

    /// <summary>
    /// Alpha is multiplied in after the gamma curve, as the premultiplied bitmap needs it: light
    /// 0.5 becomes 186 at alpha 1 and 93 at alpha 0.5.
    /// </summary>
    private static byte Encode(float light, float alpha) => (byte)(MathF.Pow(Clamp(light), 1 / 2.2f) * alpha * 255 + 0.5f);
}
