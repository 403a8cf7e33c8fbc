using RADadedudev.GraphQL;

namespace Velmora.Screens.Main;

/// <summary>Says on the main screen why the player can only look around: the world is over, or he has lost his last village.</summary>
public sealed class WorldEndController : ViewModel
{
    private GraphQLFetchableList<InfoboxMessageInterface>? notices;

    [ObservableValue] public bool hasEnded { get; private set => Set(ref field, value); }

    [ObservableValue] public bool hasNoVillage { get; private set => Set(ref field, value); }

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

    private void Look()
    {
        hasEnded = notices!.Any(GameNoticeController.IsEndOfWorld);
        hasNoVillage = !hasEnded && OwnPlayer.GetNoFetch() is { isKnown: true, currentVillageId: 0 };
    }
}
