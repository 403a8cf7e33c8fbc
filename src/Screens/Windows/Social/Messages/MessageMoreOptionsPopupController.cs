/*
 * Offers further actions for a message: marking it unread, ignoring its sender or reporting it.
 * Setup must come first, as it supplies the message and the callback for marking. That work stays
 * with the opener, while ignoring is sent to the server from here.
 */
using DODezade.Interfaces;

namespace DODezade.UIComponents.Windows.Messages;

/// <summary>What can be done with a received message and its sender, apart from answering.</summary>
public sealed class MessageMoreOptionsPopupController : DetailWindowController
{
    private Action? markAsUnread;

    [ObservableValue] public Message? message { get; private set => Set(ref field, value); }

    /// <summary>
    /// True only for a message opened from the inbox view.
    /// </summary>
    [ObservableValue] public bool canMarkUnread { get; private set => Set(ref field, value); }

    public void Setup(Message messageToShow, MessageViewEnum view, Action markAsUnread)
    {
        ArgumentNullException.ThrowIfNull(messageToShow);
        (message, canMarkUnread, this.markAsUnread) = (messageToShow, view == MessageViewEnum.Inbox, markAsUnread);
        // A message tells little of who wrote it, not whether the player ignores him.
        messageToShow.senderData?.player?.Update((int)Player.Query.All);
    }

    [UICallable]
    public void MarkAsUnread()
    {
        // This popup goes first, because the callback may close the window that opened it.
        Hide();
        markAsUnread?.Invoke();
    }

    [UICallable]
    public async Promise ToggleBlockPlayer()
    {
        // Without a sender id and player there is nobody to ignore, so nothing is sent.
        if (message?.senderData is not { id: { } id, player: { } sender })
            return;
        // Read before the request, as it decides both the value sent and the toast: an ignored
        // sender gives true, so false is sent and the toast says he is no longer ignored.
        var wasIgnored = sender.profile?.isPlayerIgnoring == true;
        await StageServiceProvider.Get<IRestApiService>().PlayerApi.PlayerIgnore(new(id, !wasIgnored));
        Toasts.Success(wasIgnored ? "reportPlayer_nowUnignored" : "reportPlayer_nowIgnored");
        // Loads the new state, on which the next toggle depends. If the request fails, neither
        // toast nor update happens.
        sender.Update((int)Player.Query.All);
    }

    [UICallable]
    public void ReportMessage()
    {
        Hide();
        // A message already reported only brings a warning with the earlier reason; the report
        // popup isn't opened again.
        if (message!.isSpam)
        {
            Toasts.Show(Translate.DoTranslate("message_report_isAlready", "REASON", Translate.DoTranslate(message.spamReason ?? "")), ToastMessageType.Warning);
        }
        else
        {
            Opener.ShowReportMessagePopup(message);
        }
    }

    [WindowSample(DetailWindows.MessageMoreOptionsPopup)]
    private static void ShowSample()
    {
        var window = Opener.ShowPopup<MessageMoreOptionsPopupController>(DetailWindows.MessageMoreOptionsPopup);
        MessagePagination.PromiseGetFromOwnPlayerMessagesIncoming(5).Then(page =>
        {
            // The popup may have closed while the page loaded, and the page may be empty. The
            // sample's callback does nothing, so marking as unread only hides the popup.
            if (window is { IsRunning: true } && page.edges?.FirstOrDefault()?.node is { } first)
                window.Setup(first, MessageViewEnum.Inbox, static () => { });
        }).Done();
    }
}
