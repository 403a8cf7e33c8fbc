using System.Runtime.InteropServices;

namespace Velmora.Pictures;

/// <summary>
/// Windows and fires without the things that they belong to. Laid over a picture of the day that is tinted for the night, they
/// make a night of it, and they are a twentieth of a second picture.
/// </summary>
internal static class Lights
{
    /// <param name="dark">Draws the whole thing in <see cref="Lighting.Dark"/>.</param>
    public static Recipe Alone(Recipe dark)
    {
        var draw = dark.Draw;
        return dark with { Draw = scale => WithoutBlack(draw(scale)), StandIns = [] };
    }

    public static SKBitmap WithoutBlack(SKBitmap picture)
    {
        foreach (ref var pixel in MemoryMarshal.Cast<byte, Pixel>(picture.GetPixelSpan()))
            pixel = pixel with { Alpha = Math.Max(pixel.Red, Math.Max(pixel.Green, pixel.Blue)) };
        return picture;
    }

    private readonly record struct Pixel(byte Red, byte Green, byte Blue, byte Alpha);
}
