/*
 * Builds what a figure holds in its hand, from beams, poles, balls and single faces. Hold sets up
 * a frame with the hand at 0 and the weapon along z, and Carry is meant to be called while that
 * placement lasts. Carry first settles the material of the blades, then builds the weapon itself
 * or through Sword, Spear, Shaft and OnBow. Blades, Shafts, Breadth and Band are read while
 * building, so they have to be set before Carry.
 */
namespace Velmora.Pictures;

public enum Weapon
{
    None,
    Sword,
    ShortSword,
    Spear,
    Pike,
    Javelin,
    Lance,
    Axe,
    Club,
    Mace,
    Hammer,
    Bow,
    CurvedSword,
    Sabre,
    Staff,
    Scroll,
    Fork,
    Torch,
}

/// <summary>Weapons are held at the middle and point upwards; their flat side looks to -y.</summary>
public partial class Figure
{
    /// <summary>
    /// Also the direction handed to the beams of the shield rim, and the axis from which Hold
    /// derives its frame.
    /// </summary>
    private static readonly Vector3 Flat = -Vector3.UnitY;

    /// <summary>
    /// Set anew by each Carry before it builds anything; Sword and Spear read it here instead of
    /// taking it as a parameter.
    /// </summary>
    private Material blades = Wear.Steel;

    /// <summary>What blades, points and heads are made of, if not of what is usual for them.</summary>
    protected Material? Blades { get; set; }

    protected Material Shafts { get; set; } = Wear.Wood;

    /// <summary>How broad blades, points and bows are.</summary>
    protected float Breadth { get; set; } = 1;

    /// <summary>Wound around grips, and around shafts below the point.</summary>
    protected Material? Band { get; set; }

    /// <summary>Until disposed of, things are built in a hand that points somewhere.</summary>
    public Placement Hold(Vector3 hand, Vector3 direction)
    {
        // The direction must be neither zero nor parallel to the y axis, or the cross product
        // vanishes and normalizing it yields no usable axis. Straight up gives side = x and back =
        // y, so the weapon then stands unturned. The third axis needs no normalizing, being the
        // product of two unit vectors at right angles.
        var up = Vector3.Normalize(direction);
        var side = Vector3.Normalize(Vector3.Cross(up, Flat));
        var back = Vector3.Cross(up, side);
        return In(new(side.X, side.Y, side.Z, 0, back.X, back.Y, back.Z, 0, up.X, up.Y, up.Z, 0, hand.X, hand.Y, hand.Z, 1));
    }

