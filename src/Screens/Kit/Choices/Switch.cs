/*
 * Slides a knob over its track, led by place, which goes from 0 for off to 1 for on. Toggle calls
 * Turned once IsOn has changed: a change by the program jumps to its end, a click starts a tween
 * that redraws with each new value. Track and tick follow place, not IsOn, so they change when the
 * knob is halfway.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>On or off, at once. The knob carries a tick while it is on.</summary>
public sealed class Switch : Toggle
{
    private static readonly PanelLook TrackOff = new()
    {
        Radius = 19,
        Fill = new(0xFFCBB791),
        Border = new(0xFFA99469),
        BorderWidth = 1.5f,
        InnerShadow = new(0, 2, 4, new(0x59503719)),
    };

    private static readonly PanelLook TrackOn = TrackOff with { Fill = new(0xFF1F5C91), FillBelow = new(0xFF3F86BF), Border = new(0xFF174468) };

    private static readonly PanelLook Knob = new()
    {
        Radius = 15.5f,
        Fill = new(0xFFFFFDF7),
        FillBelow = new(0xFFEFE3CB),
        Shadow = new(0, 2, 4, new(0x66000000)),
    };

    private float place;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Size = new(68, 38);
    }

    protected override void OnEnabled()
    {
        place = IsOn ? 1 : 0;
        base.OnEnabled();
    }

    protected override void Turned()
    {
        place = IsOn ? 1 : 0;
        if (IsTurning)
        {
            // IsOn is new already, so the knob goes back to the old end first: when turned on,
            // place is set to 1, then to 0, and the tween brings it to 1.
            place = 1 - place;
            Tween.To(() => place, value =>
            {
                place = value;
                Changed();
            }, IsOn ? 1 : 0, 0.12f).For(this);
        }
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var track = place >= 0.5f ? TrackOn : TrackOff;
        if (IsFocusShown)
            track = track with { Ring = Palette.Focus, RingWidth = 3, RingDistance = 3 };
        track.Draw(canvas, area);
        var x = Screen.IsRightToLeft ? 1 - place : place;
        // The knob keeps 3.5 free at either end: on a track 68 wide it starts at 3.5 or, with x at
        // 1, at 33.5 and ends at 64.5.
        var knob = SKRect.Create(3.5f + x * (area.Width - 38), 3.5f, 31, 31);
        Knob.Draw(canvas, knob);
        if (place >= 0.5f)
            Picture.Get("glyphs/check").Draw(canvas, SKRect.Inflate(knob, -6, -6), new(0xFF1F5C91));
    }
}
