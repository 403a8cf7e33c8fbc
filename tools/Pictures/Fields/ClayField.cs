/*
 * Builds a clay pit whose floor sinks in steps towards the middle of the field. The base class
 * calls Grow, which lays the land with Depth for its heights and Look for its colours, then sets
 * things on it through OnFloor. OnFloor asks the same Depth, so they follow the pit when its shape
 * changes. Shed, kiln and bricks come with higher stages.
 */
namespace Velmora.Pictures;

/// <summary>A pit that goes down in steps, with water at its bottom.</summary>
internal sealed class ClayField(Tribe tribe, int slot, int stage) : Field(tribe, slot, stage)
{
    private const float StepHeight = 0.42f;

    private static readonly Vector3 Bottom = Light("#cc8a56"), Dark = Light("#b56f44"), Wall = Light("#9c4e2e"), LightWall = Light("#b5653f"), Wet = Light("#8a5a3a"), Rim = Light("#b98a54");
    private static readonly Material Puddle = new(Nature.Water, "#2f5f5e", "#567f74") { Relief = 0.5f, Gloss = 0.1f };

    protected override void Soil(ref Surface point) => point.Color = Rim;

    protected override void Grow()
    {
        Land(Depth, Look, 0.17f);
        using (OnFloor(0, -0.5f))
        {
            Build.Turned(0.3f, 0.5f, [(0.75f, 0.02f), (0.001f, 0.02f)], Puddle, 16, uneven: 0.25f);
            using (Build.At(-0.5f, -0.4f))
                Build.Man(hasHammer: true);
            using (Build.At(0.4f, -1.1f, 0, -15, 0.8f))
                Build.Cart(Stock.Clay);
        }
        if (Stage >= 1)
        {
            using var _ = OnFloor(-1.6f, 2.2f);
            Build.Shed(1.2f, 0.9f, 0.8f);
        }
        if (Stage < 2)
            return;
        using (OnFloor(1.7f, 2.4f, 0.62f))
            Build.Kiln(0.7f, 1);
        using (OnFloor(-1.5f, -2.6f, 0.8f))
        {
            using (Build.At(0, 0, 0, 5))
                Build.Bricks(3);
            using (Build.At(0.8f, -0.2f, 0, 15))
                Build.Bricks(2);
        }
    }

    /// <summary>
    /// Takes places from the middle of the field and sinks them to the pit's depth at that one
    /// point.
    /// </summary>
    private Model.Placement OnFloor(float right, float back, float scale = 1) =>
        At(MiddleRight + right, MiddleBack + back, Depth(MiddleRight + right, MiddleBack + back), 0, scale);

    private float Depth(float right, float back)
    {
        var uneven = Clouds(right * 0.5f, back * 0.5f, Slot, 3) - 0.5f;
        // Steps run from 0 near the border to 3.2 well inside, so there are three full steps down.
        var steps = Clamp((Inside(right, back) - 0.18f) / 0.82f + uneven * 0.25f) * 3.2f;
        // The first 0.7 of a step is level and the rest slopes to the next. At 1.6 the depth is
        // 0.42, at 1.85 halfway down it is 0.63, and at 3.2 the bottom lies at 1.26.
        return -StepHeight * (Floor(steps) + Step(0.70f, 1, Part(steps)));
    }

    private static void Look(Material material, ref Surface point)
    {
        var (x, y) = (point.Place.X, point.Place.Y);
        var (tone, grain) = (Clouds(x * 1.1f, y * 1.1f, 7, 3), Spots(x * 8, y * 8, 3));
        // 1 on walls and 0 on level ground, since the normal's Z shrinks as the land gets steeper.
        var steep = Step(0.95f, 0.75f, point.Normal.Z);
        var color = Mix(Mix(Bottom, Dark, tone), Mix(Wall, LightWall, Spots(x * 2, point.Place.Z * 14, 4)), steep);
        // -1.02 lies between the second level at -0.84 and the bottom at -1.26, so wet clay starts
        // partway down the last wall.
        point.Color = (point.Place.Z < -1.02f ? Mix(color, Wet, 0.3f) : color) * (0.85f + 0.28f * grain);
        point.Height = grain * 0.04f + tone * 0.05f;
    }
}
