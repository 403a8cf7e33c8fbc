using System.Runtime.CompilerServices;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// The base of all that stands between the game and a view: a component whose properties bindings follow by name. What it
/// observes of server objects ends with it.
/// </summary>
public abstract partial class ViewModel : Behaviour, IVXObservable
{
    private readonly HashSet<(string Name, Action Callback)> ownPropertyObservers = [];
    private PropertyObservers? propertyObservers;

    public event Action? OnDestroyEvent;

    public event Action<ViewModel>? OnDestroyEventArg;

    public void ObservePropertyByName(string name, Action callback) => (propertyObservers ??= new(this)).Add(name, callback);

    public void StopObserving(string name, Action callback) => propertyObservers?.Remove(name, callback, keepName: true);

    public void StopObserving(string name) => propertyObservers?.Clear(name);

    /// <summary>Observes a property of this view model itself.</summary>
    public void ObserveProperty(string name, Action callback)
    {
        ownPropertyObservers.Add((name, callback));
        ObservePropertyByName(name, callback);
    }

    /// <summary>Whether this callback, or any at all, was registered for a property.</summary>
    public bool IsObservingProperty(string name, Action? callback = null) =>
        propertyObservers is not null && (callback is null ? propertyObservers.Has(name) : propertyObservers.Has(name, callback));

    /// <summary>Removes what the view model observes of itself, or everybody's observers.</summary>
    public void ClearPropertyObservers(bool onlyOwnObservers = true)
    {
        if (!onlyOwnObservers)
            propertyObservers?.Clear();
        foreach (var (name, callback) in ownPropertyObservers)
            StopObserving(name, callback);
        ownPropertyObservers.Clear();
    }

    public void NotifyObservers(string name) => propertyObservers?.Notify(name);

    public void NotifyAllPropertyObservers()
    {
        foreach (var name in GetAllPropertsToNotify())
            NotifyObservers(name);
    }

    /// <summary>Queues a property's observers for <see cref="ExecuteScheduledNotifications"/>.</summary>
    protected virtual void NotifyObserversScheduled(string name) => propertyObservers?.Schedule(name);

    /// <summary>Runs queued observers for as long as there is time, and returns what is left of it.</summary>
    protected double ExecuteScheduledNotifications(double timeBudgetInMs = 14) =>
        propertyObservers?.RunScheduled(timeBudgetInMs) ?? Math.Max(timeBudgetInMs, 0);

    protected virtual IReadOnlyList<string> GetAllPropertsToNotify() => propertyObservers?.Names.ToArray() ?? [];

    /// <summary>Stores a value and tells the property's observers, unless it is the value that was there.</summary>
    protected bool Set<T>(ref T field, T value, [CallerMemberName] string name = "")
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;

        field = value;
        NotifyObservers(name);
        return true;
    }

    /// <summary>Tells a property's observers in the late update, once however often it is asked for in a frame.</summary>
    protected void RequestLateNotifyObservers(string name) => LateNotifications.Request(this, name);

    protected override void OnCreated()
    {
        Register();
        AddEventListeners();
    }

    protected override void OnDestroyed()
    {
        ClearObservers();
        Unregister();
        if (OnDestroyEvent is not null)
            Guard.Run(OnDestroyEvent, this);
        if (OnDestroyEventArg is not null)
            Guard.Run(OnDestroyEventArg, this, this);
        RemoveEventListeners();
    }

    /// <summary>When the view model wakes.</summary>
    protected virtual void AddEventListeners()
    {
    }

    /// <summary>At the very end.</summary>
    protected virtual void RemoveEventListeners()
    {
    }

    protected virtual string GetDebugContextName() => GetType().Name.ToUpperInvariant();

    protected void LogWithContext(string message, bool logTimeAndFrame = true)
    {
        var when = logTimeAndFrame ? FormattableString.Invariant($"[t:{Clock.GameTime:0.00}|f:{Clock.FrameCount}] ") : "";
        Log.Info($"{when}{GetDebugContextName()}: {message}", this);
    }
}
