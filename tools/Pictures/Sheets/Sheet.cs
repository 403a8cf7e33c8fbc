/*
 * Draws named pictures in rows, each with its label below. Draw looks up every name before it
 * makes the bitmap, so an unknown one throws before anything is drawn. Then it measures the rows,
 * as the size of the sheet depends on them, and fills them from the left. The caller has to
 * dispose of the sheet.
 */
using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>Many pictures side by side with their names, to look at.</summary>
/// <param name="Cell">The width of one in pixels.</param>
public sealed record Sheet(int Cell, int Columns, string Ground, IReadOnlyList<string> Pictures)
{
    private const int LabelHeight = 20;

    public SKBitmap Draw()
    {
        var recipes = Pictures.Select(static name => Catalogue.Find(name) ?? throw new FormatException($"There is no picture \"{name}\".")).ToArray();
        // Each picture is scaled to the width of a cell, and the tallest one sets the height of
        // its row: 300 by 150 in a cell of 200 takes 100, plus 20 for the label.
        var heights = recipes.Select(recipe => (int)MathF.Ceiling(Cell * recipe.Size.Height / recipe.Size.Width)).Chunk(Columns).Select(static row => row.Max() + LabelHeight).ToArray();
        var ground = SKColor.Parse(Ground);
        var sheet = new SKBitmap(Cell * Math.Min(Columns, recipes.Length), heights.Sum());
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(ground);
        using var font = new SKFont(Fonts.Get(TextFace.Text, 600), 12);
        // Dark ink on light ground and light ink on dark: #768f47 adds up to 332 and gets black,
        // #1e2a44 to 140 and gets white.
        using var ink = new SKPaint { IsAntialias = true, Color = ground.Red + ground.Green + ground.Blue > 300 ? SKColors.Black.WithAlpha(190) : SKColors.White.WithAlpha(190) };
        var top = 0;
        for (var i = 0; i < recipes.Length; i++)
        {
            // The first picture of a new row moves down by the height of the row just finished.
            if (i > 0 && i % Columns == 0)
                top += heights[i / Columns - 1];
            using var picture = recipes[i].Draw(Cell / recipes[i].Size.Width);
            var left = i % Columns * Cell;
            var bottom = top + heights[i / Columns];
            // Lower pictures stand on the same line as the tallest of their row, right above the
            // labels.
            canvas.DrawBitmap(picture, left, bottom - LabelHeight - picture.Height, SKSamplingOptions.Default);
            canvas.DrawText(Label(Pictures[i], font), left + Cell / 2f, bottom - 7, SKTextAlign.Center, font, ink);
        }
        return sheet;
    }

    /// <summary>As much of a name as there is room for.</summary>
    private string Label(string name, SKFont font)
    {
        // Four pixels stay free on each side. If only 12 letters fit, 11 are kept and the last
        // gives way to the "…".
        var length = font.BreakText(name, Cell - 8);
        return length < name.Length ? name[..Math.Max(0, length - 1)] + "…" : name;
    }
}
