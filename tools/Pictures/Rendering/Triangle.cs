namespace Velmora.Pictures;

/// <summary>One face of a model, with what its material wants to know about it.</summary>
public struct Triangle
{
    public Vector3 A, B, C;

    /// <summary>Directions in which light is reflected at the corners; equal to <see cref="Normal"/> on flat faces.</summary>
    public Vector3 NormalA, NormalB, NormalC;

    /// <summary>The direction in which the face really looks.</summary>
    public Vector3 Normal;

    /// <summary>Places in the pattern, in units: along the wall or the eaves, up the wall or the slope.</summary>
    public Vector2 PatternA, PatternB, PatternC;

    /// <summary>Where one step along the pattern leads in space, and one step up.</summary>
    public Vector3 Along, Up;

    public Material Material;

    /// <summary>Faces of one plank or stone share it; others of the same material look a little different.</summary>
    public int Seed;
}
