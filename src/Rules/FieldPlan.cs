using System.Numerics;

namespace Velmora.Rules;

/// <summary>Where the eighteen fields of a village lie, relative to its middle, in canvas units.</summary>
public static class FieldPlan
{
    /// <summary>Corners of the three rings, from the top clockwise.</summary>
    private static readonly Vector2[] Inner =
        [new(-2, -98), new(79, -47), new(79, 55), new(4, 97), new(-83, 48), new(-84, -47)];
    private static readonly Vector2[] Between =
        [new(-5, -228), new(99, -188), new(170, -115), new(191, -11), new(166, 107), new(98, 187), new(-9, 218), new(-89, 196), new(-173, 108), new(-190, 11), new(-168, -111), new(-91, -201)];
    private static readonly Vector2[] Outer =
        [new(-13, -342), new(151, -306), new(245, -191), new(288, 12), new(237, 178), new(153, 301), new(-6, 350), new(-130, 304), new(-265, 165), new(-290, -9), new(-244, -181), new(-145, -296)];

    /// <summary>The type of each field by the kind of land (1 to 12): 1 wood, 2 clay, 3 iron, 4 crop.</summary>
    private static readonly string[] Types =
    [
        "414243123412344444", "414243123412343234", "414243123412341234", "414243123412341224", "414243123412341134", "414243444444444444",
        "414243123412341244", "414243123412344234", "414243123412341434", "414243123412342234", "414243123412341334", "414243123412341214",
    ];

    public const int Count = 18;

    /// <summary>How many kinds of land there are.</summary>
    public const int Lands = 12;

    public static int TypeOf(int land, int slot) => Types[land - 1][slot - 1] - '0';

    /// <summary>The corners of field 1 to 18; no field bends inwards.</summary>
    public static Vector2[] Outline(int slot)
    {
        if (slot <= 6)
            return [Inner[slot - 1], Between[2 * slot - 2], Between[2 * slot - 1], Between[2 * slot % 12], Inner[slot % 6]];
        var i = slot - 7;
        var (a, b) = (Outer[i], Outer[(i + 1) % 12]);
        return [Between[i], a, (a + b) / 2 * 1.045f, b, Between[(i + 1) % 12]];
    }

    /// <summary>The middle of a field: its marker stands there.</summary>
    public static Vector2 MiddleOf(int slot)
    {
        var outline = Outline(slot);
        return outline.Aggregate(Vector2.Zero, static (sum, corner) => sum + corner) / outline.Length;
    }
}
