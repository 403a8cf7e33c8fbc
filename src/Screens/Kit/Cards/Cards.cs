using SkiaSharp;

namespace Velmora.Screens.Kit;

public enum CardKind
{
    Plain,
    Chosen,

    /// <summary>New, and nobody has looked at it.</summary>
    Unread,

    /// <summary>Not possible now.</summary>
    Off,

    /// <summary>A free place that something can come to.</summary>
    Free,

    /// <summary>The player's own line in a list of many.</summary>
    Own,

    /// <summary>A recess in a card.</summary>
    Recess,

    /// <summary>A field in a card: a cost, a fact.</summary>
    Field,

    /// <summary>A field for something that the player doesn't have.</summary>
    Missing,
}

/// <summary>The grounds of cards and rows.</summary>
internal static class Cards
{
    private static readonly PanelLook Plain = new()
    {
        Fill = Palette.CardTop,
        FillBelow = Palette.Card,
        Border = Palette.Line,
        BorderWidth = 1.5f,
        LipHeight = 3,
        Lip = Palette.CardLip,
        Light = SKColors.White,
        LightWidth = 2,
        Shadow = new(0, 6, 12, new(0x14503719)),
    };

    private static readonly PanelLook Flat = new() { Fill = new(0xFFF1E8D5), Border = Palette.Line.WithAlpha(150), BorderWidth = 1.5f };

    public static PanelLook Look(this CardKind kind, float radius) => kind switch
    {
        CardKind.Chosen => Plain with { Radius = radius, Fill = new(0xFFF2F7FB), FillBelow = null, Border = new(0xFF2B70A8), BorderWidth = 2.5f, Lip = new(0xFFA9C3DA) },
        CardKind.Unread => Plain with { Radius = radius, Fill = SKColors.White, FillBelow = null, Border = Palette.Clay },
        CardKind.Own => Plain with { Radius = radius, Fill = new(0xFFFBEBC2), FillBelow = null },
        CardKind.Off => Flat with { Radius = radius },
        CardKind.Free => Flat with { Radius = radius, Border = SKColors.Empty },
        CardKind.Recess => new() { Radius = radius, Fill = new(0xFFF0E6D1) },
        CardKind.Field => new() { Radius = radius, Fill = Palette.CardTop, Border = Palette.Line, BorderWidth = 1.5f },
        CardKind.Missing => new() { Radius = radius, Fill = Meaning.Missing.Ground(), Border = new(0xFFDD8F86), BorderWidth = 1.5f },
        _ => Plain with { Radius = radius },
    };

    /// <summary>A stripe along the side where reading begins tells the kinds of a list apart at a glance.</summary>
    public static void DrawStripe(SKCanvas canvas, SKRect area, float radius, SealKind kind)
    {
        using var shape = new SKRoundRect(area, radius);
        using var paint = new SKPaint { Color = kind.Body() };
        canvas.Save();
        canvas.ClipRoundRect(shape, antialias: true);
        canvas.DrawRect(Screen.IsRightToLeft ? SKRect.Create(area.Right - 6, area.Top, 6, area.Height) : SKRect.Create(area.Left, area.Top, 6, area.Height), paint);
        canvas.Restore();
    }

    /// <summary>The broken line round a free place.</summary>
    public static void DrawDashes(SKCanvas canvas, SKRect area, float radius)
    {
        using var dashes = SKPathEffect.CreateDash([9, 6], 0);
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 2, Color = new(0xFFD0BC93), PathEffect = dashes };
        canvas.DrawRoundRect(SKRect.Inflate(area, -1, -1), radius - 1, radius - 1, paint);
    }
}
