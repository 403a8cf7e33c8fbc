/*
 * Covers the field with trees except for an oval, then furnishes that clearing: logs, a stump and
 * a man at any stage, a house from stage 1 and more logs from stage 2. The oval and the placement
 * of the clearing are given separately in Grow and must be moved together.
 */
namespace Velmora.Pictures;

/// <summary>A wood with a clearing for the woodcutters.</summary>
internal sealed class WoodField(Tribe tribe, int slot, int stage) : Field(tribe, slot, stage)
{
    private static readonly Vector3 Deep = Light("#4a6a2c"), Pale = Light("#6d7c38");

    protected override void Soil(ref Surface point)
    {
        var (x, y) = (point.Place.X, point.Place.Y);
        var leaves = Spots(x * 7, y * 7, 6);
        point.Color = Mix(Deep, Pale, Clouds(x * 0.9f, y * 0.9f, 5, 3)) * (0.82f + 0.3f * leaves);
        point.Height = leaves * 0.04f;
    }

    protected override void Grow()
    {
        foreach (var (right, back) in Places(1.12f - 0.05f * Stage, 0.62f))
        {
            // The depth is halved, so the oval reaches about 1.38 to either side but 2.76 to the
            // front and back.
            var (across, deep) = (right - MiddleRight - 0.3f, (back - MiddleBack + 1.9f) / 2);
            if (across * across + deep * deep < 1.9f)
                continue;
            using var _ = At(right, back);
            // Of the ten kinds 0 to 5 are firs, 6 has dark leaves, 9 autumn leaves, 7 and 8 plain
            // ones.
            var (size, kind) = (Build.Any(0.95f, 1.25f), Build.Any(10));
            if (kind < 6)
                Build.Fir(size);
            else
                Build.Broadleaf(size * 0.95f, kind == 6 ? Stock.DarkLeaves : kind == 9 ? Stock.AutumnLeaves : Stock.Leaves);
        }

        using var clearing = At(MiddleRight + 0.3f, MiddleBack - 1.6f);
        if (Stage >= 1)
        {
            using var _ = Build.At(0.2f, 0.3f);
            Build.House(new(1.35f + 0.1f * Stage, 1.1f, 0.8f));
        }
        using (Build.At(-1, -0.8f))
            Build.Logs(3, 1.1f, 0.12f);
        if (Stage >= 2)
        {
            using var _ = Build.At(0.9f, -1.15f, 0, 10);
            Build.Logs(3, 1.1f, 0.12f);
        }
        using (Build.At(-0.1f, -1.1f))
            Build.Stump();
        using (Build.At(0.1f, -0.8f, 0, 20))
            Build.Man(hasHammer: true);
    }
}
