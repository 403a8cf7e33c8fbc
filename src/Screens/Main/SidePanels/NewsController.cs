using DODezade.UIComponents.Windows;
using RADadedudev.GraphQL;

namespace Velmora.Screens.Main;

/// <summary>What the game has to say, in the left side panel while it is open.</summary>
public class NewsController : ViewModelWithPolling
{
    [ObservableValue, PollForUpdates(30, (int)InfoboxMessageInterface.Query.All)]
    public GraphQLFetchableList<InfoboxMessageInterface>? notices { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        notices = InfoboxMessageInterface.CollectionGetByInfoboxMessages(forceRefresh: true);
        base.OnEnabled();
        // What is new stands at the top, and the player may have left at the end of a long list.
        ScrollView.ShowBeginning(Node);
    }
}
