/*
 * Draws stone buildings with marble trim, tiled gables and, where a house asks for them, a row of
 * columns in front. In Raise the value porch decides how far the front wall stands back, and the
 * door, the front windows and the side windows all have to follow it, while base, trim and roof
 * keep the full depth. Column draws one column around the origin of the frame its caller has
 * opened. Tower goes round all four sides for the battlements but decorates only two.
 */
namespace Velmora.Pictures;

/// <summary>White stone with columns under blue tiles.</summary>
public sealed class ShieldKin(int seed, int stage) : Builder(Own, seed, stage)
{
    private static readonly Material Marble = new(Masonry.Marble, "#f8f1e1", "#e2d6bf");
    private static readonly Material RidgeTiles = new(Plain.Paint, "#37688a");

    private static readonly Roof Tiled = new(new(Roofing.Tiles, "#477f9f", "#37688a", "#7aa5b8"), Marble, RidgeTiles)
    {
        Pitch = 0.52f,
        Overhang = 0.24f,
        Flare = 0,
        RidgeRadius = 0.075f,
    };

    private static readonly Material Stone = new(Masonry.Ashlar, "#cfc7b6", "#b9b09d", "#ddd3bd") { Size = 1.2f };

    /// <summary>
    /// Accent is left out, so Style supplies its default of Stock.Bronze, which the ornament on the
    /// ridge uses. The fields named here must stay above this one to be set first.
    /// </summary>
    private static readonly Style Own = new()
    {
        GateWall = Stone,
        Wall = new(Masonry.Ashlar, "#f4ecd9", "#e2d6bd", "#fff7e6") { Size = 1.1f },
        SecondWall = new(Masonry.Plaster, "#faf2e0", "#e9dcc0", "#c2ae8a"),
        Base = Stone,
        Roof = Tiled,
        ShedRoof = Tiled with { Flare = 0.04f, RidgeRadius = 0.07f },
        Beam = Marble,
        Trim = Marble,
        Frame = Marble,
        Cloth = Stock.Cloth("#a3242c"),
        Stripes = Stock.Cloth("#a3242c", "#f0e3c8"),
        Plot = new(Nature.Cobble, "#d8cdb6", "#c3b79d", "#9f9278"),
        Paving = new(Nature.Cobble, "#d3c6a8", "#b9a988", "#8f8060"),
    };

    protected override Material SiloWall => Look.SecondWall;

    protected override Material LightWonder => Look.Wall;

    protected override Material DarkWonder => Look.Base;

    protected override Material WonderTrim => Look.Trim;

