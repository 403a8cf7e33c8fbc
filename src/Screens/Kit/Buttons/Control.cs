using DODezade.Interfaces;
using RADadedudev.PointerExtension;
using Velmora.Framework;

namespace Velmora.Screens.Kit;

/// <summary>
/// Something that the player presses: with a mouse, a finger, or Enter and Space when it has the keyboard's focus.
/// A control that is off says why when it is pressed.
/// </summary>
public abstract class Control : Graphic, IClickable, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IFocusable, IKeys
{
    private const double PauseBetweenPurchases = 0.6;

    private double restsUntil;
    private double clickedAt = double.NegativeInfinity;

    public event Action? Clicked;

    /// <summary>Never true for a sitter who lacks the right that it needs.</summary>
    [Stored]
    public bool Interactable
    {
        get => field && SitterRights.Has(NeededRight);
        set
        {
            if (field == value)
                return;
            field = value;
            ShowHand();
            StateChanged();
        }
    } = true;

    /// <summary>Why it is off, with the time when it will work again if that is known.</summary>
    [Stored] public string Reason { get; set; } = "";

    /// <summary>What the owner of the account must have allowed to a sitter.</summary>
    [Stored] public OwnPlayer.PermissionMask Needs { get; set; }

    public bool IsBusy
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            restsUntil = Clock.RealTime + PauseBetweenPurchases;
            StateChanged();
        }
    }

    /// <summary>The pointer is on it.</summary>
    public bool IsHovered { get; private set; }

    public bool IsPressed { get; private set; }

    /// <summary>It has the focus, and the player works with the keyboard.</summary>
    public bool IsFocusShown { get; private set; }

    [Stored] public bool IsStop { get; set; } = true;

    bool IFocusable.CanFocus => CanClick || (!Interactable && WhyOff.Length > 0);

    protected virtual OwnPlayer.PermissionMask NeededRight => Needs;

    protected virtual bool SpendsGold => false;

    /// <summary>A press leads to something.</summary>
    protected virtual bool CanClick => Interactable && Clicked is not null;

    /// <summary>What a press does, whoever makes it.</summary>
    public void Click()
    {
        // Whoever goes on tapping still means the first order, and gold doesn't come back.
        if (SpendsGold && Clock.RealTime < restsUntil)
            restsUntil = Clock.RealTime + PauseBetweenPurchases;
        else if (!Interactable)
        {
            // The first of two quick presses may have switched it off.
            if (!Interaction.IsSecondClick(clickedAt))
                SayReason();
        }
        else if (!IsBusy)
        {
            clickedAt = Clock.GameTime;
            OnClick();
        }
    }

    public virtual void OnPointerEnter(PointerEvent pointer) => SetPointer(isOver: true, IsPressed);

    public virtual void OnPointerExit(PointerEvent pointer) => SetPointer(isOver: false, isDown: false);

    public virtual void OnPointerDown(PointerEvent pointer) => SetPointer(IsHovered, isDown: true);

    public virtual void OnPointerUp(PointerEvent pointer) => SetPointer(IsHovered, isDown: false);

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        // What nobody listens to is a part of what it stands on: a chip on a card that can be pressed.
        if (Interactable && !CanClick && Node.GetAll<IPointerClick>().Count() == 1)
            Interaction.Send<IPointerClick>(Node.Parent, pointer, static (handler, pointer) => handler.OnPointerClick(pointer));
        else
            Click();
    }

    void IFocusable.OnFocus() => ShowFocus(Focus.IsByKeyboard);

    void IFocusable.OnBlur() => ShowFocus(false);

    public virtual void OnKey(KeyEvent key)
    {
        if (key.Key is not (Key.Enter or Key.KeypadEnter or Key.Space) || key.IsRepeat)
            return;
        // After a tap on a tick or on "Max", Enter means the window's main button.
        if (key.Key != Key.Space && !IsFocusShown && Node.Get<ISubmit>() is null && Focus.CanSubmit)
            return;
        key.Used = true;
        Click();
    }

    protected virtual void OnClick()
    {
        if (Clicked is not null)
            Guard.Run(Clicked, this);
    }

    /// <summary>Pointer, focus, or whether it can be used: it may look different now.</summary>
    protected virtual void StateChanged() => Changed();

    protected override void OnDisabled()
    {
        SetPointer(isOver: false, isDown: false);
        ShowFocus(false);
        base.OnDisabled();
    }

    private void SetPointer(bool isOver, bool isDown)
    {
        if ((IsHovered, IsPressed) == (isOver, isDown))
            return;
        (IsHovered, IsPressed) = (isOver, isDown);
        ShowHand();
        StateChanged();
    }

    private void ShowHand() => MouseInfo.instance.HoverClickable(this, IsHovered && CanClick);

    internal void ShowFocus(bool isShown)
    {
        if (IsFocusShown == isShown)
            return;
        IsFocusShown = isShown;
        StateChanged();
    }

    private string WhyOff => SitterRights.Has(NeededRight) ? Reason : Translate.DoTranslate(SitterRights.ReasonWithout(NeededRight));

    private void SayReason()
    {
        var reason = WhyOff;
        if (reason.Length == 0)
            return;
        if (StageServiceProvider.Instance?.GetService<ISharedUIService>()?.ToastMessageController is { } toasts)
            toasts.ShowMessage(reason, ToastMessageType.Warning);
        else
            TooltipLayer.Show(this, reason);
    }
}
