/*
 * Animates one menu button as the shown view changes. Both injected properties lead to
 * OnInjectedValueChanged, which compares them and starts PlayIntro when the button's own view
 * comes up and PlayOutro when it goes. The field active remembers which of the two was played
 * last, and nothing plays until OnCreated has checked the references. Each animation first
 * completes those still running, because both work on the same scales and nodes.
 */
using System.Numerics;
using DODezade.Utilities;
using SkiaSharp;
using static DODezade.MainUI.MainUIStateController;

namespace DODezade.MainUI;

/// <summary>One of the buttons that change the view: it grows while its view is shown.</summary>
public sealed class BottomMenuAnimationController : InjectableViewModel
{
    private const float ButtonBigScale = 1.2f;
    private const float CircleBigScale = 2;

    private Sequence? masterIntroSequence;
    private Sequence? masterOutroSequence;
    private MainUIView previousView;
    private bool active;
    private bool isSetUp;

    [ObservableValue, InjectableValue]
    public MainUIView currentView
    {
        get;
        set
        {
            var before = field;
            if (!Set(ref field, value))
                return;
            // Has to be set before the call below, which may run PlayIntro, and that reads it.
            previousView = before;
            OnInjectedValueChanged();
        }
    }

    [ObservableValue, InjectableValue, Stored]
    public MainUIView viewToSwitchTo
    {
        get;
        set
        {
            if (Set(ref field, value))
                OnInjectedValueChanged();
        }
    }

    [Stored] public Box? buttonRectObject { get; set; }

    [Stored] public Box? circleObject { get; set; }

    [Stored] public Graphic? circleImageObject { get; set; }

    [Stored] public Graphic? shineOverlayObject { get; set; }

    public override void OnInjectedValueChanged()
    {
        base.OnInjectedValueChanged();
        // A change between two other views leaves both sides false, so no second outro plays.
        if ((currentView == viewToSwitchTo) == active || !isSetUp)
            return;
        active = !active;
        if (active)
            PlayIntro();
        else
            PlayOutro();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Check(buttonRectObject, nameof(buttonRectObject));
        Check(circleObject, nameof(circleObject));
        Check(circleImageObject, nameof(circleImageObject));
        Check(shineOverlayObject, nameof(shineOverlayObject));
        // The view that is there at first was never changed to.
        isSetUp = true;
        OnInjectedValueChanged();
    }

    private void PlayIntro()
    {
        masterIntroSequence?.Complete();
        // A running outro ends by hiding circle and shine, so it is completed before they are made
        // active here.
        masterOutroSequence?.Complete();
        circleImageObject!.Node.SetActive(true);
        shineOverlayObject!.Node.SetActive(true);
        masterIntroSequence = new Sequence().Insert(0, Scale(buttonRectObject!, 1, ButtonBigScale, 0.15f));
        masterIntroSequence.For(this);
        // Coming from the map, only the button grows; circle and shine are made active but not
        // animated.
        if (previousView == MainUIView.Map)
            return;
        circleImageObject.Color = SKColors.White.WithAlpha(0);
        shineOverlayObject.Color = SKColors.White;
        // The shine stays at full strength for 0.2 seconds and is gone at 0.4, while the circle
        // fades up to 0.3 and back.
        masterIntroSequence
            .Insert(0, Scale(circleObject!, 1, CircleBigScale, 0.2f))
            .Insert(0, TweenHelper.DOFade(circleImageObject, 0.3f, 0.15f).With(Ease.Linear).Repeat(2, back: true))
            .Insert(0.2f, TweenHelper.DOFade(shineOverlayObject, 0, 0.2f).With(Ease.Linear));
    }

    private void PlayOutro()
    {
        masterOutroSequence?.Complete();
        masterIntroSequence?.Complete();
        masterOutroSequence = new Sequence()
            .Insert(0, Scale(buttonRectObject!, ButtonBigScale, 1, 0.2f))
            .Insert(0, Scale(circleObject!, CircleBigScale, 1, 0.2f));
        masterOutroSequence.For(this).Then(() =>
        {
            // Hidden only at the end, after 0.2 seconds, so that the circle can be seen shrinking.
            circleImageObject!.Node.SetActive(false);
            shineOverlayObject!.Node.SetActive(false);
        });
    }

    private static Tween Scale(Box box, float from, float to, float seconds)
    {
        // Applied as soon as the tween is built, so the box takes this size at once, whatever size
        // it had.
        box.Node.Scale = new(from);
        return Tween.To(() => box.Node.Scale, scale => box.Node.Scale = scale, new Vector3(to), seconds).With(Ease.Linear);
    }

    private static void Check(object? reference, string field)
    {
        if (reference is null)
            throw new NullReferenceException($"{field} is not set in the view.");
    }
}
