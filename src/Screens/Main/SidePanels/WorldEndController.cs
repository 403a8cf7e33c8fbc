using DODezade.Utilities;
using RADadedudev.GraphQL;

namespace Velmora.Screens.Main;

/// <summary>Says on the main screen why the player can only look around: the world is over, or he has lost his last village.</summary>
public sealed class WorldEndController : ViewModel
{
    private GraphQLFetchableList<InfoboxMessageInterface>? notices;
    private GameWorldProgress? progress;

    [ObservableValue] public bool hasEnded { get; private set => Set(ref field, value); }

    /// <summary>The end of its text's key: Ended without a winner, Won by the player or Lost to somebody else.</summary>
    [ObservableValue] public string outcome { get; private set => Set(ref field, value); } = "Ended";

    [ObservableValue] public string winner { get; private set => Set(ref field, value); } = "";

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
        if (hasEnded && progress is null)
        {
            progress = GameWorldProgress.GetFromStatisticsGameWorldProgress(forceRefresh: true);
            ObserveWhole(progress, NameWinner, deepObserve: true, instantlyCallWhenFilled: true);
            // An open page would go on counting down to what never comes.
            GraphQLDataPollingManagerForLocalPolling.RefreshShown(allVillages: true);
        }

        hasNoVillage = !hasEnded && OwnPlayer.GetNoFetch() is { isKnown: true, currentVillageId: 0 };
    }

    private void NameWinner()
    {
        winner = progress!.stages?.Find(static stage => stage.idEnum == GameWorldProgressStage.StageType.ServerEnd)?.playerNameDecoded ?? "";
        outcome = winner.Length == 0 ? "Ended" : winner == OwnPlayer.GetNoFetch().nameDecoded ? "Won" : "Lost";
    }
}
