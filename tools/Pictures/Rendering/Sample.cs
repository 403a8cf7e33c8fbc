namespace Velmora.Pictures;

/// <summary>What is known about one sample of a picture before it is lit.</summary>
internal struct Sample
{
    public Vector3 Place, Normal, Face, Color, Glow;
    public float Gloss, Alpha, Height;

    /// <summary>Shares of the light that arrive.</summary>
    public float Sun, Sky, Openness;

    /// <summary>Light edge above 0, dark contour below.</summary>
    public float Edge;

    public bool IsSeen;
}
