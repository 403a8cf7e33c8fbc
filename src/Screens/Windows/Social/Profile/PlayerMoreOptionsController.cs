/*
 * Offers a note, a report, an invitation and blocking for the player that Setup was given, so
 * Setup has to come first. Note and report hide this popup before they open the next one. Inviting
 * and blocking wait for the server, ask for the player anew and only then hide.
 */
namespace DODezade.UIComponents.Windows;

/// <summary>What can be done with another player, apart from writing to him.</summary>
public sealed class PlayerMoreOptionsController : DetailWindowController
{
    [ObservableValue] public Player? player { get; private set => Set(ref field, value); }

    /// <summary>He isn't in the player's alliance, and the player may invite to it.</summary>
    [ObservableValue] public bool mayInvite { get; private set => Set(ref field, value); }

    public void Setup(Player about)
    {
        ArgumentNullException.ThrowIfNull(about);
        player = about;
        var own = OwnPlayer.Get();
        // A player without an alliance may be invited, since null differs from the id of the own
        // one. One whose profile is missing may be too, as only a clear true counts as invited
        // already.
        mayInvite = own.hasRightToSentInvitation && own.alliance is { } alliance && about.alliance?.id != alliance.id && about.profile?.isPlayerInvited != true;
    }

    [UICallable]
    public void WriteNote()
    {
        Hide();
        Opener.OpenWriteNotePopup(player!);
    }

    [UICallable]
    public void ReportPlayer()
    {
        Hide();
        Opener.ShowReportPlayerPopup(player!);
    }

    [UICallable]
    public async Promise InviteToAlliance()
    {
        var begun = Begun;
        // Held before the await, so that the player who was invited is the one asked for again.
        var invited = player!;
        await StageServiceProvider.Get<IRestApiService>().AllianceApi.AllianceInvitePlayer(new(invited.id));
        Toasts.Success("alliance_invitePlayerPopup_playerInvited");
        invited.Update((int)Player.Query.All);
        HideIfStill(begun);
    }

    [UICallable]
    public async Promise ToggleBlockPlayer()
    {
        var begun = Begun;
        if (player is not { profile: { } profile } other)
            return;
        // Read before the request, because it decides both what is sent and what is said: for a
        // player who was ignored, false is sent and the toast tells that he no longer is.
        var wasIgnored = profile.isPlayerIgnoring;
        await StageServiceProvider.Get<IRestApiService>().PlayerApi.PlayerIgnore(new(other.id, !wasIgnored));
        Toasts.Success(wasIgnored ? "reportPlayer_nowUnignored" : "reportPlayer_nowIgnored");
        other.Update((int)Player.Query.All);
        HideIfStill(begun);
    }

    [WindowSample(DetailWindows.PlayerMoreOptionsPopup)]
    private static void ShowSample() =>
        Player.PromiseCollectionGetByFindPlayers("an").Then(found =>
            Opener.ShowPopup<PlayerMoreOptionsController>(DetailWindows.PlayerMoreOptionsPopup, popup => popup.Setup(found[0]))).Done();
}