    protected override float Raise(House house)
    {
        var (width, depth, height) = (house.Width, house.Depth, house.Height);
        var top = Plinth + height;
        // With columns, the front wall stands back behind them.
        var porch = house.HasColumns ? 0.34f : 0;
        Layer(width + 0.68f, depth + 0.68f, 0, 0.12f, Look.Base);
        Layer(width + 0.40f, depth + 0.40f, 0.12f, Plinth + 0.02f, Look.Base);
        // Only the front moves, by porch; the other three sides stay where they are. A plain Layer
        // would not do, as it stays centred.
        Box(-width / 2, -depth / 2 + porch, Plinth, width / 2, depth / 2, top, Look.Wall);
        Layer(width + 0.10f, depth + 0.10f, top, top + 0.14f, Look.Trim);
        Layer(width + 0.18f, depth + 0.18f, top + 0.14f, top + 0.20f, Look.Trim);
        if (house.HasColumns)
        {
            // A width of 3 gives 4.84, rounded to 5 gaps and so 6 columns, from x = -1.4 to 1.4.
            // The minimum of 3 also keeps the division below away from zero.
            var count = Math.Max(3, (int)MathF.Round(width / 0.62f));
            for (var i = 0; i <= count; i++)
            {
                // With a foot about 0.14 deep on either side of its centre, a column reaches back
                // to 0.25 from the front edge, which leaves it clear of the wall at 0.34.
                using var _ = At(0.10f - width / 2 + (width - 0.2f) * i / count, 0.11f - depth / 2);
                Column(0.095f, Plinth, top);
            }
        }
        else
            CornerPosts(width, depth, 0.18f, Plinth, top, Look.Trim);

        // The two trim layers above end at top + 0.20, so the roof starts exactly there. The
        // shield below uses the same sum and must change with it.
        var ridge = Gable(Look.Roof, width, depth, top + 0.2f, Look.SecondWall);
        Turned(width / 2 + 0.22f, 0, [(0.05f, ridge + 0.05f), (0.13f, ridge + 0.18f), (0.02f, ridge + 0.34f)], Look.Accent, 8);
        // The turn of 90 makes negative y point out of the gable, so the inner frame brings the
        // shield 0.02 in front of it. For a depth of 2 it hangs 0.38 * 0.52 = 0.20 above the foot
        // of the gable.
        using (At(width / 2, 0, top + 0.2f + depth / 2 * Look.Roof.Pitch * 0.38f, 90))
        using (At(0, -0.02f))
            Shield(MathF.Min(0.2f, depth * 0.09f));

        using (At(0, porch - depth / 2, Plinth))
        {
            // The wide base already forms steps in front of a columned house, so the door brings
            // its own only when there are no columns.
            if (house.Door is { } x)
                Door(x, 0.48f, MathF.Min(0.84f, height - 0.20f), hasSteps: !house.HasColumns);
            if (house.HasWindows)
            {
                foreach (var place in Spread(width, (int)((width - 0.3f) / 0.8f), house.Door))
                    Window(place, 0.46f, 0.28f, 0.44f);
            }
        }
        if (house.HasWindows)
        {
            using var _ = Side(width);
            // Behind a porch the side wall is shorter at the front, and its middle lies porch / 2
            // = 0.17 further back, so the windows move with it.
            foreach (var place in Spread(depth, (int)((depth - 0.2f) / 0.85f)))
                Window(place + porch / 2, 0.46f, 0.28f, 0.44f);
        }
        return ridge;
    }

    /// <summary>Battlements and banners.</summary>
    public override void Tower(float half, float height)
    {
        var width = half * 2;
        Layer(width + 0.2f, width + 0.2f, 0, 0.3f, Look.Base);
        Layer(width, width, 0.3f, height, Look.Wall, 0.05f);
        Layer(width + 0.1f, width + 0.1f, height - 0.06f, height + 0.06f, Look.Trim);
        for (var turn = 0; turn < 360; turn += 90)
        {
            using var wall = At(0, 0, 0, turn);
            for (var i = -1; i <= 1; i++)
                Block(V(i * half * 0.8f, -half, height + 0.06f), 0.24f, 0.2f, 0.24f, Look.Trim);
            // The battlements go on all four sides, but the window and banner only on turns 0 and
            // 90. Leaving early still closes the frame held by wall.
            if (turn > 90)
                continue;
            // The wall leans in slightly, so the window is set 0.03 inwards, while the banner
            // stays at the full half width and hangs in front.
            using (At(0, 0.03f - half))
                Window(0, height - 0.8f, 0.2f, 0.5f);
            using (At(0, -half))
                Banner(0, height - 0.95f, 0.34f, 0.62f);
        }
    }

    public override void Mill(float radius, float height) => RoundMill(radius, height, Look.SecondWall);

    public override void Wall(WallSpan span) => StoneWall(span, Look.Wall, Look.Trim);

    public override void Tree(float scale) => Cypress(scale * 1.2f);

    public override void Crown(float radius) => Dome(0, radius, Stock.Gold);

    private void Column(float radius, float from, float to)
    {
        Block(V(0, 0, from), radius * 3, radius * 3, 0.07f, Look.Trim);
        // The shaft swells a little at 45% of its height and narrows towards the top. It ends at
        // to - 0.07, inside the block that starts at to - 0.08, so no gap opens between them.
        Turned(0, 0, [(radius * 1.15f, from + 0.07f), (radius, from + 0.16f), (radius * 1.04f, Mix(from, to, 0.45f)), (radius * 0.82f, to - 0.16f), (radius * 1.35f, to - 0.07f)], Look.Trim);
        Block(V(0, 0, to - 0.08f), radius * 3.1f, radius * 3.1f, 0.08f, Look.Trim);
    }
}
