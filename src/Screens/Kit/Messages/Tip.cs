using System.Collections;

namespace Velmora.Screens.Kit;

/// <summary>
/// Gives what it is on a tooltip: after the mouse has rested there, or a finger was held. It holds a text, or a view file that
/// shows a value: <c>Tip.view="unit-tip" Tip.value="{unit}"</c>.
/// </summary>
public class Tip : Behaviour, IPointerEnter, IPointerExit, IPointerDown, ILongPress
{
    private const float RestTime = 0.4f;

    private Routine? resting;

    [Stored] public string Text { get; set; } = "";

    [Stored] public string Title { get; set; } = "";

    [Stored] public string View { get; set; } = "";

    public object? Value { get; set; }

    public void OnPointerEnter(PointerEvent pointer)
    {
        if (!pointer.IsPressed)
            resting = StartRoutine(ShowLater());
    }

    public virtual void OnPointerExit(PointerEvent pointer)
    {
        resting?.Stop();
        TooltipLayer.Hide();
    }

    public virtual void OnPointerDown(PointerEvent pointer) => resting?.Stop();

    public void OnLongPress(PointerEvent pointer) => Show();

    protected void Show(bool stays = false) => TooltipLayer.Show(this, Text, Title, View, Value, stays);

    private IEnumerator ShowLater()
    {
        yield return Wait.Seconds(RestTime);
        TooltipLayer.Show(this, Text, Title, View, Value, isHovered: true);
    }
}
