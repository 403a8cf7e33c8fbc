namespace Velmora.Engine;

/// <summary>
/// Where all that is alive has its turns. Whoever runs the program calls, once a frame and in this order:
/// <see cref="Update"/>, <see cref="LateUpdate"/>, <see cref="EndFrame"/>.
/// </summary>
public static class Stage
{
    private static readonly TurnList Frames = new();
    private static readonly TurnList LateFrames = new();
    private static readonly List<Behaviour?> Starting = [];
    private static readonly List<Routine> Routines = [];
    private static readonly List<EngineObject> Doomed = [];

    /// <summary>A node came, left or changed its place among its siblings; the parent concerned, or null for roots.</summary>
    public static event Action<Node?>? Rearranged;

    /// <summary>A node was moved, turned or scaled.</summary>
    public static event Action<Node>? Moved;

    /// <summary>All that lived has ended, and another client may start in this process: what is kept in statics begins anew.</summary>
    public static event Action? Ended;

    public static void Update()
    {
        StartWaiting();
        for (var i = 0; i < Frames.Begin(); i++)
        {
            if (Frames[i] is not { IsRunning: true } behaviour)
                continue;
            try
            {
                behaviour.OnFrame();
            }
            catch (Exception exception)
            {
                Log.Exception(exception, behaviour);
            }
        }
        Frames.End();
        StepRoutines(endOfFrame: false);
        // What was made in this frame is drawn in this frame, so it must have started.
        StartWaiting();
    }

    public static void LateUpdate()
    {
        for (var i = 0; i < LateFrames.Begin(); i++)
        {
            if (LateFrames[i] is not { IsRunning: true } behaviour)
                continue;
            try
            {
                behaviour.OnLateFrame();
            }
            catch (Exception exception)
            {
                Log.Exception(exception, behaviour);
            }
        }
        LateFrames.End();
    }

    public static void EndFrame()
    {
        StepRoutines(endOfFrame: true);
        for (var i = 0; i < Doomed.Count; i++)
        {
            if (Doomed[i] is Node node)
                node.DestroyNow();
            else if (Doomed[i] is Component component)
                component.DestroyNow();
        }
        Doomed.Clear();
    }

    /// <summary>Ends everything that lives, for the next client or test in this process.</summary>
    public static void Clear()
    {
        Scenes.Clear();
        EndFrame();
        Frames.Clear();
        LateFrames.Clear();
        Starting.Clear();
        Routines.Clear();
        Rearranged = null;
        Moved = null;
        foreach (var begin in Ended?.GetInvocationList() ?? [])
            Guard.Run((Action)begin);
        Interaction.Clear();
        InputState.Clear();
        Screen.Clear();
        Tweens.Clear();
        PromiseCore.Forget();
        Later.Clear();
    }

    internal static void HierarchyChanged(Node? parent)
    {
        Box.ChildrenChanged(parent);
        Rearranged?.Invoke(parent);
    }

    internal static void PlaceChanged(Node node)
    {
        Box.PlaceChanged(node);
        Moved?.Invoke(node);
    }

    internal static void DestroyAtFrameEnd(EngineObject thing)
    {
        if (!thing.IsDestroyed)
            Doomed.Add(thing);
    }

    internal static void Enter(Behaviour behaviour)
    {
        var type = BehaviourType.Of(behaviour);
        if (type.HasFrame)
            Frames.Add(behaviour, type.Order);
        if (type.HasLateFrame)
            LateFrames.Add(behaviour, type.Order);
        if (type.HasStart && !behaviour.WasStarted)
        {
            behaviour.StartPlace = Starting.Count;
            Starting.Add(behaviour);
        }
    }

    internal static void Leave(Behaviour behaviour)
    {
        var type = BehaviourType.Of(behaviour);
        if (type.HasFrame)
            Frames.Remove(behaviour);
        if (type.HasLateFrame)
            LateFrames.Remove(behaviour);
        // Thousands may come and go while a window opens, so nobody is searched for.
        if (behaviour.StartPlace >= 0)
            Starting[behaviour.StartPlace] = null;
        behaviour.StartPlace = -1;
    }

    internal static void Run(Routine routine)
    {
        routine.Step();
        if (!routine.IsEnded)
            Routines.Add(routine);
    }

    private static void StartWaiting()
    {
        for (var i = 0; i < Starting.Count; i++)
        {
            if (Starting[i] is not { } behaviour)
                continue;
            (behaviour.WasStarted, behaviour.StartPlace) = (true, -1);
            Guard.Run(behaviour.OnStarted, behaviour);
        }
        Starting.Clear();
    }

    private static void StepRoutines(bool endOfFrame)
    {
        var count = Routines.Count;
        for (var i = 0; i < count; i++)
        {
            if (Routines[i].IsDue(endOfFrame))
                Routines[i].Step();
        }
        Routines.RemoveAll(static routine => routine.IsEnded);
    }
}
