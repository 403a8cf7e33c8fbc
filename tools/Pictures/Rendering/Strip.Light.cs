/*
 * Finds out how much sun and sky reaches the samples of a strip, and where contours and bright
 * edges run. CollectLight asks the renderer's rays, for the sky only where x and row are both
 * even, and BorrowSky fills the gaps from there. FindEdges compares each model sample with four
 * neighbours by face, place and direction. The results go into the samples themselves, which must
 * have been looked at before.
 */
namespace Velmora.Pictures;

internal sealed partial class Strip
{
    private void CollectLight()
    {
        for (var row = 0; row < rows; row++)
        {
            for (var x = 0; x < width; x++)
            {
                ref var sample = ref all[row * width + x];
                if (!sample.IsSeen)
                    continue;
                sample.Sun = renderer.Rays.Sun(sample.Place, sample.Face);
                // The light of the sky changes slowly: every fourth sample is enough.
                if (((x | row) & 1) == 0)
                    (sample.Sky, sample.Openness) = renderer.Rays.Sky(sample.Place, sample.Normal, sample.Face);
            }
        }
        // Even rows lack only the odd x, odd rows lack all. Borrowing reads measured samples and
        // writes only the others, so its order does not matter.
        for (var row = 0; row < rows; row++)
        {
            for (var x = row % 2 == 0 ? 1 : 0; x < width; x += row % 2 == 0 ? 2 : 1)
                BorrowSky(x, row);
        }
    }

    /// <summary>Takes the light of the sky from neighbours that look the same way.</summary>
    private void BorrowSky(int x, int row)
    {
        ref var sample = ref all[row * width + x];
        if (!sample.IsSeen)
            return;
        var (sky, openness, total) = (0f, 0f, 0f);
        // Starting at the even number at or below visits measured samples only: x 5 in row 4 asks
        // x 4 and 6, while x 5 in row 5 asks four corners.
        for (var down = row & ~1; down <= row + 1 && down < rows; down += 2)
        {
            for (var right = x & ~1; right <= x + 1 && right < width; right += 2)
            {
                ref readonly var other = ref all[down * width + right];
                if (!other.IsSeen)
                    continue;
                var likeness = Vector3.Dot(other.Normal, sample.Normal);
                // The weight is never 0, so any seen neighbour beats the fixed values below. Sky
                // 0.8 at likeness 0.95 and Sky 0.2 at likeness 0 give 0.802 / 1.01, about 0.79.
                var weight = likeness > 0.9f ? 1 : likeness > 0.6f ? 0.15f : 0.01f;
                sky += other.Sky * weight;
                openness += other.Openness * weight;
                total += weight;
            }
        }
        (sample.Sky, sample.Openness) = total > 0 ? (sky / total, openness / total) : (0.5f, 0.6f);
    }

    /// <summary>Ink where something nearer begins, light on edges that stand out.</summary>
    private void FindEdges()
    {
        // Must not exceed Margin, or a neighbour could lie outside the rows of the desk; 5 samples
        // give 2, which still fits.
        var reach = Math.Max(1, samples / 2);
        var step = 39.6f / scale;
        Span<(int X, int Y)> around = [(reach, 0), (-reach, 0), (0, reach), (0, -reach)];
        for (var row = Margin; row < rows - Margin; row++)
        {
            for (var x = 0; x < width; x++)
            {
                var at = row * width + x;
                if (faces[at] < 0)
                    continue;
                ref var sample = ref all[at];
                var joint = renderer.Model[faces[at]].Material.Joint;
                var (light, dark) = (0f, 0f);
                foreach (var (right, down) in around)
                {
                    if (x + right < 0 || x + right >= width || first + row + down < 0 || first + row + down >= height)
                        continue;
                    var next = at + down * width + right;
                    if (faces[next] < 0)
                    {
                        dark = MathF.Max(dark, 0.9f);
                        continue;
                    }
                    if (faces[next] == faces[at])
                        continue;
                    var isJoint = joint != Joint.None && joint == renderer.Model[faces[next]].Material.Joint;
                    var away = all[next].Place - sample.Place;
                    // Positive where the neighbour is nearer to the eye: the surface behind takes
                    // the ink, the one in front stays clean.
                    var nearer = Vector3.Dot(away, view.Eye);
                    if (MathF.Abs(nearer) > step)
                    {
                        // A soft surface that is seen from the side is steep, but it has no edge there.
                        if (nearer > 0 && !(isJoint && MathF.Abs(Vector3.Dot(away, sample.Face)) < away.Length() * 0.4f))
                            dark = MathF.Max(dark, isJoint ? 0.35f : 1);
                        continue;
                    }
                    var likeness = Vector3.Dot(sample.Face, all[next].Face);
                    if (isJoint || likeness >= 0.86f)
                        continue;
                    // Directions that spread apart mean an edge that stands out: from a top (0, 0,
                    // 1) to a side (1, 0, 0) at (1, 0, -1) the product is 2. From a floor to a
                    // wall (-1, 0, 0) at (1, 0, 1) it is -2, an inner corner.
                    if (Vector3.Dot(all[next].Face - sample.Face, away) > 0)
                        light = MathF.Max(light, 1 - likeness);
                    else
                        dark = MathF.Max(dark, 0.45f * (1 - likeness));
                }
                sample.Edge = light * quality.Edge - dark * quality.Ink;
            }
        }
    }
}
