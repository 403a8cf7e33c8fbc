/*
 * Shows one invitation and sends the player's answer to it. Setup must run first, because Give
 * reads the id from the stored invitation. Both answers pass through Give, which waits for the
 * server and then, whatever the outcome, has LookAgain check whether the invitation is still open.
 */
using DODezade.UIComponents.Windows;
using RestAPI.Api;
using RestAPI.Client;
using RestAPI.Model;
using Velmora.Game.Backend;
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

    private static IAllianceApi Api => StageServiceProvider.Get<IRestApiService>().AllianceApi;

    /// <summary>
    /// isElsewhere is worked out once, on opening; an alliance that is null or has the id 0 counts
    /// as none.
    /// </summary>
    public void Setup(AllianceInvitation allianceInvitation) => (invitation, cooldownPeriod, isElsewhere) = (allianceInvitation, Limits.HoursInAlliance, OwnPlayer.Get().alliance is { id: > 0 });

    [UICallable]
    public async Promise AcceptInvite(AllianceInvitation allianceInvitation)
    {
        var begun = Begun;
        // Give lets a refusal through, so the refresh and the success message below are reached
        // only when the server agreed.
        await Give(Api.AllianceAcceptInvitation(AnswerTo(allianceInvitation)));
        OwnPlayer.Get(forceRefresh: true);
        Toasts.Success("embassy_InvitationAccepted");
        HideIfStill(begun);
    }

    [UICallable]
    public async Promise DeclineInvite(AllianceInvitation allianceInvitation)
    {
        var begun = Begun;
        await Give(Api.AllianceRejectInvitation(AnswerTo(allianceInvitation)));
        HideIfStill(begun);
    }

    [WindowSample(DetailWindows.JoinAlliance)]
    private static void ShowSample() =>
        Opener.ShowPopup<JoinAlliancePopup>(DetailWindows.JoinAlliance, static popup => popup.Setup(new() { id = 1, alliance = Alliance.Get(OwnPlayer.Get().alliance!.id) }));

    private static AcceptOrRejectInvitationBody AnswerTo(AllianceInvitation invited) => new(AcceptOrRejectInvitationBody.ActionEnum.Alliance, invited.id);

    /// <summary>
    /// The request is already under way when it is passed in; this only waits for it.
    /// </summary>
    private async Promise Give(Promise<ApiResponse<object>> answer)
    {
        // Both are read before the wait, since the popup may show another invitation by the time
        // the answer comes.
        var (begun, answered) = (Begun, invitation!.id);
        try
        {
            await answer;
        }
        finally
        {
            // Not awaited, so the caller does not wait for this second request, and its failure
            // does not replace that of the answer.
            LookAgain(begun, answered);
        }
    }
    /// <summary>After a refusal too: if the alliance has withdrawn it, there is nothing left to decide.</summary>
    private void LookAgain(int begun, int answered) => Embassy.PromiseGetFromOwnVillageEmbassy(OwnPlayer.Get().currentVillageId).Then(embassy =>
    {
        // Closes only if a list came and lacks the id: with 7 answered and 5 and 9 open it closes,
        // while a null list leaves the popup open.
        if (embassy.invitations?.Exists(open => open.id == answered) == false)
            HideIfStill(begun);
    }).Catch(Forgiven.Failure);
}
