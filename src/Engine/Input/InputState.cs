using System.Numerics;

namespace Velmora.Engine;

/// <summary>A finger on the screen, or the left mouse button.</summary>
public readonly record struct Touch(int Id, Vector2 Position, bool Began, bool Ended);

/// <summary>
/// What the player's hands do, as it stands in this frame. Whoever runs the program reports it in surface pixels as it happens;
/// <see cref="Advance"/> then takes over what one frame can tell apart: of each button, finger and key one step,
/// so that a press lasts at least one whole frame, however quick it was.
/// </summary>
public static class InputState
{
    private const int Mouse = 0;
    private const int RightButton = -1;
    private const float ClickWay = 8;

    private enum Kind
    {
        Move,
        Down,
        Up,
        Wheel,
        KeyDown,
        KeyUp,
        Text,
        Interruption,
    }

    private readonly record struct Report(Kind Kind, int Id, Vector2 Point, KeyEvent? Key, bool IsFinger = false);

    private static readonly Queue<Report> Reports = new();
    internal static readonly List<Touch> Pressed = [];
    private static readonly List<KeyEvent> Typed = [];
    private static readonly HashSet<Key> Held = [];
    private static readonly HashSet<Key> Came = [];
    private static readonly HashSet<Key> Went = [];
    private static Vector2 rightPress;
    private static bool hasRightChanged;

    /// <summary>Those that are down, with those that ended in this frame.</summary>
    public static IReadOnlyList<Touch> Touches => Pressed;

    /// <summary>Keys and texts of this frame in their order.</summary>
    public static IReadOnlyList<KeyEvent> Keys => Typed;

    /// <summary>Canvas units, origin bottom left; the last finger's where there is no mouse.</summary>
    public static Vector2 PointerPosition { get; private set; }

    /// <summary>There is a mouse, so something can be under the pointer without a press.</summary>
    public static bool HasMouse { get; private set; }

    /// <summary>The mouse is outside of the window, where it points at nothing.</summary>
    public static bool IsMouseAway { get; private set; }

    /// <summary>The last press was that of a finger.</summary>
    public static bool IsFinger { get; private set; }

    /// <summary>Notches of this frame.</summary>
    public static Vector2 Wheel { get; private set; }

    public static bool IsRightButtonDown { get; private set; }

    /// <summary>The right button was pressed and let go in the same place.</summary>
    public static bool WasRightClicked { get; private set; }

    public static Modifiers Modifiers { get; private set; }

    /// <summary>In this frame the player left while something was pressed: it ended, and nothing comes of it.</summary>
    public static bool WasInterrupted { get; private set; }

    /// <summary>Lost when the window is minimised or the device sleeps, not at each switch between windows.</summary>
    public static bool HasFocus { get; private set; } = true;

    public static event Action<bool>? FocusChanged;

    /// <summary>The player turns to this window again, from another one or after a pause.</summary>
    public static event Action? Returned;

    public static bool IsHeld(Key key) => Held.Contains(key);

    public static bool WasReleased(Key key) => Went.Contains(key);

    // What follows is for whoever runs the program.

    public static void ReportMouse(float pixelX, float pixelY)
    {
        (HasMouse, IsMouseAway) = (true, false);
        Reports.Enqueue(new(Kind.Move, Mouse, Screen.ToCanvas(pixelX, pixelY), null));
    }

    public static void ReportMouseAway(bool isAway) => IsMouseAway = isAway;

    public static void ReportMouseButton(bool right, bool down, float pixelX, float pixelY) =>
        Reports.Enqueue(new(down ? Kind.Down : Kind.Up, right ? RightButton : Mouse, Screen.ToCanvas(pixelX, pixelY), null));

    /// <summary>Fingers are numbered from 0 in the order in which they came down.</summary>
    public static void ReportTouch(int id, bool down, float pixelX, float pixelY) =>
        Reports.Enqueue(new(down ? Kind.Down : Kind.Up, id, Screen.ToCanvas(pixelX, pixelY), null, IsFinger: true));

    public static void ReportTouchMove(int id, float pixelX, float pixelY) =>
        Reports.Enqueue(new(Kind.Move, id, Screen.ToCanvas(pixelX, pixelY), null));

    /// <summary>Up and right are positive.</summary>
    public static void ReportWheel(float notchesX, float notchesY) => Reports.Enqueue(new(Kind.Wheel, Mouse, new(notchesX, notchesY), null));

