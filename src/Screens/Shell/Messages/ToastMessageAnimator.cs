/*
 * Plays one toast message as a single sequence and then hides its node, so that the same animator
 * can be played again. PlayAnimation first puts back what an earlier run left changed, then lays
 * growth, flash, settling and fading on one time line whose lengths the caller chooses.
 * ToastMessageController calls it and learns of the end through onComplete.
 */
using System.Numerics;
using DODezade.Interfaces;
using DODezade.Utilities;

namespace DODezade.MainUI;

/// <summary>One message: it pops up, settles and fades away.</summary>
public sealed class ToastMessageAnimator : VDMViewModel
{
    private const float LargestScale = 1.2f;

    private Sequence? playing;

    [ObservableValue] public string displayedMessage { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public ToastMessageType displayedMessageType { get; private set => Set(ref field, value); }

    /// <summary>Fades the whole message.</summary>
    [Stored] public OpacityGroup? canvasGroup { get; set; }

    /// <summary>Lights up while the message pops up.</summary>
    [Stored] public Graphic? flashImage { get; set; }

    public void PlayAnimation(
        string message, ToastMessageType type, float initialPhase, float secondPhase, float pauseAfterInitialPhase, float staticTime, float totalTime, Action onComplete)
    {
        playing?.Kill();
        var (group, flash) = (canvasGroup!, flashImage!);
        Node.SetActive(true);
        Node.SiblingIndex = 0;
        (displayedMessage, displayedMessageType) = (message, type);
        group.Alpha = 1;
        flash.Color = flash.Color.WithAlpha(0);
        group.Node.Scale = new(0, 0, 1);

        // With ToastMessageController's default times and a short text, growth ends at 0.13,
        // settling runs from 0.17 to 0.37, and fading starts at 1.33 and takes 3 - 0.13 - 0.2 -
        // 1.2 = 1.47 seconds, until 2.8.
        var settling = initialPhase + pauseAfterInitialPhase;
        playing = new Sequence()
            .Insert(0, Grow(LargestScale, initialPhase))
            .Insert(0, TweenHelper.DOFade(flash, 1, initialPhase))
            .Insert(settling, Grow(1, secondPhase))
            .Insert(settling, Tween.To(() => flash.Color.Alpha / 255f, alpha => flash.Color = flash.Color.WithAlpha((byte)(alpha * 255)), 0, secondPhase))
            .Insert(initialPhase + staticTime, TweenHelper.DOFade(group, 0, totalTime - initialPhase - secondPhase - staticTime));
        playing.For(this).Then(() =>
        {
            // This must not play the same animator again, for the next line would hide it;
            // ToastMessageController returns it to the pool only after showing the next message.
            onComplete();
            Node.SetActive(false);
        });

        Tween Grow(float scale, float seconds) =>
            Tween.To(() => group.Node.Scale, value => group.Node.Scale = value, new Vector3(scale, scale, 1), seconds);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        ArgumentNullException.ThrowIfNull(canvasGroup, "toastCanvasGroup");
        ArgumentNullException.ThrowIfNull(flashImage);
    }
}
