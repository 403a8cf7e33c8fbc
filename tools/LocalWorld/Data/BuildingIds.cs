namespace Velmora.LocalWorld.Data;

/// <summary>The types that the rules name; all others are known only by their line in the table.</summary>
internal static class BuildingIds
{
    public const int Woodland = 1;
    public const int ClayBank = 2;
    public const int OreHill = 3;
    public const int Cropland = 4;
    public const int Sawmill = 5;
    public const int Brickyard = 6;
    public const int IronFoundry = 7;
    public const int GrainMill = 8;
    public const int Bakery = 9;
    public const int Warehouse = 10;
    public const int Granary = 11;
    public const int Smithy = 13;
    public const int DrillField = 14;
    public const int MainBuilding = 15;
    public const int RallyPoint = 16;
    public const int Marketplace = 17;
    public const int Embassy = 18;
    public const int Barracks = 19;
    public const int Stable = 20;
    public const int Workshop = 21;
    public const int Academy = 22;
    public const int Cellar = 23;
    public const int TownHall = 24;
    public const int Residence = 25;
    public const int Palace = 26;
    public const int Treasury = 27;
    public const int TradeOffice = 28;
    public const int GreatBarracks = 29;
    public const int RidingHall = 30;
    public const int MasonsYard = 34;
    public const int Brewery = 35;
    public const int Trapper = 36;
    public const int HeroHall = 37;
    public const int GreatWarehouse = 38;
    public const int GreatGranary = 39;
    public const int Wonder = 40;
    public const int WateringPlace = 41;
    public const int CommandCentre = 44;
    public const int Waterworks = 45;
    public const int Hospital = 46;
    public const int Harbour = 49;

    /// <summary>Their effect is the share of the usual time that training takes.</summary>
    public static bool IsTrainingGround(int type) => type is Barracks or Stable or Workshop or GreatBarracks or RidingHall;

    public static bool IsWall(int type) => type is 31 or 32 or 33 or 42 or 43;

    /// <summary>Nobody can hurry these with gold: where they stand decides about whole villages.</summary>
    public static bool CanFinishAtOnce(int type) => type is not (Residence or Palace or Wonder or CommandCentre);
}
