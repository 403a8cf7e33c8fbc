/*
 * Draws a medal on a crossed ribbon from a single number that holds category and rank. Find splits
 * the number and looks up symbol and typeface once; the recipe it returns keeps them and calls
 * Draw with a scale. Draw lays down the ribbon, then the metal disc over its ends, and last either
 * the category's symbol or the rank in figures.
 */
using System.Globalization;
using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>"medals/302" is the second rank of the third category: gold, silver and bronze for the first three, iron for the others.</summary>
internal static class Medal
{
    private const float Size = 64;

    /// <summary>
    /// In order of rank; the last entry serves for all ranks after the third.
    /// </summary>
    private static readonly (SKColor Light, SKColor Body, SKColor Edge)[] Metals =
    [
        (new(0xFFFFE79A), new(0xFFE0A020), new(0xFF7A4A0C)),
        (new(0xFFF4F7FA), new(0xFFA8B4C0), new(0xFF4A5664)),
        (new(0xFFF0B88A), new(0xFFB86A34), new(0xFF5E2C10)),
        (new(0xFFC9CDD2), new(0xFF7E8790), new(0xFF363C44)),
    ];

    private static readonly (string Symbol, SKColor Ribbon)[] Categories =
    [
        ("laurel-crown", new(0xFF6B4324)), ("crossed-swords", new(0xFFA8281F)), ("checked-shield", new(0xFF2F5F8A)), ("upgrade", new(0xFF3F7F3A)),
        ("swap-bag", new(0xFFC9701E)), ("sun", new(0xFF6A4A9A)), ("queen-crown", new(0xFF8A2430)), ("tower-flag", new(0xFF1F8F97)),
        ("wheat", new(0xFF8A7A1E)), ("horse-head", new(0xFF4A5664)), ("eagle-emblem", new(0xFFB03A6E)), ("lion", new(0xFF1F5F3A)),
        ("star-formation", new(0xFF243A6B)), ("anchor", new(0xFF2F8ABF)), ("oak-leaf", new(0xFF6F8F3A)), ("flame", new(0xFFD0501E)),
    ];

    public static Recipe? Find(string name)
    {
        if (Name.Numbers(name, "medals/") is not [>= 1 and var number])
            return null;
        // 302 gives 302 / 100 = 3, the entry at index 3 with "upgrade", and rank 2. Categories
        // wrap after 16, so 1902 picks the same entry.
        var (category, rank) = (Categories[number / 100 % Categories.Length], number % 100);
        var symbol = Picture.Find("symbols/" + category.Symbol);
        var letters = Fonts.Get(TextFace.Text, 700);
        return new(new(Size, Size), scale => Draw(category.Ribbon, rank, symbol, letters, scale));
    }

    private static SKBitmap Draw(SKColor ribbon, int rank, Picture? symbol, SKTypeface letters, float scale)
    {
        var picture = new SKBitmap((int)MathF.Round(Size * scale), (int)MathF.Round(Size * scale));
        picture.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(picture);
        canvas.Scale(scale);
        // The clamp keeps the index within the table: rank 15 becomes 4 and takes iron, rank 0
        // becomes 1 and takes gold.
        var (light, body, edge) = Metals[Math.Clamp(rank, 1, Metals.Length) - 1];
        using var paint = new SKPaint { IsAntialias = true, Color = ribbon };
        using (var left = SKPath.ParseSvgPathData("M12 2H28L38 30L26 36Z"))
            canvas.DrawPath(left, paint);
        // The right tail is darker and drawn second, so it seems to pass in front of the left one
        // where they cross.
        paint.Color = Plate.Shade(ribbon, 0.78f);
        using (var right = SKPath.ParseSvgPathData("M52 2H36L26 30L38 36Z"))
            canvas.DrawPath(right, paint);

        var middle = new SKPoint(32, 41);
        // The light sits up and to the left of the disc's middle, so the metal darkens towards the
        // lower right.
        using (var metal = SKShader.CreateRadialGradient(new(25, 33), 30, [light, body], SKShaderTileMode.Clamp))
        using (var disc = new SKPaint { IsAntialias = true, Shader = metal })
            canvas.DrawCircle(middle, 20, disc);
        (paint.Style, paint.StrokeWidth, paint.Color) = (SKPaintStyle.Stroke, 2, edge);
        canvas.DrawCircle(middle, 20, paint);
        (paint.StrokeWidth, paint.Color) = (1, edge.WithAlpha(120));
        canvas.DrawCircle(middle, 16.5f, paint);
        // The first three ranks are told apart by their metal and show the symbol; later ones
        // share iron and need their number.
        if (rank <= 3)
        {
            symbol?.Paint(canvas, SKRect.Create(21, 30, 22, 22), edge);
            return picture;
        }
        using var font = new SKFont(letters, 20);
        // The other paint is set to strokes by now, which would only outline the figures.
        using var ink = new SKPaint { IsAntialias = true, Color = edge };
        canvas.DrawText(rank.ToString(CultureInfo.InvariantCulture), middle.X, 48, SKTextAlign.Center, font, ink);
        return picture;
    }
}
