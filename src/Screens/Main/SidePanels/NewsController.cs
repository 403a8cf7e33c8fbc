using DODezade.UIComponents.Windows;
using RADadedudev.GraphQL;

namespace Velmora.Screens.Main;

/// <summary>What the left side panel tells while it is open: unread messages, and what the game has to say.</summary>
public class NewsController : ViewModelWithPolling
{
    private const int MostMessages = 5;

    [ObservableValue, PollForUpdates(10, (int)MessagePagination.Query.All)]
    public MessagePagination? unread { get; private set => Set(ref field, value); }

    [ObservableValue, PollForUpdates(30, (int)InfoboxMessageInterface.Query.All)]
    public GraphQLFetchableList<InfoboxMessageInterface>? notices { get; private set => Set(ref field, value); }

    [UICallable]
    public void OpenMessage(Message message) => Opener.ShowMessageFullViewPopup(message);

    // Since the panel was closed, messages may have been read or deleted.
    protected override void OnEnabled()
    {
        unread = MessagePagination.GetFromOwnPlayerMessagesIncoming(forceRefresh: true, MostMessages, incomingFilter: new() { state = [MessageState.UNREAD] });
        notices = InfoboxMessageInterface.CollectionGetByInfoboxMessages(forceRefresh: true);
        base.OnEnabled();
    }
}
