/*
 * Shows the world given to Setup and, on Confirm, hands it to the caller's callback and hides;
 * taking it off the list is left to that callback.
 */
using DODezade.UIComponents.Windows;

namespace DODezade;

/// <summary>Asks before a world leaves the list of those that the player knows.</summary>
public sealed class RemoveSavedServerPopupController : DetailWindowController
{
    private Action<ServerInfo>? confirmCallback;

    [ObservableValue] public ServerInfo? selectedServer { get; private set => Set(ref field, value); }

    public void Setup(ServerInfo server, Action<ServerInfo> confirmCallback) => (selectedServer, this.confirmCallback) = (server, confirmCallback);

    [UICallable]
    public void Confirm()
    {
        // If Setup was not called, the callback is null and the window just closes.
        confirmCallback?.Invoke(selectedServer!);
        Hide();
    }

    [WindowSample(DetailWindows.RemoveSavedServer)]
    private static void ShowSample() => Opener.ShowPopup<RemoveSavedServerPopupController>(
        DetailWindows.RemoveSavedServer, static popup => popup.Setup(new() { name = "Amber Coast" }, static _ => { }));
}
