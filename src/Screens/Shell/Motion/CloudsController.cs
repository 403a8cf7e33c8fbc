/*
 * Turns requests to cloud or clear into triggers on an Animator. OnCreated calls Init with the
 * sibling Animator and the three stored names, and Init checks its arguments before it stores
 * them, so a failed call leaves the earlier state as it was. SetClouding and SetClearing then pick
 * a name and hand it to Trigger, which throws until Init has succeeded.
 */
using DODezade.Utilities;

namespace DODezade.UIComponents;

/// <summary>Closes and opens the clouds by the triggers of their animator.</summary>
public sealed class CloudsController : Component, ICloudsController
{
    private string clouding = "";
    private string clearing = "";
    private string cloudingScaled = "";

    [Stored] public string cloudingAnimationName { get; set; } = "startClouding";

    [Stored] public string clearingAnimationName { get; set; } = "startClearing";

    [Stored] public string cloudingScaledAnimationName { get; set; } = "startCloudingScaled";

    public Animator? Animator { get; private set; }

    /// <summary>
    /// Becomes true together with Animator at the end of Init, which is why Trigger may use
    /// Animator without a null check of its own.
    /// </summary>
    public bool InitCalled { get; private set; }

    public void Init(Animator animatorToUse, string cloudingAnimationTriggerName, string clearingAnimationTriggerName, string cloudingScaledTriggerName)
    {
        ArgumentNullException.ThrowIfNull(animatorToUse);
        ArgumentException.ThrowIfNullOrEmpty(cloudingAnimationTriggerName);
        ArgumentException.ThrowIfNullOrEmpty(clearingAnimationTriggerName);
        ArgumentException.ThrowIfNullOrEmpty(cloudingScaledTriggerName);
        // A misspelt name fails here, at set-up, and not in the middle of a transition.
        foreach (var name in new[] { cloudingAnimationTriggerName, clearingAnimationTriggerName, cloudingScaledTriggerName })
        {
            if (!animatorToUse.Triggers.Contains(name))
                throw new InvalidOperationException($"Couldn't find a trigger with a name of {name} in the animator! Please configure CloudsController properly.");
        }

        if (animatorToUse.Triggers.Count > 3)
            LogsHelper.DebugLog("The animator has more than three triggers; the others are not used.", nameof(CloudsController));
        (clouding, clearing, cloudingScaled) = (cloudingAnimationTriggerName, clearingAnimationTriggerName, cloudingScaledTriggerName);
        (Animator, InitCalled) = (animatorToUse, true);
    }

    public void SetClouding(bool scaled) => Trigger(scaled ? cloudingScaled : clouding);

    public void SetClearing() => Trigger(clearing);

    /// <summary>
    /// The stored names are read here once; changing them afterwards has no effect until Init is
    /// called again.
    /// </summary>
    protected override void OnCreated() => Init(Sibling<Animator>(), cloudingAnimationName, clearingAnimationName, cloudingScaledAnimationName);

    private void Trigger(string name)
    {
        if (!InitCalled)
            throw new InvalidOperationException("Please call Init method before triggering animations!");
        Animator!.SetTrigger(name);
    }
}
