/*
 * Turns a PanelLook into pixels once and reuses them for panels of other sizes where the look
 * allows it. Draw picks the smallest image that still holds both ends, lets Baked.Get call Paint
 * for it, and then either copies it or stretches its middle as a nine-patch. Paint lays the layers
 * from back to front with one shared SKPaint, so each step before the border must put back the
 * filter, shader or style it sets. The kept image has a margin of Overhang on each side, which
 * Draw subtracts again when placing it.
 */
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Draws panels out of kept pixels: the ends as they are, the middle stretched.</summary>
public static class PanelPainter
{
    /// <summary>In square units. Larger panels are scaled only while a popup or page flies in; mixing their pixels would double the time of those frames.</summary>
    private const float LargestSmoothed = 10_000;

    public static void Draw(this PanelLook look, SKCanvas canvas, SKRect area)
    {
        if (area.Width <= 0 || area.Height <= 0)
            return;
        var edge = look.Overhang;
        // Everything that is not the same all along must lie in the ends.
        var end = MathF.Max(MathF.Min(look.Radius, area.Height / 2), look.BorderWidth) + edge + 1;
        // With a radius of 7 and no border or overhang, end is 8, so a panel wider than 18 is kept
        // as an image 18 wide. A radial gradient differs in each column and has no middle to
        // stretch.
        var canStretch = !look.IsRadial && area.Width > 2 * end + 2;
        // A gradient must know the height; what is flat can be stretched both ways.
        var canGrow = canStretch && look.FillBelow is null && look.Radius <= area.Height / 2 && area.Height > 2 * end + 2;
        var size = new SKSize(canStretch ? 2 * end + 2 : area.Width, canGrow ? 2 * end + 2 : area.Height);
        var whole = new SKSize(size.Width + 2 * edge, size.Height + 2 * edge);
        // The size handed back includes the margin; shrinking by Overhang returns the panel's own
        // box, leaving room for shadow, ring and lip.
        var pixels = Baked.Get(look, whole, static (canvas, size, look) =>
            Paint(look, canvas, SKRect.Inflate(SKRect.Create(size), -look.Overhang, -look.Overhang)));
        var corner = new SKPoint(area.Left - edge, area.Top - edge);
        if (!canStretch)
        {
            Baked.Draw(canvas, pixels, corner);
            return;
        }
        var (image, scale) = (pixels.Image, Screen.Scale);
        // One pixel in the centre is stretched. If the height is fixed, the middle spans all rows
        // and the target keeps the image's height, so a vertical gradient is not resampled.
        var middle = SKRectI.Create(image.Width / 2, canGrow ? image.Height / 2 : 0, 1, canGrow ? 1 : image.Height);
        var filter = area.Width * area.Height > LargestSmoothed ? SKFilterMode.Nearest : SKFilterMode.Linear;
        canvas.Save();
        // From here on units are pixels of the kept image, so the ends keep their size and
        // rounding sets the corners on whole pixels.
        canvas.Scale(1 / scale);
        canvas.DrawImageNinePatch(image, middle, SKRect.Create(
            MathF.Round(corner.X * scale),
            MathF.Round(corner.Y * scale),
            MathF.Round((area.Width + 2 * edge) * scale),
            canGrow ? MathF.Round((area.Height + 2 * edge) * scale) : image.Height), filter);
        canvas.Restore();
    }

