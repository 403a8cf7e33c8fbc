namespace DODezade.UIComponents.Windows;

/// <summary>One village of a player, and its new name while he writes it.</summary>
public sealed class VillageWithOases(Village shown) : ObservableModel
{
    [ObservableValue] public Village village { get; } = shown;

    [ObservableValue] public ObservableList<OccupiedOasis> oases { get; set => Set(ref field, value); } = [];

    [ObservableValue] public string? artefactName { get; set => Set(ref field, value); }

    [ObservableValue] public bool editMode { get; set => Set(ref field, value); }

    [ObservableValue] public string editModeVillageName { get; set => Set(ref field, value); } = "";
}
