/*
 * Grows corn in rows, with a farm and haystacks among it. The constructor fixes the direction of
 * the rows from the slot, and Row tells where a place lies across its row. Soil and Grow both go
 * by Row, so the painted ridges lie under the stalks. Grow leaves the yard free once there is a
 * house.
 */
namespace Velmora.Pictures;

/// <summary>Corn in rows; each field is sown in a direction of its own, and every third is still a little green.</summary>
internal sealed class CropField : Field
{
    private const float Furrow = 0.42f;
    private const float Flatness = 0.62f;

    private static readonly Vector3 Ridge = Light("#b48c48"), Hollow = Light("#9c7640");
    private static readonly Material Unripe = Stock.Leaf("#b3a446", "#c9b95c", "#e3d88a");

    private readonly Vector2 across;

    public CropField(Tribe tribe, int slot, int stage) : base(tribe, slot, stage)
    {
        // With Chance at 0.5 an even slot gets 0.2 radians and an odd one 1.3, so slots with
        // consecutive numbers run in clearly different directions.
        var angle = (Chance(slot, 5) - 0.5f) * 0.9f + (slot % 2 == 0 ? 0.2f : 1.3f);
        across = new(Cos(angle), Sin(angle));
    }

    protected override float Relief => 1.2f;

    private (float Right, float Back) Yard => (MiddleRight + 0.5f, MiddleBack + 0.9f);

    protected override void Soil(ref Surface point)
    {
        var (x, y) = (point.Place.X, point.Place.Y);
        // Turns the ground's x and y into right and back, the axes that Row expects.
        var row = Row((x + y) * Diagonal, (y - x) * Diagonal);
        point.Color = Mix(Ridge, Hollow, Step(0.2f, 0.5f, MathF.Abs(row - 0.5f))) * (0.85f + 0.3f * Clouds(x * 0.9f, y * 0.9f, 5, 2));
        // A whole wave per row is 0 at both ends, so the height has no jump between rows.
        point.Height = 0.06f * Sin(row * MathF.Tau);
    }

    protected override void Grow()
    {
        var corn = Slot % 3 == 2 ? Unripe : Builder.Ripe;
        for (var back = Front; back < Back; back += 0.15f)
        {
            for (var right = Left; right < Right; right += 0.115f)
            {
                // Keeps stalks off the hollows between rows, the field's border and the yard.
                if (Row(right, back) is < 0.20f or > 0.84f || Within(right, back) < 0.80f || IsYard(right, back))
                    continue;
                Build.Stalk(VillageLayout.OnGround(right + Build.Any(-0.05f, 0.05f), back + Build.Any(-0.07f, 0.07f)), corn);
            }
        }
        using (At(Yard.Right, Yard.Back))
            Farm();
        for (var i = 0; i < 3; i++)
        {
            // The yard's cleared strip reaches 0.9 - 2.3 = -1.4 from the middle; haystacks are
            // centred at -1.5 or further in front.
            var (right, back) = (MiddleRight + Build.Any(-1.8f, 1.8f), MiddleBack - Build.Any(1.5f, 3.4f));
            // A place too near the border is dropped without another try, so a field has three
            // haystacks at most.
            if (Inside(right, back) < 0.5f)
                continue;
            using var _ = At(right, back);
            Build.Turned(0, 0, [(0.20f, 0), (0.12f, 0.26f), (0.22f, 0.52f), (0.05f, 0.58f)], Stock.Hay, 9);
        }
    }

    private void Farm()
    {
        if (Stage >= 1)
        {
            using (Build.At(0, 0.1f))
                Build.House(new(1.3f + 0.12f * Stage, 1.05f, 0.8f));
            using (Build.At(1, -0.8f))
                Build.Ball(default, V(0.3f, 0.3f, 0.34f), Stock.Hay, 0.12f, 3, 9);
        }
        if (Stage >= 2)
        {
            using var _ = Build.At(-1.05f, 0.25f);
            Build.Silo(0.34f, 0.7f);
        }
        using var man = Build.At(0, -1.3f);
        Build.Man();
    }

    /// <summary>
    /// At stage 0 there is no house and the corn closes around the man.
    /// </summary>
    private bool IsYard(float right, float back) => Stage >= 1 && MathF.Abs(right - Yard.Right) < 1.25f && MathF.Abs(back - Yard.Back) < 2.3f;

    /// <summary>
    /// The share of the way across a row, from 0 to 1. With across = (1, 0), right = 0.63 gives
    /// 0.63 / 0.42 = 1.5, so 0.5, the middle of a ridge.
    /// </summary>
    private float Row(float right, float back) => Part(Vector2.Dot(new(right, back * Flatness), across) / Furrow);
}
