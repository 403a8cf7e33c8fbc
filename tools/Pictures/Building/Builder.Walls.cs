/*
 * Puts openings and ornaments on a wall in the wall's own frame, where x runs along it, z goes up
 * and a more negative y stands further out. Front and Side set that frame and return a Placement,
 * which the caller disposes when the wall is done. Within it Window, Door, Arch and Banner move to
 * their own spot and step back when they end. Spread gives x values for windows: a wall of 3 with
 * 3 places gives -1, 0 and 1, and a door at 0 takes out the middle one.
 */
namespace Velmora.Pictures;

/// <summary>Doors, windows and frames, each on a wall that looks to -y and stands at y = 0.</summary>
public abstract partial class Builder
{
    /// <summary>The front wall of a house, with the ground at the top of the plinth.</summary>
    protected Placement Front(float depth) => At(0, -depth / 2, Plinth);

    /// <summary>The wall to the right, which the sun does not reach.</summary>
    protected Placement Side(float width) => At(width / 2, 0, Plinth, 90);

    /// <summary>Places for windows, evenly along a wall and not where the door is.</summary>
    protected static IEnumerable<float> Spread(float wall, int count, float? door = null) =>
        Enumerable.Range(0, Math.Max(1, count)).Select(i => wall * ((i + 0.5f) / Math.Max(1, count) - 0.5f)).Where(x => !(MathF.Abs(x - door ?? 9) < 0.5f));

    /// <summary>
    /// x is the middle of the pane and z its lower edge; the sill reaches 0.09 below z. Shutters
    /// are half a pane wide each, so a window of 0.5 takes up 1.12 of the wall with them, which
    /// matters when windows stand close.
    /// </summary>
    protected void Window(float x, float z, float width, float height, bool hasShutters = false)
    {
        const float frame = 0.06f;
        var outer = width / 2 + frame;
        using var _ = At(x, 0, z);
        // The pane lies 0.015 before the wall, as two faces in one plane would flicker. Frame,
        // lintel and sill stand out further, by 0.07, 0.09 and 0.12, and so cast an edge around
        // it.
        Quad(V(-width / 2, -0.015f, 0), V(width / 2, -0.015f, 0), V(width / 2, -0.015f, height), V(-width / 2, -0.015f, height), Stock.Glass);
        Box(-outer, -0.07f, -frame, -width / 2, 0, height + frame, Look.Frame);
        Box(width / 2, -0.07f, -frame, outer, 0, height + frame, Look.Frame);
        Box(-outer - 0.024f, -0.09f, height, outer + 0.024f, 0, height + 0.08f, Look.Frame);
        Box(-outer - 0.036f, -0.12f, -0.09f, outer + 0.036f, 0, 0, Look.Frame);
        if (!hasShutters)
            return;
        Box(-outer - width / 2, -0.06f, 0, -outer, -0.02f, height, Look.Cloth);
        Box(outer, -0.06f, 0, outer + width / 2, -0.02f, height, Look.Cloth);
    }

    protected void Door(float x, float width, float height, bool hasSteps = true)
    {
        const float frame = 0.09f;
        var outer = width / 2 + frame;
        using var _ = At(x, 0);
        Quad(V(-width / 2, -0.02f, 0), V(width / 2, -0.02f, 0), V(width / 2, -0.02f, height), V(-width / 2, -0.02f, height), Look.Door);
        Box(-outer, -0.10f, 0, -width / 2, 0, height + frame, Look.DoorFrame);
        Box(width / 2, -0.10f, 0, outer, 0, height + frame, Look.DoorFrame);
        Box(-outer - 0.045f, -0.13f, height, outer + 0.045f, 0, height + 0.126f, Look.DoorFrame);
        Box(width * 0.22f, -0.05f, height * 0.45f, width * 0.30f, 0, height * 0.53f, Look.Accent);
        if (!hasSteps)
            return;
        // Both steps start at -0.3. On a wall set by Front the ground lies at -0.22, one plinth
        // down, so they reach 0.08 into it and the lower step shows 0.10.
        Box(-width / 2 - 0.14f, -0.30f, -0.3f, width / 2 + 0.14f, 0, 0, Look.Base);
        Box(-width / 2 - 0.24f, -0.48f, -0.3f, width / 2 + 0.24f, -0.30f, -0.12f, Look.Base);
    }

