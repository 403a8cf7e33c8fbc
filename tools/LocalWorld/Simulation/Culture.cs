using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation;

/// <summary>How many villages a player's culture can hold together.</summary>
internal static class Culture
{
    /// <summary>Culture points in all for this many villages.</summary>
    public static int NeededFor(int villages) => villages <= 1 ? 0 : (int)Rounding.To(80 * Math.Pow(villages - 1, 2.8), 10);

    public static int VillagesFor(double points)
    {
        var villages = 1;
        while (NeededFor(villages + 1) <= points)
            villages++;
        return villages;
    }
}
