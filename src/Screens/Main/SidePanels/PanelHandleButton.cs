using SkiaSharp;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Main;

/// <summary>The grip of a side panel at the edge of the screen.</summary>
public sealed class PanelHandleButton : Control
{
    private static readonly PanelLook Look = new()
    {
        Radius = 12,
        Fill = Palette.InkTop,
        FillBelow = Palette.Ink,
        Border = Palette.InkOutline,
        BorderWidth = 1.5f,
        LipHeight = 3,
        Lip = new(0x8C0A0F18),
    };

    [Stored] public string Icon { get; set => Set(ref field, value ?? ""); } = "glyphs/right";

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // The half of it that is round at the edge lies outside the screen.
        var isAtLeft = Box.WorldRect.Center.X < Screen.Width / 2;
        var whole = isAtLeft ? new SKRect(area.Left - 14, area.Top, area.Right, area.Bottom) : new SKRect(area.Left, area.Top, area.Right + 14, area.Bottom);
        (Look with { Ring = IsFocusShown ? Palette.Focus : default, RingWidth = 3, RingDistance = 2 }).Draw(canvas, whole);
        var middle = isAtLeft ? area.MidX - 2 : area.MidX + 2;
        if (Screen.IsRightToLeft && Kit.Icon.IsDirected(Icon))
            canvas.Scale(-1, 1, middle, 0);
        Picture.Get(Icon).Draw(canvas, SKRect.Create(middle - 9, area.MidY - 9, 18, 18), IsHovered ? SKColors.White : Palette.TextOnInk);
    }
}
