using System.Collections;

namespace Velmora.Engine;

/// <summary>A component that takes part in the frames: it can be switched off, and runs routines of its own.</summary>
public abstract class Behaviour : Component
{
    private bool enabled = true;
    private List<Routine>? routines;

    /// <summary>Switching calls <see cref="OnEnabled"/> or <see cref="OnDisabled"/> before it returns.</summary>
    [Stored]
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            if (IsAttached)
                Node.Refresh(this);
        }
    }

    /// <summary>Switched on, on a node that is active with all its parents.</summary>
    public bool IsRunning { get; internal set; }

    internal bool WasStarted { get; set; }

    /// <summary>Its place among those that wait for their start; negative if it doesn't.</summary>
    internal int StartPlace { get; set; } = -1;

    protected internal virtual void OnEnabled()
    {
    }

    /// <summary>Once, before the first frame.</summary>
    protected internal virtual void OnStarted()
    {
    }

    protected internal virtual void OnFrame()
    {
    }

    protected internal virtual void OnLateFrame()
    {
    }

    protected internal virtual void OnDisabled()
    {
    }

    /// <summary>
    /// Runs the steps up to their first yield at once, then goes on once a frame.
    /// A step yields null (next frame), a <see cref="Wait"/>, a promise, or further steps.
    /// The routine ends with this component or when its node is switched off.
    /// </summary>
    public Routine StartRoutine(IEnumerator steps)
    {
        var routine = new Routine(steps, ToString());
        if (!Node.Active)
        {
            routine.Stop();
            return routine;
        }
        routines ??= [];
        routines.RemoveAll(static former => former.IsEnded);
        routines.Add(routine);
        Stage.Run(routine);
        return routine;
    }

    public void StopRoutines()
    {
        if (routines is null)
            return;
        foreach (var routine in routines.ToArray())
            routine.Stop();
        routines.Clear();
    }
}

/// <summary>Where in each frame a behaviour has its turn; lower comes first, 0 is the rule.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FrameOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
