namespace Velmora.Pictures;

/// <summary>People as they are seen in small pictures: large heads, strong arms, the face to -y.</summary>
/// <param name="tribe">Whose metal they wear.</param>
public partial class Figure(int tribe, int seed) : Model(seed)
{
    private static readonly Material Dark = Wear.Smooth("#2a1a14");

    public Material Skin { get; init; } = Wear.Smooth("#e0a67c", 0.12f);

    public Material Hair { get; init; } = Wear.Rough("#4a2f1c", 0.1f);

    public Material Cloth { get; set; } = Wear.Rough("#a04030");

    private Material Strands => Hair with { Pattern = Nature.Leaf, A = Hair.A * 0.8f, B = Hair.A * 1.35f, C = Hair.A * 1.6f, Relief = 0, Joint = Joint.Leaves };

    /// <summary>The metal of rims and bosses.</summary>
    private Material Rim => tribe switch { 2 or 5 => Wear.DarkSteel, 3 or 6 or 7 => Wear.Bronze, _ => Wear.Gold };
}
