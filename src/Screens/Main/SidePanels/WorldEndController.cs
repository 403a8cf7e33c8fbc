using RADadedudev.GraphQL;

namespace Velmora.Screens.Main;

/// <summary>Says on the main screen that the world is over: from then on the player can only look around.</summary>
public sealed class WorldEndController : ViewModel
{
    private GraphQLFetchableList<InfoboxMessageInterface>? notices;

    [ObservableValue] public bool hasEnded { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        notices = InfoboxMessageInterface.CollectionGetByInfoboxMessages();
        RepeatedCallHelper.RepeatedCallingUnique(Look, 1.0, Node);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RepeatedCallHelper.StopRepeatedCalling(Look);
    }

    private void Look() => hasEnded = notices!.Any(GameNoticeController.IsEndOfWorld);
}
