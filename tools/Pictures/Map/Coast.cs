/*
 * Colours a point by its distance from the shore, below 0 on land and growing into the water.
 * Sand, foam and deep water are bands along that distance, mixed over one another so that none
 * ends in a hard line. Sea frays its shore with noise that repeats with the cell, Lake with noise
 * that does not.
 */
namespace Velmora.Pictures;

/// <summary>Sand, foam and water, by the distance from the shore.</summary>
internal static class Coast
{
    private static readonly Vector3 Sand = Light("#cdb981"), WetSand = Light("#ab9763"), Shallow = Light("#6ab4ae"), Deep = Light("#2f7a92");
    private static readonly Vector3 Gleam = Light("#8cc4c8"), Foam = Light("#e6f3ea"), SecondFoam = Light("#cfe8e2"), DryGrass = Light("#93a257"), LakeSand = Light("#c9b47a");

    /// <summary>The shore of the sea.</summary>
    public static (Vector3 Color, float Alpha, float Height) Sea(float x, float y, float distance)
    {
        var uneven = (RepeatingSpots(x * 16, y * 16, 16, 61) - 0.5f) * 0.05f;
        // The waterline takes half the noise, but alpha and the second foam add it once more, so
        // they fray three times as far: 0.0375 against 0.0125.
        distance += uneven / 2;
        var alpha = Step(-0.13f, -0.06f, distance + uneven);
        var sand = Mix(Sand * (0.92f + 0.2f * RepeatingSpots(x * 20, y * 20, 20, 62)), WetSand, Step(-0.02f, 0.03f, distance) * 0.6f);
        // A rising and a falling Step multiplied give a band, here foam from 0.02 to 0.085.
        var water = Mix(Water(x, y, distance), Foam, Step(0.02f, 0.04f, distance) * Step(0.085f, 0.055f, distance) * 0.75f);
        water = Mix(water, SecondFoam, Step(0.12f, 0.135f, distance + uneven) * Step(0.16f, 0.145f, distance + uneven) * 0.35f);
        var share = Step(0.020f, 0.034f, distance);
        // Height fades out with the sand, so water lies flat.
        return (Mix(sand, water, share), alpha, RepeatingSpots(x * 8, y * 8, 8, 63) * 0.2f * (1 - share));
    }

    /// <summary>The shore of a lake, which lies in the grass.</summary>
    public static (Vector3 Color, float Alpha, float Height) Lake(float x, float y, float distance)
    {
        var alpha = Step(-0.10f, -0.03f, distance + (Spots(x * 16, y * 16, 61) - 0.5f) * 0.05f);
        if (alpha <= 0)
            return default;
        var shore = Mix(DryGrass, LakeSand, Step(-0.07f, -0.01f, distance)) * (0.92f + 0.2f * Spots(x * 20, y * 20, 62));
        // At 0.8 of the distance a lake reaches its deepest colour at 0.22 / 0.8 = 0.275.
        var water = Mix(Water(x, y, distance * 0.8f), Foam, Step(0.02f, 0.04f, distance) * Step(0.08f, 0.055f, distance) * 0.7f);
        return (Mix(shore, water, Step(0.020f, 0.034f, distance)), alpha, 0);
    }

    private static Vector3 Water(float x, float y, float depth)
    {
        var waves = RepeatingClouds(x, y, 3, 41);
        var water = Mix(Shallow, Deep, Step(0, 0.22f, depth)) * (0.94f + 0.13f * waves);
        return Mix(water, Gleam, Step(0.78f, 0.90f, RepeatingSpots(x * 5, y * 14, 5, 14, 119)) * 0.20f);
    }
}
