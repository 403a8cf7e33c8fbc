namespace DODezade.Generated.GraphQL;

public partial class Cropland
{
    /// <summary>How many steps of crop bonus there are.</summary>
    public static int CropLandBonusCount { get; } = Enum.GetValues<CroplandBonus>().Length;

    [ObservableValue] public int mapId { get; private set => Set(ref field, value); }

    /// <summary>The place, to ask the server for what is there.</summary>
    [ObservableValue] public Coordinate? coordinate { get; private set => Set(ref field, value); }

    /// <summary>In per cent.</summary>
    [ObservableValue] public int croplandBonusInt { get; private set => Set(ref field, value); }

    /// <summary>The number of crop fields.</summary>
    [ObservableValue] public int croplandTypeInt { get; private set => Set(ref field, value); }

    /// <summary>In per cent; 0 without a bonus.</summary>
    public static int CropLandBonusToInt(CroplandBonus? croplandBonus) => croplandBonus is { } bonus ? ((int)bonus * 25) + 25 : 0;

    /// <summary>The number of crop fields; -1 for any kind.</summary>
    public static int CropLandTypeToInt(CroplandType? croplandType) => croplandType switch
    {
        null => -1,
        CroplandType.TYPE_9 => 9,
        CroplandType.TYPE_15 => 15,
        CroplandType.TYPE_18 => 18,
        _ => throw new ArgumentOutOfRangeException(nameof(croplandType), croplandType, null),
    };

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        coordinate = new() { x = x, y = y };
        mapId = MapIdUtility.CoordinatesToId((x, y));
        croplandBonusInt = CropLandBonusToInt(bonus);
        croplandTypeInt = CropLandTypeToInt(type);
    }
}

/// <summary>A cropland in a part of a view. Observers know it under the name of that part.</summary>
public class InjectableCroplandPartial : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public Cropland? Cropland { get; set => SetObject(ref field, value, "croplandPartial"); }
}
