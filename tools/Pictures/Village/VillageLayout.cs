namespace Velmora.Pictures;

/// <summary>Where things lie in the village view, in canvas units of a screen of 600 × 960.</summary>
public static class VillageLayout
{
    public const float Width = 600;
    public const float Height = 960;

    /// <summary>The middle of the village, and how many canvas units a unit takes there.</summary>
    public static readonly Vector2 Middle = new(300, 465);
    public const float UnitSize = 20;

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

    /// <summary>The middle of the river.</summary>
    public static float RiverAt(float x) => 780 + 15 * Sin(0.0104f * x) + 0.035f * x;

    public static Viewpoint View(float scale) =>
        Viewpoint.Village((int)(Width * scale), (int)(Height * scale), UnitSize * scale, Middle.X * scale, Middle.Y * scale);

    /// <summary>The place on the screen of a point on the ground.</summary>
    public static Vector2 OnScreen(Vector3 place) =>
        Middle + new Vector2(place.X + place.Y, (place.X - place.Y) / 2) * (Diagonal * UnitSize);

    /// <summary>The point on the ground that lies so many units to the right of the middle, and so many further back.</summary>
    public static Vector3 OnGround(float right, float back, float z = 0) => V((right - back) * Diagonal, (right + back) * Diagonal, z);
}
