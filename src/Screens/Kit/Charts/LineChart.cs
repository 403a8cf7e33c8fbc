/*
 * Draws a series of points as a line over a faded ground, with numbered lines behind it and
 * numbers for the days below. Draw first settles which values the chart spans, because the widths
 * of their labels decide where the field begins; everything after that is placed in this field.
 * Grid, days, line and last point then go onto the canvas from back to front. One paint is handed
 * from step to step, so each step sets the colour it needs and DrawLine has to leave the paint
 * filling again.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>How a number has changed, with its last value on a plate. Time runs from left to right in all languages.</summary>
public sealed class LineChart : Graphic
{
    /// <summary>
    /// The plate's top is 44 above the highest line under it, so a line touching the top of the
    /// field still leaves the plate inside the area.
    /// </summary>
    private const float TopMargin = 44;
    private const float BottomMargin = 28;
    private const float EndMargin = 26;
    private const int LinesWanted = 4;

    private static readonly SKColor Line = new(0xFFB84A24);
    private static readonly SKColor GridLine = new(0xFFE2D3B5);
    private static readonly TextFormat Small = new() { Size = 15, Weight = 600, MaxLines = 1 };
    private static readonly TextFormat PlateText = new() { Size = 16, Weight = 700, MaxLines = 1 };

    public LineSeries? Series { get; set => Set(ref field, value); }

    protected override float Overhang => 4;

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // Without points there is no first or last one to reckon with, so not even the grid is
        // drawn.
        if (Series is not { Points.Count: > 0 } series)
            return;
        var (upwards, step) = ViewOf(series.Upwards, series.Points.Min(static point => point.Y), series.Points.Max(static point => point.Y));
        // Points are taken to be in order, so the first and last are the ends. The size is at
        // least 1: a single point would otherwise divide by zero in Place, and now stands at the
        // left edge.
        var across = series.Across ?? new(series.Points[0].X, MathF.Max(series.Points[^1].X - series.Points[0].X, 1));
        var labels = new List<(float Value, TextLayout Text)>();
        // The half step of tolerance keeps the top line when adding up fractions lands a little
        // above the end.
        for (var i = 0; upwards.Origin + i * step <= upwards.End + step / 2; i++)
            labels.Add((upwards.Origin + i * step, new(series.NumberUpwards(upwards.Origin + i * step), Small)));

        var field = new SKRect(area.Left + MathF.Max(labels.Max(static label => label.Text.Width) + 12, 30), area.Top + TopMargin, area.Right - EndMargin, area.Bottom - BottomMargin);
        using var paint = new SKPaint { IsAntialias = true };
        foreach (var (value, text) in labels)
        {
            var y = field.Bottom - (value - upwards.Origin) / upwards.Size * field.Height;
            // The exact comparison holds because the first label is the origin plus zero steps.
            paint.Color = value == upwards.Origin ? Palette.StrongLine : GridLine;
            canvas.DrawRect(field.Left, y - 1, field.Width, value == upwards.Origin ? 2 : 1.5f, paint);
            text.Draw(canvas, new(area.Left, y - 12, field.Left - 10, y + 12), Palette.SecondText, HorizontalAlign.End, VerticalAlign.Middle);
        }

        // Canvas heights grow downwards, so values are taken off the bottom. Nothing is clamped: a
        // point outside a given view lands outside the field.
        SKPoint Place(ChartPoint point) => new(
            field.Left + (point.X - across.Origin) / across.Size * field.Width, field.Bottom - (point.Y - upwards.Origin) / upwards.Size * field.Height);

        DrawDays(canvas, series, field, point => Place(new(point, 0)).X);
        SKPoint[] line = [.. series.Points.Select(Place)];
        DrawLine(canvas, line, field, paint);
        DrawLast(canvas, line, series.Last, area, paint);
    }

    /// <summary>Lines at round numbers, and a view that begins and ends with one.</summary>
    private static (ChartView View, float Step) ViewOf(ChartView? given, float smallest, float largest)
    {
        // A given view gets three lines: at its origin, middle and end.
        if (given is { } view)
            return (view, view.Size / 2);
        // Three steps between four lines give the rough distance, which is rounded up to 1, 2, 5
        // or 10 times a power of ten. From 12 to 95 it is 27.7, so 2.77 tens become a step of 50
        // and the view runs from 0 to 100. Steps stay at 1 or more, since numbers written without
        // decimals would repeat.
        var rough = (largest - smallest) / (LinesWanted - 1);
        var size = MathF.Pow(10, MathF.Floor(MathF.Log10(rough)));
        var step = MathF.Max(1, (rough / size) switch { <= 1 => 1, <= 2 => 2, <= 5 => 5, _ => 10 } * size);
        var origin = MathF.Floor(smallest / step) * step;
        return (new(origin, MathF.Ceiling(largest / step) * step - origin), step);
    }

    private static void DrawDays(SKCanvas canvas, LineSeries series, SKRect field, Func<float, float> place)
    {
        // Labels are counted back from the last day, so that one is sure to be written. From 1 to
        // 30 with room for 4, the step is 29 / 4 rounded up to 8, which gives 30, 22, 14 and 6.
        var (first, last) = (series.Points[0].X, series.Points[^1].X);
        var widest = new TextLayout(series.NumberAcross(last), Small).Width + 20;
        var room = Math.Max(1, (int)Math.Min(LinesWanted, field.Width / widest));
        // At least 1, or a series of one day would never leave the loop.
        var step = MathF.Max(1, MathF.Ceiling((last - first) / room));
        for (var day = last; day >= first; day -= step)
        {
            var x = place(day);
            new TextLayout(series.NumberAcross(day), Small).Draw(
                canvas, new(x - widest, field.Bottom + 4, x + widest, field.Bottom + BottomMargin), Palette.SecondText, HorizontalAlign.Center, VerticalAlign.Middle);
        }
    }

    private static void DrawLine(SKCanvas canvas, SKPoint[] points, SKRect field, SKPaint paint)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly(points, false);
        // The open line must be taken before the builder goes on down to the bottom edge and
        // closes, or the stroke would run around the whole ground.
        using var line = builder.Snapshot();
        builder.LineTo(points[^1].X, field.Bottom);
        builder.LineTo(points[0].X, field.Bottom);
        builder.Close();
        using var below = builder.Detach();
        // The shader lives for this one fill; it is taken off the paint afterwards so that the
        // stroke gets the plain colour.
        using (paint.Shader = SKShader.CreateLinearGradient(
            new(0, field.Top), new(0, field.Bottom), [Line.WithAlpha(82), Line.WithAlpha(0)], SKShaderTileMode.Clamp))
            canvas.DrawPath(below, paint);
        (paint.Shader, paint.Color, paint.IsStroke, paint.StrokeWidth) = (null, Line, true, 4);
        (paint.StrokeJoin, paint.StrokeCap) = (SKStrokeJoin.Round, SKStrokeCap.Round);
        canvas.DrawPath(line, paint);
        // DrawLast fills its circles and plate with the same paint.
        paint.IsStroke = false;
    }

    /// <summary>The plate stands above the line, also where that was higher just before its end.</summary>
    private static void DrawLast(SKCanvas canvas, SKPoint[] line, string text, SKRect area, SKPaint paint)
    {
        var place = line[^1];
        paint.Color = SKColors.White;
        canvas.DrawCircle(place, 9, paint);
        paint.Color = Line;
        canvas.DrawCircle(place, 6.5f, paint);
        if (text.Length == 0)
            return;
        var label = new TextLayout(text, PlateText);
        var width = label.Width + 22;
        // Math.Clamp throws when its upper bound is below its lower one, which the inner maximum
        // prevents in an area narrower than the plate.
        var left = Math.Clamp(place.X - width / 2, area.Left, MathF.Max(area.Left, area.Right - width));
        var highest = place.Y;
        for (var i = line.Length - 1; i > 0 && line[i].X > left; i--)
        {
            // The share of this piece that lies right of the plate's left edge. With the edge at
            // 150 and points at 100 and 180 it is 30 / 80 = 0.375, so the height is taken at the
            // edge and not at the point further left. Two points at the same place divide by zero
            // to infinity, which becomes 1.
            var under = MathF.Min(1, (line[i].X - left) / (line[i].X - line[i - 1].X));
            highest = MathF.Min(highest, line[i].Y + (line[i - 1].Y - line[i].Y) * under);
        }
        var plate = SKRect.Create(left, highest - 44, width, 32);
        paint.Color = new(0xFF253249);
        canvas.DrawRoundRect(plate, 9, 9, paint);
        label.Draw(canvas, plate, Palette.TextOnInk, HorizontalAlign.Center, VerticalAlign.Middle);
    }
}
