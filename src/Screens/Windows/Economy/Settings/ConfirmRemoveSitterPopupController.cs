/*
 * Asks for confirmation before a sitting is ended, and leaves the ending itself to the caller. Ask
 * opens the popup for the given window and passes the sitter's player and the callback to Setup;
 * Remove then runs that callback.
 */
using DODezade.UIComponents.Windows;

namespace DODezade.Scripts.UIComponents.Windows.Settings;

/// <summary>Asks before one player stops looking after the account of another.</summary>
public class ConfirmRemoveSitterPopupController : DetailWindowController
{
    private Func<Promise>? confirmDeleteCallback;

    [ObservableValue] public Player? player { get; private set => Set(ref field, value); }

    public static void Ask(DetailWindows window, Sitter sitter, Func<Promise> whenConfirmed) => Opener.ShowPopup<ConfirmRemoveSitterPopupController>(window, popup => popup.Setup(sitter, whenConfirmed));

    public void Setup(Sitter sitter, Func<Promise> confirmCallback) => (player, confirmDeleteCallback) = (sitter.player, confirmCallback);

    [UICallable]
    public void Remove()
    {
        // The popup hides without waiting for the promise, so the callback has to report its own
        // outcome. Without a callback it just closes.
        confirmDeleteCallback?.Invoke().Done();
        Hide();
    }

    [WindowSample(DetailWindows.ConfirmRemoveSitterPopup)]
    private static void ShowSample() => ShowSample(DetailWindows.ConfirmRemoveSitterPopup);

    [WindowSample(DetailWindows.ConfirmRemoveSitterForPopup)]
    private static void ShowOtherSample() => ShowSample(DetailWindows.ConfirmRemoveSitterForPopup);

    /// <summary>
    /// The sample callback is already resolved, so confirming it removes nobody.
    /// </summary>
    private static void ShowSample(DetailWindows window) => Ask(window, new() { player = Player.Get(OwnPlayer.Get().id) }, static () => Promise.Resolved());
}
