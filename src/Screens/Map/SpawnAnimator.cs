/*
 * Grows a node from nothing to full size with a tween, which PlaySpawnAnimation starts and
 * disabling the component ends.
 */
using System.Numerics;

namespace DODezade.Map;

/// <summary>Lets a thing on the map pop up.</summary>
public sealed class SpawnAnimator : Behaviour
{
    private Tween? tween;

    /// <summary>What grows.</summary>
    [Stored] public Node? animationTransform { get; set; }

    [Stored] public float duration { get; set; } = 0.22f;

    public void PlaySpawnAnimation()
    {
        // An earlier tween still running would write the same scale as the new one.
        tween?.Kill();
        if (animationTransform is not { } growing)
            return;
        growing.Scale = Vector3.Zero;
        tween = Tween.To(() => growing.Scale, scale => growing.Scale = scale, Vector3.One, duration).With(Ease.OutCubic).For(this);
    }

    protected override void OnDisabled() => tween?.Kill();
}
