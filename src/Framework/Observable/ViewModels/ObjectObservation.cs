/*
 * Ties one callback to one server object and remembers whether it is registered there, so that
 * view models can drop it while hidden and take it up again later. Register and Unregister choose
 * the target's operation by the same tests, property first and then callback type, and must stay
 * in step.
 */
using RADadedudev;

namespace Velmora.Framework;

/// <summary>One thing that a view model observes of a server object: a property, or the whole when none is named.</summary>
internal sealed class ObjectObservation(ServerObject target, string? property, Delegate callback)
{
    private bool isRegistered;

    public ServerObject Target { get; } = target;

    public string? Property { get; } = property;

    public Delegate Callback { get; } = callback;

    public bool Is(ServerObject target, string? property, Delegate callback) =>
        ReferenceEquals(Target, target) && Property == property && Callback.Equals(callback);

    /// <summary>
    /// Both flags count only for a whole object; a named property ignores them. Called without
    /// arguments, as on re-enabling, it registers deep and without the instant call, whatever was
    /// asked at first.
    /// </summary>
    public void Register(bool deepObserve = true, bool instantlyCallWhenFilled = false)
    {
        if (isRegistered)
            return;

        isRegistered = true;
        if (Property is not null)
            Target.ObservePropertyByName(Property, (Action)Callback);
        else if (Callback is Action plain)
            Target.ObserveWhole(plain, instantlyCallWhenFilled: instantlyCallWhenFilled, deepObserve: deepObserve);
        else
            Target.ObserveWhole((Action<ServerObject>)Callback, instantlyCallWhenFilled: instantlyCallWhenFilled, deepObserve: deepObserve);
    }

    public void Unregister()
    {
        if (!isRegistered)
            return;

        isRegistered = false;
        if (Property is not null)
            Target.StopObserving(Property, (Action)Callback);
        else if (Callback is Action plain)
            Target.StopObserving(plain);
        else
            Target.StopObserving((Action<ServerObject>)Callback);
    }
}
