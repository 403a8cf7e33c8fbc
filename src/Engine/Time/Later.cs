using System.Threading;

namespace Velmora.Engine;

/// <summary>Hands work to the main thread's next frame, from any thread.</summary>
public static class Later
{
    private static readonly Lock Door = new();
    private static readonly AutoResetEvent Bell = new(false);
    private static List<Action> queue = [];
    private static List<Action> running = [];

    public static void NextFrame(Action action)
    {
        lock (Door)
            queue.Add(action);
    }

    /// <summary>The same for what the player waits for: a window doesn't let the rest of its sixtieth of a second pass.</summary>
    public static void Soon(Action action)
    {
        NextFrame(action);
        Hurry();
    }

    /// <summary>Wakes the main thread while it sleeps where the bell is not heard.</summary>
    internal static volatile Action? Sleeper;

    /// <summary>The next frame has something to send or to show.</summary>
    public static void Hurry()
    {
        Bell.Set();
        Sleeper?.Invoke();
    }

    public static bool IsEmpty
    {
        get
        {
            lock (Door)
                return queue.Count == 0;
        }
    }

    /// <summary>Runs what was handed over before this call, in order; called once at the start of a frame.</summary>
    public static void Run()
    {
        lock (Door)
        {
            if (queue.Count == 0)
                return;
            (queue, running) = (running, queue);
        }
        foreach (var action in running)
            Guard.Run(action);
        running.Clear();
    }

    /// <summary>Waits for so many seconds, or until somebody is in a hurry; then it returns true.</summary>
    internal static bool Wait(double seconds) => Bell.WaitOne((int)(seconds * 1000));

    internal static void Clear()
    {
        lock (Door)
            queue.Clear();
    }
}
