using DODezade.VillageView;
using Velmora.Screens.Kit;
using Task = DODezade.Generated.GraphQL.Task;

namespace DODezade.Scripts.UIComponents.Windows.PlayerTasks;

/// <summary>What a task is about, as a silhouette, and whether its next step can be ordered now.</summary>
public sealed class TaskSubject : InjectableViewModel
{
    [InjectableValue]
    public Task? task
    {
        get;
        set
        {
            field = value;
            // The same object can become another task when the list comes again.
            ObserveWholeOnly(value, Show);
            Show();
        }
    }

    [InjectableValue(hasToBeSet = false)]
    public OwnVillage? village
    {
        get;
        set
        {
            StopObserving(field);
            field = value;
            ObserveWhole(value, ShowNextStep, deepObserve: true);
            ShowNextStep();
        }
    }

    [ObservableValue] public string symbol { get; private set => Set(ref field, value); } = "notebook";

    /// <summary>The builders are free, and the stocks suffice.</summary>
    [ObservableValue] public bool isPossible { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isBeingBuilt { get; private set => Set(ref field, value); }

    private void Show()
    {
        symbol = task is { metadata.buildingId: > 0 and var building } ? BuildingSymbols.Of(building)["symbols/".Length..] : SymbolOf(task?.type);
        ShowNextStep();
    }

    private void ShowNextStep()
    {
        var isOpen = task?.currentLevelInfo is { readyToBeCollected: false, wasCollected: false };
        if (!isOpen || village is null || TaskWay.NextStep(task!, village) is not { } building)
        {
            (isPossible, isBeingBuilt) = (false, false);
            return;
        }

        var info = new BuildingInfo(village.tribeId, building);
        info.UpdateUpgradeAvailability(village, countsWaiting: true);
        (isPossible, isBeingBuilt) = (info.upgradeError == GeneralErrorType.None && !info.isUpgrading, info.isUpgrading);
    }

    private static string SymbolOf(string? type) => type switch
    {
        "all-fields" => "plow",
        "people" => "family-house",
        "wall" => "stone-wall",
        "adventures" => "compass",
        "hero-level" => "crested-helmet",
        "troops" => "crossed-swords",
        "villages" => "village",
        _ => "notebook",
    };
}