    /// <summary>A round arch with a frame; <paramref name="inside"/> is what one sees in it.</summary>
    protected void Arch(float x, float width, float height, Material inside, Material frame)
    {
        const int stones = 8;
        const float ring = 0.12f;
        var radius = width / 2;
        // Height counts to the crown of the opening, so the straight part ends one radius below
        // it. A width of 0.32 and a height of 0.44 give a spring of 0.28. Height must be more than
        // half the width, or the posts have no length.
        var spring = height - radius;
        using var _ = At(x, 0);
        Quad(V(-radius, -0.012f, 0), V(radius, -0.012f, 0), V(radius, -0.012f, spring), V(-radius, -0.012f, spring), inside);
        for (var i = 0; i < stones; i++)
        {
            var (a, b) = (MathF.PI * i / stones, MathF.PI * (i + 1) / stones);
            Vector3 On(float angle, float r, float y) => V(r * Cos(angle), y, spring + r * Sin(angle));
            // Each turn adds a wedge of 22.5 degrees: a slice of the inside, the front of a ring
            // stone and the underside that joins the ring to the wall. The ring adds 0.12 on each
            // side of the width.
            Face(V(0, -0.012f, spring), On(a, radius, -0.012f), On(b, radius, -0.012f), default, new(1, 0), new(0, 1), inside, 3);
            Quad(On(a, radius, -0.05f), On(a, radius + ring, -0.05f), On(b, radius + ring, -0.05f), On(b, radius, -0.05f), frame);
            Quad(On(a, radius, 0), On(a, radius, -0.05f), On(b, radius, -0.05f), On(b, radius, 0), frame);
        }
        Box(-radius - ring, -0.05f, 0, -radius, 0, spring, frame);
        Box(radius, -0.05f, 0, radius + ring, 0, spring, frame);
    }

    /// <summary>A cloth that hangs down a wall, with a golden sign.</summary>
    protected void Banner(float x, float z, float width, float height)
    {
        using var _ = At(x, 0, z);
        Box(-width / 2 - 0.05f, -0.05f, -0.03f, width / 2 + 0.05f, -0.01f, 0.03f, Look.Beam);
        const int folds = 4;
        for (var i = 0; i < folds; i++)
        {
            var (top, low) = (-height * i / folds, -height * (i + 1) / folds);
            // The lower edge of one fold uses the same sine as the upper edge of the next, so the
            // strips meet. The cloth swings between 0.02 and 0.08 before the wall, and the sign at
            // 0.10 stays clear of it.
            var (yTop, yLow) = (-0.05f - 0.03f * Sin(i * 1.6f), -0.05f - 0.03f * Sin((i + 1) * 1.6f));
            Quad(V(-width / 2, yLow, low), V(width / 2, yLow, low), V(width / 2, yTop, top), V(-width / 2, yTop, top), Look.Cloth, 7, 0, -0.4f);
        }
        // The point hangs 0.45 of the width below the given height: a banner 0.5 wide and 1 high
        // needs 1.225 under z.
        Face(V(-width / 2, -0.06f, -height), V(0, -0.06f, -height - width * 0.45f), V(width / 2, -0.06f, -height), default, new(0.1f, 0), new(0, 0.1f), Look.Cloth, 7);
        Quad(V(-width * 0.16f, -0.10f, -height * 0.58f), V(0, -0.10f, -height * 0.72f), V(width * 0.16f, -0.10f, -height * 0.58f), V(0, -0.10f, -height * 0.44f), Stock.Gold);
    }

    /// <summary>
    /// From and to are both heights above the current place, and a post is as long as their
    /// difference.
    /// </summary>
    protected void CornerPosts(float width, float depth, float thickness, float from, float to, Material material)
    {
        foreach (var (x, y) in Corners(width, depth))
            Block(V(x, y, from), thickness, thickness, to - from, material);
    }
}
