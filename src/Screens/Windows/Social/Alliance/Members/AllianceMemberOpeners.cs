/*
 * Opens the three popups that act on one member of the alliance: editing, permissions and kicking.
 * Each extension method turns down a null player before it asks for a window, then gives the
 * player to the popup in the setup callback of ShowPopup, so a caller needs one call only. The
 * helper for samples takes the first member whose player is not the own one and hands that player
 * to the given action.
 */
namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>What can be done with a member of the player's alliance.</summary>
public static class AllianceMemberOpeners
{
    public static AllianceEditMemberPopupController? ShowAllianceEditMember(this DetailWindowsShowController opener, Player player)
    {
        ArgumentNullException.ThrowIfNull(player);
        // The player reaches the popup only through this callback. The result can be null, so
        // callers have to reckon with getting no popup.
        return opener.ShowPopup<AllianceEditMemberPopupController>(DetailWindows.AllianceEditMemberPopup, popup => popup.Setup(player));
    }

    public static AllianceEditPermissionsPopupController? ShowAllianceEditPermissionsPopup(this DetailWindowsShowController opener, Player player)
    {
        ArgumentNullException.ThrowIfNull(player);
        return opener.ShowPopup<AllianceEditPermissionsPopupController>(DetailWindows.AllianceEditPermissionsPopup, popup => popup.Setup(player));
    }

    public static AllianceKickPlayerPopupController? ShowAllianceKickMember(this DetailWindowsShowController opener, Player player)
    {
        ArgumentNullException.ThrowIfNull(player);
        return opener.ShowPopup<AllianceKickPlayerPopupController>(DetailWindows.AllianceKickPlayerPopup, popup => popup.Setup(player));
    }

    /// <summary>Somebody else in the alliance, for the samples of these windows.</summary>
    internal static void WithMember(Action<Player> show) =>
        OwnAllianceMember.PromiseCollectionGetFromOwnAllianceMembers(OwnPlayer.Get().alliance!.id, forceFetch: false)
            .Then(members => show(members.FirstOrDefault(static member => member?.player is { } player && player.id != OwnPlayer.Get().id)!.player!)).Done();
}
