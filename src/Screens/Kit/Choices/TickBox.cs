/*
 * Draws a box with a tick, a minus or nothing. IsSome changes only the drawing: a press still
 * turns IsOn, through Toggle, and leaves IsSome as it is, so whoever sets it also has to clear it.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>Chosen or not; a minus says that some of what it stands for are chosen.</summary>
public sealed class TickBox : Toggle
{
    private static readonly PanelLook Off = new()
    {
        Radius = 9,
        Fill = SKColors.White,
        Border = Palette.StrongLine,
        BorderWidth = 2,
        InnerShadow = new(0, 2, 3, new(0x1F503719)),
    };

    private static readonly PanelLook On = new()
    {
        Radius = 9,
        Fill = new(0xFF4690CB),
        FillBelow = new(0xFF256499),
        Border = new(0xFF174468),
        BorderWidth = 2,
    };

    [Stored] public bool IsSome { get; set => Set(ref field, value); }

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Size = new(34);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var look = IsOn || IsSome ? On : Off;
        // Disabled, it loses the blue ground even when it is on; only the sign, in a duller
        // colour, still tells the state.
        if (!Interactable)
            look = Off with { Fill = new(0xFFE7DABF), Border = new(0xFFCBB78F) };
        if (IsFocusShown)
            look = look with { Ring = Palette.Focus, RingWidth = 3, RingDistance = 3 };
        look.Draw(canvas, area);
        // With both set, IsOn wins and the tick is shown.
        if (IsOn || IsSome)
            Picture.Get(IsOn ? "glyphs/check" : "glyphs/minus").Draw(canvas, SKRect.Inflate(area, -3.5f, -3.5f), Interactable ? SKColors.White : Palette.OffText);
    }
}
