/*
 * Opens a player's details or the note about him and hands the window its data through the setup
 * callback; a null player throws before the note popup is opened.
 */
namespace DODezade.UIComponents.Windows;

public static class PlayerOpeners
{
    public static PlayerDetailsController? OpenPlayerProfilePopup(this DetailWindowsShowController opener, int playerId) =>
        opener.ShowPopup<PlayerDetailsController>(DetailWindows.PlayerDetailsPopup, window => window.Setup(playerId));

    public static PlayerDetailsEditNoteController? OpenWriteNotePopup(this DetailWindowsShowController opener, Player player)
    {
        ArgumentNullException.ThrowIfNull(player);
        return opener.ShowPopup<PlayerDetailsEditNoteController>(DetailWindows.PlayerDetailsEditNotePopup, popup => popup.Init(player));
    }
}
