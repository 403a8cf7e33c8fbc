using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>How something ended.</summary>
public enum Result
{
    None,
    Won,
    Even,
    Lost,
}

/// <summary>Small signs that several parts draw.</summary>
internal static class Signs
{
    /// <summary>A layer without colours, half faded, for pictures of what is not available.</summary>
    public static readonly SKPaint Faded = Material.Parse("grey").With(SKColors.White, first: 1, second: 0.55f).Layer;

    private static readonly TextFormat Mark = new() { Size = 16, Weight = 700, MaxLines = 1 };

    /// <summary>The warning: a disk in the colour of its meaning with an exclamation mark.</summary>
    public static void DrawWarning(SKCanvas canvas, SKPoint centre, Meaning meaning = Meaning.Missing, bool isOnInk = false, float radius = 11)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = isOnInk ? new(0xFFE4604F) : meaning.Fill() };
        canvas.DrawCircle(centre, radius, paint);
        paint.Color = SKColors.White;
        var scale = radius / 11;
        canvas.DrawRoundRect(SKRect.Create(centre.X - 1.5f * scale, centre.Y - 6.5f * scale, 3 * scale, 8 * scale), 1.5f * scale, 1.5f * scale, paint);
        canvas.DrawCircle(centre.X, centre.Y + 4.8f * scale, 1.8f * scale, paint);
    }

    public static void DrawResult(SKCanvas canvas, SKPoint centre, Result result)
    {
        var (meaning, glyph) = result switch
        {
            Result.Won => (Meaning.Good, "glyphs/check"),
            Result.Even => (Meaning.Careful, "glyphs/minus"),
            _ => (Meaning.Missing, "glyphs/close"),
        };
        DrawDisk(canvas, centre, 12.5f, meaning.Fill(), glyph);
    }

    /// <summary>A small disk with a light border and a glyph in it.</summary>
    public static void DrawDisk(SKCanvas canvas, SKPoint centre, float radius, SKColor fill, string glyph)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Palette.TextOnInk };
        canvas.DrawCircle(centre, radius, paint);
        paint.Color = fill;
        canvas.DrawCircle(centre, radius - 2, paint);
        Picture.Get(glyph).Draw(canvas, Around(centre, radius * 0.65f), SKColors.White);
    }

    public static void DrawMark(SKCanvas canvas, SKRect area, string text, SKColor color) =>
        TextLayout.Of(text, Mark).Draw(canvas, area, color, HorizontalAlign.Center, VerticalAlign.Middle);

    public static SKRect Around(SKPoint centre, float radius) => new(centre.X - radius, centre.Y - radius, centre.X + radius, centre.Y + radius);
}
