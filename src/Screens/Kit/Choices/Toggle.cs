/*
 * Holds the state that its subclasses draw; setting IsOn stores a new value, then calls Turned,
 * redraws and tells the listeners, while an equal value does nothing.
 */
namespace Velmora.Screens.Kit;

/// <summary>Something that a press turns on and off.</summary>
public abstract class Toggle : Control
{
    [Stored] private bool isOn;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value)
                return;
            isOn = value;
            Turned();
            Changed();
            if (IsOnChanged is not null)
                Guard.Run(IsOnChanged, value, this);
        }
    }

    public event Action<bool>? IsOnChanged;

    /// <summary>The player does it, not the program.</summary>
    protected bool IsTurning { get; private set; }

    protected override bool CanClick => Interactable;

    protected override void OnAdding()
    {
        base.OnAdding();
        HitMargin = 7;
    }

    protected override void OnClick()
    {
        // Turned runs inside the setter, so the flag has to be up before it and down after it;
        // Switch slides only while it is set.
        IsTurning = true;
        IsOn = !IsOn;
        IsTurning = false;
        base.OnClick();
    }

    protected virtual void Turned()
    {
    }
}
