namespace DODezade.UIComponents.Windows;

/// <summary>One of the player's villages, and how far it is from the one he is in.</summary>
public class VillageWithDistance : ObservableModel
{
    [ObservableValue] public OwnVillage? village { get; set => Set(ref field, value); }

    /// <summary>In cells of the map.</summary>
    [ObservableValue] public float distance { get; set => Set(ref field, value); }
}

public class InjectableVillageWithDistance : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public VillageWithDistance? villageWithDistance { get; set => SetObject(ref field, value); }
}
