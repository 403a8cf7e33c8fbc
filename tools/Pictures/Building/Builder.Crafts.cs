/*
 * Builds ovens, mills, a saw, a crane and other working gear from the shapes that Builder shares.
 * Round bodies are turned from pairs of radius and height, listed from the ground up, and square
 * ones are stacked in layers. Mouths, doors, sails and wheels are drawn in a frame that At has
 * moved to their place. Windmill leaves its body to Mill and Silo its walls to SiloBody, then both
 * add their own details in front, towards -y.
 */
namespace Velmora.Pictures;

/// <summary>What people work with: ovens, mills, saws and cranes.</summary>
public abstract partial class Builder
{
    /// <summary>A beehive of bricks with a chimney on top and fire in its mouth.</summary>
    public void Kiln(float radius, float height)
    {
        Turned(0, 0, [(radius * 1.08f, 0), (radius * 1.08f, height * 0.12f), (radius, height * 0.14f), (radius * 0.99f, height * 0.35f), (radius * 0.84f, height * 0.66f), (radius * 0.52f, height * 0.90f), (radius * 0.24f, height)], Stock.Brick, 16);
        // The chimney starts below the top of the dome, so the two join without a gap. Two radii
        // at the same height make the ledge under its rim.
        Turned(0, 0, [(radius * 0.26f, height * 0.96f), (radius * 0.22f, height * 1.5f), (radius * 0.30f, height * 1.5f), (radius * 0.30f, height * 1.58f)], Stock.Brick, 10);
        // Lies just above the chimney's upper end at 1.58 of the height, or the bricks would hide
        // the glow.
        Disc(0, 0, height * 1.585f, radius * 0.22f, Stock.Embers, 10);
        using var _ = At(0, -radius);
        Arch(0, radius * 0.72f, radius * 0.95f, Stock.Embers, Look.Base);
    }

    /// <summary>A stack of stone in three steps, with embers in its mouth and on top.</summary>
    public void Furnace(float height)
    {
        Layer(1.5f, 1.4f, 0, 0.9f, Look.Stone, 0.06f);
        // The second step reaches from 0.9 to height, so height has to be more than 0.9.
        Layer(1.1f, 1.0f, 0.9f, height, Look.Stone, 0.22f);
        Layer(0.76f, 0.66f, height, height + 0.18f, Look.Stone);
        Layer(0.44f, 0.38f, height + 0.18f, height + 0.19f, Stock.Embers);
        // The lowest step is 1.4 deep and its front lies at -0.70; the mouth is put 0.01 before it
        // so that it shows.
        using var _ = At(0, -0.71f);
        Arch(0, 0.62f, 0.72f, Stock.Embers, Look.Stone);
    }

    /// <summary>An open hearth under a chimney.</summary>
    public void Forge(float height)
    {
        Layer(0.7f, 0.6f, 0, 0.55f, Look.Stone);
        // A layer only 0.01 thick on top of the stone shows as a bed of embers.
        Layer(0.5f, 0.43f, 0.55f, 0.56f, Stock.Embers);
        Chimney(0, 0.2f, 0.5f, height, 0.4f, isHot: true);
    }

    /// <summary>A dome of clay for bread.</summary>
    public void Oven(float radius)
    {
        // Only the radii grow with the oven. The heights are fixed, so a wider one is flatter, not
        // taller.
        Turned(0, 0, [(radius, 0), (radius, 0.26f), (radius * 0.9f, 0.3f), (radius * 0.84f, 0.58f), (radius * 0.58f, 0.84f), (radius * 0.2f, 0.95f)], Stock.Oven, 16);
        using var _ = At(0, -radius * 0.94f, 0.16f);
        Arch(0, 0.42f, 0.42f, Stock.Embers, Stock.ChimneyBrick);
    }

    public void Anvil()
    {
        Pole(default, V(0, 0, 0.3f), 0.19f, 0.17f, Stock.Log, 9, Stock.LogEnd);
        Box(-0.10f, -0.07f, 0.3f, 0.10f, 0.07f, 0.42f, Stock.Iron);
        Box(-0.22f, -0.10f, 0.42f, 0.18f, 0.10f, 0.55f, Stock.Iron);
        Beam(V(0.18f, 0, 0.5f), V(0.36f, 0, 0.52f), 0.09f, 0.07f, Stock.Iron);
    }

