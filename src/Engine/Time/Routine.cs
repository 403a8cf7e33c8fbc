using System.Collections;

namespace Velmora.Engine;

/// <summary>What a routine may wait for, besides the next frame (null), a promise or further steps.</summary>
public sealed class Wait
{
    private Wait(double seconds) => Length = seconds;

    /// <summary>Until everything else of this frame has had its turn.</summary>
    public static Wait EndOfFrame { get; } = new(0);

    internal double Length { get; }

    public static Wait Seconds(double seconds) => new(seconds);
}

/// <summary>Steps that go on once a frame; a handle to stop them.</summary>
public sealed class Routine
{
    private readonly Stack<IEnumerator> steps = new();
    private readonly string where;
    private double dueTime;
    private bool waitsForFrameEnd;
    private IPromise? awaited;

    internal Routine(IEnumerator first, string where)
    {
        steps.Push(first);
        this.where = where;
    }

    public bool IsEnded => steps.Count == 0;

    public void Stop() => steps.Clear();

    internal bool IsDue(bool endOfFrame) =>
        !IsEnded && endOfFrame == waitsForFrameEnd && Clock.GameTime >= dueTime && awaited is not { IsPending: true };

    internal void Step()
    {
        waitsForFrameEnd = false;
        awaited = null;
        try
        {
            while (steps.TryPeek(out var current))
            {
                if (!current.MoveNext())
                {
                    // A step may have stopped the routine itself.
                    if (steps.Count > 0)
                        steps.Pop();
                    continue;
                }
                switch (current.Current)
                {
                    case IEnumerator further:
                        steps.Push(further);
                        continue;
                    case Wait wait:
                        waitsForFrameEnd = wait == Wait.EndOfFrame;
                        dueTime = Clock.GameTime + wait.Length;
                        return;
                    case IPromise promise:
                        awaited = promise;
                        return;
                    default:
                        return;
                }
            }
        }
        catch (Exception exception)
        {
            Stop();
            Log.Exception(exception, where);
        }
    }
}
