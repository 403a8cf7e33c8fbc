/*
 * Shows the alliance with its sent invitations, taken anew each time the popup is enabled, and
 * revokes one by its id.
 */
using System.Globalization;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>Whom the alliance has invited.</summary>
public sealed class AllianceInvitedPlayersPopupController : DetailWindowController
{
    [ObservableValue] public OwnAlliance? alliance { get; private set => Set(ref field, value); }

    [UICallable]
    public async Promise DeleteInvitation(string invitationId)
    {
        var begun = Begun;
        // The id comes as text; one that is no integer throws before anything is sent.
        if (!int.TryParse(invitationId, NumberStyles.Integer, CultureInfo.InvariantCulture, out var id))
            throw new InvalidOperationException("invitationId should be an integer.");
        await StageServiceProvider.Get<IRestApiService>().AllianceApi.AllianceRevokeInvitation(new(id));
        Toasts.Success("alliance_invitedPopup_invitationRemoved");
        // Closes the popup when no invitation is left, whether the list is missing or empty.
        if (await OwnAlliance.PromiseGet(alliance!.id) is { sentInvitations: null or { Count: 0 } })
            HideIfStill(begun);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        alliance = OwnPlayer.Get().alliance is { } own ? OwnAlliance.Get(own.id) : null;
    }
}
