namespace Velmora.Pictures;

/// <summary>The widths in which pictures are drawn: 32, 48, 64, 96, 128 and so on. So few serve all; the next larger one is shrunk.</summary>
internal static class Sizes
{
    public const int Largest = 2048;

    private const int Smallest = 32;

    /// <summary>The least width that has so many pixels.</summary>
    public static int For(float pixels)
    {
        var size = Smallest;
        while (size < MathF.Min(Largest, pixels - 0.5f))
            size = Next(size);
        return size;
    }

    public static int Next(int size) => int.IsPow2(size) ? size * 3 / 2 : size * 4 / 3;

    /// <summary>0 when there is none below.</summary>
    public static int Before(int size) => size <= Smallest ? 0 : int.IsPow2(size) ? size * 3 / 4 : size * 2 / 3;
}
