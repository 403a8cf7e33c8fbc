using System.Collections;
using Velmora.Engine;

namespace Velmora.Screens.Kit;

/// <summary>Gives what it is on a tooltip: after the mouse has rested there, or a finger was held.</summary>
public sealed class Tip : Behaviour, IPointerEnter, IPointerExit, IPointerDown, ILongPress
{
    private const float RestTime = 0.4f;

    private Routine? resting;

    [Stored] public string Text { get; set; } = "";

    [Stored] public string Title { get; set; } = "";

    public void OnPointerEnter(PointerEvent pointer)
    {
        if (!pointer.IsPressed)
            resting = StartRoutine(ShowLater());
    }

    public void OnPointerExit(PointerEvent pointer)
    {
        resting?.Stop();
        TooltipLayer.Hide();
    }

    public void OnPointerDown(PointerEvent pointer) => resting?.Stop();

    public void OnLongPress(PointerEvent pointer) => TooltipLayer.Show(this, Text, Title);

    private IEnumerator ShowLater()
    {
        yield return Wait.Seconds(RestTime);
        TooltipLayer.Show(this, Text, Title);
    }
}
