using System.Threading;

namespace Velmora.Engine;

/// <summary>Hands work to the main thread's next frame, from any thread.</summary>
public static class Later
{
    private static readonly Lock Door = new();
    private static List<Action> queue = [];
    private static List<Action> running = [];

    public static void NextFrame(Action action)
    {
        lock (Door)
            queue.Add(action);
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

    internal static void Clear()
    {
        lock (Door)
            queue.Clear();
    }
}
