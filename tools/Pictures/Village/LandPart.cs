namespace Velmora.Pictures;

/// <summary>A part of the land round a village: what a screen of 600 × 960 shows, or what higher ones show above and below that.</summary>
public sealed record LandPart(float Top, float Height)
{
    public static readonly LandPart Whole = new(0, VillageLayout.Height);
    public static readonly LandPart Above = new(-VillagePlan.Beyond, VillagePlan.Beyond);
    public static readonly LandPart Below = new(VillageLayout.Height, VillagePlan.Beyond);

    private const int Tries = 900;

    /// <summary>Trees near the border between two parts stand in both, cut in the same place.</summary>
    private const float Crown = 14;

    public SKSize Size => new(VillageLayout.Width, Height);

    /// <summary>Reads "village/ground-3", "village/above-3" and "village/below-3".</summary>
    public static (LandPart Part, int Tribe)? Find(string name, string area) =>
        Name.Numbers(name, area + "ground-") is [var whole] ? (Whole, whole)
        : Name.Numbers(name, area + "above-") is [var above] ? (Above, above)
        : Name.Numbers(name, area + "below-") is [var below] ? (Below, below)
        : null;

    /// <summary>Places where something may grow, with the chance that made them: those of the whole land, and further ones above or below it.</summary>
    public IEnumerable<(Vector2 Place, Random Chance)> Places(int seed, float height)
    {
        foreach (var place in Places(new Random(seed), 0, height))
            yield return place;
        if (this == Above)
        {
            foreach (var place in Places(new Random(seed + 100), Top - Crown, Height))
                yield return place;
        }
        else if (this == Below)
        {
            foreach (var place in Places(new Random(seed + 200), height + Crown, Height))
                yield return place;
        }
    }

    private static IEnumerable<(Vector2 Place, Random Chance)> Places(Random chance, float top, float height)
    {
        for (var i = 0; i < Tries * height / 1000; i++)
            yield return (new(chance.NextSingle() * 640 - 20, top + chance.NextSingle() * height), chance);
    }
}
