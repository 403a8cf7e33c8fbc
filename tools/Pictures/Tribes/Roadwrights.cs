/*
 * Draws plastered houses with a coloured dado and tiled roofs, along with towers, walls and domes
 * to match. Raise builds up layers that each stand out a little further than the wall, closes them
 * with a hipped or gabled roof and returns the ridge height. It then hands the openings to
 * Windows, once for the front and once for the side, with one decision about a second floor shared
 * by both. Tower repeats the scheme with fixed distances measured down from its top.
 */
namespace Velmora.Pictures;

/// <summary>White plaster over a red dado, under red tiles.</summary>
public sealed class Roadwrights(int seed, int stage) : Builder(Own, seed, stage)
{
    private static readonly Material RidgeTiles = new(Plain.Paint, "#c9582f");
    private static readonly Material Trims = new(Masonry.Marble, "#f4ead4", "#ded0b2");
    private static readonly Material Walls = new(Masonry.Plaster, "#f2e2bd", "#e4c792", "#b18a5c");
    private static readonly Material WallStone = new(Masonry.Ashlar, "#d9c9a4", "#c4b189", "#e6d8b8") { Size = 1.1f };

    private static readonly Roof Tiled = new(new(Roofing.Tiles, "#dd6a38", "#bf4c28", "#ea9a5c"), Trims, RidgeTiles)
    {
        Pitch = 0.62f,
        Overhang = 0.26f,
        Flare = 0.06f,
        RidgeRadius = 0.075f,
    };

    private static readonly Material Stone = new(Masonry.Ashlar, "#cbbfa8", "#b5a88f", "#d8c7a2");

    /// <summary>
    /// Own must stay below the fields it reads, since static fields are set in written order.
    /// GateWall is named because Style would fall back to SecondWall, which is the red plaster of
    /// the dado.
    /// </summary>
    private static readonly Style Own = new()
    {
        GateWall = Stone,
        Wall = Walls,
        SecondWall = new(Masonry.Plaster, "#c4573a", "#a8452f", "#7a3a2a"),
        Base = Stone,
        Roof = Tiled,
        ShedRoof = Tiled with { Overhang = 0.24f, Flare = 0.04f, Side = new(Plain.Timber, "#7a4a2a", "#8f5a34"), RidgeRadius = 0.07f },
        Beam = new(Masonry.Marble, "#efe4cc", "#d8c8a6"),
        Trim = Trims,
        Frame = Trims,
        Cloth = Stock.Cloth("#c4302b"),
        Stripes = Stock.Cloth("#c4302b", "#f3e3c0"),
        Accent = Stock.Gold,
        Chimney = Stock.ChimneyBrick,
        Plot = new(Nature.Cobble, "#cbb995", "#b5a27c", "#8f7c58"),
        Paving = new(Nature.Cobble, "#d3c6a8", "#b9a988", "#8f8060"),
    };

    protected override float Raise(House house)
    {
        var (width, depth, height) = (house.Width, house.Depth, house.Height);
        var top = Plinth + height;
        // A wall of 1.9 or less gets one row of windows. Above that, the upper row at 1.28 with a
        // height of 0.38 ends by 1.66 even if measured from its sill, still below the trim that
        // begins 0.12 under the top.
        var hasTwoFloors = height > 1.9f;
        Layer(width + 0.24f, depth + 0.24f, 0, Plinth, Look.Base);
        Layer(width, depth, Plinth, top, Look.Wall);
        // The dado stands out 0.025 on each side and its trim 0.045, so neither shares a plane
        // with the wall behind, where the two surfaces would flicker or hide each other.
        Layer(width + 0.05f, depth + 0.05f, Plinth, Plinth + 0.34f, Look.SecondWall);
        Layer(width + 0.09f, depth + 0.09f, Plinth + 0.34f, Plinth + 0.40f, Look.Trim);
        CornerPosts(width, depth, 0.16f, Plinth, top, Look.Trim);
        Layer(width + 0.20f, depth + 0.20f, top - 0.12f, top, Look.Trim);
        var ridge = house.IsHipped ? Hip(Look.Roof, width, depth, top) : Gable(Look.Roof, width, depth, top, Look.Wall);

        using (Front(depth))
        {
            // Dividing and cutting off the fraction sets the count: a width of 3 gives 2.7 / 0.72
            // = 3.75, so 3 windows.
            if (house.HasWindows)
                Windows(width, (int)((width - 0.3f) / 0.72f), house.Door, hasTwoFloors);
            if (house.Door is { } x)
                Door(x, 0.46f, MathF.Min(0.80f, height - 0.20f));
        }
        if (house.HasWindows)
        {
            using var _ = Side(width);
            Windows(depth, (int)((depth - 0.2f) / 0.75f), null, hasTwoFloors);
        }
        return ridge;
    }

    public override void Tower(float half, float height)
    {
        var width = half * 2;
        Layer(width + 0.16f, width + 0.16f, 0, 0.4f, Look.Base);
        Layer(width, width, 0.4f, height, Look.Wall);
        Layer(width + 0.12f, width + 0.12f, height - 0.9f, height - 0.8f, Look.Trim);
        Layer(width + 0.18f, width + 0.18f, height - 0.1f, height, Look.Trim);
        foreach (var turn in (ReadOnlySpan<float>)[0, 90])
        {
            using var wall = At(0, 0, 0, turn);
            using var _ = At(0, -half);
            Window(0, height - 0.66f, 0.30f, 0.42f);
            // The lower window needs room above the base, which ends at 0.4. At the limit of 2.2
            // it sits at 0.65, and the trim band at height - 0.9 runs between the two windows.
            if (height > 2.2f)
                Window(0, height - 1.55f, 0.24f, 0.36f);
        }
        // The copy changes the roof for this tower alone and leaves Look.Roof as it was. Hip
        // returns the height of the peak, where the gold finial is set.
        var top = Hip(Look.Roof with { Pitch = 0.85f, Overhang = 0.2f, Flare = 0.04f, Thickness = 0.09f }, width, width, height);
        Turned(0, 0, [(0.05f, top), (0.09f, top + 0.1f), (0.01f, top + 0.34f)], Stock.Gold, 7);
    }

    public override void Mill(float radius, float height) => RoundMill(radius, height, Look.Wall);

    public override void Wall(WallSpan span) => StoneWall(span, WallStone, Look.Base);

    public override void Tree(float scale) => Cypress(scale * 1.2f);

    public override void Crown(float radius) => Dome(0, radius, Stock.Gold);

    private void Windows(float wall, int count, float? door, bool hasTwoFloors)
    {
        foreach (var x in Spread(wall, count, door))
            Window(x, 0.52f, 0.30f, 0.40f);
        if (!hasTwoFloors)
            return;
        // No door is passed this time, so the upper row is spread over the whole wall and may use
        // the place above the door.
        foreach (var x in Spread(wall, count))
            Window(x, 1.28f, 0.30f, 0.38f, hasShutters: true);
    }
}
