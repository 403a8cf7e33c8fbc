/*
 * Two popups that ask for confirmation before messages or written text are lost. Whoever opens one
 * hands over a callback through Setup; the confirm method runs it and then hides the popup, and
 * nothing else here runs it.
 */
namespace DODezade.UIComponents.Windows.Messages;

/// <summary>Asks before messages are deleted.</summary>
public sealed class ConfirmDeleteMessagesPopupController : DetailWindowController
{
    private Action? confirmDeleteCallback;

    [ObservableValue] public int selectedMessages { get; private set => Set(ref field, value); }

    /// <summary>
    /// The rights are checked before the popup opens: for a sitter who is refused, nothing is shown
    /// and delete is not called.
    /// </summary>
    public static void Ask(int amount, Action delete)
    {
        if (SitterRights.Allow(OwnPlayer.PermissionMask.DeleteReportsMessages))
            Opener.ShowPopup<ConfirmDeleteMessagesPopupController>(DetailWindows.ConfirmDeleteMessagesPopup, popup => popup.Setup(delete, amount));
    }

    public void Setup(Action? confirmCallback, int amount) => (confirmDeleteCallback, selectedMessages) = (confirmCallback, amount);

    [UICallable]
    public void ConfirmDeleteMessages()
    {
        // A null callback merely closes the popup. Hide does not wait for work that the callback
        // has only started, such as a request.
        confirmDeleteCallback?.Invoke();
        Hide();
    }

    [WindowSample(DetailWindows.ConfirmDeleteMessagesPopup)]
    private static void ShowSample() => Ask(3, static () => { });
}

/// <summary>Asks before something that was written is thrown away.</summary>
public sealed class ConfirmDiscardMessagesPopupController : DetailWindowController
{
    private Action? discardCallback;

    /// <summary>It would have been sent, not saved.</summary>
    [ObservableValue] public bool isLetter { get; private set => Set(ref field, value); }

    public void Setup(Action? discard, bool isLetter = true) => (discardCallback, this.isLetter) = (discard, isLetter);

    [UICallable]
    public void ConfirmDiscard()
    {
        discardCallback?.Invoke();
        Hide();
    }
}
