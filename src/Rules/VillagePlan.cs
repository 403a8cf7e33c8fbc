using System.Numerics;

namespace Velmora.Rules;

/// <summary>Where the buildings of a village stand, in canvas units from the upper left corner of a screen of 600 × 960.</summary>
public static class VillagePlan
{
    public const float Width = 600;
    public const float Height = 960;

    /// <summary>So much more of the land can be seen above and below it in the highest window.</summary>
    public const float Beyond = 190;

    public static readonly Vector2 Middle = new(300, 465);

    /// <summary>From one column or row of plots to the next.</summary>
    public static readonly Vector2 Step = new(62.5f, 69);

    /// <summary>Number, column and row of each place for a building.</summary>
    public static readonly (int Slot, int Column, int Row)[] Slots =
    [
        (19, -1, -3), (20, 1, -3),
        (22, -2, -2), (23, 0, -2), (24, 2, -2),
        (25, -3, -1), (21, -1, -1), (29, 1, -1), (26, 3, -1),
        (27, -2, 0), (35, 0, 0), (28, 2, 0),
        (30, -3, 1), (31, -1, 1), (32, 1, 1), (33, 3, 1),
        (34, -2, 2), (36, 0, 2), (37, 2, 2),
        (38, -1, 3), (39, 1, 3),
    ];

    public static Vector2 PlaceOf(int column, int row) => Middle + Step * new Vector2(column, row);
}
