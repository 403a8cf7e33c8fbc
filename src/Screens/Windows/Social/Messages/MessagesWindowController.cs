namespace DODezade.UIComponents.Windows.Messages;

/// <summary>The window around the lists: it knows how many messages are new.</summary>
public sealed class MessagesWindowController : DetailWindowController
{
    [ObservableValue] public Generated.GraphQL.Messages? messages { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        messages = Generated.GraphQL.Messages.GetFromOwnPlayerMessages(forceRefresh: true);
    }
}
