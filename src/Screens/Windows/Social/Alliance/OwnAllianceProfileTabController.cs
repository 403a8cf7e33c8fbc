/*
 * Shows the player's own alliance with its members and offers inviting, editing a member and
 * writing to all. Enabling the tab fetches the alliance and observes it, and each call of that
 * observer fetches the members anew. A successful invitation goes through the same path, so
 * UpdateAlliance is the one place where both are renewed.
 */
using DODezade.UIComponents.Popups.Search;
using RADadedudev.GraphQL;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>The alliance as others see it, and its members.</summary>
public sealed class OwnAllianceProfileTabController : DetailWindowTabController
{
    [ObservableValue, PollForUpdates(30, (int)OwnAlliance.Query.All)] public OwnAlliance? alliance { get; private set => Set(ref field, value); }

    [ObservableValue] public GraphQLFetchableList<OwnAllianceMember>? allianceMembers { get; private set => Set(ref field, value); }

    [UICallable]
    public void OpenInvitePopup() => Opener.ShowPopup<PlayerSearchPopupController>(
        DetailWindows.PlayerSearchPopup, popup => popup.Setup(player => InvitePlayerCallback(player).Done(), "_invite"));

    [UICallable]
    public void EditMember(Player player) => Opener.ShowAllianceEditMember(player);

    [UICallable]
    public void WriteToAll() => Opener.ShowNewMessageToAlliance();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        UpdateAlliance();
    }

    /// <summary>
    /// If the request fails, the await throws, so neither the message of success nor the update
    /// follows.
    /// </summary>
    private async Promise InvitePlayerCallback(Player player)
    {
        await StageServiceProvider.Get<IRestApiService>().AllianceApi.AllianceInvitePlayer(new(player.id));
        Toasts.Success("alliance_invitePlayerPopup_playerInvited");
        UpdateAlliance();
    }

    /// <summary>
    /// Relies on an alliance being set: UpdateAlliance assigns it before it registers this method
    /// as observer.
    /// </summary>
    private void UpdateMembers() => allianceMembers = OwnAllianceMember.CollectionGetFromOwnAllianceMembers(forceRefresh: true, alliance!.id);

    private void UpdateAlliance()
    {
        // Without an alliance there is nothing to fetch, and the properties stay as they are.
        if (OwnPlayer.Get().alliance is not { } own)
            return;
        // The former object has to be let go before the property is replaced, or its changes would
        // go on fetching members.
        StopObserving(alliance);
        alliance = OwnAlliance.Get(forceRefresh: true, own.id);
        // Whoever joins or goes changes the alliance, too.
        ObserveWhole(alliance, UpdateMembers, deepObserve: false, instantlyCallWhenFilled: true);
    }
}
