/*
 * Builds a mine at the foot of five hills. The constructor fixes the peaks from the slot, and
 * Height merges them into one surface. Grow hands that surface and its colouring, Look, to Land,
 * then asks Height again where the tunnel and the boulders can stand. The peaks do not depend on
 * the stage; what it changes is the equipment in Mine.
 */
namespace Velmora.Pictures;

/// <summary>Hills of rock with veins of rust, and a tunnel into them.</summary>
internal sealed class IronField : Field
{
    private static readonly Vector3 Soils = Light("#8d8458"), DarkSoil = Light("#75704a"), Grass = Light("#7d8a48");
    private static readonly Vector3 Pale = Light("#a89a86"), Grey = Light("#7c7066"), Rust = Light("#9c5a38"), Ore = Light("#54505a");
    private static readonly Material Props = new(Plain.Timber, "#6b4626", "#85592f");
    private static readonly Material RustyRock = new(Nature.Rock, "#8a5a44", "#6a4638", "#a0704a");
    private static readonly Material RustyOre = new(Nature.Rock, "#6f6a72", "#54505c", "#a0603c");

    private readonly (float Right, float Back, float Height, float Turn)[] peaks;

    /// <summary>
    /// The peaks stand about 1 apart from left to right, by turns nearer and farther back, and the
    /// middle one, i = 2, is the tallest. Chance gets the slot and a different last number for each
    /// property, so that these vary independently.
    /// </summary>
    public IronField(Tribe tribe, int slot, int stage) : base(tribe, slot, stage) =>
        peaks = [.. Enumerable.Range(0, 5).Select(i => (
            MiddleRight - 2 + i + (Chance(i, slot) - 0.5f) / 2,
            MiddleBack + (i % 2 == 0 ? 1.4f : 3.4f) + 1.2f * (Chance(i, slot, 2) - 0.5f),
            (i == 2 ? 1.9f : 1.35f) + 0.35f * Chance(i, slot, 3),
            MathF.Tau * Chance(i, slot, 4)))];

    protected override void Soil(ref Surface point) => point.Color = Mix(Soils, DarkSoil, Spots(point.Place.X * 3, point.Place.Y * 3, 4));

    protected override void Grow()
    {
        Land(Height, Look, 0.14f);

        // The tunnel begins where the hill is high enough for it.
        var foot = MiddleBack - 3.5f;
        // Walks back in steps of 0.1 until the hill is more than 0.50 high, and gives up 3 behind
        // the middle, so the loop ends even where the hill stays low.
        while (foot < MiddleBack + 3 && Height(MiddleRight, foot) <= 0.50f)
            foot += 0.1f;
        using (At(MiddleRight, foot - 0.35f))
            Mine();
        foreach (var (right, back) in Places(1, 0.12f))
        {
            // Boulders take about half of the places, lie on low ground and keep a strip of 0.5
            // free on either side of the tunnel.
            if (Build.Any(2) != 0 || Height(right, back) >= 0.35f || MathF.Abs(right - MiddleRight) <= 0.5f)
                continue;
            using var _ = At(right, back, Height(right, back));
            Build.Boulder(default, V(Build.Any(0.16f, 0.40f), Build.Any(0.15f, 0.34f), Build.Any(0.16f, 0.38f)), Build.Any(4) == 0 ? RustyRock : Stock.Rock);
        }
    }

    private void Mine()
    {
        using (Build.At(0, 0, 0, 45))
        {
            Build.Box(-0.52f, -0.2f, 0, -0.34f, 0.9f, 1, Props);
            Build.Box(0.34f, -0.2f, 0, 0.52f, 0.9f, 1, Props);
            Build.Box(-0.64f, -0.28f, 0.94f, 0.64f, 0.9f, 1.14f, Props);
            // Fills the gap between the posts, 0.2 behind their front, so that it looks like a
            // hole.
            Build.Box(-0.34f, 0, 0, 0.34f, 0.9f, 0.95f, Stock.Dark);
            foreach (var side in (ReadOnlySpan<float>)[-0.17f, 0.17f])
                Build.Box(side - 0.03f, -2.8f, 0, side + 0.03f, 0, 0.05f, Stock.Iron);
            for (var i = 0; i < 9; i++)
                Build.Box(-0.28f, i * 0.3f - 2.7f, 0, 0.28f, i * 0.3f - 2.6f, 0.03f, Stock.Log);
        }
        using (Build.At(1, -1, 0, -45, 0.72f))
            Build.Cart(RustyOre);
        using (Build.At(0.25f, -1.45f))
            Build.Man(hasHammer: true);
        using (Build.At(-0.55f, -0.85f, 0, 30))
            Build.Man(hasHammer: true);
        if (Stage >= 1)
        {
            using var _ = Build.At(0.62f, -0.45f);
            Build.Torch(0.9f);
        }
        if (Stage < 2)
            return;
        // This placement lasts to the end of the method, so the ingots are set relative to the
        // shed and shrink to 0.8 with it.
        using var shed = Build.At(-1.55f, -2.1f, 0, 0, 0.8f);
        Build.Shed(1.4f, 1, 1);
        using var ingots = Build.At(0, -0.75f);
        Build.Ingots(1);
    }

    private float Height(float right, float back)
    {
        var height = 0f;
        foreach (var peak in peaks)
        {
            var way = new Vector2(right - peak.Right, (back - peak.Back) * 0.72f);
            var angle = MathF.Atan2(way.Y, way.X);
            // Whole numbers of ridges, 4 and 7, meet without a seam where the angle jumps by a
            // full turn.
            var ridges = 1 + 0.16f * Cos(angle * 4 + peak.Turn) + 0.09f * Cos(angle * 7 + peak.Turn * 2);
            // A cone: a peak of 2 with ridges at 1 is still 1.14 high at a distance of 1. The
            // highest cone wins, and nothing falls below 0.
            height = MathF.Max(height, peak.Height - way.Length() * 0.86f * ridges);
        }
        // The noise fades out towards height 0, so that flat ground stays flat.
        height += (Clouds(right * 1.1f, back * 0.8f, Slot, 3) - 0.5f) * 0.22f * Step(0, 0.3f, height);
        return MathF.Max(0, height) * Step(0.35f, 0.95f, Within(right, back));
    }

    private static void Look(Material material, ref Surface point)
    {
        var (x, y) = (point.Place.X, point.Place.Y);
        var (tone, layers, grain) = (Clouds(point.Place * 1.3f), Clouds(point.Place * V(1.6f, 1.6f, 5), 2), Spots(x * 8, y * 8, 3));
        var soil = Mix(Mix(Soils, DarkSoil, tone), Grass, Step(0.52f, 0.66f, Clouds(x * 0.7f, y * 0.7f, 9, 2)) * 0.8f);
        var rock = Mix(Pale, Grey, layers);
        rock = Mix(rock, Rust, Step(0.60f, 0.72f, layers + (tone - 0.5f) * 0.3f) * 0.75f);
        // The edges are in falling order: ore is strongest where layers is below 0.30 and gone
        // above 0.40.
        rock = Mix(rock, Ore, Step(0.40f, 0.30f, layers) * 0.5f);
        // Rock replaces soil with height, halfway at 0.22 when tone is 0.5; other tones shift this
        // border up or down.
        point.Color = Mix(soil, rock, Step(0.10f, 0.34f, point.Place.Z + (tone - 0.5f) * 0.35f)) * (0.90f + 0.18f * grain);
        point.Height = layers * 0.10f + tone * 0.05f + grain * 0.02f;
    }
}
