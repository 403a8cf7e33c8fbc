/*
 * Draws the ground of a pressable cell, with another fill under the pointer only while it can be
 * clicked.
 */
using SkiaSharp;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Main;

/// <summary>A recess in the top bar that can be pressed.</summary>
public sealed class InkCell : Control
{
    private static readonly PanelLook Look = new() { Radius = 11, Fill = Palette.InkRecess, InnerShadow = new(0, 2, 3, new(0x80000000)) };
    private static readonly PanelLook Hovered = Look with { Fill = new(0xFF1A2537) };

    /// <summary>
    /// The shared looks stay unchanged, since the ring is set on a copy.
    /// </summary>
    protected override void Draw(SKCanvas canvas, SKRect area) =>
        ((IsHovered && CanClick ? Hovered : Look) with { Ring = IsFocusShown ? Palette.Focus : default, RingWidth = 3, RingDistance = 2 }).Draw(canvas, area);
}
