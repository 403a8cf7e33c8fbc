/*
 * Builds a bare head from overlapping balls and poles: skull, jaw and neck, then nose, eyes,
 * brows, ears and mouth, and last the beard. The face looks to -y, and details show because they
 * reach a little further forward than what lies behind them. HairCap isn't called by Head; the
 * headgear code calls it once hasHead is set.
 */
namespace Velmora.Pictures;

/// <summary>
/// The values are not steps of one scale. Each one but None gives a moustache, Short gives nothing
/// more, Long adds two hanging ends, and only Full covers the chin.
/// </summary>
public enum Beard
{
    None,
    Short,
    Full,
    Long,
}

/// <summary>Heads are built around their middle and measured in their own radius.</summary>
public partial class Figure
{
    private static readonly Material EyeWhite = Wear.Smooth("#fbf6ea", 0.4f);
    private static readonly Material EyeDark = Wear.Smooth("#3d2a1c", 0.8f);
    private static readonly Material Nose = Wear.Smooth("#d88f68", 0.15f);
    private static readonly Material Mouth = Wear.Smooth("#a85a48");

    public void Head(Beard beard)
    {
        Ball(default, V(0.92f, 0.96f, 1.06f), Skin, rows: 18);
        Ball(V(0, -0.12f, -0.42f), V(0.74f, 0.74f, 0.62f), Skin, rows: 14);
        Pole(V(0, 0.08f, -0.7f), V(0, 0.1f, -1.5f), 0.46f, 0.52f, Skin, 12);
        Ball(V(0, -1, -0.10f), V(0.15f, 0.22f, 0.24f), Skin, rows: 10);
        Ball(V(0, -1.06f, -0.22f), V(0.19f, 0.15f, 0.13f), Nose, rows: 9);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var eye = V(side * 0.36f, -0.80f, 0.10f);
            Ball(eye, V(0.175f, 0.12f, 0.135f), EyeWhite, rows: 10);
            // The dark ball reaches y -0.935 and the white -0.92, so just a thin cap of it shows.
            Ball(eye + V(side * -0.01f, -0.085f, -0.005f), V(0.088f, 0.05f, 0.10f), EyeDark);
            // The brow's outer end is higher and further back than the inner one, following the
            // curve of the skull.
            Beam(eye + V(side * -0.19f, -0.10f, 0.20f), eye + V(side * 0.20f, -0.02f, 0.235f), 0.11f, 0.10f, Hair, -Vector3.UnitY);
            Ball(V(side * 0.93f, 0.02f, -0.02f), V(0.13f, 0.19f, 0.25f), Skin, rows: 9);
        }
        Beam(V(-0.20f, -0.80f, -0.55f), V(0.20f, -0.80f, -0.55f), 0.09f, 0.06f, Mouth, -Vector3.UnitY);
        Grow(beard);
    }

    private void Grow(Beard beard)
    {
        if (beard == Beard.None)
            return;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Ball(V(side * 0.22f, -0.88f, -0.44f), V(0.28f, 0.13f, 0.12f), Hair, rows: 9);
            if (beard == Beard.Long)
                Pole(V(side * 0.42f, -0.84f, -0.46f), V(side * 0.50f, -0.78f, -1), 0.10f, 0.03f, Hair, 7);
        }
        if (beard != Beard.Full)
            return;
        Leaves(V(0, -0.28f, -0.72f), V(0.66f, 0.62f, 0.55f), Strands, 150, 0.17f);
        Ball(V(0, -0.26f, -0.70f), V(0.64f, 0.60f, 0.52f), Hair, rows: 12);
    }

    private void HairCap(float size = 1)
    {
        if (!hasHead)
            return;
        // Size scales the radii but not the centre. Helmets pass slightly less than 1 to keep the
        // hair below the metal.
        Ball(V(0, 0.16f, 0.26f), V(0.99f, 0.98f, 0.90f) * size, Hair, rows: 14);
        Leaves(V(0, 0.16f, 0.26f), V(1, 1, 0.92f) * size, Strands, 170, 0.18f);
    }
}
