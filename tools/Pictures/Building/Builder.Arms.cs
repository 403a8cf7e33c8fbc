/*
 * Adds soldiers' gear, engines of war and fires to a model, put together from the simple shapes
 * that Builder shares, such as posts, beams, balls and turned profiles. A method draws around the
 * current origin with z up, so a caller moves the frame first and then calls it. At and In change
 * that frame until what they return is disposed, which is why they stand behind a using. Cloth,
 * beams and accents follow Look, while iron, logs and fire come from Stock.
 */
namespace Velmora.Pictures;

/// <summary>What soldiers leave in the yard, and fires at night.</summary>
public abstract partial class Builder
{
    /// <summary>A round shield on a wall, in quarters of two colours.</summary>
    public void Shield(float radius)
    {
        const int sides = 14;
        // Where cloth and stripes begin with nearly the same colour, the two fields could not be
        // told apart, so Pale takes the place of the stripes.
        var field = Vector3.Distance(Look.Cloth.A, Look.Stripes.A) < 0.01f ? Pale : Look.Stripes;
        // The middle lies 0.07 further towards -y than the rim, so the shield bulges to the front.
        // Neighbouring triangles share a colour in pairs: 0 and 1 take the cloth, 2 and 3 the
        // other field. The last one ends at a full turn and so closes the rim.
        for (var i = 0; i < sides; i++)
        {
            Vector3 On(int at) => V(radius * Cos(at * MathF.Tau / sides), -0.03f, radius * Sin(at * MathF.Tau / sides));
            Face(V(0, -0.10f, 0), On(i), On(i + 1), default, new(1, 0), new(0, 1), i / 2 % 2 == 0 ? Look.Cloth : field, 5);
            Beam(On(i), On(i + 1), 0.05f, 0.06f, Look.Accent, Vector3.UnitY);
        }
        Ball(V(0, -0.11f, 0), V(0.3f * radius, 0.08f, 0.3f * radius), Look.Accent, rows: 7);
    }

    /// <summary>Five spears.</summary>
    public void Rack()
    {
        Post(-0.5f, 0, 0, 0.75f, 0.045f, Look.Beam, 6);
        Post(0.5f, 0, 0, 0.75f, 0.045f, Look.Beam, 6);
        Beam(V(-0.56f, 0, 0.66f), V(0.56f, 0, 0.66f), 0.06f, 0.06f, Look.Beam);
        // Runs through -0.4, -0.2, 0, 0.2 and 0.4. The limit lies half a step past the last spear,
        // so rounding in the sum neither drops one nor adds one.
        for (var x = -0.4f; x < 0.5f; x += 0.2f)
        {
            Beam(V(x, -0.22f, 0), V(x + 0.02f, 0.02f, 1.2f), 0.035f, 0.035f, Stock.Log);
            Turned(x + 0.02f, 0.02f, [(0.001f, 1.18f), (0.05f, 1.24f), (0.001f, 1.44f)], Stock.Iron, 5);
        }
    }

    /// <summary>A man of straw.</summary>
    public void Dummy()
    {
        Post(0, 0, 0, 1.15f, 0.06f, Stock.Log, 6);
        Beam(V(-0.34f, 0, 0.82f), V(0.34f, 0, 0.82f), 0.07f, 0.07f, Stock.Log);
        Ball(V(0, 0, 0.72f), V(0.2f, 0.17f, 0.28f), Stock.Hay, 0.12f, 2, 9);
        Ball(V(0, 0, 1.18f), V(0.13f, 0.13f, 0.15f), Stock.Sack, 0.06f, 2);
        // The frame stays moved until the method ends, so the shield has to come last. It hangs at
        // one end of the arms, slightly in front of them.
        using var _ = At(-0.34f, -0.06f, 0.78f);
        Shield(0.17f);
    }

    public void Torch(float height = 1.1f)
    {
        Post(0, 0, 0, height, 0.04f, Look.Beam, 6);
        Turned(0, 0, [(0.04f, height - 0.02f), (0.11f, height + 0.1f)], Stock.Iron, 8);
        // The flame starts 0.02 below the rim of the bowl and is narrower there, so its lower end
        // stays hidden in the iron.
        Turned(0, 0, [(0.09f, height + 0.08f), (0.07f, height + 0.2f), (0.001f, height + 0.38f)], Stock.Fire, 7);
    }

    public void Campfire()
    {
        // Holds for the whole method: the flame, drawn up to 0.66, ends at about 0.59.
        using var _ = In(Matrix4x4.CreateScale(0.9f));
        for (var i = 0; i < 9; i++)
            Ball(OnCircle(i, 9, 0.34f) + V(0, 0, 0.05f), V(0.1f, 0.1f, 0.09f), Stock.Rock, 0.2f, 2, 6);
        // The logs lean inwards from a ring and share one upper end, above the middle.
        for (var i = 0; i < 5; i++)
            Pole(OnCircle(i, 5, 0.26f) + V(0, 0, 0.04f), V(0, 0, 0.34f), 0.05f, 0.045f, Stock.Log, 6);
        Turned(0, 0, [(0.16f, 0.08f), (0.14f, 0.26f), (0.001f, 0.66f)], Stock.Fire, 8, uneven: 0.3f);
    }