    /// <summary>A log on trestles with a great toothed saw in front.</summary>
    public void SawBench(float radius)
    {
        foreach (var x in (ReadOnlySpan<float>)[-0.75f, 0.75f])
        {
            // The legs of a pair start on opposite sides and lean across the middle, so they cross
            // at about 0.36. Their upper ends reach into the log, which rests in the fork.
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                Beam(V(x - 0.1f * side, side * 0.22f, 0), V(x + 0.08f * side, side * -0.10f, 0.52f), 0.07f, 0.07f, Look.Beam, Vector3.UnitY);
        }
        Pole(V(-1, 0, 0.60f), V(1, 0, 0.60f), 0.19f, 0.18f, Stock.Log, 12, Stock.LogEnd);
        Box(0, -0.30f, 0, 0.3f, -0.16f, 0.7f, Look.Beam);

        const int teeth = 18;
        // From here on the origin is the saw's axle. At y -0.22 the blade runs just in front of
        // the log, whose surface ends at about -0.19.
        using var _ = At(0.15f, -0.22f, 0.74f);
        // Two equal faces, 0.04 apart, give the blade its thickness.
        foreach (var y in (ReadOnlySpan<float>)[-0.02f, 0.02f])
        {
            for (var i = 0; i < teeth; i++)
            {
                Vector3 On(int at, float size) => V(radius * size * Cos(at * MathF.Tau / teeth), y, radius * size * Sin(at * MathF.Tau / teeth));
                Face(V(0, y, 0), On(i, 1), On(i + 1, 1), default, new(1, 0), new(0, 1), Stock.Iron, 3);
                // A tooth rises slantwise from the rim to 1.16 of the radius and drops straight
                // back, so all teeth point the same way round.
                Face(On(i, 1), On(i + 1, 1.16f), On(i + 1, 1), default, new(1, 0), new(0, 1), Stock.Iron, 3);
            }
        }
        Pole(V(0, -0.07f, 0), V(0, 0.07f, 0), radius * 0.18f, radius * 0.18f, Stock.Bronze);
    }

    public void Windmill(float radius, float height, float sails)
    {
        Mill(radius, height);
        // The frame is given back before the sails are placed; otherwise the door's offset would
        // be added to theirs.
        using (At(0, -radius * 1.08f, 0.05f))
            Door(-0.05f, 0.42f, 0.75f, hasSteps: false);
        using (At(0, -radius * 1.05f, height - 0.17f, 20))
            Sails(sails);
    }

    protected void RoundMill(float radius, float height, Material wall)
    {
        Turned(0, 0, [(radius * 1.2f, 0), (radius * 1.16f, 0.5f)], Look.Base, 18);
        // The wall starts inside the plinth's upper edge, 1.12 against 1.16 of the radius, and
        // narrows to 0.92. It begins at 0.5, so height has to be more than that.
        Turned(0, 0, [(radius * 1.12f, 0.5f), (radius * 0.92f, height)], wall, 18);
        Cone(height + 0.03f, radius * 1.18f, radius * 1.1f);
    }

    protected void SquareMill(float radius, float height)
    {
        var width = radius * 2;
        Layer(width + 0.3f, width + 0.3f, 0, 0.25f, Look.Base);
        Layer(width, width, 0.25f, height, Look.SecondWall, 0.18f);
        // The changed values go into a copy of the roof, so Look keeps its own for other
        // buildings.
        Hip(Look.Roof with { Pitch = 1.1f, Overhang = 0.16f, Flare = 0.06f, Thickness = 0.08f }, width * 0.875f, width * 0.875f, height);
    }

    /// <summary>A store on feet of stone, with a hatch and a ladder.</summary>
    public void Silo(float radius, float height)
    {
        const float floor = 0.35f;
        for (var i = 0; i < 6; i++)
            Block(OnCircle(i, 6, radius * 0.72f, 0.3f), 0.16f, 0.16f, floor, Look.Base);
        // The last point brings the radius almost to 0, which closes the plate on top and gives
        // the store a floor.
        Turned(0, 0, [(radius * 1.10f, floor - 0.07f), (radius * 1.10f, floor + 0.03f), (0.01f, floor + 0.03f)], Look.Base, 18);
        SiloBody(radius, floor, height);

        // Heights now count from the floor, not from the ground. With a height of 2 the sill is at
        // 0.6, which is 0.95 above the ground.
        using var _ = At(0, -radius, floor);
        var sill = height * 0.30f;
        Box(-0.18f, -0.06f, sill, 0.18f, 0.12f, sill + 0.42f, Look.Beam);
        // The door lies 0.005 before the front of its frame, so the two surfaces don't coincide.
        Quad(V(-0.13f, -0.065f, sill + 0.04f), V(0.13f, -0.065f, sill + 0.04f), V(0.13f, -0.065f, sill + 0.37f), V(-0.13f, -0.065f, sill + 0.37f), Look.Door);
        // Taking floor away again brings the ladder's foot back down to the ground.
        var (foot, top) = (V(0, -0.5f, -floor), V(0, -0.08f, sill + 0.03f));
        foreach (var x in (ReadOnlySpan<float>)[-0.1f, 0.1f])
            Beam(foot + V(x, 0, 0), top + V(x, 0, 0), 0.04f, 0.04f, Stock.Log);
        // Rungs at one to four fifths of the way, so none sits at the very ends of the ladder.
        for (var i = 1; i < 5; i++)
            Beam(Mix(foot, top, i / 5f) - V(0.11f, 0, 0), Mix(foot, top, i / 5f) + V(0.11f, 0, 0), 0.035f, 0.035f, Stock.Log);
    }

