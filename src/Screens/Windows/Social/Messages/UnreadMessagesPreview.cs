namespace DODezade.UIComponents.Windows.Messages;

/// <summary>All messages that the player hasn't read yet, in the left side panel.</summary>
public sealed class UnreadMessagesPreview : DetailWindowTabControllerWithPagination<Message>
{
    private readonly IncomingMessagesFilter unreadMessagesFilter = new() { state = [MessageState.UNREAD] };

    [ObservableValue] public Generated.GraphQL.Messages? messages { get; private set => Set(ref field, value); }

    /// <summary>Whether the player has unfolded it, for whoever looks at it from outside: it rests by itself while nobody sees it.</summary>
    [ObservableValue] public bool isExpanded { get; set => Set(ref field, value); }

    [UICallable]
    public void OpenMessage(Message message) => Opener.ShowMessageFullViewPopup(message);

    public void UpdateUnreadMessages() => paginatedData?.Refresh();

    protected override void OnCreated()
    {
        // It grows as the player scrolls the whole panel.
        scrollRect = Node.GetInParents<ScrollView>();
        base.OnCreated();
        messages = Generated.GraphQL.Messages.GetFromOwnPlayerMessages();
        SetPaginatedDataWithQuery(new InboxQuery(unreadMessagesFilter));
        ObserveProperty(messages, nameof(messages.unreadAmount), UpdateUnreadMessages);
    }

    // Since the panel was closed, messages may have been read or deleted.
    protected override void OnEnabled()
    {
        base.OnEnabled();
        UpdateUnreadMessages();
    }
}
