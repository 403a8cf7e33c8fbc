namespace RADadedudev;

// What the binding listens to.
public abstract partial class Databinding
{
    private List<BoundWatch>? watches;
    private Action? onValueChange;
    private Action? onParentChange;

    /// <summary>An observed member. On the way to a value, also the object that it held and the step that reads on from there.</summary>
    private readonly record struct BoundWatch(
        IVXObservable observedObject, string observedName, Action callback, BindableObject? below, object? watchedObject);

    /// <summary>Every notification of a value updates the target; one of an object on the way to it only if it brought another object.</summary>
    private void AddAllWatches()
    {
        foreach (var step in boundObjects)
        {
            if (step is null or { IsConstant: true })
                continue;

            step.FillObjects();
            AddWatch(step, onValueChange ??= OnValueChange, null);
            for (var below = step; below.parentBindableObject is { } above; below = above)
                AddWatch(above, onParentChange ??= OnParentChange, below);
        }
    }

    private void AddWatch(BindableObject step, Action callback, BindableObject? below)
    {
        if (step.memberInfo is not { } member || step.parentObject is not IVXObservable observable || (below is not null && !step.isObservable))
            return;
        (watches ??= new(1)).Add(new(observable, member.name, callback, below, below?.parentObject));
        observable.ObservePropertyByName(member.name, callback);
    }

    private void RemoveAllWatches()
    {
        if (watches is null)
            return;
        foreach (var watch in watches)
            watch.observedObject.StopObserving(watch.observedName, watch.callback);
        watches.Clear();
    }

    // What does not tell may have another value by the end of this frame than the one that is written now.
    private void OnValueChange()
    {
        isBehind = needsUpdateLoop;
        CallUpdateTarget();
    }

    private void OnParentChange()
    {
        foreach (var step in boundObjects)
            step?.FillObjects();
        if (watches is null || watches.TrueForAll(static watch => watch.below is null || ReferenceEquals(watch.below.parentObject, watch.watchedObject)))
            return;

        RemoveAllWatches();
        ResetNextBoundObjectIndexTo(-1);
        OnValueChange();
        AddAllWatches();
    }
}
