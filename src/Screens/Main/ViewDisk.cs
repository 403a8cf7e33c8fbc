/*
 * Draws a round button in layers from back to front: rim, seal, hover light, symbol. IsShown
 * decides the rim, the kind of seal and the symbol's colour together, while focus only adds a ring
 * to the rim.
 */
using SkiaSharp;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Main;

/// <summary>Leads to one of the three views; clay with a light rim while that view is shown.</summary>
public sealed class ViewDisk : Control
{
    private static readonly PanelLook Rim = new() { Radius = 34, Fill = Palette.TextOnInk, Shadow = new(0, 5, 9, new(0x73000000)) };
    private static readonly PanelLook DarkRim = Rim with { Fill = Palette.InkOutline };

    [Stored] public string Symbol { get; set => Set(ref field, value ?? ""); } = "";

    [Stored] public bool IsShown { get; set => Set(ref field, value); }

    protected override float Overhang => 16;

    protected override void OnAdding()
    {
        base.OnAdding();
        // The drawing relies on this size: half of 68 is the rim's radius of 34, and 3 less on
        // each side leaves a disk of 62, whose half is the 31 of the hover light. Change them
        // together.
        Box.Size = new(68);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        ((IsShown ? Rim : DarkRim) with { Ring = IsFocusShown ? Palette.Focus : default, RingWidth = 3, RingDistance = 2 }).Draw(canvas, area);
        var disk = SKRect.Inflate(area, -3, -3);
        var kind = IsShown ? SealKind.Clay : SealKind.Ink;
        Seal.DrawDisk(canvas, disk, kind);
        if (IsHovered && !IsShown)
            new PanelLook { Radius = 31, Fill = SKColors.White.WithAlpha(28) }.Draw(canvas, disk);
        Picture.Get("symbols/" + Symbol).Draw(canvas, SKRect.Inflate(disk, -12, -12), IsShown ? new(0xFF2A150C) : new(0xFFFFF1D6));
    }
}
