namespace Velmora.Pictures;

/// <summary>One length of a wall that bends.</summary>
/// <param name="Place">A point at a share of its length (0 to 1) and so far towards the outside.</param>
public sealed record WallSpan(int Number, float Height, Func<float, float, Vector3> Place)
{
    public Vector3 At(float along, float outwards = 0, float z = 0) => Place(along, outwards) + V(0, 0, z);
}
