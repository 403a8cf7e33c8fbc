namespace Velmora.Pictures;

/// <summary>Broad light and dark spots that lie over many cells and hide that their pictures repeat.</summary>
internal static class MapShade
{
    /// <summary>After so many cells it begins again.</summary>
    public const int Cells = 8;

    private const float Strength = 1.1f;
    private const float Strongest = 0.22f;

    public static SKBitmap Draw(float scale)
    {
        var side = (int)MathF.Round(Cells * scale);
        var shade = new SKBitmap(side, side);
        var pixels = new SKColor[side * side];
        Workshop.For(side, row =>
        {
            for (var column = 0; column < side; column++)
            {
                var light = (RepeatingClouds(column / (float)side, row / (float)side, 4, 77, 4) - 0.5f) * Strength;
                var alpha = (byte)(255 * MathF.Min(Strongest, MathF.Abs(light) * (light > 0 ? 0.55f : 1)));
                pixels[row * side + column] = light > 0 ? new(0xFF, 0xF6, 0xC0, alpha) : new(0x10, 0x28, 0x08, alpha);
            }
        });
        shade.Pixels = pixels;
        return shade;
    }
}
