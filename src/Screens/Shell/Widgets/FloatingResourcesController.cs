using DODezade.MainUI;

namespace DODezade.UIComponents;

/// <summary>The stocks of the village over a window: there for a moment when an amount changes, or for as long as they are wanted.</summary>
public sealed class FloatingResourcesController : ToggledPanel
{
    private bool skippedFirstTrigger;

    /// <summary>The first call only tells that a page has filled itself.</summary>
    [UICallable]
    public void TriggerTimedResourcesVisibility()
    {
        if (skippedFirstTrigger)
            timedVisibilityTrigger = !timedVisibilityTrigger;
        skippedFirstTrigger = true;
    }

    [UICallable]
    public void ToggleResourcesExpanded() => shouldOpen = !shouldOpen;

    [UICallable]
    public void ExpandPanel() => shouldOpen = true;
}
