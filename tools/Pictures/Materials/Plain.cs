/*
 * Paints worked materials and things that glow, one point at a time, when Material.Look calls the
 * pattern. Wood, cloth, felt and hay follow U and V, so the model must lay these along the piece;
 * paint, metal and embers follow Place. Look clears Height and Glow first, so a pattern that
 * leaves them alone stays flat and unlit.
 */
namespace Velmora.Pictures;

/// <summary>Wood, cloth, metal and whatever else things are made of.</summary>
public static class Plain
{
    public static void Paint(Material m, ref Surface p)
    {
        var uneven = Clouds(p.Place * 3 / m.Size);
        p.Color = m.A * (0.86f + 0.28f * uneven);
        p.Height = uneven * 0.02f;
    }

    public static void Metal(Material m, ref Surface p) => p.Color = Mix(m.A, m.B, Clouds(p.Place * 5, 2));

    public static void Planks(Material m, ref Surface p)
    {
        var (plank, across) = (Floor(p.U / 0.30f), Part(p.U / 0.30f));
        var tone = Chance(plank, p.Seed);
        // Noise runs fast along U and slowly along V, so the grain follows V, unlike Timber, where
        // it follows U. The plank number as seed and the shift by tone give neighbouring planks
        // different grain.
        var grain = Clouds(p.U * 16, p.V * 1.1f + tone * 30, plank, 3);
        var wood = Step(0, 0.07f, across) * Step(1, 0.93f, across);
        p.Color = Mix(m.A, m.B, tone) * (0.78f + 0.42f * grain) * (0.38f + 0.62f * wood);
        p.Height = wood * 0.035f + grain * 0.012f + tone * 0.01f;
    }

    /// <summary>Grain along the timber.</summary>
    public static void Timber(Material m, ref Surface p)
    {
        var grain = Clouds(p.U * 2.3f + p.Seed, p.V * 13, p.Seed, 3);
        p.Color = Mix(m.A, m.B, grain) * (0.80f + 0.33f * Chance(p.Seed));
        p.Height = grain * 0.022f;
    }

    /// <summary>The rings at the end of a log.</summary>
    public static void Rings(Material m, ref Surface p) => p.Color = Mix(m.A, m.B, 0.5f + 0.5f * Sin(MathF.Sqrt(p.U * p.U + p.V * p.V) * 50));

    /// <summary>Stripes of two colours, or one.</summary>
    public static void Cloth(Material m, ref Surface p)
    {
        // With no second colour the constructor of Material sets B to A, and the stripes vanish.
        var stripe = (Floor(p.U / 0.42f) & 1) == 0 ? m.A : m.B;
        p.Color = stripe * (0.86f + 0.28f * Clouds(p.U * 3, p.V * 3, p.Seed, 2));
        p.Height = 0.03f * Sin(p.U * 7 + p.Seed);
    }

    public static void Felt(Material m, ref Surface p)
    {
        var wool = Clouds(p.U * 2, p.V * 2, p.Seed);
        p.Color = Mix(m.A, m.B, wool) * (0.86f + 0.24f * Spots(p.U * 2, p.V * 16, p.Seed));
        p.Height = wool * 0.05f;
    }

    public static void Hay(Material m, ref Surface p)
    {
        // Two layers of straws cross, one with U and V swapped. Their weights add up to 1, which
        // keeps the sum in range for Mix.
        var straws = Spots(p.U * 20, p.V * 4, p.Seed) * 0.6f + 0.4f * Spots(p.V * 20, p.U * 5, p.Seed);
        p.Color = Mix(m.A, m.B, straws);
        p.Height = straws * 0.08f;
    }

    /// <summary>Panes that shine at night.</summary>
    public static void Window(Material m, ref Surface p)
    {
        var (across, up) = (Part(p.U / 0.22f), Part(p.V / 0.22f));
        // Distance to the nearest of the four edges, as a share of the pane: 0 to 0.05 is frame,
        // and from 0.14 on it is all glass.
        var pane = Step(0.05f, 0.14f, MathF.Min(MathF.Min(across, 1 - across), MathF.Min(up, 1 - up)));
        p.Color = m.A * (0.4f + 0.6f * pane);
        p.Glow = m.B * pane * 2.2f;
    }

    /// <summary>What is seen through a gap: dark by day, warm at night.</summary>
    public static void Lamplight(Material m, ref Surface p)
    {
        p.Color = m.A;
        p.Glow = m.B * 1.6f;
    }

    public static void Fire(Material m, ref Surface p)
    {
        p.Color = m.A;
        // The glow is fixed here, so the material's colours change only the surface colour of a
        // fire.
        p.Glow = V(3, 1.1f, 0.25f);
    }

    public static void Embers(Material m, ref Surface p)
    {
        var heat = Step(0.4f, 0.7f, Clouds(p.Place * 6, 2));
        p.Color = Mix(m.A, m.B, heat);
        p.Glow = V(2.6f, 0.8f, 0.15f) * heat;
    }
}
