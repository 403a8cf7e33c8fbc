/*
 * Holds ready-made materials, each a pattern from Masonry, Nature or Plain with its colours, and
 * three makers for leaves, paint and cloth in a chosen colour. What the second and third colour do
 * depends on the pattern, so swapping a pattern means checking the colours too; one left out
 * repeats the one before it. The fields are shared and Material can be set only while it is built,
 * so a variant needs a copy made by with, while a changed entry here changes every model that uses
 * it.
 */
namespace Velmora.Pictures;

/// <summary>Materials that all tribes share.</summary>
public static class Stock
{
    public static readonly Material Plank = new(Plain.Planks, "#a9783f", "#8d5f31");
    public static readonly Material Log = new(Plain.Timber, "#7a5230", "#96693e") { Relief = 0.9f };
    public static readonly Material LogEnd = new(Plain.Rings, "#d8b07a", "#b98a55");
    public static readonly Material MachineWood = new(Plain.Timber, "#805530", "#a07040");
    public static readonly Material FreshWood = new(Plain.Timber, "#d9ab68", "#bf8c4c");
    /// <summary>
    /// Size shrinks the pattern: planks of 0.30 units become 0.15 wide.
    /// </summary>
    public static readonly Material CrateWood = new(Plain.Planks, "#c0904e", "#a37439") { Size = 0.5f };
    public static readonly Material CrateEdge = new(Plain.Timber, "#8a5c2e", "#9c6c38");
    public static readonly Material Stave = new(Plain.Planks, "#a8763e", "#8c5d2e") { Size = 0.55f };
    public static readonly Material Trunk = new(Plain.Timber, "#5f4a34", "#7c6548");

    /// <summary>
    /// Metal writes no Height, so Relief 0 loses nothing and draws faster.
    /// </summary>
    public static readonly Material Iron = new(Plain.Metal, "#5c626b", "#7e8790") { Relief = 0, Gloss = 0.6f };
    public static readonly Material Gold = new(Plain.Metal, "#e8ae3a", "#ffd871") { Relief = 0, Gloss = 0.9f };
    public static readonly Material Bronze = new(Plain.Metal, "#b0743a", "#d79a54") { Relief = 0, Gloss = 0.8f };

    public static readonly Material Rope = new(Plain.Paint, "#c9a468");
    public static readonly Material Dark = new(Plain.Paint, "#2a1c14");
    public static readonly Material Skin = new(Plain.Paint, "#e0a878");
    public static readonly Material Hair = new(Plain.Paint, "#5a3820");
    /// <summary>
    /// Plaster brings its dirt along: the third colour shows wherever leather or sacking comes near
    /// the ground.
    /// </summary>
    public static readonly Material Leather = new(Masonry.Plaster, "#b98e5e", "#96683c", "#7a5230") { Size = 0.7f };
    public static readonly Material Sack = new(Masonry.Plaster, "#cdb384", "#b8995f", "#8f7444") { Size = 0.5f };
    public static readonly Material Hay = new(Plain.Hay, "#e2bc62", "#a87c34");
    public static readonly Material Paper = new(Plain.Paint, "#efe0b4");

    public static readonly Material White = new(Masonry.Marble, "#f1ead9", "#ddd0b8");
    public static readonly Material Brick = new(Masonry.Brick, "#cf7a4c", "#b05c36", "#7c4028");
    public static readonly Material ChimneyBrick = new(Masonry.Brick, "#c46a44", "#a85232", "#6b3a28");
    public static readonly Material Oven = new(Masonry.Plaster, "#e8c9a0", "#c99a6a", "#8a5a3a");
    public static readonly Material Rock = new(Nature.Rock, "#9b948b", "#787069", "#7d8a4c");
    public static readonly Material Ore = new(Nature.Rock, "#6f6a72", "#54505c", "#8a7a70");
    public static readonly Material Clay = new(Nature.Clay, "#c8683a", "#a84e2a");
    public static readonly Material Water = new(Nature.Water, "#2f7fa0", "#5db4c4") { Relief = 0.6f, Gloss = 0.9f };
    /// <summary>
    /// Sand and Soil share a pattern with fixed seeds, so their spots and grains fall in the same
    /// places and only the colours differ.
    /// </summary>
    public static readonly Material Sand = new(Nature.Dirt, "#e2c28a", "#cfa968");
    public static readonly Material Soil = new(Nature.Dirt, "#8a6a40", "#6e5230");
    public static readonly Material Turf = new(Nature.Grass, "#6f9440", "#8aa84a", "#a89a58");

    /// <summary>
    /// For Glass and Lamplight the second colour is the glow, not a shade of the surface.
    /// </summary>
    public static readonly Material Glass = new(Plain.Window, "#2c3a46", "#ffb648") { Gloss = 0.35f, Relief = 0 };
    public static readonly Material Lamplight = new(Plain.Lamplight, "#3a2416", "#ffb648") { Relief = 0 };
    public static readonly Material Fire = new(Plain.Fire, "#ff9a30") { Relief = 0 };
    public static readonly Material Embers = new(Plain.Embers, "#3a1a10", "#ff7a20") { Relief = 0 };

    public static readonly Material Leaves = Leaf("#44741f", "#7aa531", "#b9cf55");
    public static readonly Material DarkLeaves = Leaf("#2f5f2a", "#5a8c36", "#9fbf52");
    public static readonly Material AutumnLeaves = Leaf("#768a24", "#a8ab34", "#e0cf5c");
    public static readonly Material PalmLeaves = Leaf("#38722c", "#5f9436", "#a9c455");
    /// <summary>
    /// Needles and Hedge cover one skin with many leaves and keep their relief, since Foliage
    /// writes Height. The leaves above are painted singly and stay flat.
    /// </summary>
    public static readonly Material Needles = new(Nature.Foliage, "#1f4a33", "#3f7040", "#8fae5c");
    public static readonly Material Hedge = new(Nature.Foliage, "#3f6b22", "#6c9a34", "#a9c452");
    public static readonly Material Blades = Paint("#6f8f32");

    /// <summary>
    /// The Joint stops contours between touching leaves, which would otherwise outline each one in
    /// a crown. Nature.Leaf writes no Height, so Relief is 0.
    /// </summary>
    public static Material Leaf(string a, string b, string c) => new(Nature.Leaf, a, b, c) { Relief = 0, Joint = Joint.Leaves };

    /// <summary>One even colour, with a little shine if wanted.</summary>
    public static Material Paint(string colour, float gloss = 0) => new(Plain.Paint, colour) { Relief = 0, Gloss = gloss };

    /// <summary>
    /// Without stripes the null reaches Material, which repeats the first colour and so gives plain
    /// cloth.
    /// </summary>
    public static Material Cloth(string colour, string? stripes = null) => new(Plain.Cloth, colour, stripes);
}
