using System.Runtime.CompilerServices;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// The base of all model objects. A property's setter is one call of <see cref="Set"/>; whoever observes the property by its
/// name is then called, at once and in the order of registration.
/// </summary>
public abstract class VXObservable : IVXObservable
{
    private static readonly HashSet<VXObservable> manualTriggersToRun = [];

    private PropertyObservers? propertyObservers;

    /// <summary>How many observers all properties of all objects have: a closed screen must leave none behind.</summary>
    public static int observes => PropertyObservers.Registered;

    /// <summary>While set, changed objects are only marked; <see cref="TriggerAllNotifications"/> then tells of all their properties.</summary>
    public static bool manuallyTriggerNotifications { get; set; }

    /// <summary>While set, requests for late notifications are dropped: a getter that is only being read must cause none.</summary>
    public static bool dontRegisterAfterFrameCallbacks { get; set; }

    /// <summary>Runs at the end of every <see cref="TriggerAllNotifications"/>.</summary>
    public static Action? TriggerAllNotificationsCallback { get; set; }

    /// <summary>Whether a changed property also counts as a change of the whole object.</summary>
    protected bool notifyWholeObjectObservers { get; set; } = true;

    private protected int AmountOfPropertyObservers => propertyObservers?.Count ?? 0;

    /// <summary>Registers a callback for a property; an equal one that is there already counts once.</summary>
    public virtual void ObservePropertyByName(string name, Action callback) =>
        (propertyObservers ??= new(this)).Add(name, callback);

    public virtual void StopObserving(string name, Action callback) => propertyObservers?.Remove(name, callback, keepName: false);

    public void StopObserving(string name) => propertyObservers?.Clear(name);

    public virtual void NotifyObservers(string name)
    {
        if (manuallyTriggerNotifications)
            manualTriggersToRun.Add(this);
        else
            propertyObservers?.Notify(name);
    }

    /// <summary>Tells of every observed property; the whole object counts as changed once.</summary>
    public virtual void NotifyAllPropertyObservers()
    {
        if (propertyObservers is null)
            return;

        var names = GetAllPropertsToNotify();
        var tellsWhole = notifyWholeObjectObservers;
        notifyWholeObjectObservers = false;
        try
        {
            for (var i = 0; i < names.Count; i++)
            {
                notifyWholeObjectObservers = tellsWhole && i == names.Count - 1;
                NotifyObservers(names[i]);
            }
        }
        finally
        {
            notifyWholeObjectObservers = tellsWhole;
        }
    }

    /// <summary>Ends a batch: every object marked meanwhile tells of all its observed properties.</summary>
    public static void TriggerAllNotifications()
    {
        manuallyTriggerNotifications = false;
        var marked = manualTriggersToRun.ToArray();
        manualTriggersToRun.Clear();
        foreach (var observable in marked)
            observable.NotifyAllPropertyObservers();
        TriggerAllNotificationsCallback?.Invoke();
    }

    /// <summary>Adds the observers of each property to the entry of its class and name.</summary>
    public void AnalyzeObserverStats(Dictionary<string, int> counter)
    {
        ArgumentNullException.ThrowIfNull(counter);
        foreach (var (name, count) in propertyObservers?.Counts ?? [])
            counter[$"{GetType().Name}/{name}"] = counter.GetValueOrDefault($"{GetType().Name}/{name}") + count;
    }

    /// <summary>Logs each property that more than ten observe.</summary>
    public void GetObserverStats()
    {
        foreach (var (name, count) in propertyObservers?.Counts.Where(static property => property.Value > 10) ?? [])
            Log.Info($"{name} in {this} has {count} observers");
    }

    /// <summary>Stores a value and tells the property's observers, unless it is the value that was there.</summary>
    protected bool Set<T>(ref T field, T value, [CallerMemberName] string name = "")
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;

        field = value;
        NotifyObservers(name);
        return true;
    }

    /// <summary>
    /// Whether a value that is worked out on demand has to follow now: somebody has read it, or waits for its changes. If not, it
    /// is made when it is first read.
    /// </summary>
    protected bool IsWanted(object? held, string name) => held is not null || propertyObservers?.Has(name) == true;

    /// <summary>Tells a property's observers in the late update, once however often it is asked for in a frame.</summary>
    protected void RequestLateNotifyObservers(string name) => LateNotifications.Request(this, name);

    /// <summary>Queues a property's observers for <see cref="ExecuteScheduledNotifications"/>.</summary>
    protected virtual void NotifyObserversScheduled(string name) => propertyObservers?.Schedule(name);

    /// <summary>Runs queued observers for as long as there is time, and returns what is left of it.</summary>
    protected double ExecuteScheduledNotifications(double timeBudgetInMs = 14) =>
        propertyObservers?.RunScheduled(timeBudgetInMs) ?? Math.Max(timeBudgetInMs, 0);

    protected virtual IReadOnlyList<string> GetAllPropertsToNotify() => propertyObservers?.Names.ToArray() ?? [];
}