    public void Carry(Weapon weapon)
    {
        // An explicit choice in Blades wins over the usual metal. This has to come before the
        // switch, whose cases use the field.
        blades = Blades ?? (weapon is Weapon.Mace or Weapon.CurvedSword ? Wear.Bronze : weapon == Weapon.Hammer ? Wear.DarkSteel : Wear.Steel);
        switch (weapon)
        {
            case Weapon.Sword:
                Sword(0.95f, 0.085f, 0.16f);
                break;
            case Weapon.ShortSword:
                Sword(0.68f, 0.11f, 0.2f);
                break;
            case Weapon.Sabre:
                // Eight straight pieces follow a parabola that ends 0.26 to the side at z = 1. The
                // width shrinks with each piece, down to 9/16 of the first, which gives the taper.
                for (var i = 0; i < 8; i++)
                {
                    static Vector3 On(float t) => V(0.26f * t * t, 0, 0.08f + t * 0.92f);
                    Beam(On(i / 8f), On((i + 1) / 8f), 0.085f * Breadth * (1 - i / 16f), 0.035f, blades, Flat);
                }
                Beam(V(0, 0, -0.10f), V(0, 0, 0.06f), 0.05f, 0.05f, Band ?? Wear.DarkLeather, Flat);
                Beam(V(-0.09f, 0, 0.07f), V(0.09f, 0, 0.07f), 0.05f, 0.06f, Wear.Gold, Flat);
                break;
            case Weapon.CurvedSword:
                Beam(V(0, 0, 0.06f), V(0, 0, 0.36f), 0.06f, 0.04f, Band ?? blades, Flat);
                // Nine steps of 0.3 radians make an arc of about 155 degrees around z = 0.58. It
                // starts at z = 0.34, just below the upper end of the grip at 0.36, so the two
                // join without a gap.
                for (var i = 0; i < 9; i++)
                {
                    static Vector3 On(int i) => V(Cos(i * 0.3f - 1.75f), 0, Sin(i * 0.3f - 1.75f)) * 0.24f + V(0, 0, 0.58f);
                    Beam(On(i), On(i + 1), 0.10f, 0.035f, blades, Flat);
                }
                break;
            case Weapon.Spear or Weapon.Pike or Weapon.Javelin or Weapon.Lance:
                // A javelin differs from a spear only in its shorter reach above the hand, a lance
                // only in its pennant.
                Spear(weapon == Weapon.Javelin ? 0.75f : 1.15f, weapon == Weapon.Lance);
                break;
            case Weapon.Axe:
                Shaft(0.35f, 0.62f);
                // The two sides of the head stand 0.05 apart at the shaft and 0.01 apart at the
                // edge, as y shrinks to a fifth, so the head looks like a wedge.
                foreach (var y in (ReadOnlySpan<float>)[-0.025f, 0.025f])
                    Quad(V(0, y, 0.44f), V(0.30f, y * 0.2f, 0.33f), V(0.30f, y * 0.2f, 0.69f), V(0, y, 0.56f), blades, 3);
                break;
            case Weapon.Club:
                Pole(V(0, 0, -0.15f), V(0, 0, 0.72f), 0.045f, 0.12f, Shafts);
                Ball(V(0, 0, 0.74f), 0.12f, Shafts, 9);
                // Each spike sits a seventh of a turn further round and 0.04 higher than the last,
                // so they wind upwards from z = 0.45 to 0.69.
                for (var i = 0; i < 7; i++)
                {
                    var way = OnCircle(i, 7, 0.12f);
                    Pole(way * 0.8f + V(0, 0, 0.45f + 0.04f * i), way * 1.55f + V(0, 0, 0.46f + 0.04f * i), 0.025f, 0.004f, Wear.DarkSteel, 5);
                }
                break;
            case Weapon.Mace or Weapon.Hammer:
                Shaft(0.3f, 0.6f);
                Beam(V(-0.20f, 0, 0.58f), V(0.20f, 0, 0.58f), 0.17f, 0.17f, blades, Flat);
                break;
            case Weapon.Bow:
                for (var i = 0; i < 10; i++)
                    Beam(OnBow(i), OnBow(i + 1), 0.05f, 0.05f, Shafts, Flat);
                // The string runs straight between the two tips, which OnBow puts to the side of
                // the hand, while the middle of the bow passes through the hand at 0.
                Beam(OnBow(0), OnBow(10), 0.012f, 0.012f, Wear.Linen, Flat);
                Beam(V(0, 0, -0.12f), V(0, 0, 0.12f), 0.065f, 0.065f, Band ?? Shafts, Flat);
                break;
            case Weapon.Staff:
                Shaft(0.8f, 0.85f);
                Ball(V(0, 0, 0.92f), V(0.10f, 0.10f, 0.12f), Wear.Gold, rows: 9);
                break;
            case Weapon.Scroll:
                Pole(V(-0.2f, 0, 0.03f), V(0.2f, 0, 0.03f), 0.06f, 0.06f, Wear.Linen, 9);
                break;
            case Weapon.Torch:
                Beam(V(0, 0, -0.2f), V(0, 0, 0.45f), 0.06f, 0.06f, Shafts, Flat);
                Ball(V(0, 0, 0.55f), V(0.1f, 0.1f, 0.16f), Stock.Fire);
                break;
            case Weapon.Fork:
                Shaft(0.7f, 0.7f);
                Beam(V(-0.14f, 0, 0.7f), V(0.14f, 0, 0.7f), 0.04f, 0.04f, Wear.DarkSteel, Flat);
                foreach (var x in (ReadOnlySpan<float>)[-0.13f, 0, 0.13f])
                    Beam(V(x, 0, 0.7f), V(x, 0, 1.02f), 0.03f, 0.03f, Wear.DarkSteel, Flat);
                break;
        }
    }

