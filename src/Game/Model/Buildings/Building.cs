using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class Building
{
    [ObservableValue] public TypeId typeIdEnum { get; set => Set(ref field, value); }

    public static bool IsResourceField(TypeId type) => BuildingTypes.IsField((int)type);

    public static bool IsWall(TypeId type) => BuildingTypes.IsWall((int)type);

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

    /// <summary>The wall that stands around a village of this tribe: Spartans build that of the Romans.</summary>
    public static TypeId? GetWallOf(OwnPlayer.TribeId tribe) => tribe == OwnPlayer.TribeId.Spartans ? TypeId.CityWall : GetWallId(tribe);

    /// <summary>Whether gold finishes it at once.</summary>
    public static bool CanBeCompletedImmediately(TypeId type) => BuildingTypes.CanFinishAtOnce((int)type);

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
