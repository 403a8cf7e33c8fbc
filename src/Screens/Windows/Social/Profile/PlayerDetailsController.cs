using DODezade.Enums;
using DODezade.Generated.GraphQL;
using DODezade.Interfaces.Services;
using DODezade.Services;
using DODezade.UIComponents.Windows.Messages;
using RADadedudev;
using Velmora.Engine;
using Velmora.Screens.Shell;
using Velmora.Screens.Texts;

namespace DODezade.UIComponents.Windows;

/// <summary>What can be known of a player, and what can be done with him.</summary>
public sealed class PlayerDetailsController : DetailWindowController, ILinkTarget<int>
{
    public enum Tab
    {
        Info = 0,
        Villages = 1,
        Description = 2,
    }

    // Whatever was asked for the player before comes too late.
    private object? shown;

    [ObservableValue] public Player? player { get; private set => Set(ref field, value); }

    [ObservableValue] public int currentTab { get; set => Set(ref field, value); }

    [ObservableValue] public ObservableList<Village> villages { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public bool mayWriteMessage { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isOther { get; private set => Set(ref field, value); }

    /// <summary>He has no alliance yet, or another one, and the player has one to invite him to.</summary>
    [ObservableValue] public bool mayInvite { get; private set => Set(ref field, value); }

    private static DetailWindowsShowController? Opener => StageServiceProvider.Get<ISharedUIService>().DetailWindowsShowController;

    public void Setup(int thing)
    {
        currentTab = (int)Tab.Info;
        villages = [];
        StopObserving(player);
        player = Player.Get(forceRefresh: true, thing);
        isOther = thing != OwnPlayer.Get().id;
        ObserveWhole(player, UpdatePlayer, deepObserve: false, instantlyCallWhenFilled: false);
    }

    [UICallable]
    public void WriteMessage() => Opener?.ShowPopup<NewMessagePopupController>(DetailWindows.NewMessage, composer => composer.Setup(player));

    [UICallable]
    public void WriteNote() => Opener?.ShowPopup<PlayerDetailsEditNoteController>(DetailWindows.PlayerDetailsEditNotePopup, popup => popup.Init(player!));

    [UICallable]
    public async Promise InviteToAlliance()
    {
        var invited = player!;
        await StageServiceProvider.Get<IRestApiService>().AllianceApi.AllianceInvitePlayer(new(invited.id));
        Toasts.Success("alliance_invitePlayerPopup_playerInvited");
        invited.Update((int)Player.Query.All);
    }

    [UICallable]
    public async Promise ToggleBlockPlayer()
    {
        if (player is not { profile: { } profile } other)
            return;
        var wasIgnored = profile.isPlayerIgnoring;
        await StageServiceProvider.Get<IRestApiService>().PlayerApi.PlayerIgnore(new(other.id, !wasIgnored));
        Toasts.Success(wasIgnored ? "reportPlayer_nowUnignored" : "reportPlayer_nowIgnored");
        other.Update((int)Player.Query.All);
    }

    private void UpdatePlayer()
    {
        var current = shown = new();
        var own = OwnPlayer.Get();
        mayWriteMessage = own.MayWriteMessage(player!);
        mayInvite = isOther && own.alliance is { } alliance && player!.alliance?.id != alliance.id && player.profile?.isPlayerInvited != true;
        Village.PromiseCollectionGetFromPlayerVillages(player!.id).Then(list =>
        {
            if (ReferenceEquals(current, shown))
                villages = [.. list];
        }).Done();
    }

    [WindowSample(DetailWindows.PlayerDetailsPopup)]
    private static void ShowSample(DetailWindowsShowController opener) =>
        opener.ShowPopup<PlayerDetailsController>(DetailWindows.PlayerDetailsPopup, static window => window.Setup(OwnPlayer.Get().id));
}
