/*
 * Lets the player write a note about another one and saves it. Init empties the field and asks for
 * the whole player; only his answer fills in the old note and begins the writing. Save does
 * nothing until then, or an empty field could replace a note that hasn't come yet.
 */
using RestAPI.Model;

namespace DODezade.UIComponents.Windows;

/// <summary>What the player notes about another one; nobody else reads it.</summary>
public sealed class PlayerDetailsEditNoteController : DetailWindowController
{
    [ObservableValue] public Player? player { get; private set => Set(ref field, value); }

    [ObservableValue] public string playerNote { get; set => Set(ref field, value); } = "";

    protected override string Written => playerNote;

    public void Init(Player about)
    {
        ArgumentNullException.ThrowIfNull(about);
        BeginAnew();
        (player, playerNote) = (about, "");
        Player.PromiseGet(about.id).Then(whole =>
        {
            // A second answer must not replace what is being written, and an answer for a player
            // who was shown before must not end up under the present one.
            if (hasBegunWriting || player != about)
                return;
            playerNote = whole.profile!.personalNoteDecoded;
            BeginWriting();
        }).Done();
    }

    [UICallable]
    public async Promise Save()
    {
        if (!hasBegunWriting || player is not { } about)
            return;
        var begun = Begun;
        await StageServiceProvider.Get<IRestApiService>().PlayerApi.PlayerUpdateNote(new(PlayerUpdateNoteRequestBody.ActionEnum.Account, about.id, playerNote));
        Toasts.Success("changesSaved");
        about.Update((int)Player.Query.All);
        HideIfStill(begun);
    }

    [WindowSample(DetailWindows.PlayerDetailsEditNotePopup)]
    private static void ShowSample() => Opener.OpenWriteNotePopup(Player.Get(OwnPlayer.Get().id));
}
