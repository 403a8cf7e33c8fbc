using RADadedudev;
using Velmora.Engine;
using Velmora.Framework;

namespace DODezade.Utilities;

/// <summary>The game's view model: while it is hidden it hears nothing of server objects; when it is shown again it does.</summary>
public abstract class VDMViewModel : ViewModel
{
    /// <summary>An equal observation that is there already is not made twice, but its callback is called again if the object is filled.</summary>
    public override void ObserveWhole(ServerObject? serverObject, Action callback, bool deepObserve = true, bool instantlyCallWhenFilled = true)
    {
        if (serverObject is null || !IsObservingObject(serverObject, callback))
            base.ObserveWhole(serverObject, callback, deepObserve, instantlyCallWhenFilled);
        else if (instantlyCallWhenFilled && serverObject.isFilled)
            Guard.Run(callback, this);
    }

    /// <summary>Stops observing an object and all its properties.</summary>
    public override void StopObserving(ServerObject? serverObject)
    {
        base.StopObserving(serverObject);
        StopObserveObjectProperties(serverObject);
    }

    public void ObserveProperty(ServerObject? serverObject, string property, Action callback) =>
        ObserveObjectProperty(serverObject, property, callback);

    public void StopObserveProperty(ServerObject? serverObject, string property) =>
        StopObservations(observation => observation.Property == property && ReferenceEquals(observation.Target, serverObject));

    /// <summary>Stops everything that is observed of server objects; what is not forgotten comes back when the view model is next enabled.</summary>
    public void StopObserving(bool alsoClearList = true)
    {
        if (alsoClearList)
            StopObservations(IsSaved);
        else
            Observations.FindAll(IsSaved).ForEach(static observation => observation.Unregister());
    }

    protected override void OnEnabled()
    {
        // Deep from now on, whatever it was at first; and the callbacks of those that never left are not doubled.
        foreach (var observation in Observations.FindAll(IsSaved))
            observation.Register();
    }

    protected override void OnDisabled() => StopObserving(alsoClearList: false);

    // Callbacks that take the object itself stay in force while the view model is hidden.
    private static bool IsSaved(ObjectObservation observation) => observation.Callback is Action;
}
