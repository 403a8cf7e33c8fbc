using SkiaSharp;

namespace Velmora.Screens.Windows;

/// <summary>The head of a hero in a frame, or all of him. After he has changed his clothes, the old picture stays until the new one is painted.</summary>
public sealed class PortraitFrame : Graphic
{
    private static readonly PanelLook Frame = new()
    {
        Radius = 14,
        Fill = new(0xFFA3A878),
        FillBelow = new(0xFF5E5B40),
        IsRadial = true,
        Border = new(0xFF8A5610),
        BorderWidth = 3,
        LipHeight = 3,
        Lip = new(0xFFD9C8A6),
    };

    private static readonly SKColor Silhouette = new(0x99322F1E);

    private Picture? shown;

    /// <summary>Empty while nobody knows him.</summary>
    [Stored] public string Picture { get; set => Set(ref field, value ?? ""); } = "";

    [Stored] public bool IsStanding { get; set => Set(ref field, value); }

    protected override float Overhang => 6;

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        Frame.Draw(canvas, area);
        if (Picture.Length == 0)
        {
            DrawNobody(canvas, area);
            return;
        }

        var inner = SKRect.Inflate(area, -3, -3);
        using var corners = new SKRoundRect(inner, 11);
        canvas.Save();
        canvas.ClipRoundRect(corners, antialias: true);
        var next = Engine.Picture.Get(Picture);
        DrawHead(canvas, inner, next);
        if (next is not LatePicture { WasSeen: false })
            shown = next;
        else if (shown is not null)
            DrawHead(canvas, inner, shown);
        else
            DrawNobody(canvas, area);
        canvas.Restore();
    }

    /// <summary>A silhouette, until somebody knows how he looks.</summary>
    private static void DrawNobody(SKCanvas canvas, SKRect area)
    {
        var size = Math.Min(area.Width, area.Height) * 0.7f;
        Engine.Picture.Get("symbols/character").Draw(canvas, SKRect.Create(area.MidX - (size / 2), area.MidY - (size / 2), size, size), Silhouette);
    }

    private void DrawHead(SKCanvas canvas, SKRect area, Picture hero)
    {
        var shape = hero.Size.Width / hero.Size.Height;
        if (IsStanding)
            hero.Draw(canvas, SKRect.Create(area.MidX - (area.Height * shape / 2), area.Top, area.Height * shape, area.Height), SKColors.White);
        else
            // From the hair down; what the frame has no room for is his chest.
            hero.Draw(canvas, SKRect.Create(area.Left, area.Top, area.Width, area.Width / shape), SKColors.White);
    }
}
