/*
 * Builds defences from shared primitives: pointed stakes, wall spans with merlons, a straight show
 * piece with towers, and the passage over a gate. A span turns a share of its length and a
 * distance outwards into a place, so StoneWall needs no knowledge of the wall's course. Rampart
 * supplies such a mapping for a straight line and hands each span to Wall.
 */
namespace Velmora.Pictures;

public abstract partial class Builder
{
    /// <summary>A pointed stake from a place on the ground or higher.</summary>
    protected void Stake(Vector3 foot, float height, float radius)
    {
        Pole(foot, foot + V(0, 0, height), radius, radius * 0.93f, Stock.Log, 6);
        // The tip starts with the shaft's upper radius, so they meet without a step: radius 0.1
        // gives 0.093 at the joint.
        Turned(foot.X, foot.Y, [(radius * 0.93f, foot.Z + height), (0.005f, foot.Z + height + radius * 1.7f)], Stock.LogEnd, 6);
    }

    /// <summary>Two faces, a walk between them and three merlons.</summary>
    protected void StoneWall(WallSpan span, Material stone, Material cap, float lean = 0.03f)
    {
        const float half = 0.34f;
        const int merlons = 3;
        var (height, upper) = (span.Height, half - lean);
        // One span's outer foot times its number: with spans 2 long, number 2 gives 4. The inner
        // face runs from 1 to 0 and so takes it negated.
        var length = (span.At(1, half) - span.At(0, half)).Length() * span.Number;
        Quad(span.At(0, half), span.At(1, half), span.At(1, upper, height), span.At(0, upper, height), stone, 5, length);
        Quad(span.At(1, -half), span.At(0, -half), span.At(0, -upper, height), span.At(1, -upper, height), stone, 5, -length);
        Quad(span.At(0, upper, height), span.At(1, upper, height), span.At(1, -upper, height), span.At(0, -upper, height), Look.Base, 5, length);
        for (var i = 0; i < merlons; i++)
        {
            // A merlon fills 0.6 of its third. The last ends at 0.907 and an equal next span
            // starts its first at 0.04, so the gap of 0.133 also holds across the joint.
            var (from, to) = ((i + 0.12f) / merlons, (i + 0.72f) / merlons);
            Span<Vector3> foot = [span.At(from, half + 0.02f, height), span.At(to, half + 0.02f, height), span.At(to, half - 0.16f, height), span.At(from, half - 0.16f, height)];
            var up = V(0, 0, 0.26f);
            for (var side = 0; side < 4; side++)
                Quad(foot[side], foot[(side + 1) % 4], foot[(side + 1) % 4] + up, foot[side] + up, stone, 7);
            Quad(foot[0] + up, foot[1] + up, foot[2] + up, foot[3] + up, cap, 7);
        }
    }

    /// <summary>A piece of the village's wall between two towers, to show what it is like.</summary>
    public void Rampart(float length)
    {
        const int spans = 4;
        var height = 0.95f + 0.14f * Stage;
        for (var i = 0; i < spans; i++)
        {
            var left = length * (i / (float)spans - 0.5f);
            // Outwards maps to -y, so the outer face looks to the front.
            Wall(new(i, height, (along, outwards) => V(left + along * length / spans, -outwards, 0)));
        }
        foreach (var x in (ReadOnlySpan<float>)[-length / 2, length / 2])
        {
            using var _ = At(x, 0);
            Tower(0.45f, height + 0.75f);
        }
    }

    /// <summary>The passage over the gate, with the tribe's banner.</summary>
    public void GateBeam(float width, float from)
    {
        Box(-width / 2, -0.3f, from, width / 2, 0.3f, from + 0.47f, Look.GateWall);
        for (var i = -2; i <= 2; i++)
            Block(V(i * width / 5, -0.22f, from + 0.47f), 0.24f, 0.2f, 0.23f, Look.GateWall);
        // The banner hangs 0.01 in front of the beam's face at -0.3, so the two don't coincide.
        using var _ = At(0, -0.31f);
        Banner(0, from + 0.4f, 0.5f, 0.62f);
    }
}
