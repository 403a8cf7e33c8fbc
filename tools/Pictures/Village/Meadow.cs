/*
 * Works out the colour and height of grass at one point from its place alone, so a renderer can
 * ask for points in any order. The public Color takes the plain meadow, flowers included, from the
 * private one, and for tribes 6 and 7 lays sand or steppe over it.
 */
namespace Velmora.Pictures;

/// <summary>Grass with flowers, around villages and fields.</summary>
public static class Meadow
{
    private static readonly Vector3 Green = Light("#587c38"), LightGreen = Light("#738f42"), Dry = Light("#8f9c52"), Deep = Light("#486a30"), Gleam = Light("#1c2200");
    private static readonly Vector3[] Flowers = [Light("#f4efdc"), Light("#f0cf58"), Light("#d98aa0")];

    private static readonly Vector3 Steppe = Light("#a59c58"), Desert = Light("#c4b06c");

    /// <summary>Where the tribe lives, the meadow may be half steppe or sand.</summary>
    public static Vector3 Color(Tribe tribe, float x, float y, out float height)
    {
        var color = Color(x, y, out height);
        if (tribe.Number is not (6 or 7))
            return color;
        // VillageGround.Look uses the same noise with the same numbers, so its trodden patches lie
        // where the sand is thickest.
        var (broad, fine) = (Clouds(x * 0.7f, y * 0.7f, 81, 3) - 0.5f, Spots(x * 6, y * 6, 83) - 0.5f);
        var (land, least, more) = tribe.Number == 6 ? (Desert, 0.30f, 0.55f) : (Steppe, 0.22f, 0.30f);
        // The share of sand runs from 0.30 to 0.85 for tribe 6, that of steppe from 0.22 to 0.52
        // for tribe 7.
        return Mix(color, land * (0.92f + 0.2f * fine), least + more * Step(-0.12f, 0.16f, broad));
    }

    private static Vector3 Color(float x, float y, out float height)
    {
        var patches = Clouds(x * 0.42f, y * 0.42f, 37, 3);
        var fine = Spots(x * 2.6f, y * 2.6f, 5);
        var blades = Spots(x * 9 + Spots(x * 3, y * 3, 9) * 2, y * 9, 11);
        var color = Mix(Green, LightGreen, Step(0.3f, 0.7f, Clouds(x * 0.11f + 3, y * 0.11f, 31, 3)));
        color = Mix(color, Dry, Step(0.52f, 0.78f, patches) * 0.55f);
        color = Mix(color, Deep, Step(0.50f, 0.25f, patches) * 0.5f) * (0.90f + 0.16f * fine);
        color = Mix(color, color * 1.22f + Gleam, Step(0.60f, 0.85f, blades) * 0.45f);
        color *= (1 - 0.16f * Step(0.4f, 0.15f, blades)) * (0.95f + 0.1f * Spots(x * 17, y * 17, 12));
        height = patches * 0.25f + fine * 0.05f + blades * 0.035f;
        return Flower(x, y) ?? color;
    }

    private static Vector3? Flower(float x, float y)
    {
        var density = Step(0.56f, 0.72f, Clouds(x * 0.25f + 50, y * 0.25f, 61, 3));
        if (density <= 0)
            return null;
        var (distance, _, flower) = Stones(x * 2.4f, y * 2.4f, 71);
        var chance = Chance(flower, 5);
        // The chance belongs to the stone, not the point, so all points of a flower agree. Thin
        // places also lose colours: at density 0.3 the limit is 0.135, which leaves only the
        // first.
        if (chance >= 0.45f * density || distance >= 0.13f + 0.06f * Chance(flower, 7))
            return null;
        return Flowers[chance < 0.16f ? 0 : chance < 0.30f ? 1 : 2];
    }
}
