namespace Velmora.Pictures;

/// <summary>How a roof is made: steep or flat, how far it hangs over, how much it bends and how thick it is.</summary>
public sealed record Roof(Material Cover, Material Side, Material Ridge)
{
    public float Pitch { get; init; } = 0.8f;

    public float Overhang { get; init; } = 0.28f;

    public float Flare { get; init; } = 0.05f;

    public float Thickness { get; init; } = 0.10f;

    public float RidgeRadius { get; init; } = 0.07f;

    /// <summary>Where the eaves lie, so that the cover just clears the wall; <paramref name="run"/> is the way from there to the ridge.</summary>
    public float Eaves(float wallTop, float run)
    {
        var over = Overhang / run;
        return wallTop + 0.05f + 0.9f * Thickness + 1.6f * Flare * over * (1 - over) - Overhang * Pitch;
    }
}
