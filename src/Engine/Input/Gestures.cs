/*
 * Turns pressed pointers, ended touches and the wheel into pans, pinches and taps. Update first
 * gathers the pressed pointers in Down, which FollowPan and FollowPinch both read, and looks for
 * taps last. The last pan, pinch, middle, finger count and distance stay between calls, because
 * each step is measured against the one before. Two fingers can therefore pan and pinch in the
 * same call.
 */
using System.Numerics;

namespace Velmora.Engine;

public enum GestureState
{
    Began,
    Moved,
    Ended,
}

/// <summary>One or two fingers push the world, or the mouse drags it. Canvas units and seconds.</summary>
public readonly record struct Pan(GestureState State, Vector2 Position, Vector2 Delta, Vector2 Velocity, int Touches, Node? StartedOn);

/// <summary>Two fingers move apart, or the wheel turns. Factor: how much larger since the step before.</summary>
public readonly record struct Pinch(GestureState State, Vector2 Focus, float Factor, Node? StartedOn);

/// <summary>A short press that was no drag.</summary>
public readonly record struct Tap(Vector2 Position, Node? StartedOn);

/// <summary>What fingers mean together. All kinds are told side by side; who started on a canvas is told, too, with the node.</summary>
public static class Gestures
{
    private const float WheelFactor = 1.15f;
    private static readonly List<PointerEvent> Down = [];

    private static Pan pan;
    private static Pinch pinch;
    private static bool isPanning;
    private static bool isPinching;
    private static float distance;
    private static Vector2 middle;
    private static int count;

    public static event Action<Pan>? Panned;

    public static event Action<Pinch>? Pinched;

    public static event Action<Tap>? Tapped;

    internal static void Update()
    {
        Down.Clear();
        foreach (var pointer in Interaction.Active)
        {
            if (pointer.IsPressed)
                Down.Add(pointer);
        }
        FollowPan();
        FollowPinch();
        foreach (var touch in InputState.Pressed)
        {
            // The touch only says that something ended; whether it was dragged or held is known to
            // the released pointer, so the two are matched by Id.
            if (touch.Ended && Interaction.LastReleased is { IsDragging: false, WasHeld: false } pointer && pointer.Id == touch.Id)
                Tell(Tapped, new Tap(touch.Position, pointer.Pressed));
        }
    }

    internal static void Clear()
    {
        (Panned, Pinched, Tapped) = (null, null, null);
        // Nobody is told an end for what was under way. The middle and the distance may stay as
        // they are: they are read only while a gesture runs, and written before that.
        isPanning = isPinching = false;
        count = 0;
        Down.Clear();
    }

    private static void FollowPan()
    {
        var now = Vector2.Zero;
        var moves = false;
        foreach (var pointer in Down)
        {
            now += pointer.Position / Down.Count;
            moves |= pointer.IsDragging;
        }
        if (Down.Count is 0 or > 2)
        {
            // A third finger ends the pan just as lifting the last one does. The end keeps the
            // last position and the smoothed velocity, but after an interruption the velocity is
            // zero.
            if (isPanning)
                Tell(Panned, pan = pan with { State = GestureState.Ended, Delta = default, Velocity = InputState.WasInterrupted ? default : pan.Velocity, Touches = Down.Count });
            isPanning = false;
        }
        else if (moves)
        {
            // When a finger joins or leaves, the middle jumps, but nothing moves.
            var delta = isPanning && count == Down.Count ? now - middle : Vector2.Zero;
            var speed = Clock.DeltaTime > 0 ? delta / Clock.DeltaTime : Vector2.Zero;
            // The velocity is halfway between the old one and the present speed, which evens out
            // jerks: at a steady 100 it goes 0, 50, 75, 87.5.
            pan = isPanning
                ? new(GestureState.Moved, now, delta, Vector2.Lerp(pan.Velocity, speed, 0.5f), Down.Count, pan.StartedOn)
                : new(GestureState.Began, now, default, default, Down.Count, Down[0].Pressed);
            isPanning = true;
            Tell(Panned, pan);
        }
        (middle, count) = (now, Down.Count);
    }

    private static void FollowPinch()
    {
        if (Down.Count == 2)
        {
            // At least 1, since the next call divides by it.
            var apart = MathF.Max(1, Vector2.Distance(Down[0].Position, Down[1].Position));
            // The factor counts from the last call, not from the start: 100, 110, 121 apart gives
            // 1.1 twice. Focus and StartedOn stay those of the beginning.
            pinch = isPinching
                ? pinch with { State = GestureState.Moved, Factor = apart / distance }
                : new(GestureState.Began, (Down[0].Position + Down[1].Position) / 2, 1, Down[0].Pressed ?? Down[1].Pressed);
            foreach (var pointer in Down)
                pointer.EligibleForClick = false;
            distance = apart;
            isPinching = true;
            Tell(Pinched, pinch);
        }
        else if (isPinching)
        {
            isPinching = false;
            Tell(Pinched, pinch with { State = GestureState.Ended, Factor = 1 });
        }
        // While two fingers pinch, or when something else has used the wheel, it makes no gesture
        // of its own.
        if (InputState.Wheel.Y == 0 || isPinching || Interaction.WasWheelUsed)
            return;
        // A turn of the wheel has no length, so beginning, move and end are all told in one call.
        // Powers let turns add up: 2 gives 1.3225, and -1 undoes 1.
        var turn = new Pinch(GestureState.Began, InputState.PointerPosition, 1, Interaction.Hovered);
        Tell(Pinched, turn);
        Tell(Pinched, turn with { State = GestureState.Moved, Factor = MathF.Pow(WheelFactor, InputState.Wheel.Y) });
        Tell(Pinched, turn with { State = GestureState.Ended });
    }

    private static void Tell<T>(Action<T>? listeners, T gesture)
    {
        if (listeners is not null)
            Guard.Run(listeners, gesture);
    }
}
