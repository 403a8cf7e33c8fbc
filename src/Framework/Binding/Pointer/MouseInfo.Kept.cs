using System.Numerics;
using Velmora.Engine;

namespace RADadedudev.PointerExtension;

// Clicks in a world that cannot be seen yet.
public sealed partial class MouseInfo
{
    private Vector2? keptClick;
    private bool isDelivering;

    /// <summary>Whoever clicks now means what will be there: the last click is kept for <see cref="DeliverKeptClick"/>.</summary>
    public bool isWorldHidden { get; set; }

    /// <summary>The world goes, and with it what was clicked there.</summary>
    public void ForgetWorld() => (isWorldHidden, keptClick) = (false, null);

    public void DeliverKeptClick()
    {
        if (keptClick is not { } place)
            return;
        keptClick = null;
        var covering = new List<Node>();
        Hits.All(place, covering);
        if (covering.Count > 0 && !UILayerAllows3DRaycast(covering[0]))
            return;
        if (WorldAt(SceneCamera, place) is not { } hit)
            return;
        var pointer = new PointerEvent { Position = place, PressPosition = place, EligibleForClick = true };
        isDelivering = true;
        Tell<PointerDatabinding>(hit.Node.Get<OtherPointerTarget>()?.realTarget ?? hit.Node, binding => binding.OnPointerClick(pointer));
        isDelivering = false;
    }

    private bool KeepsClick()
    {
        if (!isWorldHidden || !IsEligibleForClick() || !IsInWorld)
            return false;
        keptClick = mousePosition;
        return true;
    }
}
