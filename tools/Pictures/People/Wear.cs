/*
 * Holds the materials shared by figures, their clothes and their gear. Plain ones come from Smooth
 * and Rough, which differ only in relief; Mail, Scales and Bands compute colour, height and gloss
 * for each surface point from its U and V. The materials are static and shared, so a variant
 * should be made as a copy using "with".
 */
namespace Velmora.Pictures;

/// <summary>What people wear and carry.</summary>
internal static class Wear
{
    public static readonly Material Steel = Smooth("#a9b2ba", 0.9f);
    public static readonly Material DarkSteel = Smooth("#6c747d", 0.8f);
    public static readonly Material Bronze = Smooth("#c08a3e", 0.9f);
    public static readonly Material Gold = Smooth("#e8b23c", 0.95f);
    public static readonly Material Leather = Rough("#7d4e2a", 0.15f);
    public static readonly Material DarkLeather = Rough("#4e301c", 0.15f);
    public static readonly Material Linen = Rough("#efe4c8");
    public static readonly Material White = Rough("#f2ead8");
    public static readonly Material Wood = Rough("#8c5f34");
    public static readonly Material Fur = new(Plain.Hay, "#7a5a3c", "#4e3826") { Size = 0.6f };
    public static readonly Material LightFur = new(Plain.Hay, "#b9976a", "#86683f") { Size = 2 };
    public static readonly Material DarkHairs = Stock.Leaf("#4a3624", "#6e5238", "#c9a878");
    public static readonly Material LightHairs = Stock.Leaf("#8a6a42", "#b9976a", "#c9a878");

    /// <summary>Rings of steel.</summary>
    public static readonly Material Mail = new(static (Material _, ref Surface point) =>
    {
        // One ring per cell of 0.055. Odd columns are shifted by half a cell, and the jump stays
        // unseen because the first sine is 0 at the border between columns.
        var (u, v) = (point.U / 0.055f, point.V / 0.055f);
        var ring = MathF.Abs(Sin(u * MathF.PI)) * MathF.Abs(Sin(v * MathF.PI + (Floor(u) & 1) * MathF.PI / 2));
        point.Color = Mix(RingShade, RingLight, ring);
        point.Height = ring * 0.02f;
        point.Gloss = 0.5f;
    })
    {
        Grain = 0.01f,
    };

    /// <summary>Rows of small golden plates.</summary>
    public static readonly Material Scales = new(static (Material m, ref Surface point) =>
    {
        // Odd rows are shifted by half a plate, as in brickwork. The row and the plate's number
        // together pick its brightness, so the whole plate has one shade. Plates stand out most
        // where up is 0, which is also where they are darkest.
        var row = Floor(point.V / 0.09f);
        var across = point.U / 0.085f + (row & 1) * 0.5f;
        var up = Part(point.V / 0.09f);
        point.Color = Mix(m.B, m.A, Step(0, 0.35f, up)) * (0.8f + 0.3f * Chance(Floor(across), row));
        point.Height = (1 - up) * 0.04f;
        point.Gloss = 0.6f;
    }, "#e0b050", "#8a5f24")
    {
        Grain = 0.01f,
    };

    /// <summary>Bands of steel, one above the other.</summary>
    public static readonly Material Bands = new(static (Material m, ref Surface point) =>
    {
        // The second Step has its limits reversed and so falls towards the top. The product
        // darkens both edges of a band, while the sine raises its middle.
        var up = Part(point.V / 0.12f);
        point.Color = Mix(m.B, m.A, Step(0, 0.25f, up) * Step(1, 0.85f, up));
        point.Height = Sin(up * MathF.PI) * 0.05f;
        point.Gloss = 0.9f;
    }, "#b4bcc4", "#6d757d")
    {
        Grain = 0.01f,
    };

    /// <summary>
    /// Set after Mail, whose pattern reads them only when it is run. Passed to its constructor
    /// instead, they would still be zero at that point.
    /// </summary>
    private static readonly Vector3 RingShade = Light("#5d646c"), RingLight = Light("#aeb6be");

    public static Material Smooth(string colour, float gloss = 0) => new(Plain.Paint, colour) { Size = 0.5f, Relief = 0, Gloss = gloss };

    public static Material Rough(string colour, float gloss = 0) => new(Plain.Paint, colour) { Size = 0.5f, Relief = 0.3f, Gloss = gloss };
}
