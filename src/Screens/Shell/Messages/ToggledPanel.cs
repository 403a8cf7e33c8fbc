/*
 * Adds two ways to drive the fading panel: shouldOpen opens and closes it, and
 * timedVisibilityTrigger shows it for visibleTime through the routine ShowAndHide. shouldOpen has
 * precedence, since the trigger does nothing while it is set and the routine then leaves the
 * closing to it.
 */
using System.Collections;

namespace DODezade.MainUI;

/// <summary>A faded panel that follows a flag, and can be shown for a moment.</summary>
public class ToggledPanel : FadedPanelController
{
    private float visibleTimeLeft;
    private Routine? showing;

    [ObservableValue] public bool shouldOpen { get; set => Set(ref field, value); }

    /// <summary>Each change of it, whichever way, shows the panel for <see cref="visibleTime"/>.</summary>
    [ObservableValue] public bool timedVisibilityTrigger { get; set => Set(ref field, value); }

    /// <summary>In seconds.</summary>
    [Stored] public float visibleTime { get; set; } = 1;

    public override void Init(OpacityGroup? canvasGroup, Graphic? background)
    {
        base.Init(canvasGroup, background);
        ObservePropertyByName(nameof(shouldOpen), TriggerStatusChange);
        ObservePropertyByName(nameof(timedVisibilityTrigger), TriggerTimedVisibility);
    }

    private void TriggerStatusChange()
    {
        if (shouldOpen)
            HandleOpening();
        else
            HandleClosing();
    }

    private void TriggerTimedVisibility()
    {
        if (shouldOpen)
            return;
        // A further trigger while the routine runs only refills the time, so the panel stays
        // longer and no second routine competes for it.
        visibleTimeLeft = visibleTime;
        if (showing is null or { IsEnded: true })
            showing = StartRoutine(ShowAndHide());
    }

    private IEnumerator ShowAndHide()
    {
        HandleOpening();
        while (visibleTimeLeft > 0 && !shouldOpen)
        {
            yield return null;
            visibleTimeLeft -= Clock.DeltaTime;
        }

        // If shouldOpen ended the wait, the panel stays open until that flag is cleared.
        if (!shouldOpen)
            HandleClosing();
    }
}
