/*
 * Edits one member from two answers that may come in any order: the list of members gives role,
 * title and rights, the whole player gives the note. Setup empties the fields and starts both
 * requests, and each answer is dropped if the popup has begun anew since. FollowMember keeps the
 * member up to date while the list changes. Save sends what the player has the right to change,
 * then refreshes the data and closes the popup.
 */
using RestAPI.Model;
using Velmora.Screens.Social.Alliances;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>The role and title of a member, and what the player notes about him.</summary>
public sealed class AllianceEditMemberPopupController : DetailWindowController
{
    /// <summary>
    /// The note as it was loaded; Save compares with it, so that an untouched note is not sent.
    /// </summary>
    private string savedNote = "";

    [ObservableValue] public Player? player { get; private set => Set(ref field, value); }

    [ObservableValue] public OwnAlliance? ownAlliance { get; private set => Set(ref field, value); }

    /// <summary>As the server knows him; until then nothing can be saved.</summary>
    [ObservableValue] public OwnAllianceMember? currentAllianceMember { get; private set => Set(ref field, value); }

    [ObservableValue] public OwnAllianceMemberSpecialization role { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(chosenRole)); } }

    /// <summary>The same as a number, for a row of choices.</summary>
    [ObservableValue] public int chosenRole { get => (int)role; set => SetRole((OwnAllianceMemberSpecialization)value); }

    [ObservableValue] public string title { get; set => Set(ref field, value); } = "";

    [ObservableValue] public string playerNote { get; set => Set(ref field, value); } = "";

    /// <summary>Nobody keeps notes about himself, or removes himself.</summary>
    [ObservableValue] public bool isOther { get; private set => Set(ref field, value); }

    protected override string Written => playerNote;

    public void Setup(Player playerToEdit)
    {
        ArgumentNullException.ThrowIfNull(playerToEdit);
        ownAlliance = OwnAlliance.Get(OwnPlayer.Get().alliance!.id);
        (player, isOther) = (playerToEdit, playerToEdit.id != OwnPlayer.Get().id);
        (currentAllianceMember, role, title, playerNote) = (null, OwnAllianceMemberSpecialization.NONE, "", "");
        BeginAnew();
        // Remembered so that a late answer about an earlier player cannot fill the fields of this
        // one.
        var current = Begun;
        OwnAllianceMember.PromiseCollectionGetFromOwnAllianceMembers(ownAlliance.id).Then(members =>
        {
            // If he is not in the list, the member stays null and Save does nothing.
            if (current != Begun || Find(members) is not { } member)
                return;
            (currentAllianceMember, role, title) = (member, member.specialization ?? OwnAllianceMemberSpecialization.NONE, member.positionDecoded);
            ObserveWholeOnly(members, FollowMember, deepObserve: false);
        }).Done();
        // Does not wait for the list. Until this answer is there, hasBegunWriting keeps Save from
        // sending the empty note over the real one.
        Player.PromiseGet(playerToEdit.id).Then(whole =>
        {
            if (current != Begun)
                return;
            // The list of members brings no notes.
            savedNote = playerNote = whole.profile!.personalNoteDecoded;
            BeginWriting();
        }).Done();
    }

    [UICallable]
    public void SetRole(OwnAllianceMemberSpecialization role) => this.role = role;

    [UICallable]
    public void EditPermissions()
    {
        // Somebody may have put the player out while he looked at the member.
        if (OwnPlayer.Get().alliance is null)
            Toasts.Error("nachrichten.du_bist_in_keiner_allianz");
        else
            Opener.ShowAllianceEditPermissionsPopup(player!);
    }

    [UICallable]
    public void Kick() => Opener.ShowAllianceKickMember(player!);

    [UICallable]
    public void ShowProfile() => Opener.OpenPlayerProfilePopup(player!.id);

    [UICallable]
    public async Promise Save()
    {
        // The three are taken into locals, so a new Setup during the calls cannot change whom the
        // steps after them are for.
        if (currentAllianceMember is not { permissions: { } permissions } || player is not { } edited || ownAlliance is not { } alliance)
            return;
        var begun = Begun;
        var services = StageServiceProvider.Get<IRestApiService>();
        var calls = new List<IPromise>();
        if (alliance.myPermissions?.manageSpecialization == true)
        {
            calls.Add(services.AllianceApi.AllianceMemberSetSpecialization(edited.id, new(
                AllianceMemberSpecializationRequestBody.ActionEnum.Alliance, (AllianceMemberSpecializationRequestBody.SpecializationEnum)(int)role)));
        }

        // Title and rights travel in one request, so the rights of the member are sent back along
        // with a new title. This is why they have to be current.
        if (alliance.myPermissions?.assignToPosition == true)
            calls.Add(services.AllianceApi.AllianceMemberAssignToPosition(edited.id, new(permissions.ToRequest(), title)));
        if (isOther && hasBegunWriting && playerNote != savedNote)
            calls.Add(services.PlayerApi.PlayerUpdateNote(new(PlayerUpdateNoteRequestBody.ActionEnum.Account, edited.id, playerNote)));
        // The calls are already under way and run side by side. If one fails, nothing below runs:
        // no toast is shown and the popup stays open with what was written.
        await Promise.All(calls);

        Toasts.Success("changesSaved");
        edited.Update((int)Player.Query.All);
        OwnAllianceMember.CollectionGetFromOwnAllianceMembers(forceRefresh: true, alliance.id);
        // Leaves the popup open if it was set up for somebody else while the calls ran.
        HideIfStill(begun);
    }

    // Each answer fills the objects of the list with whoever stands in their places then, and the rights of another must not be saved for him.
    private void FollowMember(ServerObject members)
    {
        // Null means that the first answer is still to come, and that one also has to set role and
        // title. If the member has left the list, this becomes null and Save sends nothing more.
        // Role and title are left alone here, as the player may be changing them.
        if (currentAllianceMember is not null)
            currentAllianceMember = Find((IEnumerable<OwnAllianceMember?>)members);
    }

    private OwnAllianceMember? Find(IEnumerable<OwnAllianceMember?> members) => members.FirstOrDefault(member => member?.player?.id == player!.id);

    [WindowSample(DetailWindows.AllianceEditMemberPopup)]
    private static void ShowSample() => AllianceMemberOpeners.WithMember(player => Opener.ShowAllianceEditMember(player));
}
