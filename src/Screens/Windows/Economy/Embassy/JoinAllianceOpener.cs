/*
 * Opens the popup for joining an alliance and passes the invitation to its Setup; the result can
 * be null.
 */
using DODezade.Scripts.UIComponents.Windows.EmbassyWindow;

namespace DODezade.UIComponents.Windows;

public static class JoinAllianceOpener
{
    public static JoinAlliancePopup? OpenJoinAlliancePopup(this DetailWindowsShowController opener, AllianceInvitation invitation) =>
        opener.ShowPopup<JoinAlliancePopup>(DetailWindows.JoinAlliance, popup => popup.Setup(invitation));
}
