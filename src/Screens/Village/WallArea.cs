using System.Numerics;

namespace Velmora.Screens.VillageViews;

/// <summary>The ring that the wall stands on, as wide as its picture, and the towers of its gate. Houses in front of it are hit first.</summary>
public sealed class WallArea : HitArea
{
    /// <summary>The middle of the gate, from the middle of the village.</summary>
    public static readonly Vector2 Gate = new(0, -250);

    private static readonly Vector2 Outside = new(292, 288);
    private static readonly Vector2 Inside = new(258, 246);
    private static readonly Vector2 GateSize = new(96, 84);

    /// <summary>The wall reaches upwards from the ground.</summary>
    private static readonly Vector2 Middle = new(0, 12);

    /// <summary>There is a ring; until then it is grass, and only the gate's place is tapped.</summary>
    public bool IsStanding { get; set; }

    public override bool Covers(Vector2 point)
    {
        var gate = Vector2.Abs(point - Gate) * 2;
        return (gate.X <= GateSize.X && gate.Y <= GateSize.Y)
            || (IsStanding && ((point - Middle) / Outside).LengthSquared() <= 1 && ((point - Middle) / Inside).LengthSquared() >= 1);
    }
}
