namespace DODezade.MainUI.BuildingActivities;

/// <summary>What one building is doing.</summary>
public class BuildingActivity : ObservableModel
{
    [ObservableValue] public Building? building { get; set => Set(ref field, value); }

    /// <summary>Server time; 0 when it is idle, -1 when nobody knows how long, null until it is known what it does.</summary>
    [ObservableValue] public int? busyUntil { get; set => Set(ref field, value); }

    /// <summary>Raids under way, or merchants at home.</summary>
    [ObservableValue] public int actionsOngoing { get; set => Set(ref field, value); }

    [ObservableValue] public int maxActionsPossible { get; set => Set(ref field, value); }

    [ObservableValue] public bool canInstantComplete { get; set => Set(ref field, value); }

    /// <summary>Nothing is known of what such a building does.</summary>
    [ObservableValue] public bool unsupportedWIP { get; set => Set(ref field, value); }

    [ObservableValue] public bool showAdditionalText { get; set => Set(ref field, value); }

    [ObservableValue] public int additionalAmount { get; set => Set(ref field, value); } = -1;
}

public class InjectableBuildingActivity : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public BuildingActivity? buildingActivity { get; set => SetObject(ref field, value); }
}
