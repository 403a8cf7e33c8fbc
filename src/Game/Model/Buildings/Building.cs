using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class Building
{
    [ObservableValue] public TypeId typeIdEnum { get; set => Set(ref field, value); }

    public static bool IsResourceField(TypeId type) => type is >= TypeId.Woodcutter and <= TypeId.Cropland;

    public static bool IsWall(TypeId type) =>
        type is TypeId.CityWall or TypeId.EarthWall or TypeId.Palisade or TypeId.StoneWall or TypeId.MakeshiftWall;

    /// <summary>The wall that a tribe builds; some build none.</summary>
    public static TypeId? GetWallId(OwnPlayer.TribeId tribe) => tribe switch
    {
        OwnPlayer.TribeId.Romans => TypeId.CityWall,
        OwnPlayer.TribeId.Germans => TypeId.EarthWall,
        OwnPlayer.TribeId.Gauls => TypeId.Palisade,
        OwnPlayer.TribeId.Egyptians => TypeId.StoneWall,
        OwnPlayer.TribeId.Huns => TypeId.MakeshiftWall,
        _ => null,
    };

    /// <summary>Whether gold finishes it at once.</summary>
    public static bool CanBeCompletedImmediately(TypeId type) =>
        type is not (TypeId.Residence or TypeId.Palace or TypeId.WonderOfTheWorld or TypeId.CommandCenter);

    /// <summary>The share of the time that is left for what this building makes faster.</summary>
    public static float GetLevelBonusFactor(int level) => Construction.LevelBonus(level);

    public float GetLevelBonusFactor() => GetLevelBonusFactor(level);

    public bool IsResourceField() => IsResourceField(typeIdEnum);

    public bool IsWall() => IsWall(typeIdEnum);

    public bool HasResourceProduction() => typeIdEnum is >= TypeId.Woodcutter and <= TypeId.Bakery;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        typeIdEnum = (TypeId)buildingTypeId;
    }
}

public class InjectableBuildingTypeId : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)] public Building.TypeId buildingTypeId { get; set => Set(ref field, value); }
}
