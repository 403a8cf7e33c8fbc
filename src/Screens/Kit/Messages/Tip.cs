using System.Collections;
using System.Numerics;

namespace Velmora.Screens.Kit;

/// <summary>
/// Gives what it is on a tooltip: after the mouse has rested there, or a finger was held. It holds a text, or a view file that
/// shows a value: <c>Tip.view="unit-tip" Tip.value="{unit}"</c>.
/// </summary>
public class Tip : Behaviour, IPointerEnter, IPointerExit, IPointerDown, ILongPress
{
    private const float RestTime = 0.4f;

    /// <summary>Less than this is a hand that rests on the mouse.</summary>
    private const float Nudge = 4;

    private Routine? resting;

    [Stored] public string Text { get; set; } = "";

    [Stored] public string Title { get; set; } = "";

    [Stored] public string View { get; set; } = "";

    public object? Value { get; set; }

    public void OnPointerEnter(PointerEvent pointer)
    {
        if (!pointer.IsPressed)
            resting = StartRoutine(ShowLater(pointer));
    }

    public virtual void OnPointerExit(PointerEvent pointer)
    {
        resting?.Stop();
        TooltipLayer.Hide();
    }

    public virtual void OnPointerDown(PointerEvent pointer) => resting?.Stop();

    public void OnLongPress(PointerEvent pointer) => Show();

    protected void Show(bool stays = false) => TooltipLayer.Show(this, Text, Title, View, Value, stays);

    private IEnumerator ShowLater(PointerEvent pointer)
    {
        // What comes to lie under a resting mouse, as when a window closes, isn't pointed at.
        for (var start = pointer.Position; pointer.Delta == default && Vector2.Distance(start, pointer.Position) < Nudge;)
            yield return Wait.Seconds(RestTime);
        yield return Wait.Seconds(RestTime);
        TooltipLayer.Show(this, Text, Title, View, Value, isHovered: true);
    }
}
