namespace Velmora.Rules;

/// <summary>How long builders take, and how many orders they accept at once.</summary>
public static class Construction
{
    public const int MasterBuilderOrders = 3;
    private const int WithoutMainBuilding = 5;

    /// <summary>The share of the time that is left for whoever has watched a video.</summary>
    public const float AfterVideo = 0.75f;

    /// <summary>The share of the time that is left at a level of the main building (or smithy, or town hall).</summary>
    public static float LevelBonus(int level) => MathF.Pow(0.964f, Math.Max(0, level - 1));

    /// <summary>Seconds for one level of a building, to ten.</summary>
    public static int Seconds(
        int level, bool hasMainBuilding, int mainBuildingLevel, int baseTime, int additionalTime, float factor, float speed)
    {
        Require(level > 0, "level parameter value should be greater than 0.");
        Require(mainBuildingLevel >= 0, "mainBuildingLevel parameter value should be positive.");
        Require(baseTime > 0, "baseBuildingTime parameter value should be greater than 0.");
        Require(factor > 0, "buildingTimeFactor parameter value should be greater than 0.");
        Require(speed > 0, "serverSpeed parameter value should be greater than 0.");

        float time = baseTime;
        for (var step = 1; step < level; step++)
            time = time * factor + additionalTime;

        var bonus = hasMainBuilding ? LevelBonus(mainBuildingLevel) : WithoutMainBuilding;
        return (int)Math.Round((double)(bonus * time / speed / 10)) * 10;
    }

    /// <summary>
    /// Whether the builders have all the orders they take, so that only the master builder can accept one more.
    /// Tribe 1 has one queue for fields and one for buildings; all other tribes have a single one.
    /// </summary>
    public static bool IsQueueFull(int tribe, bool plus, int fieldOrders, int buildingOrders, bool isField)
    {
        var orders = fieldOrders + buildingOrders;
        var queue = GoldLimits.MostOrders(plus);
        if (tribe != Tribes.Romans)
            return orders >= queue;

        return orders > queue || (isField ? fieldOrders : buildingOrders) >= queue;
    }

    /// <summary>Whether one order has to wait for the other.</summary>
    public static bool SharesQueue(int tribe, bool isField, bool isOtherField) => tribe != Tribes.Romans || isField == isOtherField;

    private static void Require(bool holds, string message)
    {
        if (!holds)
            throw new InvalidOperationException(message);
    }
}
