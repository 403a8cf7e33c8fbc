using SkiaSharp;
using Velmora.Pictures;

namespace Velmora.Tests.Pictures;

/// <summary>Draws pictures by name and measures what can be seen.</summary>
internal static class Seen
{
    public static SKBitmap Draw(string name, int width)
    {
        var recipe = Catalogue.Find(name);
        Assert.True(recipe is not null, $"There is no picture \"{name}\".");
        return recipe.Draw(width / recipe.Size.Width);
    }

    /// <summary>The share of pixels that hide what lies behind them.</summary>
    public static float Cover(SKBitmap picture) => picture.Pixels.Count(static pixel => pixel.Alpha > 200) / (float)picture.Pixels.Length;

    /// <summary>The highest alpha in the outermost pixels: whatever is cut off shows there.</summary>
    public static int StrongestAtFrame(SKBitmap picture)
    {
        var (right, bottom) = (picture.Width - 1, picture.Height - 1);
        return picture.Pixels.Where((_, i) => i % picture.Width == 0 || i % picture.Width == right || i / picture.Width == 0 || i / picture.Width == bottom).Max(static pixel => pixel.Alpha);
    }

    /// <summary>How many different colours there are.</summary>
    public static int Colours(SKBitmap picture) => picture.Pixels.Distinct().Count();

    public static float Brightness(SKBitmap picture) => picture.Pixels.Where(static pixel => pixel.Alpha > 200).Average(static pixel => (pixel.Red + pixel.Green + pixel.Blue) / 765f);

    /// <summary>How red the pixel is in which red outweighs blue most.</summary>
    public static float Warmest(SKBitmap picture) => picture.Pixels.MaxBy(static pixel => pixel.Red - pixel.Blue).Red / 255f;
}
