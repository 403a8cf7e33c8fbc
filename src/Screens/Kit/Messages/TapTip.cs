namespace Velmora.Screens.Kit;

/// <summary>
/// A tooltip that also a tap opens, for signs that do nothing else. It then stays until the next tap outside it; a tap on the sign
/// closes it again.
/// </summary>
public sealed class TapTip : Tip, IPointerClick
{
    private bool wasOpen;

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        wasOpen = TooltipLayer.IsTapped(this);
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (!wasOpen)
            Show(stays: true);
    }

    public override void OnPointerExit(PointerEvent pointer)
    {
        if (!TooltipLayer.IsTapped(this))
            base.OnPointerExit(pointer);
    }
}
