/*
 * Draws groups of bars over a common zero line, with a label below each group and the upper end of
 * the scale at the left. Draw gets the range from RangeOf, puts Maximum in place of its upper end
 * if one is set, and turns values into heights through one local function, so bars and zero line
 * always share a scale.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>Some values for each of a few days, side by side.</summary>
public sealed class BarChart : Graphic
{
    private const float LabelHeight = 24;
    private const float Gap = 10;

    private static readonly SKColor[] Colors = [new(0xFFB84A24), new(0xFF2B70A8)];
    private static readonly TextFormat Small = new() { Size = 15, Weight = 600, MaxLines = 1 };

    public IReadOnlyList<BarGroup>? Groups { get; set => Set(ref field, value); }

    /// <summary>The end of the scale, for charts that are to be compared; 0 for that of the largest value.</summary>
    [Stored] public float Maximum { get; set => Set(ref field, value); }

    protected override float Overhang => 2;

    /// <summary>From 0 on; with values on both sides of it, 0 stands in the middle.</summary>
    public static (float Lowest, float Highest) RangeOf(IEnumerable<BarGroup> groups)
    {
        // Both start at 0, so 0 is part of the range even if all values lie on one side of it.
        float lowest = 0, highest = 0;
        foreach (var value in groups.SelectMany(static group => group.Values))
            (lowest, highest) = (MathF.Min(lowest, value), MathF.Max(highest, value));
        var widest = MathF.Max(-lowest, highest);
        // Values 3 and 8 give (0, 8), -2 and 5 give (-5, 5), -4 and -1 give (-4, 0). With nothing
        // but zeros, or no values, it is (0, 1), so that Draw doesn't divide by zero.
        return lowest < 0 && highest > 0 ? (-widest, widest) : widest == 0 ? (0, 1) : (lowest, highest);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (Groups is not { Count: > 0 } groups)
            return;
        var (lowest, highest) = RangeOf(groups);
        if (Maximum > 0)
            highest = Maximum;
        var scale = new TextLayout(TextFilterShortenNumber.ShortenNumber(highest, 3), Small);
        // Starts half a label below the top, so that the number, centred in a box 24 high, stands
        // level with the top line at 12.
        var field = new SKRect(area.Left + scale.Width + Gap, area.Top + (LabelHeight / 2), area.Right, area.Bottom - LabelHeight);
        // Gives a y position, which grows downwards: with a range of 0 to 8 and a field 100 high,
        // the value 2 lies 25 above the bottom.
        float Height(float value) => field.Bottom - ((value - lowest) / (highest - lowest) * field.Height);

        using var paint = new SKPaint { IsAntialias = true, Color = new(0xFFE2D3B5) };
        canvas.DrawRect(field.Left, field.Top, field.Width, 1.5f, paint);
        scale.Draw(canvas, new(area.Left, area.Top, field.Left - Gap, area.Top + LabelHeight), Palette.SecondText, HorizontalAlign.End, VerticalAlign.Middle);

        var room = field.Width / groups.Count;
        for (var i = 0; i < groups.Count; i++)
        {
            var (label, values) = groups[i];
            var start = field.Left + (i * room);
            // The bars of a group share at most 80 % of its room: with a room of 60 and two values
            // each gets 24, and the 12 left over are split between both sides.
            var width = MathF.Min(26, room * 0.8f / values.Length);
            var left = start + ((room - (width * values.Length)) / 2);
            for (var bar = 0; bar < values.Length; bar++)
            {
                paint.Color = Colors[bar % Colors.Length];
                var (zero, end) = (Height(0), Height(values[bar]));
                // For a negative value the end lies below zero, so the top is the smaller y and
                // the height is taken without its sign. The 2 taken off the width keep neighbours
                // apart.
                canvas.DrawRect(left + (bar * width), MathF.Min(zero, end), width - 2, MathF.Abs(zero - end), paint);
            }

            new TextLayout(label, Small).Draw(
                canvas, new(start, field.Bottom, start + room, area.Bottom), Palette.SecondText, HorizontalAlign.Center, VerticalAlign.Middle);
        }

        paint.Color = Palette.StrongLine;
        // Comes last so that it lies over the feet of the bars, with its thickness of 2 centred on
        // zero.
        canvas.DrawRect(field.Left, Height(0) - 1, field.Width, 2, paint);
    }
}

/// <summary>
/// The index in Values picks the bar's colour, so the same kind of value must stand at the same
/// index in each group.
/// </summary>
public sealed record BarGroup(string Label, float[] Values);
