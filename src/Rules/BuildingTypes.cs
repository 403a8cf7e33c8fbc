namespace Velmora.Rules;

/// <summary>The buildings by their numbers, and what sets some of them apart. All else about them is told by the server.</summary>
public static class BuildingTypes
{
    public const int Woodcutter = 1;
    public const int ClayPit = 2;
    public const int IronMine = 3;
    public const int Cropland = 4;
    public const int Sawmill = 5;
    public const int Brickyard = 6;
    public const int IronFoundry = 7;
    public const int GrainMill = 8;
    public const int Bakery = 9;
    public const int Warehouse = 10;
    public const int Granary = 11;
    public const int Smithy = 13;
    public const int TournamentSquare = 14;
    public const int MainBuilding = 15;
    public const int RallyPoint = 16;
    public const int Marketplace = 17;
    public const int Embassy = 18;
    public const int Barracks = 19;
    public const int Stable = 20;
    public const int Workshop = 21;
    public const int Academy = 22;
    public const int Cranny = 23;
    public const int TownHall = 24;
    public const int Residence = 25;
    public const int Palace = 26;
    public const int Treasury = 27;
    public const int TradeOffice = 28;
    public const int GreatBarracks = 29;
    public const int GreatStable = 30;
    public const int CityWall = 31;
    public const int EarthWall = 32;
    public const int Palisade = 33;
    public const int StonemasonsLodge = 34;
    public const int Brewery = 35;
    public const int Trapper = 36;
    public const int HeroMansion = 37;
    public const int GreatWarehouse = 38;
    public const int GreatGranary = 39;
    public const int WonderOfTheWorld = 40;
    public const int HorseDrinkingTrough = 41;
    public const int StoneWall = 42;
    public const int MakeshiftWall = 43;
    public const int CommandCenter = 44;
    public const int Waterworks = 45;
    public const int Hospital = 46;
    public const int Harbour = 49;

    public static bool IsField(int type) => type is >= Woodcutter and <= Cropland;

    public static bool IsWall(int type) => type is CityWall or EarthWall or Palisade or StoneWall or MakeshiftWall;

    /// <summary>Their effect is the share of the usual time that training takes.</summary>
    public static bool IsTrainingGround(int type) => type is Barracks or Stable or Workshop or GreatBarracks or GreatStable;

    /// <summary>A village is governed from there, and settlers and chiefs are trained there.</summary>
    public static bool IsSeat(int type) => type is Residence or Palace or CommandCenter;

    /// <summary>Nobody can hurry these with gold: where they stand decides about whole villages.</summary>
    public static bool CanFinishAtOnce(int type) => !IsSeat(type) && type != WonderOfTheWorld;
}
