using Velmora.Framework;

namespace RADadedudev;

// What a view model observes of server objects. All of it is remembered, and ends with the view model.
public partial class ViewModel
{
    private protected List<ObjectObservation> Observations { get; } = [];

    public virtual void ObserveWhole(ServerObject? serverObject, Action<ServerObject> callback, bool deepObserve = true) =>
        Observe(serverObject, callback, deepObserve, instantlyCallWhenFilled: true);

    /// <summary>Observes an object as a whole. Mind the order of the flags: the server object's own operation has them the other way round.</summary>
    public virtual void ObserveWhole(ServerObject? serverObject, Action callback, bool deepObserve = true, bool instantlyCallWhenFilled = true) =>
        Observe(serverObject, callback, deepObserve, instantlyCallWhenFilled);

    /// <summary>The same for a callback that is to follow one object at a time: it leaves the object before.</summary>
    public void ObserveWholeOnly(ServerObject? serverObject, Action<ServerObject> callback, bool deepObserve = true)
    {
        if (serverObject is null)
            return;
        StopObservations(observation => observation.Property is null && observation.Callback.Equals(callback));
        ObserveWhole(serverObject, callback, deepObserve);
    }

    /// <inheritdoc cref="ObserveWholeOnly(ServerObject, Action{ServerObject}, bool)"/>
    public void ObserveWholeOnly(ServerObject? serverObject, Action callback, bool deepObserve = true)
    {
        if (serverObject is null)
            return;
        StopObservations(observation => observation.Property is null && observation.Callback.Equals(callback));
        ObserveWhole(serverObject, callback, deepObserve);
    }

    /// <summary>Stops observing an object as a whole.</summary>
    public virtual void StopObserving(ServerObject? serverObject) =>
        StopObservations(observation => observation.Property is null && ReferenceEquals(observation.Target, serverObject));

    public bool IsObservingObject(ServerObject? serverObject, Action? callback = null) => Observations.Exists(observation =>
        observation.Property is null && ReferenceEquals(observation.Target, serverObject) && (callback is null || observation.Callback.Equals(callback)));

    public void ObserveObjectProperty(ServerObject? serverObject, string property, Action callback)
    {
        if (serverObject is null || IsDestroyed || Observations.Exists(observation => observation.Is(serverObject, property, callback)))
            return;
        var observation = new ObjectObservation(serverObject, property, callback);
        Observations.Add(observation);
        observation.Register();
    }

    public void StopObserveObjectProperties(ServerObject? serverObject) =>
        StopObservations(observation => observation.Property is not null && ReferenceEquals(observation.Target, serverObject));

    /// <summary>Ends everything that is observed of server objects, and the observers of this view model's own properties.</summary>
    public void ClearObservers(bool withoutPropertyChanged = false)
    {
        StopObservations(static _ => true);
        ClearPropertyObservers(onlyOwnObservers: withoutPropertyChanged);
    }

    private protected void StopObservations(Predicate<ObjectObservation> which)
    {
        foreach (var observation in Observations.FindAll(which))
            observation.Unregister();
        Observations.RemoveAll(which);
    }

    private void Observe(ServerObject? serverObject, Delegate callback, bool deepObserve, bool instantlyCallWhenFilled)
    {
        // An answer may come when there is nobody left to be told.
        if (serverObject is null || IsDestroyed)
            return;
        var observation = new ObjectObservation(serverObject, null, callback);
        Observations.Add(observation);
        observation.Register(deepObserve, instantlyCallWhenFilled);
    }
}
