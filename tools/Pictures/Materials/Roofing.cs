/*
 * Lays roofs in rows: V divided by the row height gives the row and, as its fraction, up, which is
 * 0 at the lower edge and 1 under the next row. Height falls as up grows, so each row stands out
 * over the one below, and the shading darkens the covered end to match. Change both together, or
 * light and relief disagree.
 */
namespace Velmora.Pictures;

/// <summary>Roofs, laid in rows from the eaves up.</summary>
public static class Roofing
{
    /// <summary>Half-round tiles.</summary>
    public static void Tiles(Material m, ref Surface p)
    {
        var (row, up) = (Floor(p.V / 0.36f), Part(p.V / 0.36f));
        var (column, across) = (Floor(p.U / 0.27f), Part(p.U / 0.27f));
        var round = Sin(across * MathF.PI);
        p.Color = Mix(m.A, m.B, Chance(column, row, p.Seed) * 0.8f + 0.2f * Spots(p.U * 7, p.V * 7, p.Seed));
        if (Chance(column, row, p.Seed + 3) > 0.86f)
            p.Color = Mix(p.Color, m.C, 0.45f);
        p.Color *= (0.46f + 0.54f * Step(0, 0.55f, round)) * RowShade(up, 0.14f);
        // The root steepens the sides into a half-round: a sixth of the way across, the sine is
        // 0.5 and the root 0.71. It needs round to be at least 0, which holds while across stays
        // between 0 and 1.
        p.Height = (1 - up) * 0.08f + MathF.Sqrt(round) * 0.085f;
    }

    /// <summary>Wooden shingles; the third colour is moss.</summary>
    public static void Shingles(Material m, ref Surface p)
    {
        var row = Floor(p.V / 0.30f);
        var column = p.U / 0.24f + (row & 1) * 0.5f + 0.1f * Chance(row, p.Seed);
        var (shingle, across) = (Floor(column), Part(column));
        var tone = Chance(shingle, row, p.Seed);
        // Tone moves the shading of each shingle by up to 0.033 of a row either way, so edges look
        // uneven. Clamp catches what this pushes past 0 or 1.
        var up = Clamp(Part(p.V / 0.30f) - (tone - 0.5f) * 0.066f);
        p.Color = Mix(m.A, m.B, tone) * (0.82f + 0.34f * Clouds(p.U * 14, p.V * 2, shingle, 2));
        p.Color = Mix(p.Color, m.C, 0.5f * Step(0.55f, 0.75f, Clouds(p.U * 0.9f, p.V * 0.9f, p.Seed + 2, 3)) * (0.4f + 0.6f * tone));
        var wood = Step(0, 0.08f, across) * Step(1, 0.92f, across);
        p.Color *= (0.45f + 0.55f * wood) * RowShade(up, 0.16f);
        p.Height = (1 - up) * 0.07f + wood * 0.02f + tone * 0.02f;
    }

    /// <summary>Thick layers of straw; the third colour is moss.</summary>
    public static void Thatch(Material m, ref Surface p)
    {
        // Only U varies here, so the border waves along the roof by up to 0.23 of a row but never
        // folds over itself.
        var ragged = 0.13f * Spots(p.U * 5, 0, p.Seed) + 0.07f * Spots(p.U * 17, 1, p.Seed) + 0.03f * Spots(p.U * 41, 2, p.Seed);
        var rows = p.V / 0.62f + ragged;
        var (row, up) = (Floor(rows), Part(rows));
        var strands = Spots(p.U * 30, p.V * 1.3f + row * 9, p.Seed);
        var fine = Spots(p.U * 62, p.V * 2.2f + row * 5, p.Seed + 2);
        var bundles = Clouds(p.U * 3.2f, p.V * 1.1f + row * 5, p.Seed + 4, 3);
        var bright = Clamp(strands * 0.45f + fine * 0.30f + bundles * 0.55f - 0.18f);
        // The colours are swapped compared with the other roofs: A is the bright straw, B the
        // dark.
        p.Color = Mix(m.B, m.A, bright) * (0.80f + 0.34f * bundles);
        p.Color = Mix(p.Color, p.Color * V(0.40f, 0.33f, 0.30f), Step(0.72f, 1, up)) * (1 + 0.20f * Step(0.25f, 0, up));
        var moss = Step(0.60f, 0.78f, Clouds(p.U * 0.8f, p.V * 0.8f, p.Seed + 7, 3));
        p.Color = Mix(p.Color, m.C * (0.7f + 0.5f * bright), moss * 0.5f);
        p.Height = (1 - up) * 0.10f + strands * 0.05f + fine * 0.02f;
    }

    /// <summary>Dark under the row above, light on the free edge.</summary>
    private static float RowShade(float up, float light) => Mix(1, 0.42f, Step(0.80f, 1, up)) * (1 + light * Step(0.2f, 0, up));
}
