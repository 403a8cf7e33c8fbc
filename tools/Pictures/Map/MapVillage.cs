/*
 * Builds a small village as a scene of houses, towers, trees and fences and renders it to a
 * bitmap. The size, from 0 to 3, picks a row from each table of layouts, and the tribe supplies
 * the builder and thereby the style. Draw places the buildings, rings them with Fence from size 1
 * on, adds a ragged patch of ground and takes the shot. DrawLights starts from Draw in darkness
 * and lays a warm glow over the result.
 */
namespace Velmora.Pictures;

/// <summary>A village as it is seen on the map: few and large houses, so that the tribe shows at forty pixels.</summary>
internal static class MapVillage
{
    /// <summary>
    /// Houses, Towers and Radii need this many rows, and MapPictures accepts sizes below it.
    /// </summary>
    public const int Sizes = 4;

    /// <summary>In cells. The middle of the village is half across and this far down.</summary>
    public const float PictureSize = 1.5f;
    /// <summary>
    /// Draw puts the origin of the scene at this height and MapPictures derives the pivot from it,
    /// so the village stands on its cell's anchor.
    /// </summary>
    public const float Middle = 0.56f;

    /// <summary>Place, turn, size and height of the houses of each kind of village.</summary>
    private static readonly (float X, float Y, float Turn, float Scale, float Width, float Depth, float Height)[][] Houses =
    [
        [(-0.2f, 0.3f, 0, 1, 2.2f, 1.7f, 1.2f), (1.3f, -1, 90, 0.9f, 1.5f, 1.2f, 0.9f)],
        [(0, 0.8f, 0, 1.05f, 2.2f, 1.7f, 1.4f), (-1.5f, -0.6f, 90, 1, 1.6f, 1.3f, 0.95f), (1.5f, -0.7f, 0, 1, 1.7f, 1.3f, 0.95f)],
        [(0.1f, 0.9f, 0, 1.1f, 2.4f, 1.8f, 1.8f), (-1.9f, 0.2f, 90, 1, 1.7f, 1.3f, 1), (1.9f, -0.1f, 90, 1, 1.7f, 1.3f, 1), (-0.9f, -1.5f, 0, 1, 1.7f, 1.3f, 1), (1.1f, -1.7f, 0, 1, 1.5f, 1.2f, 0.9f)],
        [(0.1f, 1, 0, 1.2f, 2.6f, 1.9f, 2.2f), (-2.5f, 0, 90, 1, 1.8f, 1.4f, 1.2f), (2.6f, -0.2f, 90, 1, 1.8f, 1.4f, 1.2f), (-1.4f, -1.9f, 0, 1, 1.8f, 1.3f, 1.1f), (1, -2.2f, 0, 1, 1.8f, 1.3f, 1.1f), (-0.2f, -0.7f, 0, 1, 1.2f, 1, 0.9f)],
    ];

    private static readonly (float X, float Y, float Half, float Height)[][] Towers =
        [[], [], [(0.2f, 2.4f, 0.5f, 3.2f)], [(-1.5f, 2, 0.55f, 3.6f), (1.9f, 2, 0.55f, 3.9f)]];

    /// <summary>
    /// The radius of the fence, which has to enclose the houses of the same row. The patch of
    /// ground and the zoom follow from it, also for size 0, which has no fence.
    /// </summary>
    private static readonly float[] Radii = [2.3f, 3, 3.6f, 4.3f];

    public static SKBitmap Draw(Tribe tribe, int size, Lighting light, float scale)
    {
        var builder = tribe.MakeBuilder(5);
        foreach (var (x, y, turn, houseScale, width, depth, height) in Houses[size])
        {
            // The placement lasts until the end of the pass, so that each house is set from the
            // middle of the village and not from the house before.
            using var _ = builder.At(x, y, 0, turn, houseScale);
            // The small house of size 0, with a scale of exactly 0.9, is the one that gets no
            // windows.
            builder.House(new(width, depth, height) { IsHipped = true, HasColumns = true, HasWindows = houseScale > 0.9f });
        }
        foreach (var (x, y, half, height) in Towers[size])
        {
            using var _ = builder.At(x, y);
            builder.Tower(half, height);
        }
        if (size == 0)
        {
            using var _ = builder.At(-1.45f, -1);
            if (tribe.Number == 6)
                builder.Palm(0.9f);
            else
                builder.Broadleaf(0.9f, Stock.DarkLeaves);
        }
        else
            Fence(builder, Radii[size], isWall: size > 1);
        if (size == 1)
        {
            using var _ = builder.At(0.1f, -1.2f);
            builder.Flag(1.9f);
        }

        var radius = Radii[size] + 0.25f;
        // Dividing by the radius fits the village to the picture: the ground reaches 0.45 cells
        // from the middle at size 0 and 0.60 at size 3. Larger villages thus look larger, but by
        // less than their radius grows.
        var unit = scale * (0.44f + 0.05f * size) * 1.02f / radius;
        var side = (int)MathF.Round(PictureSize * scale);
        var ground = new Material((Material _, ref Surface point) =>
        {
            var (x, y) = (point.Place.X, point.Place.Y);
            // The spots push the distance in and out, so that the ground ends in a ragged line and
            // not in a circle.
            var away = MathF.Sqrt(x * x + y * y) + (Spots(x * 1.6f, y * 1.6f, 3) - 0.5f) / 2;
            builder.Look.Plot.Look(ref point);
            point.Alpha = Step(radius + 0.12f, radius - 0.12f, away);
        })
        {
            Relief = 0,
        };
        var view = Viewpoint.Village(side, side, unit, side / 2f, side * Middle);
        return new Shot(builder, view) { Ground = ground, Quality = new() { Samples = 4, Ink = 0.7f, Edge = 0.5f } }.Draw(light);
    }