    /// <summary>A copper still.</summary>
    public void Vat(float radius, float height)
    {
        Turned(0, 0, [(radius, 0), (radius * 1.1f, height * 0.28f), (radius, height * 0.6f), (radius * 0.44f, height * 0.75f), (radius * 0.24f, height)], Stock.Bronze, 16);
        // An iron hoop around the widest part: the copper reaches 1.1 of the radius at 0.28 of the
        // height, the hoop 1.14 from 0.25 to 0.31.
        Turned(0, 0, [(radius * 1.14f, height * 0.25f), (radius * 1.14f, height * 0.31f)], Stock.Iron, 16);
    }

    /// <summary>A tripod with a long arm and a block of marble on its rope.</summary>
    public void Crane()
    {
        foreach (var (x, y) in Corners(0.8f, 0.8f))
            Beam(V(x, y, 0), V(0, 0, 1.6f), 0.09f, 0.09f, Stock.MachineWood);
        // The arm rests on the legs: above the middle it is at 1.35 + 0.9 * 0.5 / 1.75, about
        // 1.61, and the legs meet at 1.6.
        Beam(V(-0.5f, 0, 1.35f), V(1.25f, 0, 2.25f), 0.11f, 0.11f, Stock.MachineWood, Vector3.UnitY);
        Pole(V(1.2f, 0, 2.2f), V(1.2f, 0, 0.95f), 0.02f, 0.02f, Stock.Rope, 5);
        // The block's top is at 0.62 + 0.32 = 0.94, right below the rope's end at 0.95. Whoever
        // moves one has to move the other.
        using (At(1.2f, 0, 0.62f, 20))
            Layer(0.4f, 0.4f, 0, 0.32f, Stock.White);
        using (At(-0.15f, -0.46f, 0.21f))
            Wheel(0.34f);
    }

    /// <summary>Poles and boards in front of a wall that grows.</summary>
    public void Scaffold(float width, float height)
    {
        // Rounding down keeps bays at least 0.7 wide: a width of 3 gives 4 bays of 0.75. Below 2.1
        // there are still two, which may be narrower.
        var bays = Math.Max(2, (int)(width / 0.7f));
        for (var i = 0; i <= bays; i++)
        {
            var x = width * i / bays - width / 2;
            Post(x, 0, 0, height, 0.035f, Stock.Log, 6);
            Post(x, -0.34f, 0, height, 0.035f, Stock.Log, 6);
        }
        // Decks begin at 0.55 and follow every 0.62 while they are below height: three for a
        // height of 2, none for 0.55 or less.
        for (var z = 0.55f; z < height; z += 0.62f)
        {
            Box(-width / 2 - 0.08f, -0.38f, z, width / 2 + 0.08f, 0.04f, z + 0.05f, Stock.Plank);
            Beam(V(-width / 2 - 0.1f, -0.36f, z + 0.28f), V(width / 2 + 0.1f, -0.36f, z + 0.28f), 0.03f, 0.03f, Stock.Log);
        }
        Beam(V(-width / 2, -0.37f, 0.05f), V(width / 2, -0.37f, MathF.Min(height, 1.15f)), 0.03f, 0.03f, Stock.Log);
    }

    private void Sails(float length)
    {
        Pole(V(0, 0.2f, 0), V(0, -0.16f, 0), 0.09f, 0.09f, Look.Beam, 8);
        for (var i = 0; i < 4; i++)
        {
            var angle = 0.42f + i * MathF.PI / 2;
            // One direction along the arm and one square to it, both in the upright plane that
            // faces the front. What follows is built from these two, so it turns with the angle.
            var (out_, side) = (V(Cos(angle), 0, Sin(angle)), V(-Sin(angle), 0, Cos(angle)));
            Beam(V(0, -0.12f, 0), out_ * length + V(0, -0.12f, 0), 0.055f, 0.055f, Look.Beam, Vector3.UnitY);
            var (root, tip) = (out_ * (length * 0.22f), out_ * length);
            // The cloth hangs on one side of the arm only, from 0.22 of its length to the tip. Its
            // outer edge lies 0.04 further forward, which sets it at a slant.
            Quad(root + V(0, -0.13f, 0), tip + V(0, -0.13f, 0), tip + side * 0.34f + V(0, -0.17f, 0), root + side * 0.30f + V(0, -0.17f, 0), SailCloth);
            for (var rib = 0; rib < 4; rib++)
            {
                // Ribs at 0.25, 0.49, 0.73 and 0.97 of the length, so all four lie on the cloth.
                var at = out_ * (length * (0.25f + 0.24f * rib));
                Beam(at + V(0, -0.16f, 0), at + side * 0.34f + V(0, -0.19f, 0), 0.025f, 0.025f, Stock.Log, Vector3.UnitY);
            }
            Beam(root + side * 0.32f + V(0, -0.19f, 0), tip + side * 0.35f + V(0, -0.19f, 0), 0.03f, 0.03f, Stock.Log, Vector3.UnitY);
        }
        Ball(V(0, -0.2f, 0), V(0.09f, 0.07f, 0.09f), Stock.Iron, rows: 6);
    }

    private static readonly Material SailCloth = new(Plain.Cloth, "#f3e8cc", "#e6d5ac") { Size = 0.6f };
}
