using DODezade.Utilities;
using Velmora.Game.Model;
using Velmora.Screens.Texts;

namespace DODezade.UIComponents.Windows;

/// <summary>One village of a player, and its new name while he writes it.</summary>
public sealed class VillageWithOases(Village shown) : ObservableModel
{
    [ObservableValue] public Village village { get; } = shown;

    /// <summary>Its place and, in a world that has them, its region.</summary>
    [ObservableValue] public string where => WrittenPlace.Write(village.x, village.y) + (village.region?.name is { Length: > 0 } region ? " · " + region.DecodeBrowserHtmlString() : "");

    [ObservableValue] public ObservableList<OccupiedOasis> oases { get; set => Set(ref field, value); } = [];

    [ObservableValue] public string? artefactName { get; set => Set(ref field, value); }

    [ObservableValue] public bool editMode { get; set => Set(ref field, value); }

    [ObservableValue] public string editModeVillageName { get; set => Set(ref field, value); } = "";

    /// <summary>Shows its place on the map.</summary>
    [UICallable]
    public void Open()
    {
        if (!editMode)
            MapPlace.Open(village.mapId);
    }
}
