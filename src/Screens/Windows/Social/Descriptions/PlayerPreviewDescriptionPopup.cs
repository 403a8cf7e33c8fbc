/*
 * Holds copies of the two texts for display and a callback that saves them. Setup supplies all
 * three before the window is used. The player either confirms, which closes the preview and runs
 * the callback, or goes on editing, which only closes it.
 */
namespace DODezade.UIComponents.Windows;

/// <summary>Shows the player's texts as others will see them, before they are saved.</summary>
public sealed class PlayerPreviewDescriptionPopup : DetailWindowController
{
    private Action? saveChangesCallback;

    [ObservableValue] public string? currentColumn1 { get; private set => Set(ref field, value); }

    [ObservableValue] public string? currentColumn2 { get; private set => Set(ref field, value); }

    /// <summary>His medals stand in the texts.</summary>
    [ObservableValue] public int playerId => OwnPlayer.Get().id;

    public void Setup(Action saveChangesCallback, string? currentColumn1, string? currentColumn2)
    {
        ArgumentNullException.ThrowIfNull(saveChangesCallback);
        this.saveChangesCallback = saveChangesCallback;
        // An empty text becomes null, so the view has a single value for "nothing written".
        this.currentColumn1 = string.IsNullOrEmpty(currentColumn1) ? null : currentColumn1;
        this.currentColumn2 = string.IsNullOrEmpty(currentColumn2) ? null : currentColumn2;
    }

    [UICallable]
    public void SaveChanges()
    {
        // The preview goes first, so it is already told to hide when the callback starts saving
        // and may hide the window it came from.
        Hide();
        saveChangesCallback?.Invoke();
    }

    [UICallable]
    public void ContinueEdit() => Hide();

    [WindowSample(DetailWindows.PlayerPreviewDescriptionPopup)]
    private static void ShowSample() => Opener.ShowPopup<PlayerPreviewDescriptionPopup>(
        DetailWindows.PlayerPreviewDescriptionPopup, static preview => preview.Setup(static () => { }, "[b]Peace[/b] to all neighbours.", "I trade iron for crop."));
}
