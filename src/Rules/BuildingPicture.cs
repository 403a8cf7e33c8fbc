namespace Velmora.Rules;

/// <summary>Which picture stands for a building.</summary>
public static class BuildingPicture
{
    /// <summary>Empty slots and fields look alike everywhere; houses differ by tribe; a wonder changes every 20 levels.</summary>
    public static int Number(int tribe, int type, int level)
    {
        if (type <= BuildingTypes.Cropland)
            return type;

        return tribe * 1000 + (type == BuildingTypes.WonderOfTheWorld && level > 20 ? level / 20 + 90 : type);
    }

    /// <summary>The name of that picture as a building of this level looks, by day or at night.</summary>
    public static string Name(int number, int level, bool isNight = false) => $"buildings/{number}-{Stage(level)}{(isNight ? "-night" : "")}";

    /// <summary>Buildings grow with levels 5, 10 and 15.</summary>
    public static int Stage(int level) => Math.Clamp(level / 5, 0, 3);
}
