using Velmora.Rules;
using Velmora.Screens.Kit;
using Task = DODezade.Generated.GraphQL.Task;

namespace DODezade.Scripts.UIComponents.Windows.PlayerTasks;

/// <summary>What a task is about, as a silhouette, and whether its next step can be ordered now.</summary>
public sealed class TaskSubject : InjectableViewModel
{
    private OwnHero? hero;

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

    /// <summary>The builders are free, and the stocks suffice; or the hero can set out.</summary>
    [ObservableValue] public bool isPossible { get; private set => Set(ref field, value); }

    /// <summary>What the player is advised to begin with; it may be this one.</summary>
    [InjectableValue(hasToBeSet = false)] public Task? best { get; set { field = value; isBest = value is not null && ReferenceEquals(value, task); } }

    [ObservableValue] public bool isBest { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isOrdered { get; private set => Set(ref field, value); }

    /// <summary>Server time at which what was ordered is built; 0 while it waits for its turn.</summary>
    [ObservableValue] public long readyAt { get; private set => Set(ref field, value); }

    /// <summary>The level that it has then; the task may want a higher one.</summary>
    [ObservableValue] public int nextLevel { get; private set => Set(ref field, value); }

    /// <summary>Whoever would live there has nothing to eat.</summary>
    [ObservableValue] public bool lacksCrop { get; private set => Set(ref field, value); }

    /// <summary>Server time at which it will be possible; 0 if that is not today, or waiting doesn't help.</summary>
    [ObservableValue] public long possibleAt { get; private set => Set(ref field, value); }

    private void Show()
    {
        symbol = task is { metadata.buildingId: > 0 and var building } ? BuildingSymbols.Of(building)["symbols/".Length..] : SymbolOf(task?.type);
        var itsHero = task?.type is "adventures" or "hero-level" ? OwnHero.GetFromOwnPlayerHero() : null;
        if (!ReferenceEquals(hero, itsHero))
        {
            StopObserving(hero);
            hero = itsHero;
            ObserveWhole(hero, ShowNextStep, deepObserve: true);
        }

        ShowNextStep();
    }

    private void ShowNextStep()
    {
        var isOpen = task?.currentLevelInfo is { readyToBeCollected: false, wasCollected: false };
        if (!isOpen || village is null || TaskWay.NextOrder(task!, village) is not { } info)
        {
            (isPossible, isOrdered, lacksCrop, possibleAt) = (isOpen && hero is { status.statusEnum: HeroStatus.Status.Idle, adventuresAmount: > 0 }, false, false, 0);
            return;
        }

        (isPossible, isOrdered) = (info.upgradeError == GeneralErrorType.None && !info.isUpgrading, info.isUpgrading);
        lacksCrop = !isOrdered && info.upgradeError == GeneralErrorType.NegativeCropProduction;
        var next = village.buildEvents?.Find(order => order.slotId == info.building!.slotId && order.typeEnum == BuildEvent.BuildEventType.BuildTask);
        (readyAt, nextLevel) = (next?.timestamp ?? 0, next?.aspiredLevel ?? 0);
        possibleAt = !isPossible && !isOrdered && info.possibleAt < GameHelper.GetTimestamp() + Duration.Day ? info.possibleAt : 0;
    }

    private static string SymbolOf(string? type) => type switch
    {
        TaskWay.AllFields => "plow",
        "people" => "family-house",
        "wall" => "stone-wall",
        "adventures" => "compass",
        "hero-level" => "crested-helmet",
        "troops" => "crossed-swords",
        "villages" => "village",
        _ => "notebook",
    };
}
