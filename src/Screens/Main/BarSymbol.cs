using SkiaSharp;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Main;

/// <summary>A way to a window in the bottom bar: a white symbol; its name stands below it.</summary>
public sealed class BarSymbol : Control
{
    private const float Size = 34;

    /// <summary>"symbols/envelope", "glyphs/menu".</summary>
    [Stored] public string Icon { get; set => Set(ref field, value ?? ""); } = "";

    [Stored] public int Badge { get; set => Set(ref field, value); }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (IsFocusShown)
            new PanelLook { Radius = 12, Ring = Palette.Focus, RingWidth = 3, RingDistance = -3 }.Draw(canvas, area);
        var middle = area.Top + 45 + (IsPressed && IsHovered ? 2 : 0);
        var symbol = SKRect.Create(area.MidX - Size / 2, middle - Size / 2, Size, Size);
        Picture.Get(Icon).Draw(canvas, symbol, IsHovered ? SKColors.White : new(0xFFDCE3EE));
        Kit.Badge.Draw(canvas, new(area.MidX + (Screen.IsRightToLeft ? -20 : 20), area.Top + 27), Badge);
    }
}
