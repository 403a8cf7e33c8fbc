/*
 * Turns the visibility computed by its base class into animator flags: each value update copies
 * visible into shouldSetFlag and sends 1 or -1 to the animators found. Find runs on Start, and
 * also on an update that arrives before it. The arrays animator, animatorSceneNode and flagToSet
 * are matched by index.
 */
using Velmora.Engine;

namespace RADadedudev.Animator;

/// <summary>Sets flags of animators by a condition, as a visibility shows and hides its node.</summary>
public sealed class VXAnimatorBindingTrigger : Visibility
{
    private VXAnimator?[]? animator;

    [Stored] public Node[] animatorSceneNode { get; set; } = [];

    /// <summary>One for each node.</summary>
    [Stored] public int[] flagToSet { get; set; } = [];

    public bool shouldSetFlag { get; private set; }

    public override void Start()
    {
        Find();
        base.Start();
    }

    public override void UpdateValue(object? newVal, bool changeVisibilityIfNecessary = true)
    {
        base.UpdateValue(newVal, changeVisibilityIfNecessary: false);
        if (animator is null)
            Find();
        shouldSetFlag = visible;
        for (var i = 0; i < animator!.Length; i++)
            animator[i]?.SetFlagTo(flagToSet[i], shouldSetFlag ? 1 : -1);
    }

    private void Find() => animator = Array.ConvertAll(animatorSceneNode, static node =>
    {
        if (node.Get<VXAnimator>() is { } found)
            return found;
        Log.Error($"Animator Component not found on {node}");
        // The null keeps the place of a missing animator, so later indexes still match flagToSet.
        return null;
    });
}
