/*
 * Shows one message and offers to answer, delete, archive or recover it, or to step to its
 * neighbours. Setup is the entry for each message, also when the player steps on within the same
 * window; it watches the paginated list, so that SearchNeighboringMessages runs again when items
 * change. Server commands are asynchronous, and the window may show another message before they
 * end, so they remember at the start which showing they belong to.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows.GoldClub;
using RestAPI.Api;
using RestAPI.Model;

namespace DODezade.UIComponents.Windows.Messages;

/// <summary>One message, with the way to its neighbours in the list that it was opened from.</summary>
public sealed class MessageFullViewController : DetailWindowController
{
    private PaginatedListProvider<Message>? messagesPaginatedData;
    /// <summary>
    /// The id for which another page was last requested; it stops endless loading for a message
    /// that the list doesn't contain.
    /// </summary>
    private int searchedFor;

    [ObservableValue] public Message? message { get; private set => Set(ref field, value); }

    /// <summary>The newer one.</summary>
    [ObservableValue] public Message? nextMessage { get; private set => Set(ref field, value); }

    /// <summary>The older one.</summary>
    [ObservableValue] public Message? prevMessage { get; private set => Set(ref field, value); }

    /// <summary>It was opened from a list with others. Without one nobody knows whether it is the newest.</summary>
    [ObservableValue] public bool hasNeighbours { get; private set => Set(ref field, value); }

    [ObservableValue] public MessageViewEnum currentView { get; private set => Set(ref field, value); }

    /// <summary>There is somebody to answer, and the player may.</summary>
    [ObservableValue] public bool mayWriteMessage { get; private set => Set(ref field, value); }

    /// <summary>Why he may not.</summary>
    [ObservableValue] public string whyNot { get; private set => Set(ref field, value); } = "";

    private static IMessageApi Api => StageServiceProvider.Get<IRestApiService>().MessageApi;

    public void Setup(Message messageToShow, MessageViewEnum view, PaginatedListProvider<Message>? paginatedData)
    {
        ArgumentNullException.ThrowIfNull(messageToShow);
        BeginAnew();
        (currentView, message) = (view, messageToShow);
        var ban = OwnPlayer.Get().messagesBan;
        // The reason for a ban is given only if there is a sending player and the ban is active;
        // otherwise the general text is set, even when answering is allowed.
        whyNot = messageToShow.senderData?.player is null || ban?.isActive != true ? Translate.DoTranslate("messages_noAnswer") : MessageOpeners.ReasonOf(ban);
        mayWriteMessage = messageToShow.senderData is { id: { } sender, player: not null } && OwnPlayer.Get().MayWriteMessage(Player.Get(sender));
        // Stepping to a neighbour passes the same list again, and then the observer is kept. For
        // another list the old observer is removed first, or changes there would still trigger a
        // search.
        if (!ReferenceEquals(messagesPaginatedData, paginatedData))
        {
            messagesPaginatedData?.StopObserving(nameof(paginatedData.items), SearchNeighboringMessages);
            messagesPaginatedData = paginatedData;
            paginatedData?.ObservePropertyByName(nameof(paginatedData.items), SearchNeighboringMessages);
        }

        // Needed even if the list is unchanged: a new message has other neighbours, and no change
        // of items would announce that.
        SearchNeighboringMessages();
        // The player only reads: that it stays unread is nothing to tell him.
        if (view == MessageViewEnum.Inbox)
            Mark(MarkMessages.MarkEnum.Read).Catch(static _ => { });
    }

    [UICallable]
    public void OpenDifferentMessage(Message? other)
    {
        if (other is null)
            return;
        Setup(other, currentView, messagesPaginatedData);
        ScrollView.ShowBeginning(Node);
    }

    public async Promise MarkAsUnread()
    {
        var begun = Begun;
        await Mark(MarkMessages.MarkEnum.Unread);
        HideIfStill(begun);
    }

    [UICallable]
    public void Answer() => Opener.ShowNewMessagePopup(message: message);

    [UICallable]
    public void ShowConfirmDeleteMessagesPopup()
    {
        // The id is taken now, because another message may be shown by the time the player
        // confirms.
        var id = message!.id;
        ConfirmDeleteMessagesPopupController.Ask(1, () => HideAfter(Api.MessageDelete(new([id]))).Done());
    }

    [UICallable]
    public async Promise ArchiveMessage()
    {
        if (OwnPlayer.Get().goldFeatures?.goldClub == true)
            await HideAfter(Api.MessageArchive(new([message!.id])));
        else
            Opener.ShowGoldClubPopup(GoldClubFeature.MessageAndReportArchive);
    }

    [UICallable]
    public Promise RecoverMessage() => HideAfter(Api.MessageRecover(new([message!.id])));

    [UICallable]
    public void ShowMoreOptions() => Opener.ShowPopup<MessageMoreOptionsPopupController>(
        DetailWindows.MessageMoreOptionsPopup, popup => popup.Setup(message!, currentView, () => MarkAsUnread().Done()));

    protected override void OnDisabled()
    {
        base.OnDisabled();
        messagesPaginatedData?.Refresh();
    }

    /// <summary>
    /// Runs a command and then closes the window, unless it shows something else by now. If the
    /// command fails, the await throws: the window stays and nothing is refreshed.
    /// </summary>
    private async Promise HideAfter<T>(Promise<T> command)
    {
        // He may read the next one by the time it is done, or this one again.
        var begun = Begun;
        await command;
        // OnDisabled refreshes the list when the window goes away; if it stays open for another
        // message, the list has to be refreshed here.
        if (IsStill(begun))
            Hide();
        else
            messagesPaginatedData?.Refresh();
        Generated.GraphQL.Messages.GetFromOwnPlayerMessages(forceRefresh: true);
    }

    private async Promise Mark(MarkMessages.MarkEnum mark)
    {
        // Kept in a local, since message may be replaced during the await and the wrong one would
        // be updated.
        var marked = message!;
        await Api.MessageMark(new([marked.id], mark));
        marked.Update((int)Message.Query.All);
        Generated.GraphQL.Messages.GetFromOwnPlayerMessages(forceRefresh: true);
    }

    private void SearchNeighboringMessages()
    {
        var items = messagesPaginatedData?.items ?? [];
        // Gives -1 if the message is not listed, and then both neighbours are null.
        var index = items.FindLastIndex(other => other?.id == message!.id);
        // Lower indexes are newer. With three items and the message at index 2, the newer one is
        // items[1] and there is no older one, so another page is requested if the list has more.
        nextMessage = index > 0 ? items[index - 1] : null;
        prevMessage = index >= 0 && index < items.Count - 1 ? items[index + 1] : null;
        hasNeighbours = nextMessage is not null || prevMessage is not null;
        // One that is no longer listed must not make the whole list come.
        if (prevMessage is not null || messagesPaginatedData is not { HasMore: true, IsLoading: false } list || (index < 0 && searchedFor == message!.id))
            return;
        searchedFor = message!.id;
        // The new page changes items, which calls this method again. A listed message thus keeps
        // asking until an older one appears or nothing more is left; an unlisted one asks once.
        list.AskMore();
    }

    [WindowSample(DetailWindows.MessageFullView)]
    private static void ShowSample()
    {
        var window = Opener.ShowPopup<MessageFullViewController>(DetailWindows.MessageFullView);
        MessagePagination.PromiseGetFromOwnPlayerMessagesIncoming(5).Then(page =>
        {
            // The page arrives later, when the window may be gone or the inbox empty. Setup with
            // the Inbox view also marks this message as read.
            if (window is { IsRunning: true } && page.edges?.FirstOrDefault()?.node is { } first)
                window.Setup(first, MessageViewEnum.Inbox, null);
        }).Done();
    }
}