    public static void ReportKey(Key key, bool down, Modifiers modifiers = Modifiers.None, bool isRepeat = false) =>
        Reports.Enqueue(new(down ? Kind.KeyDown : Kind.KeyUp, 0, default, new(key, modifiers, isRepeat)));

    public static void ReportText(string text, bool isComposing = false) =>
        Reports.Enqueue(new(Kind.Text, 0, default, new(Key.None, Modifiers, Text: text, IsComposing: isComposing)));

    /// <summary>The hands are elsewhere, so no release will be heard of.</summary>
    public static void ReportInterruption() => Reports.Enqueue(new(Kind.Interruption, 0, default, null));

    public static void ReportFocus(bool hasFocus)
    {
        if (HasFocus == hasFocus)
            return;
        HasFocus = hasFocus;
        // Whoever comes back may have travelled, or put the clock to another zone.
        if (hasFocus)
            TimeZoneInfo.ClearCachedData();
        if (FocusChanged is not null)
            Guard.Run(FocusChanged, hasFocus);
        if (hasFocus)
            ReportReturn();
    }

    public static void ReportReturn()
    {
        if (Returned is not null)
            Guard.Run(Returned);
    }

    /// <summary>Begins a frame.</summary>
    public static void Advance()
    {
        Pressed.RemoveAll(static touch => touch.Ended);
        for (var i = 0; i < Pressed.Count; i++)
            Pressed[i] = Pressed[i] with { Began = false };
        Typed.Clear();
        Came.Clear();
        Went.Clear();
        Wheel = default;
        hasRightChanged = WasRightClicked = WasInterrupted = false;
        while (Reports.TryPeek(out var report) && Take(report))
            Reports.Dequeue();
    }

    internal static void Clear()
    {
        Reports.Clear();
        Pressed.Clear();
        Typed.Clear();
        Held.Clear();
        Came.Clear();
        Went.Clear();
        HasFocus = true;
        HasMouse = IsMouseAway = IsFinger = IsRightButtonDown = WasRightClicked = WasInterrupted = false;
        (PointerPosition, Wheel, Modifiers) = (default, default, Modifiers.None);
        (FocusChanged, Returned) = (null, null);
    }

    /// <summary>False: this belongs to the next frame, with all after it.</summary>
    private static bool Take(Report report)
    {
        switch (report.Kind)
        {
            case Kind.Wheel:
                Wheel += report.Point;
                return true;
            case Kind.KeyDown or Kind.KeyUp or Kind.Text:
                return TakeKey(report.Kind, report.Key!);
            case Kind.Interruption:
                Interrupt();
                return true;
        }
        if (report.Id == RightButton)
            return TakeRightButton(report);
        var index = Pressed.FindIndex(touch => touch.Id == report.Id);
        var touch = index < 0 ? default : Pressed[index];
        if (index >= 0 && (touch.Ended || (touch.Began && report.Kind != Kind.Move)))
            return false;
        if (report.Id == Mouse)
            PointerPosition = report.Point;
        if (report.Kind == Kind.Down && index < 0)
        {
            IsFinger = report.IsFinger;
            Pressed.Add(new(report.Id, report.Point, Began: true, Ended: false));
        }
        else if (index >= 0)
            Pressed[index] = touch with { Position = report.Point, Ended = report.Kind == Kind.Up };
        return true;
    }

    private static void Interrupt()
    {
        WasInterrupted |= Pressed.Count > 0 || IsRightButtonDown;
        Pressed.Clear();
        Held.Clear();
        IsRightButtonDown = false;
        Modifiers = Modifiers.None;
    }

    private static bool TakeRightButton(Report report)
    {
        if (hasRightChanged)
            return false;
        hasRightChanged = true;
        IsRightButtonDown = report.Kind == Kind.Down;
        if (IsRightButtonDown)
            rightPress = report.Point;
        else
            WasRightClicked = Vector2.Distance(report.Point, rightPress) <= ClickWay;
        return true;
    }

    private static bool TakeKey(Kind kind, KeyEvent key)
    {
        if (kind == Kind.Text)
        {
            Typed.Add(key);
            return true;
        }
        if (kind == Kind.KeyUp ? Came.Contains(key.Key) : Went.Contains(key.Key))
            return false;
        Modifiers = key.Modifiers;
        if (kind == Kind.KeyUp)
        {
            if (Held.Remove(key.Key))
                Went.Add(key.Key);
            return true;
        }
        if (Held.Add(key.Key))
            Came.Add(key.Key);
        Typed.Add(key);
        return true;
    }
}
