/*
 * Plays the opening of a popup and keeps its body lower than the screen. Enabling only starts
 * following the screen's size; the opening runs when DoAnimation is called, and disabling ends
 * both.
 */
using System.Numerics;
using DODezade.Utilities;

namespace DODezade.UIComponents.Windows;

/// <summary>What lies over the screen as a popup: the dark ground and the body that grows out of the middle.</summary>
public sealed class PopupWindow : Behaviour
{
    private const float BackgroundAlpha = 0.85f;

    /// <summary>What stays free above and below the highest popup, together.</summary>
    private const float Air = 100;

    private Sequence? opening;

    [Stored] public float duration { get; set; } = 0.3f;

    [Stored] public Graphic? background { get; set; }

    [Stored] public OpacityGroup? content { get; set; }

    public void DoAnimation()
    {
        // Otherwise two sequences would write the same colour, alpha and scale.
        opening?.Kill();
        if (IsMissing(background) || IsMissing(content))
            return;
        background.Color = new(0, 0, 0, 0);
        content.Alpha = 0;
        content.Node.Scale = Vector3.Zero;
        // All three start at 0, so they run side by side and the whole takes one duration.
        opening = new Sequence()
            .Insert(0, TweenHelper.DOFade(background, BackgroundAlpha, duration))
            .Insert(0, TweenHelper.DOFade(content, 1, duration))
            .Insert(0, Tween.To(() => content.Node.Scale, scale => content.Node.Scale = scale, Vector3.One, duration));
        opening.For(this);
    }

    protected override void OnAdding() => Node.GetOrAdd<Box>();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Screen.Resized += FollowScreen;
        FollowScreen();
    }

    protected override void OnDisabled()
    {
        Screen.Resized -= FollowScreen;
        // Brings a half-run opening to its end values, so the body does not stay small and faint.
        opening?.Complete();
        base.OnDisabled();
    }

    /// <summary>
    /// A screen height of 800 leaves 700; without content or layout element nothing is set.
    /// </summary>
    private void FollowScreen() => content?.Node.Get<LayoutElement>()?.MaxHeight = Screen.Height - Air;
}
