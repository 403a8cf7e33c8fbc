/*
 * Keeps the embassy tab up to date with the player's alliance, the embassy of the current village
 * and whether he may found or leave an alliance. OnEnabled starts three sources: UpdateAlliance
 * follows the player's alliance, UpdateVillage takes the village data, and LookWhetherHeMayLeave
 * runs every second. OnDisabled stops that repeated call. Answers to invitations end in a fresh
 * fetch of embassy, which holds the open ones.
 */
using DODezade.UIComponents.Windows;
using RestAPI.Model;
using Velmora.Rules;
using Velmora.Screens.Windows;
using Building = DODezade.Generated.GraphQL.Building;

namespace DODezade.Scripts.UIComponents.Windows.EmbassyWindow;

/// <summary>The player's alliance, or the ways to one: invitations, neighbours, an own one.</summary>
public class EmbassyMainTabController : DetailWindowTabController
{
    private OwnPlayer? ownPlayer;

    [ObservableValue] public OwnAlliance? currentAlliance { get; private set => Set(ref field, value); }

    [ObservableValue] public Embassy? embassy { get; private set => Set(ref field, value); }

    [ObservableValue] public Building? currentEmbassyBuilding { get; private set => Set(ref field, value); }

    [ObservableValue] public bool mayFound { get; private set => Set(ref field, value); }

    [ObservableValue] public int levelToFound { get; } = Limits.EmbassyToFound;

    /// <summary>In hours.</summary>
    [ObservableValue] public int leavingTimeout { get; } = Limits.HoursInAlliance;

    /// <summary>He has been a member for long enough.</summary>
    [ObservableValue] public bool mayLeave { get; private set => Set(ref field, value); }

    [ObservableValue] public bool ancientPowersInUse { get; private set => Set(ref field, value); }

    [UICallable]
    public async Promise DeclineInvitation(AllianceInvitation invitation)
    {
        ArgumentNullException.ThrowIfNull(invitation);
        try
        {
            // There is no catch: a refusal still reaches the caller after the refresh in the
            // finally block.
            await StageServiceProvider.Get<IRestApiService>().AllianceApi.AllianceRejectInvitation(new(AcceptOrRejectInvitationBody.ActionEnum.Alliance, invitation.id));
        }
        finally
        {
            // After a refusal too: the alliance has withdrawn it.
            embassy?.Update((int)Embassy.Query.All);
        }
    }

    [UICallable]
    public void ShowInvitation(AllianceInvitation invitation) =>
        Opener.OpenJoinAlliancePopup(invitation);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (StageServiceProvider.Instance is null)
            return;
        ownPlayer = OwnPlayer.Get();
        ObserveProperty(ownPlayer, nameof(OwnPlayer.alliance), UpdateAlliance);
        // Called once by hand so that the present alliance is shown without waiting for a change.
        UpdateAlliance();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(UpdateVillage);
        // Time alone can turn mayLeave to true without any data changing, so it is looked at again
        // each second.
        RepeatedCallHelper.RepeatedCallingUnique(LookWhetherHeMayLeave, 1.0, Node);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RepeatedCallHelper.StopRepeatedCalling(LookWhetherHeMayLeave);
    }

    /// <summary>
    /// Without an alliance the comparison is with null and gives false. If leaving is allowed at
    /// 1000, the result is false at 999 and true at 1000.
    /// </summary>
    private void LookWhetherHeMayLeave() => mayLeave = currentAlliance?.canLeaveAllianceAt <= GameHelper.GetTimestamp();

    private void UpdateAlliance()
    {
        // The old alliance must be let go before currentAlliance is replaced, or its changes would
        // go on calling back.
        StopObserving(currentAlliance);
        // Remembered before the replacement, to tell a real change of alliance from a mere
        // refresh.
        var former = currentAlliance?.id;
        // An alliance whose id is 0 counts as none, just like null.
        currentAlliance = ownPlayer?.alliance is { id: > 0 } alliance ? OwnAlliance.Get(forceRefresh: true, alliance.id) : null;
        ObserveWhole(currentAlliance, LookWhetherHeMayLeave, deepObserve: false);
        // Also true when there was no alliance before and there is none now, as both ids are null;
        // then nothing is reloaded or scrolled.
        if (former == currentAlliance?.id)
            return;
        // Invitations and neighbours are others then, and what he can do now stands at the top.
        embassy?.Update((int)Embassy.Query.All);
        ScrollView.ShowBeginning(Node);
    }

    private void UpdateVillage(OwnVillage village)
    {
        currentEmbassyBuilding = village.GetBuilding(Building.TypeId.Embassy);
        // A village without an embassy gives a null level, and the comparison is then false.
        mayFound = currentEmbassyBuilding?.level >= levelToFound;
        embassy = Embassy.GetFromOwnVillageEmbassy(forceRefresh: true, village.id);
    }

    [WindowSample(DetailWindows.Embassy)]
    private static void ShowSample() => BuildingWindowSamples.Open(Building.TypeId.Embassy);
}
