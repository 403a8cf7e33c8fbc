/*
 * Opens the popup of the given alliance when the clickable control beside this behaviour is
 * clicked. It listens only while it is enabled, and a click without an alliance does nothing.
 */
using Velmora.Framework;
using Velmora.Screens.Texts;

namespace Velmora.Screens.Social.Alliances;

/// <summary>Lets a row or button lead to an alliance: <c>OpensAlliance.alliance="{row/otherAlliance}"</c>.</summary>
public sealed class OpensAlliance : Behaviour
{
    public Alliance? Alliance { get; set; }

    protected override void OnEnabled() => Sibling<IClickable>().Clicked += Open;

    protected override void OnDisabled()
    {
        // The control may be gone by now, so it is only tried for, while enabling insists on it.
        if (TrySibling<IClickable>(out var control))
            control.Clicked -= Open;
    }

    private void Open()
    {
        if (Alliance is not null)
            LinkTargets.Open(DetailWindows.OtherAlliancePopup, Alliance);
    }
}
