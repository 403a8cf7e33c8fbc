/*
 * Lets the player switch the rights of one member on a copy and sends them all in one request.
 * Setup shows an empty copy at once and fills it when the list of members arrives;
 * SwitchPermissionValue then changes the copy, and nothing reaches the server before Save. Calling
 * either of those two before Setup throws. The count of members who may assign positions is taken
 * from the same list and guards the last of them.
 */
using Velmora.Screens.Social.Alliances;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>What a member may do for the alliance.</summary>
public sealed class AllianceEditPermissionsPopupController : DetailWindowController
{
    private const string NotSetUp = "Please setup first the controller before calling this method.";

    private Player? edited;
    /// <summary>
    /// Kept from Setup, so that Save refreshes the alliance for which the popup was opened.
    /// </summary>
    private int alliance;

    public enum AlliancePermission
    {
        AssignToPosition = 0,
        KickPlayer = 1,
        ChangeAlliance = 2,
        Diplomacy = 3,
        Igm = 4,
        InviteToAlliance = 5,
        ManageForums = 6,
        ManageMap = 7,
        ManageSpecialization = 8,
    }

    /// <summary>A copy that the switches change.</summary>
    [ObservableValue] public OwnAllianceMember? currentAllianceMember { get; private set => Set(ref field, value); }

    [ObservableValue] public int numbersOfMembersWithAssignToPositionRights { get; private set => Set(ref field, value); }

    /// <summary>Somebody has to be able to give rights.</summary>
    [ObservableValue] public bool isOnlyOne { get; private set => Set(ref field, value); }

    [ObservableValue] public string name { get; private set => Set(ref field, value); } = "";

    public void Setup(Player playerToEdit)
    {
        ArgumentNullException.ThrowIfNull(playerToEdit);
        // Also serves as the mark of this Setup: the answer below compares it by reference with
        // the copy on show, and a later Setup puts another in its place.
        var copy = new OwnAllianceMember { permissions = new() };
        BeginAnew();
        (edited, currentAllianceMember, isOnlyOne, name) = (playerToEdit, copy, false, playerToEdit.nameDecoded);
        alliance = OwnPlayer.Get().alliance!.id;
        OwnAllianceMember.PromiseCollectionGetFromOwnAllianceMembers(alliance).Then(members =>
        {
            // Without a match in the list the copy stays empty and BeginWriting is not reached, so
            // Save sends nothing.
            if (!ReferenceEquals(copy, currentAllianceMember) || members.FirstOrDefault(member => member?.player?.id == playerToEdit.id) is not { } member)
                return;
            // Copied so that a switch does not change the member in the shared list before
            // anything is saved.
            copy.permissions = member.permissions.Copy();
            (copy.position, copy.positionDecoded, copy.player, copy.specialization) = (member.position, member.positionDecoded, member.player, member.specialization);
            (copy.joinAt, copy.onlineStatus, copy.onlineStatusEnum, copy.onlineStatusTitle) =
                (member.joinAt, member.onlineStatus, member.onlineStatusEnum, member.onlineStatusTitle);
            numbersOfMembersWithAssignToPositionRights = members.Count(static other => other?.permissions?.assignToPosition == true);
            // True if this member is the last who holds the right. With one holder it is true for
            // him and false for the others; with two it is false for both.
            isOnlyOne = numbersOfMembersWithAssignToPositionRights <= 1 && copy.permissions.assignToPosition;
            BeginWriting();
        }).Done();
    }

    [UICallable]
    public void SwitchPermissionValue(AlliancePermission permission)
    {
        var rights = currentAllianceMember?.permissions ?? throw new InvalidOperationException(NotSetUp);
        switch (permission)
        {
            // Has to stand before the plain case, which would otherwise take the right from its
            // last holder. With a count of 1 and the right on, the switch is refused; with a count
            // of 2, or with the right off, the plain case flips it.
            case AlliancePermission.AssignToPosition when numbersOfMembersWithAssignToPositionRights <= 1 && rights.assignToPosition:
                Toasts.Error("alliance_editMemberPopup_cantChangePermission");
                break;
            case AlliancePermission.AssignToPosition:
                rights.assignToPosition = !rights.assignToPosition;
                break;
            case AlliancePermission.KickPlayer:
                rights.kickPlayer = !rights.kickPlayer;
                break;
            case AlliancePermission.ChangeAlliance:
                rights.changeAlliance = !rights.changeAlliance;
                break;
            case AlliancePermission.Diplomacy:
                rights.diplomacy = !rights.diplomacy;
                break;
            case AlliancePermission.Igm:
                rights.IGM = !rights.IGM;
                break;
            case AlliancePermission.InviteToAlliance:
                rights.inviteToAlliance = !rights.inviteToAlliance;
                break;
            case AlliancePermission.ManageForums:
                rights.manageForums = !rights.manageForums;
                break;
            case AlliancePermission.ManageMap:
                rights.manageMap = !rights.manageMap;
                break;
            case AlliancePermission.ManageSpecialization:
                rights.manageSpecialization = !rights.manageSpecialization;
                break;
        }
    }

    [UICallable]
    public async Promise Save()
    {
        // A call without Setup is a mistake in the program and throws, while one before the list
        // has arrived is merely too early and returns quietly.
        if (edited is not { } player || currentAllianceMember is not { permissions: { } rights } member)
            throw new InvalidOperationException(NotSetUp);
        // An empty copy would take all rights away.
        if (!hasBegunWriting)
            return;
        var begun = Begun;
        // The request carries the title too, so the loaded one is sent back as it was. If the call
        // fails, neither the toast nor the closing follows.
        await StageServiceProvider.Get<IRestApiService>().AllianceApi.AllianceMemberAssignToPosition(player.id, new(rights.ToRequest(), member.positionDecoded));
        Toasts.Success("changesSaved");
        OwnAlliance.Get(forceRefresh: true, alliance);
        // The popup below saves his title together with the rights that it knows.
        await OwnAllianceMember.PromiseCollectionGetFromOwnAllianceMembers(alliance);
        // Closes the popup unless it has begun anew during the two waits.
        HideIfStill(begun);
    }

    [WindowSample(DetailWindows.AllianceEditPermissionsPopup)]
    private static void ShowSample() => AllianceMemberOpeners.WithMember(player => Opener.ShowAllianceEditPermissionsPopup(player));
}
