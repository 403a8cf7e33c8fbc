namespace Velmora.Pictures;

/// <summary>One point of a model: a pattern reads where it is and writes what it looks like.</summary>
public struct Surface
{
    public Vector3 Place;
    public Vector3 Normal;

    /// <summary>Place in the pattern, in units.</summary>
    public float U, V;

    public int Seed;

    public Vector3 Color;

    /// <summary>How far the point stands out, for the relief.</summary>
    public float Height;

    public float Gloss;

    /// <summary>Light of its own, seen at night.</summary>
    public Vector3 Glow;

    public float Alpha;
}
