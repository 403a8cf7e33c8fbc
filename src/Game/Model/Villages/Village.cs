using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

/// <summary>A village or an oasis as everybody sees it.</summary>
public partial class Village
{
    [ObservableValue] public OwnVillage.Type typeEnum { get; set => Set(ref field, value); }

    [ObservableValue] public OwnPlayer.TribeId tribeEnum { get; set => Set(ref field, value); }

    [ObservableValue] public string nameDecoded { get; set => Set(ref field, value); } = "";

    /// <summary>What kind of place it is; empty for a main village.</summary>
    [ObservableValue] public string villageTypeName { get; set => Set(ref field, value); } = "";

    [ObservableValue] public LandDistribution landDistributionObject { get; } = new();

    /// <summary>How large it is drawn on the map, 0 to 3.</summary>
    [ObservableValue]
    public int size => SizeOf(population);

    public static int SizeOf(int people) => people switch
    {
        < 100 => 0,
        < 250 => 1,
        < 500 => 2,
        _ => 3,
    };

    public static string VillageTypeName(OwnVillage.Type type) => type switch
    {
        OwnVillage.Type.Village => Translate.DoTranslate("karte.dorf"),
        OwnVillage.Type.OccupiedOasis => Translate.DoTranslate("karte.besetztes_tal"),
        OwnVillage.Type.FreeOasis => Translate.DoTranslate("karte.freie_oase"),
        _ => "",
    };

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        typeEnum = (OwnVillage.Type)type;
        tribeEnum = (OwnPlayer.TribeId)tribeId;
        villageTypeName = VillageTypeName(typeEnum);
        nameDecoded = typeEnum is OwnVillage.Type.OccupiedOasis or OwnVillage.Type.FreeOasis ? villageTypeName : name.DecodeBrowserName();
        landDistributionObject.Set(landDistribution);

        // Shorter answers bring only the id of the cell.
        if ((x, y) == (0, 0) && mapId != 0)
            (x, y) = MapIdUtility.IdToCoordinates(mapId);
        if (typeEnum == OwnVillage.Type.FreeOasis)
            player = Player.GetNaturePlayer();
    }
}