    /// <summary>Windows are specks on the map, so a warm light lies over the whole village: one finds it in the dark.</summary>
    public static SKBitmap DrawLights(Tribe tribe, int size, float scale)
    {
        var picture = Lights.WithoutBlack(Draw(tribe, size, Lighting.Dark, scale));
        // The glow is centred slightly above the village's middle, and reaches 0.45 cells at size
        // 0 and 0.63 at size 3.
        var (middle, reach) = (new SKPoint(picture.Width / 2f, picture.Height * (Middle - 0.04f)), (0.45f + 0.06f * size) * scale);
        using var canvas = new SKCanvas(picture);
        using var light = SKShader.CreateRadialGradient(middle, reach, [new(0x58FFA23C), new(0x40FF8A2A), new(0x00FF7A1A)], [0, 0.45f, 1], SKShaderTileMode.Clamp);
        // Adding the light keeps bright windows bright, where ordinary blending would tint them
        // over.
        using var paint = new SKPaint { Shader = light, BlendMode = SKBlendMode.Plus };
        canvas.DrawCircle(middle, reach, paint);
        return picture;
    }

    /// <summary>A ring of stakes, or the wall of those who build with stone; open in front, with towers beside the gate.</summary>
    private static void Fence(Builder builder, float radius, bool isWall)
    {
        var spans = isWall ? 24 : 30;
        var height = isWall ? 0.9f : 0.7f;
        Vector3 On(float span, float outwards = 0) => OnCircle(0, 1, radius + outwards, span * MathF.Tau / spans - MathF.PI / 4);
        // Spans 0 and spans - 1 are left out. They meet at span 0, so the gate is a gap of two
        // spans around it.
        for (var i = 1; i < spans - 1; i++)
        {
            // Three kinds of builder get a stone wall. The others keep stakes even at the larger
            // sizes, just taller.
            if (isWall && builder is Roadwrights or ShieldKin or RiverPeople)
            {
                Wall(i);
                continue;
            }
            for (var j = 0; j < 5; j++)
            {
                // Stakes stand at 0.1, 0.3 up to 0.9 of a span, so the spacing carries on evenly
                // into the next span.
                var foot = On(i + (j + 0.5f) / 5);
                builder.Pole(foot, foot + V(0, 0, height + builder.Any(0, 0.2f)), 0.115f, 0.10f, Stock.Log, 6);
            }
        }
        if (!isWall)
            return;
        // Angles from the middle of the gate, converted to spans: 0.24 of a radian is 0.92 of 24
        // spans, just inside the gap's edge at 1. The other pair stands about 120 degrees round.
        foreach (var angle in (ReadOnlySpan<float>)[-0.24f, 0.24f, 2.1f, -2.1f])
        {
            using var _ = builder.At(On(angle / MathF.Tau * spans));
            builder.Tower(0.42f, height + 1.1f);
        }

        void Wall(int i)
        {
            const float half = 0.22f;
            var (stone, up) = (builder.Look.GateWall, V(0, 0, height));
            // The outer face runs from i to i + 1 and the inner one back again, so that the two
            // face opposite ways.
            builder.Quad(On(i, half), On(i + 1, half), On(i + 1, half) + up, On(i, half) + up, stone);
            builder.Quad(On(i + 1, -half), On(i, -half), On(i, -half) + up, On(i + 1, -half) + up, stone);
            builder.Quad(On(i, half) + up, On(i + 1, half) + up, On(i + 1, -half) + up, On(i, -half) + up, builder.Look.Base);
            builder.Block(On(i + 0.5f, 0.12f) + up, 0.36f, 0.36f, 0.28f, builder.Look.Trim);
        }
    }
}
