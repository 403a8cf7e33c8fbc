using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// The base of everything the server tells of. Besides single properties the whole object can be observed: told at once after
/// an answer filled it, and once in the late update of a frame in which its properties changed.
/// </summary>
public abstract partial class ServerObject : VXObservable
{
    private static List<ServerObject> objectsToCallAfterFrame = [];
    private static List<ServerObject> copyToIterate = [];

    private ServerObjectInfos? infos;
    private WholeObjectObservers? observers;
    private bool isChanged;

    static ServerObject()
    {
        GameHelper.AddOnNewFrameCallback(CallChangedObjects, timing: 1);
        ProcessState.OnReset(static () => objectsToCallAfterFrame.Clear());
    }

    public ServerObjectInfos objectInfos => infos ??= new();

    public virtual bool isFilled
    {
        get => infos?.isFilled ?? false;
        set => objectInfos.isFilled = value;
    }

    public virtual bool isCollection => false;

    /// <summary>Fills a single object from an answer; the backend puts itself here.</summary>
    public static Action<ServerObject, object?>? FillServerObject { get; set; }

    /// <summary>The same for an object that says it is a collection.</summary>
    public static Action<ServerObject, object?>? FillCollection { get; set; }

    private protected virtual bool IsWatchedWhole => observers is not null;

    public int GetAmountOfObservers() => AmountOfPropertyObservers + (observers?.Count ?? 0);

    public override void NotifyObservers(string name)
    {
        if (notifyWholeObjectObservers && !isChanged && !manuallyTriggerNotifications)
        {
            isChanged = true;
            objectsToCallAfterFrame.Add(this);
        }

        base.NotifyObservers(name);
    }

    /// <summary>Observes the object as a whole; shallow observers hear of answers only, not of single properties.</summary>
    public void ObserveWhole(Action callback, bool instantlyCallWhenFilled = true, bool deepObserve = true) =>
        Observe(callback, instantlyCallWhenFilled, deepObserve);

    /// <inheritdoc cref="ObserveWhole(Action, bool, bool)"/>
    public void ObserveWhole(Action<ServerObject> callback, bool instantlyCallWhenFilled = true, bool deepObserve = true) =>
        Observe(callback, instantlyCallWhenFilled, deepObserve);

    /// <summary>Calls back once: now if the object is filled, else after the answer that fills it.</summary>
    public void ObserveOnce(Action callback) => ObserveOnce((Delegate)callback, onlyReactOnServerData: false);

    /// <inheritdoc cref="ObserveOnce(Action)"/>
    public void ObserveOnce(Action<ServerObject> callback, bool onlyReactOnServerData = false) =>
        ObserveOnce((Delegate)callback, onlyReactOnServerData);

    public void StopObserving(Action callback) => observers?.Remove(callback);

    public void StopObserving(Action<ServerObject> callback) => observers?.Remove(callback);

    /// <summary>Tells the observers of the whole object now; after a mere change of properties only the deep ones.</summary>
    public virtual void NotifyObservers(bool onlyPropertyChanged = false) => observers?.Notify(onlyPropertyChanged);

    public void TriggerNotifications() => NotifyObservers(onlyPropertyChanged: true);

    /// <summary>Takes what an answer says of this object.</summary>
    public virtual void Fill(object? someData) => (isCollection ? FillCollection : FillServerObject)?.Invoke(this, someData);

    /// <summary>Work to be done after each answer.</summary>
    public virtual void AfterServerDataCallback()
    {
    }

    /// <summary>The same for a caller that has the answer at hand.</summary>
    public virtual void AfterServerDataCallback(object? data) => AfterServerDataCallback();

    private static void CallChangedObjects()
    {
        // Whatever changes from here on is told of in the next frame.
        (objectsToCallAfterFrame, copyToIterate) = (copyToIterate, objectsToCallAfterFrame);
        foreach (var changed in copyToIterate)
            changed.isChanged = false;
        foreach (var changed in copyToIterate)
        {
            // Most of what an answer fills is watched by nobody.
            if (changed.IsWatchedWhole)
                Guard.Run(static changed => changed.NotifyObservers(onlyPropertyChanged: true), changed, changed);
        }

        copyToIterate.Clear();
    }

    private void Observe(Delegate callback, bool instantlyCallWhenFilled, bool deepObserve)
    {
        (observers ??= new(this)).Add(callback, isOneTime: false, deepObserve);
        if (instantlyCallWhenFilled && isFilled)
            observers.Call(callback);
    }

    private void ObserveOnce(Delegate callback, bool onlyReactOnServerData)
    {
        observers ??= new(this);
        if (isFilled && !onlyReactOnServerData)
            observers.Call(callback);
        else
            observers.Add(callback, isOneTime: true, deepObserving: false);
    }
}
