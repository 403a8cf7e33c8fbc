/*
 * Calls observers in order of registration and lets callbacks add or remove some meanwhile.
 * Leaving only marks an entry; marked ones are taken out once no Notify is running, which walks
 * counts because a callback can notify again. Call catches what a callback throws, so the next
 * ones still run.
 */
using RADadedudev;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>Who observes one server object as a whole.</summary>
internal sealed class WholeObjectObservers(ServerObject owner)
{
    private readonly List<Observer> observers = [];
    private int walks;

    public int Count => observers.Count;

    public void Add(Delegate callback, bool isOneTime, bool deepObserving) => observers.Add(new(callback, isOneTime, deepObserving));

    public void Remove(Delegate callback)
    {
        // The |= keeps the mark of a one-time observer that was called but is still in the list.
        foreach (var observer in observers)
            observer.IsGone |= observer.Callback.Equals(callback);
        RemoveGone();
    }

    /// <summary>Observers that come meanwhile are told too, except for one-time ones, which mean the next time; those that leave are not.</summary>
    public void Notify(bool onlyPropertyChanged)
    {
        walks++;
        // With 3 observers at the start, a one-time one added at index 3 is skipped and stays.
        var count = observers.Count;
        for (var i = 0; i < observers.Count; i++)
        {
            var observer = observers[i];
            if (observer.IsGone || (onlyPropertyChanged && !observer.DeepObserving) || (observer.IsOneTime && i >= count))
                continue;

            // Marked before the call, so a nested Notify can't run a one-time observer again.
            observer.IsGone = observer.IsOneTime;
            Call(observer.Callback);
        }

        walks--;
        RemoveGone();
    }

    public void Call(Delegate callback)
    {
        try
        {
            if (callback is Action plain)
                plain();
            else
                ((Action<ServerObject>)callback)(owner);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, $"Exception after change of {owner.objectInfos.loggedId}, {owner} called {callback.Target}/{callback.Method.Name}");
        }
    }

    private void RemoveGone()
    {
        if (walks == 0)
            observers.RemoveAll(static observer => observer.IsGone);
    }

    private sealed record Observer(Delegate Callback, bool IsOneTime, bool DeepObserving)
    {
        public bool IsGone { get; set; }
    }
}
