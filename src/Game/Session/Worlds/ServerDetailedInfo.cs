/*
 * Holds what a game world reports about itself as observable values that views can follow. The
 * constructor copies them once from the server's answer, and nothing here refreshes them later.
 * ServerInfo.Describe keeps such an object and derives its own list of tribe numbers from the
 * count in it.
 */
using RestAPI.Model;

namespace DODezade;

/// <summary>What a world tells of itself when it is asked.</summary>
public sealed class ServerDetailedInfo : ObservableModel
{
    private const int LargeWidth = 500;

    public ServerDetailedInfo()
    {
    }

    /// <summary>
    /// Optional parts that the answer lacks become 0, so a 0 in a date, a map size or wwLevel
    /// cannot be told from a missing value.
    /// </summary>
    public ServerDetailedInfo(GeneralInfoResponseBody answer)
    {
        (playerCount, tribes) = (answer.PlayersCount, answer.Tribes);
        (mapWidth, mapHeight) = (answer.MapSize?.Width ?? 0, answer.MapSize?.Height ?? 0);
        // Depends on the width set just above; the height plays no part. A width of 500 gives 0
        // and 501 gives 1. Changing mapWidth later does not update it.
        mapSizeCategory = mapWidth > LargeWidth ? 1 : 0;
        (constructionPlansDate, constructionPlansInDays) = (answer.ConstructionPlansDate ?? 0, answer.ConstructionPlansInDays ?? 0);
        (artefactsDate, artefactsInDays) = (answer.ArtefactsDate ?? 0, answer.ArtefactsInDays ?? 0);
        wwLevel = answer.WwLevel ?? 0;
    }

    [ObservableValue] public int playerCount { get; set => Set(ref field, value); }

    /// <summary>How many there are; which ones stands in <see cref="ServerInfo.tribes"/>.</summary>
    [ObservableValue] public int tribes { get; set => Set(ref field, value); }

    [ObservableValue] public int mapWidth { get; set => Set(ref field, value); }

    [ObservableValue] public int mapHeight { get; set => Set(ref field, value); }

    /// <summary>0 small, 1 large.</summary>
    [ObservableValue] public int mapSizeCategory { get; set => Set(ref field, value); }

    [ObservableValue] public int constructionPlansDate { get; set => Set(ref field, value); }

    [ObservableValue] public int constructionPlansInDays { get; set => Set(ref field, value); }

    [ObservableValue] public int artefactsInDays { get; set => Set(ref field, value); }

    [ObservableValue] public int artefactsDate { get; set => Set(ref field, value); }

    [ObservableValue] public int wwLevel { get; set => Set(ref field, value); }
}

/// <summary>Lets a view be pointed at one.</summary>
public sealed class InjectableServerDetailedInfo : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)] public ServerDetailedInfo? serverDetailedInfo { get; set => SetObject(ref field, value); }
}
