/*
 * Takes the password, asks the server to remove the member and sorts the outcome. Setup stores the
 * player and fills in the password of OwnWorlds. KickPlayer then either closes the popup and
 * refreshes the alliance, or stays open with an error if the password was refused.
 */
using RestAPI.Client;
using Velmora.Game.Session;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>Asks for the password before a member is removed.</summary>
public sealed class AllianceKickPlayerPopupController : DetailWindowController
{
    private const int WrongPassword = 400;

    [ObservableValue] public Player? player { get; private set => Set(ref field, value); }

    /// <summary>What stands in the field; it is forgotten after each answer and when the popup closes.</summary>
    [ObservableValue]
    public string password
    {
        get;
        set
        {
            // Typing takes the error away, but emptying the field does not, so the error outlasts
            // the reset after a refusal.
            if (Set(ref field, value) && value.Length > 0)
                hasError = false;
        }
    } = "";

    [ObservableValue] public bool needsPassword => !OwnWorlds.IsPlayed;

    [ObservableValue] public bool hasError { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(errorText)); } }

    [ObservableValue] public string errorText => hasError ? Translate.DoTranslate("alliance_kickRefused") : "";

    public void Setup(Player playerToKick)
    {
        ArgumentNullException.ThrowIfNull(playerToKick);
        (player, hasError, password) = (playerToKick, false, OwnWorlds.Password);
    }

    [UICallable]
    public async Promise KickPlayer()
    {
        var (kicked, begun) = (player!, Begun);
        try
        {
            await StageServiceProvider.Get<IRestApiService>().AllianceApi.AllianceKickPlayer(new(kicked.id, password));
        }
        catch (Exception failure) when (IsStill(begun))
        {
            (password, hasError) = (OwnWorlds.Password, failure is ApiException { ErrorCode: WrongPassword });
            if (!hasError)
                throw;
            return;
        }

        HideIfStill(begun);
        // The popup for editing the same member has nothing left to edit; one that shows somebody
        // else stays open.
        if (StageServiceProvider.Get<IWindowsService>().GetWindow<AllianceEditMemberPopupController>(DetailWindows.AllianceEditMemberPopup) is { IsRunning: true } editor && editor.player == kicked)
            editor.Hide();
        Toasts.Success("alliance_kickPlayerPopup_playerKicked");
        OwnAlliance.Get(forceRefresh: true, OwnPlayer.Get().alliance!.id);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        password = "";
    }

    [WindowSample(DetailWindows.AllianceKickPlayerPopup)]
    private static void ShowSample() => AllianceMemberOpeners.WithMember(player => Opener.ShowAllianceKickMember(player));
}
