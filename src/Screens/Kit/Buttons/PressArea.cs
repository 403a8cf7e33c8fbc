using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>
/// Makes a control of whatever it is on: with an onClick alone only the pointer finds it, with this the keyboard does, too.
/// It looks as before until it has the focus.
/// </summary>
public sealed class PressArea : Control
{
    protected override float Overhang => 8;

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (IsFocusShown)
            new PanelLook { Radius = 10, Ring = Palette.Focus, RingWidth = 3, RingDistance = 2 }.Draw(canvas, area);
    }
}
