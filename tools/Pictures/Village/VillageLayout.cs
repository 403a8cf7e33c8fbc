namespace Velmora.Pictures;

/// <summary>The village view as the camera of the pictures sees it, in canvas units of a screen of 600 × 960.</summary>
public static class VillageLayout
{
    public const float Width = VillagePlan.Width;
    public const float Height = VillagePlan.Height;

    /// <summary>How many canvas units a unit takes.</summary>
    public const float UnitSize = 20;

    public static readonly Vector2 Middle = VillagePlan.Middle;

    public static (int Slot, int Column, int Row)[] Slots => VillagePlan.Slots;

    public static Vector2 PlaceOf(int column, int row) => VillagePlan.PlaceOf(column, row);

    /// <summary>The middle of the river.</summary>
    public static float RiverAt(float x) => 780 + 15 * Sin(0.0104f * x) + 0.035f * x;

    public static Viewpoint View(float scale) => View(LandPart.Whole, scale);

    public static Viewpoint View(LandPart land, float scale) =>
        Viewpoint.Village((int)(Width * scale), (int)(land.Height * scale), UnitSize * scale, Middle.X * scale, (Middle.Y - land.Top) * scale);

    /// <summary>The place on the screen of a point on the ground.</summary>
    public static Vector2 OnScreen(Vector3 place) =>
        Middle + new Vector2(place.X + place.Y, (place.X - place.Y) / 2) * (Diagonal * UnitSize);

    /// <summary>The point on the ground that lies so many units to the right of the middle, and so many further back.</summary>
    public static Vector3 OnGround(float right, float back, float z = 0) => V((right - back) * Diagonal, (right + back) * Diagonal, z);
}
