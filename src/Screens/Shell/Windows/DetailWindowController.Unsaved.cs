using DODezade.UIComponents.Windows.Messages;

namespace DODezade.UIComponents.Windows;

// What the player writes in a window, and would lose with it: neither the window nor the program closes without a question.
public partial class DetailWindowController
{
    private string? begunWith
    {
        get;
        set
        {
            field = value;
            NotifyObservers(nameof(hasBegunWriting));
        }
    }

    /// <summary>What is to be changed has come. Until then nothing can be written or saved.</summary>
    [ObservableValue] public bool hasBegunWriting => begunWith is not null;

    /// <summary>He has changed what stood there, and neither sent nor saved it.</summary>
    public bool HasUnsaved => begunWith is not null && begunWith != Written;

    /// <summary>All of it in one text. A window that has some says when it is filled: <see cref="BeginWriting"/>.</summary>
    protected virtual string Written => "";

    /// <summary>What is written there is sent as a letter; otherwise it is saved.</summary>
    protected virtual bool IsLetter => false;

    /// <summary>Closes the window, and asks first if something would be lost.</summary>
    [UICallable]
    public void Leave() => Leave(Hide);

    /// <param name="whenThrownAway">Called at once if there is nothing to lose.</param>
    public void Leave(Action whenThrownAway)
    {
        if (HasUnsaved)
        {
            Opener.ShowPopup<ConfirmDiscardMessagesPopupController>(DetailWindows.ConfirmDiscardMessagePopup, popup => popup.Setup(ThrowAway, IsLetter));
        }
        else
        {
            whenThrownAway();
        }

        void ThrowAway()
        {
            begunWith = null;
            whenThrownAway();
        }
    }

    /// <summary>What stands there now was there before the player.</summary>
    protected void BeginWriting() => begunWith = Written;
}
