using System.Globalization;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>The edges of a drawn sheet, in its own units: they keep their size while what lies between them stretches.</summary>
public readonly record struct Borders(float Left, float Top, float Right, float Bottom)
{
    /// <summary>"12", or left, top, right and bottom apart by blanks.</summary>
    public static Borders Parse(string text)
    {
        ArgumentNullException.ThrowIfNull(text);
        var numbers = Array.ConvertAll(text.Split(' ', StringSplitOptions.RemoveEmptyEntries), static number => float.Parse(number, CultureInfo.InvariantCulture));
        return numbers switch
        {
            [var all] => new(all, all, all, all),
            [var left, var top, var right, var bottom] => new(left, top, right, bottom),
            _ => throw new FormatException($"\"{text}\" is neither one number nor four."),
        };
    }

    /// <summary>
    /// Where the parts of a side begin and end, in the drawing and on the area. Where there is no room for both borders, they
    /// shrink alike, and nothing lies between them.
    /// </summary>
    public static (float From, float To, float At, float End)[] Divide(float size, float before, float after, float start, float length)
    {
        var share = length < before + after ? length / (before + after) : 1;
        var (first, last) = (start + before * share, start + length - after * share);
        return [(0, before, start, first), (before, size - after, first, last), (size - after, size, last, start + length)];
    }

    internal void Draw(SKCanvas canvas, Picture picture, SKRect area, SKColor color)
    {
        foreach (var column in Divide(picture.Size.Width, Left, Right, area.Left, area.Width))
        {
            foreach (var row in Divide(picture.Size.Height, Top, Bottom, area.Top, area.Height))
            {
                if (column.To <= column.From || column.End <= column.At || row.To <= row.From || row.End <= row.At)
                    continue;
                var (across, down) = ((column.End - column.At) / (column.To - column.From), (row.End - row.At) / (row.To - row.From));
                canvas.Save();
                canvas.ClipRect(new(column.At, row.At, column.End, row.End));
                picture.Paint(
                    canvas,
                    SKRect.Create(column.At - column.From * across, row.At - row.From * down, picture.Size.Width * across, picture.Size.Height * down),
                    color);
                canvas.Restore();
            }
        }
    }
}
