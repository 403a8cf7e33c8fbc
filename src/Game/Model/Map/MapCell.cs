namespace DODezade.Generated.GraphQL;

public partial class MapCell
{
    [ObservableValue] public Type typeEnum { get; set => Set(ref field, value); }

    [ObservableValue] public GroundType groundTypeEnum { get; set => Set(ref field, value); }

    /// <summary>Which neighbours lie in the same region: 8 north, 4 west, 2 south, 1 east. Only the cells of the map's file know their neighbours.</summary>
    [ObservableValue] public int neighborRegionInfo { get; set => Set(ref field, value); }

    /// <summary>The neighbours on the same ground, as letters in the order "nwse".</summary>
    [ObservableValue] public string sameGroundTypeInDirections { get; set => Set(ref field, value); } = "";

    /// <summary>Those in the same region, likewise.</summary>
    [ObservableValue] public string sameRegionDirections { get; set => Set(ref field, value); } = "";

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        FillCalculatedValues();
    }

    public void FillCalculatedValues() => (typeEnum, groundTypeEnum) = ((Type)type, (GroundType)groundType);

    /// <summary>What the player calls such a place; empty while nobody knows what is there.</summary>
    public string MapCellTypeName() => typeEnum switch
    {
        Type.Village => Translate.DoTranslate("karte.dorf"),
        Type.Valley => Translate.DoTranslate("mapCell_type_valley"),
        Type.FreeOasis => Translate.DoTranslate("karte.freie_oase"),
        Type.OccupiedOasis => Translate.DoTranslate("karte.besetztes_tal"),
        Type.Wilderness => Translate.DoTranslate("karte.landschaft"),
        _ => "",
    };
}
