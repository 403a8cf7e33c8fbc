/*
 * Keeps one paged list of messages, picked by selectedTab, and lets the player read, archive,
 * recover or delete the ticked ones together. The ticks lie in the messages themselves;
 * selectedMessages is only counted from them, so the code here counts again after it changes ticks
 * and whenever the items change. OnCreated builds the query from selectedTab, which therefore has
 * to be set before. The joint actions send the ids to the server, wait, and then load both the
 * list and the counts of the message box again.
 */
using RestAPI.Api;
using RestAPI.Model;

namespace DODezade.UIComponents.Windows.Messages;

/// <summary>A list of messages that can be ticked and dealt with together.</summary>
public sealed class MessagePaginationTabController : DetailWindowTabControllerWithPagination<Message>
{
    /// <summary>
    /// The last count of unread messages that was seen, against which UnreadChanged compares the
    /// new one. Only the inbox keeps it up to date.
    /// </summary>
    private int unread;

    [ObservableValue, Stored] public MessageViewEnum selectedTab { get; set => Set(ref field, value); }

    /// <summary>How many of the listed ones are ticked.</summary>
    [ObservableValue]
    public int selectedMessages
    {
        get;
        private set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(allSelected));
        }
    }

    /// <summary>
    /// False while more can be loaded: with 20 listed and 20 ticked it stays false until HasMore is
    /// false. An empty list isn't "all" either.
    /// </summary>
    [ObservableValue] public bool allSelected => selectedMessages > 0 && selectedMessages == Listed.Count() && paginatedData?.HasMore == false;

    private static Generated.GraphQL.Messages Box => Generated.GraphQL.Messages.GetFromOwnPlayerMessages();

    private static IMessageApi Api => StageServiceProvider.Get<IRestApiService>().MessageApi;

    /// <summary>
    /// Empty before there is a list. OfType also passes over entries that are null.
    /// </summary>
    private IEnumerable<Message> Listed => paginatedData?.items.OfType<Message>() ?? [];

    /// <summary>
    /// A list of its own, not a live query: it stays the same when ticks change while a request is
    /// under way.
    /// </summary>
    private List<Message> Selected => [.. Listed.Where(static message => message.selected)];

    [UICallable]
    public void ToggleSelection(Message message)
    {
        message.selected = !message.selected;
        CheckSelectedAfterRefresh();
    }

    /// <summary>All of hundreds, not only those that have been looked at.</summary>
    [UICallable]
    public void ToggleAll()
    {
        if (allSelected)
        {
            Deselect(Listed);
            return;
        }

        // What is listed already is ticked at once, and the rest in the callback. Leaving out
        // those seen keeps a tick that the player has taken away meanwhile from coming back.
        List<Message> seen = [.. Listed];
        Select(seen);
        paginatedData?.AskRest(() => Select(Listed.Except(seen)));
    }

    [UICallable]
    public void WriteMessage()
    {
        // It may also be one that he has begun before.
        if (Opener.ShowNewMessagePopup() is { recipients.Count: 0, HasUnsaved: false } empty)
            empty.SearchForRecipient();
    }

    [UICallable]
    public void ShowMessageFullView(Message message) => Opener.ShowMessageFullViewPopup(message, selectedTab, paginatedData);

    [UICallable]
    public void ShowConfirmDeleteMessagesPopup()
    {
        // What the question names is what goes, whatever arrives while it is open.
        var ids = Ids(Selected);
        ConfirmDeleteMessagesPopupController.Ask(ids.Count, () => Delete(ids).Done());
    }

    [UICallable]
    public async Promise MarkSelectedAsRead()
    {
        // Chosen before the wait, so what is ticked during the request keeps its tick. If the
        // request throws, neither the unticking nor the reload happens, and the choice stands for
        // another try.
        var chosen = Selected;
        await Api.MessageMark(new(Ids(chosen), MarkMessages.MarkEnum.Read));
        Deselect(chosen);
        RefreshMessages();
    }

    [UICallable]
    public async Promise ArchiveSelected()
    {
        var chosen = Selected;
        await Api.MessageArchive(new(Ids(chosen)));
        Deselect(chosen);
        RefreshMessages();
    }

    [UICallable]
    public async Promise RecoverSelected()
    {
        var chosen = Selected;
        await Api.MessageRecover(new(Ids(chosen)));
        Deselect(chosen);
        RefreshMessages();
    }

    [UICallable]
    public void RefreshMessages()
    {
        // Two things are loaded: the list, and the box with its counts. The second is asked for
        // its effect only; a higher unread count then reaches UnreadChanged in the inbox.
        paginatedData?.Refresh();
        Generated.GraphQL.Messages.GetFromOwnPlayerMessages(forceRefresh: true);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // This comes first because the line below needs paginatedData. GetQuery gives null only
        // for a value outside the enum.
        SetPaginatedDataWithQuery(selectedTab.GetQuery()!);
        paginatedData!.ObservePropertyByName(nameof(paginatedData.items), ListChanged);
        if (selectedTab != MessageViewEnum.Inbox)
            return;
        // Taken before observing, so that the first change is compared with a real count and not
        // with 0.
        unread = Box.unreadAmount ?? 0;
        ObserveProperty(Box, nameof(Box.unreadAmount), UnreadChanged);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        paginatedData?.Refresh();
        // Ticks outlive the closing of the tab, as they belong to the messages; each opening
        // begins without them.
        Deselect(Listed);
    }

    // The list shows what the head of the window counts.
    private void UnreadChanged()
    {
        var before = unread;
        unread = Box.unreadAmount ?? 0;
        // Only a rise loads the list again: from 3 to 4 it does, from 4 to 3, as after reading
        // one, it doesn't.
        if (unread > before)
            paginatedData?.Refresh();
    }

    private static List<int> Ids(IEnumerable<Message> messages) => [.. messages.Select(static message => message.id)];

    private async Promise Delete(List<int> ids)
    {
        await Api.MessageDelete(new(ids));
        RefreshMessages();
    }

    private void Select(IEnumerable<Message> messages) => SetSelected(messages, isSelected: true);

    private void Deselect(IEnumerable<Message> messages) => SetSelected(messages, isSelected: false);

    private void SetSelected(IEnumerable<Message> messages, bool isSelected)
    {
        foreach (var message in messages)
            message.selected = isSelected;
        // Counted once after the loop, so observers aren't told of each step between.
        CheckSelectedAfterRefresh();
    }

    private void ListChanged()
    {
        CheckSelectedAfterRefresh();
        // The count alone isn't enough: if 20 of 20 are ticked and 20 more arrive,
        // selectedMessages stays 20 and its setter tells nobody, yet allSelected has changed.
        NotifyObservers(nameof(allSelected));
    }

    private void CheckSelectedAfterRefresh() => selectedMessages = Selected.Count;
}
