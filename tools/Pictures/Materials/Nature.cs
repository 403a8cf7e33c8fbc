/*
 * Colours natural things mostly by Place instead of U and V, so a pattern runs on unbroken from
 * one model to the next. Grass, Dirt, Cobble and Water use fixed seeds for the same reason: with
 * p.Seed, neighbouring pieces would no longer meet. Material.Look scales only U and V, so Foliage,
 * Rock and Cobble divide by Size themselves.
 */
namespace Velmora.Pictures;

/// <summary>Ground, rock, water and leaves. Patterns of the ground go by the place, so that neighbours fit together.</summary>
public static class Nature
{
    /// <summary>Every leaf has a tone of its own; the third colour lies on top of the crown.</summary>
    public static void Leaf(Material m, ref Surface p)
    {
        // Chance depends on the seed alone and is the same all over a leaf, while the clouds vary
        // within it. The sum runs from -0.05 to 1.05, hence the Clamp.
        p.Color = Mix(m.A, m.B, Clamp(Chance(p.Seed) * 0.75f + 0.35f * Clouds(p.Place * 1.3f, 2) - 0.05f));
        p.Color = Mix(p.Color, m.C, Step(0.2f, 1, p.Normal.Z) * Chance(p.Seed, 3) * 0.55f) * (0.84f + 0.30f * p.V);
    }

    /// <summary>Many small leaves or needles on one skin.</summary>
    public static void Foliage(Material m, ref Surface p)
    {
        var place = p.Place * (5.2f / m.Size);
        // Height is slanted into both axes, since upright sides would otherwise show streaks
        // instead of leaves. The & 15 leaves 16 variants.
        var (nearest, _, leaf) = Stones(place.X * 0.9f + place.Z * 0.35f, place.Y * 0.9f + place.Z * 0.75f, p.Seed & 15);
        var tone = Chance(leaf);
        p.Color = Mix(m.A, m.B, Clamp(Clouds(p.Place * 1.7f / m.Size, 2) * 0.7f + tone * 0.55f - 0.15f)) * (0.66f + 0.5f * Step(0.7f, 0.05f, nearest));
        p.Color = Mix(p.Color, m.C, Step(0.35f, 1, 0.5f + 0.5f * p.Normal.Z) * 0.45f * tone);
        p.Height = (1 - nearest) * 0.10f;
    }

    public static void Rock(Material m, ref Surface p)
    {
        var tone = Clouds(p.Place * 1.6f / m.Size, 4);
        // Z runs three times as fast as X and Y, which flattens the spots into layers.
        var layers = Clouds(p.Place * V(2, 2, 6) / m.Size);
        p.Color = Mix(m.A, m.B, Clamp(tone * 1.3f - 0.1f)) * (0.78f + 0.44f * layers);
        p.Color = Mix(p.Color, m.C, Step(0.55f, 0.9f, p.Normal.Z) * Step(0.45f, 0.65f, Clouds(p.Place * 0.9f / m.Size, 2)));
        p.Height = layers * 0.08f;
    }

    public static void Clay(Material m, ref Surface p)
    {
        var tone = Clouds(p.Place * 1.4f);
        // Part climbs from 0 to 1 and drops back, so each band brightens upwards and ends sharply.
        // Bands are 1 / 3.2, about 0.31 units high, and tone bends them.
        p.Color = Mix(m.A, m.B, tone) * (0.86f + 0.26f * Step(0.2f, 0.8f, Part(p.Place.Z * 3.2f + tone * 1.2f)));
        p.Height = tone * 0.1f;
    }

    public static void Grass(Material m, ref Surface p)
    {
        var blades = Spots(p.Place.X * 9, p.Place.Y * 9, 3);
        p.Color = Mix(m.A, m.B, Clouds(p.Place.X * 1.1f, p.Place.Y * 1.1f, 5)) * (0.86f + 0.28f * blades);
        p.Color = Mix(p.Color, m.C, Step(0.60f, 0.80f, Clouds(p.Place.X * 0.5f + 40, p.Place.Y * 0.5f, 9, 3)) * 0.5f);
        p.Height = blades * 0.05f;
    }

    public static void Dirt(Material m, ref Surface p)
    {
        var (tone, grain) = (Clouds(p.Place.X * 1.3f, p.Place.Y * 1.3f, 15), Spots(p.Place.X * 8, p.Place.Y * 8, 13));
        p.Color = Mix(m.A, m.B, tone) * (0.86f + 0.28f * grain);
        p.Height = grain * 0.04f + tone * 0.05f;
    }

    /// <summary>The third colour lies between the stones.</summary>
    public static void Cobble(Material m, ref Surface p)
    {
        var (nearest, next, stone) = Stones(p.Place.X / 0.34f / m.Size, p.Place.Y / 0.34f / m.Size, 3);
        var face = Step(0.04f, 0.2f, next - nearest);
        p.Color = Mix(m.C, Mix(m.A, m.B, Chance(stone)) * (0.9f + 0.2f * Spots(p.Place.X * 6, p.Place.Y * 6, 1)), face);
        p.Height = face * 0.05f;
    }

    public static void Water(Material m, ref Surface p)
    {
        var waves = Clouds(p.Place.X * 2.2f, p.Place.Y * 2.2f, 21, 3);
        p.Color = Mix(m.A, m.B, waves);
        p.Height = waves * 0.12f;
    }
}
