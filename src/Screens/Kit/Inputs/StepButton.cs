using System.Collections;

namespace Velmora.Screens.Kit;

/// <summary>Counts one step for a press, and more and more of them while it is held; in a view, each step is a click.</summary>
public sealed class StepButton : IconButton
{
    private Routine? holding;
    private bool wasHeld;

    public event Action<int>? Stepped;

    protected override bool CanClick => Interactable;

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        wasHeld = false;
        holding = StartRoutine(Hold());
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        holding?.Stop();
        base.OnPointerUp(pointer);
    }

    protected override void OnClick()
    {
        if (!wasHeld)
            Step(1);
        wasHeld = false;
    }

    private IEnumerator Hold()
    {
        yield return Wait.Seconds(0.4f);
        wasHeld = true;
        for (var round = 0; IsPressed && IsHovered && Interactable; round++)
        {
            Step(round < 20 ? 1 : round < 40 ? 5 : 25);
            yield return Wait.Seconds(MathF.Max(0.03f, 0.15f - round * 0.01f));
        }
    }

    private void Step(int by)
    {
        if (Stepped is not null)
            Guard.Run(Stepped, by, this);
        base.OnClick();
    }
}
