namespace Velmora.Pictures;

/// <summary>What a house should have; how that looks is up to the tribe. Its front looks to -y.</summary>
public sealed record House(float Width, float Depth, float Height)
{
    /// <summary>Where along the front the door is; null for none.</summary>
    public float? Door { get; init; } = 0;

    public bool HasWindows { get; init; } = true;

    public bool HasColumns { get; init; }

    public bool HasChimney { get; init; }

    public bool IsHipped { get; init; }
}
