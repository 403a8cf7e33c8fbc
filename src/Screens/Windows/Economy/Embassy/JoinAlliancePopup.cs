using DODezade.UIComponents.Windows;
using RestAPI.Model;
using Velmora.Rules;

namespace DODezade.Scripts.UIComponents.Windows.EmbassyWindow;

/// <summary>An invitation into an alliance.</summary>
public class JoinAlliancePopup : DetailWindowController
{
    [ObservableValue] public AllianceInvitation? invitation { get; private set => Set(ref field, value); }

    /// <summary>The player has to leave his own first.</summary>
    [ObservableValue] public bool isElsewhere { get; private set => Set(ref field, value); }

    /// <summary>In hours.</summary>
    [ObservableValue] public int cooldownPeriod { get; private set => Set(ref field, value); }

    public void Setup(AllianceInvitation allianceInvitation) => (invitation, cooldownPeriod, isElsewhere) = (allianceInvitation, Limits.HoursInAlliance, OwnPlayer.Get().alliance is { id: > 0 });

    [UICallable]
    public async Promise AcceptInvite(AllianceInvitation allianceInvitation)
    {
        await StageServiceProvider.Get<IRestApiService>().AllianceApi.AllianceAcceptInvitation(new(AcceptOrRejectInvitationBody.ActionEnum.Alliance, allianceInvitation.id));
        OwnPlayer.Get(forceRefresh: true);
        RefreshEmbassy();
        Toasts.Success("embassy_InvitationAccepted");
        Hide();
    }

    [UICallable]
    public async Promise DeclineInvite(AllianceInvitation allianceInvitation)
    {
        await StageServiceProvider.Get<IRestApiService>().AllianceApi.AllianceRejectInvitation(new(AcceptOrRejectInvitationBody.ActionEnum.Alliance, allianceInvitation.id));
        RefreshEmbassy();
        Hide();
    }

    [WindowSample(DetailWindows.JoinAlliance)]
    private static void ShowSample() =>
        Opener.ShowPopup<JoinAlliancePopup>(DetailWindows.JoinAlliance, static popup => popup.Setup(new() { alliance = Alliance.Get(OwnPlayer.Get().alliance!.id) }));

    private static void RefreshEmbassy() => Embassy.GetFromOwnVillageEmbassy(forceRefresh: true, OwnPlayer.Get().currentVillageId);
}
