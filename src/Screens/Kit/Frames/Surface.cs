using SkiaSharp;

namespace Velmora.Screens.Kit;

public enum SurfaceKind
{
    /// <summary>Dark, on top of a window.</summary>
    Head,

    /// <summary>What one reads on; whatever is above throws a soft shadow on it.</summary>
    Page,

    /// <summary>Below the page, with the main action.</summary>
    Actions,

    /// <summary>Behind a popup: its outline and shadow.</summary>
    Popup,

    /// <summary>Dark, over a scene.</summary>
    Panel,

    /// <summary>Behind what comes up from the lower edge.</summary>
    Sheet,
}

/// <summary>The grounds that frames are made of.</summary>
public sealed class Surface : Graphic
{
    private const float ShadeHeight = 12;

    /// <summary>A page reaches below what comes after it: rounded to pixels, there would be a line between them through which the scene shines.</summary>
    private const float Seam = 2;

    private static readonly PanelLook Popup = new()
    {
        Radius = 24,
        Fill = Palette.InkOutline,
        LipHeight = 3,
        Lip = new(0x8C0A0F18),
        Shadow = new(0, 10, 24, new(0x73000000)),
    };

    private static readonly PanelLook Panel = new()
    {
        Radius = 14,
        Fill = new(0xF731405A),
        FillBelow = new(0xF71A2435),
        Border = Palette.InkOutline,
        BorderWidth = 1.5f,
        Light = SKColors.White.WithAlpha(46),
        LightWidth = 1.5f,
        LipHeight = 3,
        Lip = new(0x8C0A0F18),
        Shadow = new(0, 6, 14, new(0x52000000)),
    };

    [Stored] public SurfaceKind Kind { get; set => Set(ref field, value); }

    /// <summary>A grip to pull it by.</summary>
    [Stored] public bool HasHandle { get; set => Set(ref field, value); }

    protected override float Overhang => Kind switch
    {
        SurfaceKind.Popup or SurfaceKind.Panel => 34,
        SurfaceKind.Actions => ShadeHeight,
        SurfaceKind.Page => Seam,
        _ => 0,
    };

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        switch (Kind)
        {
            case SurfaceKind.Head:
                Fade(canvas, area, Palette.InkTop, Palette.Ink);
                Fill(canvas, new(area.Left, area.Top, area.Right, area.Top + 1.5f), SKColors.White.WithAlpha(46));
                if (HasHandle)
                    new PanelLook { Radius = 2.5f, Fill = new(0xFF6D7D98) }.Draw(canvas, SKRect.Create(area.MidX - 30, area.Top + 7, 60, 5));
                break;
            case SurfaceKind.Sheet:
                Fill(canvas, area, Palette.Page);
                break;
            case SurfaceKind.Page:
                Fill(canvas, new(area.Left, area.Top, area.Right, area.Bottom + Seam), Palette.Page);
                Fade(canvas, new(area.Left, area.Top, area.Right, area.Top + ShadeHeight), new(0x1F503719), new(0x00503719));
                break;
            case SurfaceKind.Actions:
                Fade(canvas, new(area.Left, area.Top - ShadeHeight, area.Right, area.Top), new(0x00503719), new(0x1A503719));
                Fade(canvas, area, Palette.CardTop, new(0xFFF3E8D2));
                Fill(canvas, new(area.Left, area.Top, area.Right, area.Top + 1.5f), Palette.Line);
                break;
            case SurfaceKind.Popup:
                Popup.Draw(canvas, area);
                break;
            default:
                Panel.Draw(canvas, area);
                break;
        }
    }

    private static void Fill(SKCanvas canvas, SKRect area, SKColor color)
    {
        using var paint = new SKPaint { Color = color };
        canvas.DrawRect(area, paint);
    }

    // A panel keeps its pixels: the gradients of one window would otherwise take longer than all else on it.
    private static void Fade(SKCanvas canvas, SKRect area, SKColor above, SKColor below) =>
        new PanelLook { Fill = above, FillBelow = below }.Draw(canvas, area);
}
