/*
 * Shows a title and a text field with a first value, and hands the text to the callback given in
 * Setup once the player confirms.
 */
using DODezade.UIComponents.Windows;

namespace DODezade.Scripts.UIComponents.Popups.Debug;

/// <summary>Asks for one value.</summary>
public class GenericInputPopupController : DetailWindowController
{
    private Action<string>? callback;

    [ObservableValue] public string title { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string input { get; set => Set(ref field, value); } = "";

    public void Setup(Action<string>? whenConfirmed, string itsTitle, string defaultInput) => (callback, title, input) = (whenConfirmed, itsTitle, defaultInput);

    [UICallable]
    public void ConfirmSelection()
    {
        // The text goes on as it stands, even when empty, and before the popup hides. Without a
        // callback, confirming only closes it.
        callback?.Invoke(input);
        Hide();
    }
}
