/*
 * Turns pointer positions and keys into a whole number, and draws that number as a filled track
 * with a knob. Follow and OnKey both end in Choose, which clamps, stores and then raises
 * ValueChanged; setting Value directly raises nothing, so a listener can write the value back
 * without starting a loop. Drawing and Follow use the same geometry, mirrored for right-to-left
 * languages, and must be changed together.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>Chooses a whole number between 0 and the greatest one by a knob that follows the finger.</summary>
public sealed class Slider : Graphic, IPointerDown, IDrag, IDragFilter, IFocusable, IKeys
{
    private const float TrackHeight = 12;
    private const float Knob = 38;

    private static readonly PanelLook Track = new()
    {
        Radius = 6,
        Fill = Palette.Track,
        InnerShadow = new(0, 2, 2, new(0x66503719)),
    };

    private static readonly PanelLook KnobLook = new()
    {
        Radius = Knob / 2,
        Fill = SKColors.White,
        FillBelow = new(0xFFEFE6D4),
        Border = new(0xFF174468),
        BorderWidth = 2,
        Shadow = new(0, 3, 6, new(0x59000000)),
    };

    private bool hasFocus;

    /// <summary>What is set from outside stays as it is; above <see cref="Max"/> the knob stands at the end.</summary>
    [Stored] public int Value { get; set => Set(ref field, value); }

    [Stored] public int Max { get; set => Set(ref field, value); } = 100;

    /// <summary>The player moved the knob.</summary>
    public event Action<int>? ValueChanged;

    [Stored] public bool IsStop { get; set; } = true;

    bool IFocusable.CanFocus => Max > 0;

    public void OnPointerDown(PointerEvent pointer) => Follow(pointer);

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    /// <summary>
    /// A drag is taken when it goes at least as far sideways as up or down: 10 across and 10 down
    /// is taken, 5 across and 10 down is not.
    /// </summary>
    public bool TakesDrag(PointerEvent pointer) =>
        MathF.Abs(pointer.Position.X - pointer.PressPosition.X) >= MathF.Abs(pointer.Position.Y - pointer.PressPosition.Y);

    void IFocusable.OnFocus() => ShowFocus(Focus.IsByKeyboard);

    void IFocusable.OnBlur() => ShowFocus(false);

    public void OnKey(KeyEvent key)
    {
        var forwards = Screen.IsRightToLeft ? Key.Left : Key.Right;
        var backwards = Screen.IsRightToLeft ? Key.Right : Key.Left;
        // A page is a tenth of Max but at least 1: 10 for a Max of 100, and 1 for a Max of 5,
        // where the division gives 0. Results out of range are left to Choose. The -1 is never
        // used, as any other key returns below.
        var next = key.Key switch
        {
            var pressed when pressed == forwards || pressed == Key.Up => Value + 1,
            var pressed when pressed == backwards || pressed == Key.Down => Value - 1,
            Key.PageUp => Value + Math.Max(1, Max / 10),
            Key.PageDown => Value - Math.Max(1, Max / 10),
            Key.Home => 0,
            Key.End => Max,
            _ => -1,
        };
        if (key.Key is not (Key.Left or Key.Right or Key.Up or Key.Down or Key.PageUp or Key.PageDown or Key.Home or Key.End))
            return;
        key.Used = true;
        Choose(next);
    }

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 46;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var share = Max > 0 ? Math.Clamp(Value / (float)Max, 0, 1) : 0;
        var track = new SKRect(area.Left, area.MidY - TrackHeight / 2, area.Right, area.MidY + TrackHeight / 2);
        Track.Draw(canvas, track);
        // The centre of the knob stays half a knob away from both ends. On a track 238 wide it
        // travels 200, so a share of 0.5 puts it at 19 + 100 = 119.
        var way = Knob / 2 + share * (area.Width - Knob);
        var x = Screen.IsRightToLeft ? area.Right - way : way;
        if (share > 0)
            Progress.FillOf(ProgressKind.Running).Draw(canvas, Screen.IsRightToLeft ? track with { Left = x } : track with { Right = x });
        var knob = hasFocus ? KnobLook with { Ring = Palette.Focus, RingWidth = 3, RingDistance = 3 } : KnobLook;
        knob.Draw(canvas, Signs.Around(new(x, area.MidY), Knob / 2));
        using var dot = new SKPaint { Color = Palette.Clay, IsAntialias = true };
        canvas.DrawCircle(x, area.MidY, 7, dot);
    }

    private void Follow(PointerEvent pointer)
    {
        var rect = Box.Rect;
        var way = Box.ToLocal(pointer.Position).X - rect.X;
        if (Screen.IsRightToLeft)
            way = rect.Width - way;
        // The way back from Draw: at 119 of 238 with a Max of 100, (119 - 19) / 200 gives 0.5 and
        // so 50. The lower bound of 1 avoids dividing by zero when the box is no wider than the
        // knob.
        Choose((int)MathF.Round(Math.Clamp((way - Knob / 2) / MathF.Max(1, rect.Width - Knob), 0, 1) * Max));
    }

    private void Choose(int wanted)
    {
        // A Value set from outside may lie above Max. The player's next step brings it back: 120
        // with a Max of 100 becomes 100, also when the key counts upwards.
        wanted = Math.Clamp(wanted, 0, Math.Max(0, Max));
        if (Value == wanted)
            return;
        Value = wanted;
        if (ValueChanged is not null)
            Guard.Run(ValueChanged, wanted, this);
    }

    private void ShowFocus(bool isShown)
    {
        hasFocus = isShown;
        Changed();
    }
}
