using Velmora.Engine;

namespace RADadedudev;

/// <summary>Makes a view model that lives elsewhere available to the bindings below this node.</summary>
public sealed class ViewModelLinker : ViewModel
{
    [Stored] public ViewModel? linkedViewModel { get; set; }

    /// <summary>Stands for its class: the living view model of that class takes its place, and it is destroyed.</summary>
    [Stored] public ViewModel? disableThisAndTakeGlobalOne { get; set; }

    [Stored] public bool targetHasToBeActive { get; set; } = true;

    // A linker is not to be found as a view model itself, so it does not register.
    protected override void OnCreated()
    {
        if (IsMissing(disableThisAndTakeGlobalOne))
            return;

        var placeholder = disableThisAndTakeGlobalOne;
        linkedViewModel = GetInstancesOf(placeholder.GetType())
            .FindLast(model => model != placeholder && (!targetHasToBeActive || model.Node.Active)) ?? linkedViewModel;
        placeholder.DestroyNow();
    }
}
