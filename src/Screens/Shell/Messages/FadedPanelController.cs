/*
 * Fades a canvas group and an optional background picture in and out together. Init puts both in
 * the hidden state and remembers the background's two colours; HandleOpening and HandleClosing
 * then pass their targets to Fade, which replaces the running sequence and reports the end through
 * a virtual method. Presses are accepted only between the two fades, because the end of opening
 * turns them on and the start of closing turns them off.
 */
using DODezade.Utilities;
using SkiaSharp;

namespace DODezade.MainUI;

/// <summary>A panel that fades in and out, and answers the player only while it is wholly there.</summary>
public class FadedPanelController : ViewModel
{
    private const float FadeTime = 0.2f;
    private const float OpeningDelay = 0.1f;

    private SKColor backgroundColorFull;
    private SKColor backgroundColorTransparent;
    private Sequence? fading;

    /// <summary>From the beginning of its opening to the end of its closing.</summary>
    [ObservableValue] public bool isOpen { get; protected set => Set(ref field, value); }

    [Stored] public OpacityGroup? menuCanvasGroup { get; set; }

    [Stored] public Graphic? backgroundImage { get; set; }

    public virtual void Init(OpacityGroup? canvasGroup, Graphic? background)
    {
        (menuCanvasGroup, backgroundImage) = (canvasGroup, background);
        isOpen = false;
        if (canvasGroup is null)
            LogsHelper.LogError($"No canvas group was set for {GetType().Name}. It is required for the fading animation", nameof(FadedPanelController));
        else
            (canvasGroup.Alpha, canvasGroup.Interactable, canvasGroup.BlocksHits) = (0, false, false);
        if (background is null)
        {
            LogsHelper.DebugLog($"No optional background image has been set for {GetType().Name}.", nameof(FadedPanelController));
            return;
        }

        // Read before the next line makes the picture transparent, since opening fades back to
        // this colour.
        backgroundColorFull = background.Color;
        background.Color = backgroundColorTransparent = backgroundColorFull.WithAlpha(0);
    }

    public virtual void HandleOpening()
    {
        isOpen = true;
        Fade(backgroundColorFull, alpha: 1, OpeningDelay, OnCompleteOpeningAnimation);
    }

    public virtual void HandleClosing()
    {
        // What fades away is not pressed any more; it still keeps the taps from what lies behind.
        menuCanvasGroup?.Interactable = false;
        Fade(backgroundColorTransparent, alpha: 0, delay: 0, OnCompleteClosingAnimation);
    }

    /// <summary>
    /// Comes 0.3 seconds after the opening began, 0.1 of delay and 0.2 of fading; until then the
    /// group is not interactable.
    /// </summary>
    protected virtual void OnCompleteOpeningAnimation() => SetReachable(true);

    protected virtual void OnCompleteClosingAnimation()
    {
        // HandleClosing left BlocksHits on, so only here do taps reach what lies behind again.
        SetReachable(false);
        isOpen = false;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Init is virtual, so a subclass's version runs here, with the references stored in the
        // view.
        Init(menuCanvasGroup, backgroundImage);
    }

    private void Fade(SKColor color, float alpha, float delay, Action whenDone)
    {
        // Two sequences at once would write to the same colour and alpha, as when a panel closes
        // while it still opens.
        fading?.Kill();
        fading = new Sequence();
        if (backgroundImage is { } background)
            fading.Insert(delay, Tween.To(() => background.Color, value => background.Color = value, color, FadeTime));
        if (menuCanvasGroup is { } group)
            fading.Insert(delay, TweenHelper.DOFade(group, alpha, FadeTime));
        fading.For(this).Then(whenDone);
    }

    private void SetReachable(bool isReachable)
    {
        if (menuCanvasGroup is { } group)
            (group.Interactable, group.BlocksHits) = (isReachable, isReachable);
    }
}