    private Vector3 OnBow(int i)
    {
        // Turns 0 to 10 into -1 to 1. The square makes both tips bend the same way: i = 0 and i =
        // 10 give the same x, at z = -0.72 and 0.72, and i = 5 gives the hand itself.
        var t = i / 5f - 1;
        return V(0.30f * Breadth * t * t, 0, t * 0.72f);
    }

    /// <summary>
    /// Both lengths are distances from the hand, so below is given as a positive number. The band
    /// is measured from the lower end: with below = 0.35 it covers z = -0.31 to -0.11.
    /// </summary>
    private void Shaft(float below, float above)
    {
        Beam(V(0, 0, -below), V(0, 0, above), 0.05f, 0.05f, Shafts, Flat);
        if (Band is not null)
            Beam(V(0, 0, 0.04f - below), V(0, 0, 0.24f - below), 0.06f, 0.06f, Band, Flat);
    }

    private void Sword(float length, float width, float tip)
    {
        width *= Breadth;
        // The length includes the tip and counts from z = 0.10, above the guard. For 0.95 with a
        // tip of 0.16, the shoulder is at 0.89 and the point at 1.05.
        var shoulder = 0.10f + length - tip;
        Beam(V(0, 0, 0.10f), V(0, 0, shoulder), width, 0.035f, blades, Flat);
        // Half the blade's thickness of 0.035 to either side, so the two triangles of the tip
        // carry on the faces of the beam.
        foreach (var y in (ReadOnlySpan<float>)[-0.0175f, 0.0175f])
            Face(V(width / 2, y, shoulder), V(0, 0, shoulder + tip), V(-width / 2, y, shoulder), default, new(1, 0), new(0, 1), blades, 3);
        Beam(V(-0.12f, 0, 0.09f), V(0.12f, 0, 0.09f), 0.05f, 0.06f, Wear.Gold, Flat);
        Beam(V(0, 0, -0.10f), V(0, 0, 0.08f), 0.05f, 0.05f, Band ?? Wear.DarkLeather, Flat);
        Ball(V(0, 0, -0.13f), 0.05f, Wear.Gold, 7);
    }

    private void Spear(float length, bool hasPennant)
    {
        Beam(V(0, 0, -0.85f), V(0, 0, length), 0.045f, 0.045f, Shafts, Flat);
        // Two thin layers, each a long triangle above its widest line and a short one below. For a
        // length of 1.15 the point begins at 1.12, is widest at 1.20 and ends at 1.49; beginning
        // below the shaft's end hides the joint.
        foreach (var y in (ReadOnlySpan<float>)[-0.015f, 0.015f])
        {
            var (left, right) = (V(-0.075f * Breadth, y, length + 0.05f), V(0.075f * Breadth, y, length + 0.05f));
            Face(right, V(0, 0, length + 0.34f), left, default, new(1, 0), new(0, 1), blades, 3);
            Face(V(0, 0, length - 0.03f), right, left, default, new(1, 0), new(0, 1), blades, 3);
        }
        if (Band is not null)
            Beam(V(0, 0, length - 0.24f), V(0, 0, length - 0.06f), 0.075f, 0.075f, Band, Flat);
        // The pennant hangs from the shaft below the point and narrows from 0.37 at the shaft to
        // 0.26 at its free end.
        if (hasPennant)
            Quad(V(0, 0, length - 0.05f), V(0, 0, length - 0.42f), V(0.34f, 0, length - 0.36f), V(0.34f, 0, length - 0.1f), Cloth, 3);
    }
}