    private static void Paint(PanelLook look, SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint { IsAntialias = true };
        if (look.Shadow.Color.Alpha > 0)
        {
            using var shape = Shape(look, area, look.Shadow.X, look.Shadow.Y);
            using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, look.Shadow.Blur / 2);
            (paint.Color, paint.MaskFilter) = (look.Shadow.Color, blur);
            canvas.DrawRoundRect(shape, paint);
            paint.MaskFilter = null;
        }
        if (look.Ring.Alpha > 0)
            DrawRing(look, canvas, area, paint);
        if (look.LipHeight > 0)
        {
            // The lip is the panel's box made taller; the ground drawn next covers all but what
            // sticks out below.
            using var lip = Shape(look, new(area.Left, area.Top, area.Right, area.Bottom + look.LipHeight), 0, 0);
            paint.Color = look.Lip;
            canvas.DrawRoundRect(lip, paint);
        }
        using var ground = Shape(look, area, 0, 0);
        // Under a shader only the paint's alpha counts, so opaque white leaves the gradient's
        // colours as they are.
        using (var gradient = Gradient(look, area))
        {
            (paint.Color, paint.Shader) = (gradient is null ? look.Fill : SKColors.White, gradient);
            canvas.DrawRoundRect(ground, paint);
            paint.Shader = null;
        }
        // Inner shadow and light are drawn as frames larger than the panel; this clip keeps them
        // inside it.
        canvas.Save();
        canvas.ClipRoundRect(ground, antialias: true);
        if (look.InnerShadow.Color.Alpha > 0)
            DrawInnerShadow(look, canvas, area, ground, paint);
        if (look.Light.Alpha > 0)
            DrawLight(look, canvas, area, paint);
        canvas.Restore();
        if (look.BorderWidth > 0)
        {
            using var border = Shape(look, area, 0, 0);
            // Moved in by half its width, the stroke's outer side meets the panel's edge.
            border.Deflate(look.BorderWidth / 2, look.BorderWidth / 2);
            (paint.Color, paint.Style, paint.StrokeWidth) = (look.Border, SKPaintStyle.Stroke, look.BorderWidth);
            canvas.DrawRoundRect(border, paint);
        }
    }

    /// <summary>
    /// The radius is capped at half the shorter side: 20 on a box of 100 by 30 becomes 15. The
    /// caller disposes the shape.
    /// </summary>
    private static SKRoundRect Shape(PanelLook look, SKRect area, float x, float y)
    {
        area.Offset(x, y);
        var radius = MathF.Min(look.Radius, MathF.Min(area.Width, area.Height) / 2);
        var shape = new SKRoundRect(area, radius);
        if (look.IsOpenBelow)
            shape.SetRectRadii(area, [new(radius, radius), new(radius, radius), SKPoint.Empty, SKPoint.Empty]);
        return shape;
    }

    private static SKShader? Gradient(PanelLook look, SKRect area)
    {
        if (look.FillBelow is not { } below)
            return null;
        return look.IsRadial
            ? SKShader.CreateRadialGradient(new(area.Left + area.Width * 0.35f, area.Top + area.Height * 0.25f), area.Width * 0.7f, [look.Fill, below], SKShaderTileMode.Clamp)
            : SKShader.CreateLinearGradient(new(0, area.Top), new(0, area.Bottom), [look.Fill, below], SKShaderTileMode.Clamp);
    }

    private static void DrawRing(PanelLook look, SKCanvas canvas, SKRect area, SKPaint paint)
    {
        // The middle of the stroke: a distance of 2 and a width of 3 give 3.5, so the ring covers
        // 2 to 5 outside the panel, just what Overhang reserves for it.
        var distance = look.RingDistance + look.RingWidth / 2;
        using var ring = Shape(look, area, 0, 0);
        ring.Inflate(distance, distance);
        (paint.Color, paint.Style, paint.StrokeWidth) = (look.Ring, SKPaintStyle.Stroke, look.RingWidth);
        canvas.DrawRoundRect(ring, paint);
        paint.Style = SKPaintStyle.Fill;
    }

    /// <summary>A frame round the panel throws its shadow inwards.</summary>
    private static void DrawInnerShadow(PanelLook look, SKCanvas canvas, SKRect area, SKRoundRect ground, SKPaint paint)
    {
        var shadow = look.InnerShadow;
        using var hole = new SKRoundRect(ground);
        hole.Offset(shadow.X, shadow.Y);
        // The frame's outer edge lies far enough away that its own blur does not reach the panel;
        // only the edge of the hole does. Moving the hole down by 2 bares a strip of 2 along the
        // upper edge.
        using var outside = new SKRoundRect(SKRect.Inflate(area, 3 * shadow.Blur + 20, 3 * shadow.Blur + 20));
        // A blur filter needs a sigma above zero, so a Blur of 0 gives a nearly hard edge.
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, MathF.Max(shadow.Blur / 2, 0.01f));
        (paint.Color, paint.MaskFilter) = (shadow.Color, blur);
        canvas.DrawRoundRectDifference(outside, hole, paint);
        paint.MaskFilter = null;
    }

    private static void DrawLight(PanelLook look, SKCanvas canvas, SKRect area, SKPaint paint)
    {
        var inner = SKRect.Inflate(area, -look.BorderWidth, -look.BorderWidth);
        // Inside the border the corners are tighter: a radius of 7 with a border of 2 leaves 5,
        // and never less than 0.
        using var whole = new SKRoundRect(inner, MathF.Max(MathF.Min(look.Radius, MathF.Min(area.Width, area.Height) / 2) - look.BorderWidth, 0));
        using var rest = new SKRoundRect(whole);
        // What lies in whole but not in rest is lit: shrinking rest leaves a band all round,
        // lowering it leaves a line along the top.
        if (look.IsRadial)
            rest.Deflate(look.LightWidth, look.LightWidth);
        else
            rest.Offset(0, look.LightWidth);
        paint.Color = look.Light;
        canvas.Save();
        canvas.ClipRoundRect(whole, antialias: true);
        using var outside = new SKRoundRect(SKRect.Inflate(area, 10, 10));
        canvas.DrawRoundRectDifference(outside, rest, paint);
        canvas.Restore();
    }
}
