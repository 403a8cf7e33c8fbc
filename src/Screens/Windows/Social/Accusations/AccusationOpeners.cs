/*
 * Opens the popups for reporting a player or a message and hands over the subject in the callback
 * of ShowPopup; a null player is refused before the popup is asked for, a null message in Setup.
 */
namespace DODezade.UIComponents.Windows;

public static class AccusationOpeners
{
    public static ReportPlayerPopupController? ShowReportPlayerPopup(this DetailWindowsShowController opener, Player player)
    {
        ArgumentNullException.ThrowIfNull(player);
        return opener.ShowPopup<ReportPlayerPopupController>(DetailWindows.ReportPlayer, popup => popup.Setup(player));
    }

    public static ReportMessagePopupController? ShowReportMessagePopup(this DetailWindowsShowController opener, Message message) =>
        opener.ShowPopup<ReportMessagePopupController>(DetailWindows.ReportMessagePopup, popup => popup.Setup(message));
}
