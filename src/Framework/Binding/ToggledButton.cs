/*
 * Derives one state from the pointer and the two flags and shows it on an image. Pointer events
 * and the setters of isToggled and isDisabled end in UpdateImage, which stores the state and then
 * swaps the picture or calls FadeTo. A fade hooks doUpdate to the scheduler's OnNewFrame and
 * unhooks it when progress reaches 1; isFading guards that there is one hook at most.
 */
using SkiaSharp;
using Velmora.Engine;

namespace RADadedudev;

/// <summary>A button that shows its state by the colour or picture of an image; colours fade into each other.</summary>
public class ToggledButton : ViewModel, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    /// <summary>
    /// The numbers are indexes into colors and sprites, so both arrays need an entry for each state
    /// in this order.
    /// </summary>
    public enum State
    {
        Normal = 0,
        Hover = 1,
        Pressed = 2,
        Toggled = 3,
        Disabled = 4,
    }

    public enum Transition
    {
        ColorTint = 0,
        SpriteSwap = 1,
        None = 2,
    }

    private readonly Action doUpdate;
    private bool isOver;
    private bool isDown;
    private bool isFading;
    private double startFadeTime;
    private SKColorF startFadeColor;
    private SKColorF destFadeColor;

    public ToggledButton() => doUpdate = DoUpdate;

    [ObservableValue] public bool isToggled { get; set { if (Set(ref field, value)) UpdateImage(); } }

    [ObservableValue] public bool isDisabled { get; set { if (Set(ref field, value)) UpdateImage(); } }

    [ObservableValue] public State currentState { get; private set => Set(ref field, value); }

    [Stored] public Image? targetImage { get; set; }

    [Stored] public Transition transition { get; set; }

    /// <summary>Another button whose colours and pictures this one uses.</summary>
    [Stored] public ToggledButton? masterColors { get; set; }

    /// <summary>By <see cref="State"/>.</summary>
    [Stored] public SKColor[] colors { get; set; } = [SKColors.White, SKColors.White, SKColors.White, SKColors.White, SKColors.White];

    /// <summary>Names of pictures by <see cref="State"/>.</summary>
    [Stored] public string[] sprites { get; set; } = ["", "", "", "", ""];

    [Stored] public float fadeDuration { get; set; } = 0.1f;

    [Stored] public bool allowClicksWhileDisabled { get; set; }

    /// <summary>
    /// The first match wins: a toggled button under the pointer stays Toggled, not Hover, and one
    /// held down shows Pressed only while the pointer is over it.
    /// </summary>
    public State GetStateToUse() => this switch
    {
        { isDisabled: true } => State.Disabled,
        { isOver: true, isDown: true } => State.Pressed,
        { isToggled: true } => State.Toggled,
        _ => isOver ? State.Hover : State.Normal,
    };

    public void UpdateImage()
    {
        // Set before the image is checked, so the state is right even for a button without one.
        currentState = GetStateToUse();
        if (EngineObject.IsMissing(targetImage))
            return;
        // Only colours and pictures are borrowed; state, transition and fadeDuration remain this
        // button's own.
        var looks = masterColors ?? this;
        if (transition == Transition.SpriteSwap)
            targetImage.Source = looks.sprites[(int)currentState];
        else if (transition == Transition.ColorTint)
            FadeTo(looks.colors[(int)currentState]);
    }

    public virtual void OnPointerEnter(PointerEvent pointer) => SetPointer(over: true, down: isDown);

    /// <summary>
    /// Leaving also ends the press, so coming back with the button still held gives Hover or
    /// Toggled.
    /// </summary>
    public virtual void OnPointerExit(PointerEvent pointer) => SetPointer(over: false, down: false);

    public virtual void OnPointerDown(PointerEvent pointer) => SetPointer(over: isOver, down: true);

    public virtual void OnPointerUp(PointerEvent pointer) => SetPointer(over: isOver, down: false);

    protected override void OnStarted() => UpdateImage();

    protected override void OnDisabled()
    {
        SetPointer(over: false, down: false);
        // Comes after SetPointer, which may have begun a fade: this jumps to its end and unhooks
        // it.
        DoUpdate(1);
    }

    private void SetPointer(bool over, bool down)
    {
        (isOver, isDown) = (over, down);
        UpdateImage();
    }

    private void FadeTo(SKColor color)
    {
        if (targetImage!.Color == color || fadeDuration <= 0 || !IsRunning || GameHelper.instance is not { } scheduler)
        {
            // Ends a running fade first, since that writes the fade's old target; the wanted
            // colour must be written after it. A duration of zero or less stops here too and so
            // never becomes a divisor.
            DoUpdate(1);
            targetImage.Color = color;
            return;
        }

        (startFadeColor, destFadeColor, startFadeTime) = (targetImage.Color, color, Clock.RealTime);
        // A running fade is only redirected, from the colour it has reached and with the full
        // duration again. A second hook would outlive the single removal at the end.
        if (isFading)
            return;
        isFading = true;
        scheduler.OnNewFrame += doUpdate;
    }

    /// <summary>
    /// With a fadeDuration of 0.1 and 0.05 gone by, progress is 0.5; the cap at 1 keeps a late
    /// frame from overshooting the target.
    /// </summary>
    private void DoUpdate() => DoUpdate((float)Math.Min(1, (Clock.RealTime - startFadeTime) / fadeDuration));

    private void DoUpdate(float progress)
    {
        if (!isFading)
            return;
        // When the image is gone the colour is skipped, but the fade still runs out and unhooks
        // itself.
        if (!EngineObject.IsMissing(targetImage))
        {
            targetImage.Color = (SKColor)new SKColorF(
                Mix(startFadeColor.Red, destFadeColor.Red, progress),
                Mix(startFadeColor.Green, destFadeColor.Green, progress),
                Mix(startFadeColor.Blue, destFadeColor.Blue, progress),
                Mix(startFadeColor.Alpha, destFadeColor.Alpha, progress));
        }

        if (progress < 1)
            return;
        isFading = false;
        if (GameHelper.instance is { } scheduler)
            scheduler.OnNewFrame -= doUpdate;
    }

    private static float Mix(float from, float to, float progress) => from + ((to - from) * progress);
}