    public void Catapult()
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The frame's two halves mirror each other at 0.36 from the middle; the wheels stand
            // at 0.48, outside the beams.
            var y = side * 0.36f;
            Beam(V(-0.95f, y, 0.34f), V(0.95f, y, 0.34f), 0.12f, 0.14f, Stock.MachineWood);
            Beam(V(-0.1f, y, 0.36f), V(0.12f, y, 1.12f), 0.10f, 0.10f, Stock.MachineWood, Vector3.UnitY);
            Beam(V(0.62f, y, 0.38f), V(0.14f, y, 1.05f), 0.07f, 0.07f, Stock.MachineWood, Vector3.UnitY);
            foreach (var x in (ReadOnlySpan<float>)[-0.62f, 0.62f])
            {
                using var _ = At(x, side * 0.48f);
                Wheel(0.28f);
            }
        }
        foreach (var x in (ReadOnlySpan<float>)[-0.85f, 0, 0.85f])
            Beam(V(x, -0.4f, 0.34f), V(x, 0.4f, 0.34f), 0.1f, 0.1f, Stock.MachineWood);
        Beam(V(0.14f, -0.42f, 1.1f), V(0.14f, 0.42f, 1.1f), 0.12f, 0.12f, Stock.MachineWood);
        Beam(V(0.05f, 0, 0.5f), V(-0.95f, 0, 1.35f), 0.10f, 0.10f, Stock.Log);
        // The bowl surrounds the arm's upper end at -0.95, and the stone's centre lies level with
        // its rim, so half of it looks out.
        Turned(-1, 0, [(0.06f, 1.32f), (0.2f, 1.42f), (0.22f, 1.52f)], Stock.MachineWood, 9);
        Ball(V(-1, 0, 1.52f), new Vector3(0.17f), Stock.Rock, 0.15f, 2);
    }

    /// <summary>A shed on wheels with a log in it, whose head is of steel.</summary>
    public void Ram()
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Beam(V(-0.95f, side * 0.42f, 0.3f), V(0.95f, side * 0.42f, 0.3f), 0.12f, 0.12f, Stock.MachineWood);
            foreach (var x in (ReadOnlySpan<float>)[-1, 1])
            {
                Post(x * 0.8f, side * 0.42f, 0.2f, 1.05f, 0.06f, Stock.MachineWood);
                using var _ = At(x * 0.6f, side * 0.54f);
                Wheel(0.27f);
            }
            // A horn, mirrored by side. Its radius shrinks along the curve from 0.07 at the head
            // to 0.021 at the tip.
            Tube([V(1.4f, side * 0.12f, 0.74f), V(1.34f, side * 0.30f, 0.82f), V(1.5f, side * 0.36f, 0.70f), V(1.56f, side * 0.30f, 0.58f)], static t => 0.07f * (1 - 0.7f * t), Wear.Bronze, 12, 8);
        }
        Gable(Look.ShedRoof with { Pitch = 0.75f, Overhang = 0.14f, Flare = 0.03f, Thickness = 0.08f, RidgeRadius = 0 }, 1.9f, 0.9f, 1.05f);
        Pole(V(-0.8f, 0, 0.66f), V(1.25f, 0, 0.66f), 0.15f, 0.15f, Stock.Log, 12, Stock.LogEnd);
        // The steel begins at 1.15, before the log ends at 1.25, and is thicker, so it sits over
        // the wood like a cap. The ball rounds off its front.
        Pole(V(1.15f, 0, 0.66f), V(1.45f, 0, 0.66f), 0.20f, 0.17f, Wear.DarkSteel, 12);
        Ball(V(1.48f, 0, 0.66f), 0.17f, Wear.DarkSteel, 12);
    }

    /// <summary>Pits with pointed stakes, around a middle.</summary>
    public void Pits(float radius, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var place = OnCircle(i, count, radius, 0.6f);
            // Squeezes the ring of pits to nine tenths in depth. The frame is given back at the
            // end of each round, so the offsets don't add up.
            using var _ = At(place.X, place.Y * 0.9f);
            Turned(0, 0, [(0.52f, 0), (0.46f, 0.09f), (0.38f, 0.09f), (0.36f, 0.02f)], Stock.Soil, 14);
            // Nothing is dug: a dark disc inside a raised rim of soil looks like a hole. At 0.37
            // it reaches just into the rim's inner slope, which leaves no gap.
            Disc(0, 0, 0.025f, 0.37f, Stock.Dark, 14);
            for (var j = 0; j < 6; j++)
            {
                // The first stake stands in the middle, the other five on a ring around it.
                var stake = OnCircle(j, 6, j == 0 ? 0 : 0.2f);
                Turned(stake.X, stake.Y, [(0.045f, 0.02f), (0.001f, 0.34f)], Stock.Log, 5);
            }
        }
    }

    public void Cage()
    {
        // Seven bars along the front from -0.36 to 0.36, and seven along one side from -0.3 to
        // 0.3. They end at 0.62, inside the upper board.
        for (var i = 0; i < 7; i++)
        {
            Post(i * 0.12f - 0.36f, -0.3f, 0, 0.62f, 0.025f, Stock.Iron, 5);
            Post(0.36f, i * 0.1f - 0.3f, 0, 0.62f, 0.025f, Stock.Iron, 5);
        }
        Layer(0.8f, 0.68f, 0, 0.06f, Look.Beam);
        Layer(0.8f, 0.68f, 0.6f, 0.68f, Look.Beam);
    }

    private static readonly Material Pale = Stock.Paint("#efe0bd");
}
