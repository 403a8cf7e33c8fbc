/*
 * Paints walls point by point: each pattern turns U, V and the seed into a block, a stone or a
 * patch of noise, then writes Color and Height from the material's three colours. Material.Look
 * calls it through the Pattern delegate, after dividing U and V by Size and clearing Height.
 * Plaster, Ashlar, Rubble and Mud also call Foot, which reads the unscaled Place.Z, so Size does
 * not change how high the dirt climbs.
 */
namespace Velmora.Pictures;

/// <summary>Walls of stone, brick and clay. All get dirty near the ground.</summary>
public static class Masonry
{
    private static readonly Vector3 Moss = new(0.62f, 0.67f, 0.49f);

    public static void Plaster(Material m, ref Surface p)
    {
        var fine = Clouds(p.U * 2.2f, p.V * 2.2f, p.Seed);
        var stains = Clouds(p.U * 0.9f + 9, p.V * 0.9f, p.Seed + 5, 3);
        p.Color = Mix(m.A, m.B, Step(0.45f, 0.75f, stains) * 0.75f) * (0.90f + 0.2f * fine);
        p.Color = Mix(p.Color, m.C, Foot(p, 0.55f, fine) * 0.55f);
        p.Height = fine * 0.035f;
    }

    public static void Ashlar(Material m, ref Surface p)
    {
        const float width = 0.66f;
        const float height = 0.34f;
        var row = Floor(p.V / height);
        // Odd rows move half a block and each row a further 0 to 0.22, so upright joints seldom
        // line up. The & 1 also works for rows below zero.
        var column = p.U / width + (row & 1) * 0.5f + 0.22f * Chance(row, p.Seed);
        var (block, across, up) = (Floor(column), Part(column), Part(p.V / height));
        var (tone, grain) = (Chance(block, row, p.Seed), Clouds(p.U * 4, p.V * 4, p.Seed, 3));
        // 1 on the face, 0 in the joint. The shares differ because blocks are wider than high:
        // 0.05 of 0.66 and 0.10 of 0.34 both come to about 0.03 units.
        var face = Step(0, 0.05f, across) * Step(1, 0.95f, across) * Step(0, 0.10f, up) * Step(1, 0.90f, up);
        p.Color = Mix(m.A, m.B, tone) * (0.80f + 0.4f * grain);
        if (Chance(block, row, p.Seed + 9) > 0.86f)
            p.Color = Mix(p.Color, m.C, 0.6f);
        p.Color *= Mix(0.42f, 1, face);
        p.Color = Mix(p.Color, p.Color * Moss, Foot(p, 0.5f, grain) * 0.7f);
        p.Height = face * 0.05f + grain * 0.02f + tone * 0.015f;
    }

    public static void Rubble(Material m, ref Surface p)
    {
        var (nearest, next, stone) = Stones(p.U / 0.42f, p.V / 0.34f, p.Seed);
        var (tone, grain) = (Chance(stone, p.Seed), Clouds(p.U * 5, p.V * 5, p.Seed, 3));
        // Halfway between two stones both middles are equally far, so the difference is 0 and the
        // point is joint.
        var face = Step(0.03f, 0.20f, next - nearest);
        p.Color = Mix(m.A, m.B, tone) * (0.80f + 0.4f * grain);
        if (tone > 0.8f)
            p.Color = Mix(p.Color, m.C, 0.6f);
        p.Color *= Mix(0.36f, 1, face);
        p.Color = Mix(p.Color, p.Color * Moss, Foot(p, 0.45f, grain) * 0.7f);
        p.Height = face * 0.06f * (1 - nearest * 0.7f) + grain * 0.015f;
    }

    /// <summary>The third colour is the mortar.</summary>
    public static void Brick(Material m, ref Surface p)
    {
        var row = Floor(p.V / 0.17f);
        var column = p.U / 0.36f + (row & 1) * 0.5f;
        var (across, up) = (Part(column), Part(p.V / 0.17f));
        var grain = Clouds(p.U * 5, p.V * 5, p.Seed, 3);
        var face = Step(0, 0.10f, across) * Step(1, 0.90f, across) * Step(0, 0.2f, up) * Step(1, 0.8f, up);
        p.Color = Mix(m.C, Mix(m.A, m.B, Chance(Floor(column), row, p.Seed)) * (0.78f + 0.44f * grain), face);
        p.Height = face * 0.03f + grain * 0.01f;
    }

    /// <summary>Bricks of mud that show where the plaster has gone.</summary>
    public static void Mud(Material m, ref Surface p)
    {
        var row = Floor(p.V / 0.30f);
        var column = p.U / 0.62f + (row & 1) * 0.5f;
        var (across, up) = (Part(column), Part(p.V / 0.30f));
        var grain = Clouds(p.U * 3, p.V * 3, p.Seed);
        var cover = Step(0.42f, 0.58f, Clouds(p.U * 0.8f, p.V * 0.8f, p.Seed + 3, 3));
        // Full cover forces face to 1, which hides the joints in colour and in relief alike.
        var face = Mix(Step(0, 0.06f, across) * Step(1, 0.94f, across) * Step(0, 0.12f, up) * Step(1, 0.88f, up), 1, cover);
        p.Color = Mix(m.A, m.B, Mix(Chance(Floor(column), row, p.Seed), 0.4f, cover)) * (0.82f + 0.36f * grain) * (0.72f + 0.28f * face);
        p.Color = Mix(p.Color, m.C, Foot(p, 0.6f, grain) * 0.5f);
        p.Height = face * 0.022f + grain * 0.03f;
    }

    public static void Marble(Material m, ref Surface p)
    {
        // The inner cloud pushes U by up to 2 before the outer one is read, which bends round
        // spots into veins.
        var veins = Clouds(p.U * 1.6f + 2 * Clouds(p.U, p.V, p.Seed, 2), p.V * 1.6f, p.Seed);
        p.Color = Mix(m.A, m.B, Step(0.4f, 0.7f, veins));
        p.Height = veins * 0.01f;
    }

    /// <summary>1 at the ground, 0 above the given height, with an uneven border.</summary>
    private static float Foot(in Surface p, float height, float grain) => Step(height, 0, p.Place.Z + 0.25f * (grain - 0.5f));
}
