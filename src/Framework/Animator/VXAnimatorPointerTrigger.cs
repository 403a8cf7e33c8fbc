/*
 * Registers callbacks with a pointer binding at start, each of which changes one flag of one
 * animator. Hover and IsDown take a pair of events and clear the flag on the second. Enter, Exit,
 * Down and Up only set it, and Click toggles it.
 */
using RADadedudev.PointerExtension;
using Velmora.Engine;
using static RADadedudev.PointerExtension.PointerDatabinding.BindingTarget;

namespace RADadedudev.Animator;

/// <summary>Sets a flag of an animator by what the pointer does to this node.</summary>
public sealed class VXAnimatorPointerTrigger : Behaviour
{
    public enum Operation
    {
        Hover = 0,
        IsDown = 1,
        Enter = 2,
        Exit = 3,
        Click = 4,
        Down = 5,
        Up = 6,
    }

    private VXAnimator? animator;

    [Stored] public Operation operation { get; set; }

    /// <summary>Without one it is on this node.</summary>
    [Stored] public Node? animatorSceneNode { get; set; }

    [Stored] public int flagToSet { get; set; }

    protected override void OnStarted()
    {
        animator = (animatorSceneNode ?? Node).Get<VXAnimator>();
        // A binding found by the parent search is shared with whatever else uses it; a new one is
        // added only when there is none.
        var pointer = Node.GetInParents<PointerDatabinding>() ?? Node.Add<PointerDatabinding>();
        switch (operation)
        {
            case Operation.Hover:
                pointer.AddCallback(PointerEnter, _ => Set(true));
                pointer.AddCallback(PointerExit, _ => Set(false));
                break;
            case Operation.IsDown:
                pointer.AddCallback(PointerDown, _ => Set(true));
                pointer.AddCallback(PointerUp, _ => Set(false));
                break;
            case Operation.Click:
                pointer.AddCallback(PointerClick, _ => animator?.SetFlagToggle(flagToSet));
                break;
            default:
                // Up has no arm of its own: it takes the last one, as would a stored number
                // outside the enumeration.
                pointer.AddCallback(operation switch { Operation.Enter => PointerEnter, Operation.Exit => PointerExit, Operation.Down => PointerDown, _ => PointerUp }, _ => Set(true));
                break;
        }
    }

    /// <summary>
    /// If no animator was found at start, the event passes without effect.
    /// </summary>
    private void Set(bool isOn) => animator?.SetFlagTo(flagToSet, isOn ? 1 : -1);
}
