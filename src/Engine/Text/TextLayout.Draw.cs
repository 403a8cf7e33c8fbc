/*
 * Puts the pieces of a finished layout on a canvas and finds the link under a point. Draw and
 * LinkAt both take their origin from TopIn and LeftIn, so a press hits what was drawn only when
 * both receive the same area and alignments.
 */
using SkiaSharp;

namespace Velmora.Engine;

// Drawing and pressing: alignment is decided here, so one layout serves every place that is wide enough.
public sealed partial class TextLayout
{
    public void Draw(SKCanvas canvas, SKRect area, SKColor color, HorizontalAlign across = HorizontalAlign.Start, VerticalAlign down = VerticalAlign.Top)
    {
        using var paint = new SKPaint { IsAntialias = true };
        var top = TopIn(area, down);
        foreach (var piece in pieces)
        {
            var line = lines[piece.Line];
            var left = LeftIn(area, line, across);
            if (piece.Look.Picture is { } name)
            {
                var (picture, size) = (Picture.Get(name), PictureSize(name));
                // Centred on the capital letters, like a letter that is a little too high.
                var middle = top + line.Baseline - metrics.CapHeight / 2;
                var target = SKRect.Create(left + piece.X, middle - size.Height / 2, size.Width, size.Height);
                // A tinted picture takes the run's own colour or else the caller's; another one is
                // drawn in white with only the caller's alpha.
                picture.Draw(canvas, target, picture.IsTinted ? piece.Look.Color ?? color : SKColors.White.WithAlpha(color.Alpha));
                continue;
            }
            paint.Color = piece.Look.Color is { } own ? own.Fade(color.Alpha / 255f) : color;
            // The glyph positions already count from the left of the block, so piece.X is not
            // added here as it is for pictures and lines.
            if (piece.Glyphs is not null)
                canvas.DrawText(piece.Glyphs, left, top + line.Baseline + piece.Shift, paint);
            if (piece.Look.IsUnderlined || format.IsUnderlined)
                DrawLine(canvas, paint, left + piece.X, top + line.Baseline + format.Size * 0.12f, piece.Width);
            if (piece.Look.IsStruckOut || format.IsStruckOut)
                DrawLine(canvas, paint, left + piece.X, top + line.Baseline - metrics.XHeight * 0.55f, piece.Width);
        }
    }

    /// <summary>The link at a point of the area in which the text was drawn.</summary>
    public string? LinkAt(SKPoint point, SKRect area, HorizontalAlign across = HorizontalAlign.Start, VerticalAlign down = VerticalAlign.Top)
    {
        var top = TopIn(area, down);
        foreach (var piece in pieces)
        {
            var line = lines[piece.Line];
            var left = LeftIn(area, line, across) + piece.X;
            // Right and lower edges are excluded, so where two pieces meet, the point belongs to
            // the one on the right. Blanks at the end of a line have no piece and give no link.
            if (piece.Look.Link is { } link && point.Y >= top + line.Top && point.Y < top + line.Top + pitch && point.X >= left && point.X < left + piece.Width)
                return link;
        }
        return null;
    }

    private void DrawLine(SKCanvas canvas, SKPaint paint, float x, float y, float width) =>
        canvas.DrawRect(x, y, width, MathF.Max(format.Size * 0.06f, 1), paint);

    private float TopIn(SKRect area, VerticalAlign align) => area.Top + align switch
    {
        VerticalAlign.Middle => (area.Height - Height) / 2,
        VerticalAlign.Bottom => area.Height - Height,
        _ => 0,
    };

    private static float LeftIn(SKRect area, Line line, HorizontalAlign align)
    {
        if (align == HorizontalAlign.Center)
            return area.Left + (area.Width - line.Width) / 2;
        // True for Start when the language runs from left to right, and for End when it runs from
        // right to left. Otherwise the indent is measured from the right edge.
        var isLeft = align == HorizontalAlign.Start != Screen.IsRightToLeft;
        return isLeft ? area.Left + line.Indent : area.Right - line.Indent - line.Width;
    }
}
