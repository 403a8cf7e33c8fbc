using System.Collections;
using System.Numerics;
using Velmora.Engine;

namespace RADadedudev.PointerExtension;

/// <summary>
/// Decides whether a press becomes a long one: the pointer has to stay on its element, and near where it began, for a set time.
/// Call <see cref="StartLongPress"/> when it is pressed and <see cref="LeaveContext"/> when it is released or leaves.
/// </summary>
public sealed class LongPressInput
{
    private const int DefaultDelay = 400;

    /// <summary>How far the pointer may wander, as a part of the screen.</summary>
    private const float Leeway = 0.05f;

    private double longPressDelay = DefaultDelay / 1000.0;
    private double longPressStartTime;
    private Action<PointerEvent>? longPressSuccess;
    private Action<bool>? longPressOver;
    private Behaviour? manager;
    private bool isOverContext;

    static LongPressInput() => Velmora.Framework.ProcessState.OnReset(static () => AnyLongPressStarted = AnyLongPressEnd = null);

    public static event Action<LongPressInput>? AnyLongPressStarted;

    public static event Action<LongPressInput>? AnyLongPressEnd;

    public bool IsLongPressActive { get; private set; }

    public Vector2 LongPressStartPosition { get; private set; }

    /// <summary>Stays true until the next press.</summary>
    public bool WasSuccessful { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float LongPressProgress => IsLongPressActive ? (float)Math.Clamp((Clock.GameTime - longPressStartTime) / longPressDelay, 0, 1) : 0;

    /// <summary>A delay of -1 is the usual one.</summary>
    public void Setup(Action<PointerEvent> longPressSuccessCallback, int longPressDelayMs = -1, Action<bool>? longPressOverCallback = null)
    {
        longPressSuccess = longPressSuccessCallback;
        longPressOver = longPressOverCallback;
        longPressDelay = (longPressDelayMs == -1 ? DefaultDelay : longPressDelayMs) / 1000.0;
        WasSuccessful = isOverContext = false;
    }

    public void StartLongPress(PointerEvent record, Behaviour managingComponent)
    {
        // A press whose component was switched off has ended without a word.
        if (IsLongPressActive && manager is { IsRunning: false })
            ConcludeLongPress();
        if (IsLongPressActive)
        {
            Log.Info($"Coroutine is already active on {managingComponent.Node}");
            return;
        }

        manager = managingComponent;
        IsLongPressActive = true;
        managingComponent.StartRoutine(Wait(record));
    }

    /// <summary>The pointer left, or was released: then no click follows a long press.</summary>
    public void LeaveContext(PointerEvent? record = null)
    {
        isOverContext = false;
        if (record is not null && WasSuccessful)
        {
            record.Used = true;
            record.EligibleForClick = false;
        }

        ConcludeLongPress();
    }

    public void ConcludeLongPress()
    {
        if (!IsLongPressActive)
            return;
        IsLongPressActive = false;
        if (AnyLongPressEnd is not null)
            Guard.Run(AnyLongPressEnd, this);
        if (WasSuccessful && isOverContext)
            return;
        if (longPressOver is not null)
            Guard.Run(longPressOver, WasSuccessful);
        WasSuccessful = false;
    }

    private IEnumerator Wait(PointerEvent record)
    {
        WasSuccessful = false;
        isOverContext = true;
        longPressStartTime = Clock.GameTime;
        LongPressStartPosition = record.Position;
        if (AnyLongPressStarted is not null)
            Guard.Run(AnyLongPressStarted, this);
        while (Clock.GameTime - longPressStartTime < longPressDelay)
        {
            yield return null;
            if (!IsLongPressActive)
                yield break;
            if (!isOverContext || IsTouchTooFar())
            {
                ConcludeLongPress();
                yield break;
            }
        }

        WasSuccessful = true;
        if (longPressSuccess is not null)
            Guard.Run(longPressSuccess, record);
        ConcludeLongPress();
    }

    private bool IsTouchTooFar()
    {
        // The press itself may be younger than the last evaluation.
        MouseInfo.instance.UpdateMousePosition();
        var way = Vector2.Abs(MouseInfo.instance.mousePosition - LongPressStartPosition);
        return way.X > Leeway * Screen.Width || way.Y > Leeway * Screen.Height;
    }
}
