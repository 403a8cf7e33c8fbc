using RADadedudev;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>Callbacks of one object that may take their time: some run now, the others when it is asked again. Each waits once.</summary>
internal sealed class ScheduledNotifications(IVXObservable owner)
{
    private readonly Queue<Action> queue = new();
    private readonly HashSet<Action> waiting = [];

    public void Add(CallbackList callbacks)
    {
        foreach (var callback in callbacks)
        {
            if (waiting.Add(callback))
                queue.Enqueue(callback);
        }
    }

    /// <summary>Runs at least one callback, and more while there is time. Returns the milliseconds left.</summary>
    public double Run(double timeBudgetInMs)
    {
        if (queue.Count == 0)
            return Math.Max(timeBudgetInMs, 0);

        var start = Clock.Precise;
        var count = 0;
        int elapsed;
        do
        {
            var callback = queue.Dequeue();
            waiting.Remove(callback);
            Call(callback);
            count++;
            elapsed = (int)((Clock.Precise - start) * 1000);
        }
        while (elapsed < timeBudgetInMs && queue.Count > 0);

        var left = timeBudgetInMs - elapsed;
        Log.Info(FormattableString.Invariant(
            $"Frame {Clock.FrameCount} processed {count} callbacks in {elapsed}ms, {left} ms budget left, {queue.Count} notifications left!"));
        return Math.Max(left, 0);
    }

    private void Call(Action callback)
    {
        try
        {
            callback();
        }
        catch (Exception exception)
        {
            var node = (callback.Target as Component)?.Node.Name;
            Log.Exception(exception, $"Exception while updating scheduled notification in {owner} and calling {callback.Target} / {callback.Method.Name} (SceneNode {node})");
        }
    }
}
