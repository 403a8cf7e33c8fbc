/*
 * Builds a world's ground from a seed, in passes over two shared arrays that hold one element a
 * cell, row by row from the north-western corner. Noise sets sea, forest, desert and meadow, and
 * smoothing clears stray cells. Mountains, lakes, pits and volcanoes are then stamped onto meadow
 * only, so each pass depends on what the earlier ones left. Finish adds oases, regions and valley
 * layouts and packs the map file.
 */
using System.Threading.Tasks;
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Land;

/// <summary>
/// Makes the ground of a world from a number: seas, forests and deserts follow smooth noise,
/// mountains line up in ranges, lakes and clay pits lie scattered in the meadows.
/// </summary>
internal sealed class TerrainBuilder
{
    private const int NoRegion = 0;

    /// <summary>How often valleys have each layout; 4-4-4-6 is the common one, much crop is rare.</summary>
    private static readonly int[] LayoutWeights = [4, 6, 34, 6, 6, 2, 7, 7, 7, 7, 7, 7];

    private readonly int seed;
    private readonly int size;
    private readonly int radius;
    private readonly Ground[] ground;
    private readonly byte[] shapes;
    private readonly Noise water;
    private readonly Noise rain;
    private readonly Noise ranges;
    private readonly Noise bends;

    private TerrainBuilder(int seed, int size)
    {
        this.seed = seed;
        this.size = size;
        radius = size / 2;
        ground = new Ground[size * size];
        shapes = new byte[size * size];
        water = new Noise(seed + 100, size, 48, 4);
        rain = new Noise(seed + 200, size, 30, 4);
        ranges = new Noise(seed + 300, size, 36, 3);
        bends = new Noise(seed + 400, size, 16, 2);
    }

    /// <param name="size">An odd number of cells, of which maps can show whole blocks and one cell more: 101, 201, ... 801.</param>
    public static Terrain Build(int seed, int size)
    {
        var builder = new TerrainBuilder(seed, size);
        // Smoothing must come before the shapes, or it would turn a one-cell lake back into
        // meadow. Mountains go before the scattered shapes, which could otherwise take their room
        // on the ridges.
        builder.SpreadGround();
        builder.SmoothGround();
        builder.RaiseMountains();
        builder.ScatterShapes();
        return builder.Finish();
    }

    private void SpreadGround()
    {
        // Each row writes only its own cells and GroundAt changes nothing, so the rows may run in
        // any order.
        Parallel.For(0, size, row =>
        {
            for (var column = 0; column < size; column++)
                ground[row * size + column] = GroundAt(column, row);
        });
    }

    private Ground GroundAt(int column, int row)
    {
        int x = column - radius, y = radius - row;
        var fromCore = MathF.Sqrt(x * x + y * y) - Terrain.CoreRadius;
        if (fromCore < 4)
            return Ground.Grassland;

        // Near the core the land is dry and open, so that its dark ground has a clean edge.
        var open = Math.Clamp((fromCore - 4) / 12, 0, 1);
        // Bent coordinates, or the coasts would run along the noise's own grid.
        var bentColumn = column + 26 * (bends.At(column, row) - 0.5f);
        // The shift is at most 13 cells either way, and swapping column and row draws a second
        // value from the same noise. The result may pass the edge, since Noise wraps it.
        var bentRow = row + 26 * (bends.At(row, column) - 0.5f);
        // The value of open grows from 0 at 16 cells from the centre to 1 at 28. At 0, noise
        // between 0 and 1 can pass none of the limits; at 0.5, sea lies below 0.165, desert below
        // 0.1725 and forest above 0.815.
        if (water.At(bentColumn, bentRow) < 0.33f * open)
            return Ground.Sea;

        return rain.At(bentColumn, bentRow) switch
        {
            var wet when wet > 1.02f - 0.41f * open => Ground.Forest,
            var dry when dry < 0.345f * open => Ground.Desert,
            _ => Ground.Grassland,
        };
    }

    /// <summary>A cell takes the ground that most of its neighbours have: no lonely spots, no ragged coasts.</summary>
    private void SmoothGround()
    {
        // Votes are read from a copy, or cells already changed would sway the ones after them.
        var before = (Ground[])ground.Clone();
        for (var at = 0; at < ground.Length; at++)
        {
            int column = at % size, row = at / size, same = 0, meadows = 0;
            for (var i = 0; i < 9; i++)
            {
                var other = before[Index(column + i % 3 - 1, row + i / 3 - 1)];
                same += other == before[at] ? 1 : 0;
                meadows += other == Ground.Grassland ? 1 : 0;
            }
            // The nine votes include the cell itself, and the only change is to meadow: a forest
            // cell with four forest and five meadow votes turns, one with four forest and five sea
            // votes stays.
            if (same < 5 && meadows >= 3)
                ground[at] = Ground.Grassland;
        }
    }

    /// <summary>Mountains stand shoulder to shoulder along the ridges, the largest that fit first.</summary>
    private void RaiseMountains()
    {
        var hills = Shape.All.Where(shape => shape.Ground == Ground.Hill).OrderByDescending(shape => shape.Width * shape.Height).ToArray();
        for (var at = 0; at < ground.Length; at++)
        {
            int column = at % size, row = at / size;
            if (Ridge(column, row) < 0.955f)
                continue;

            // Starting at any of the three largest varies the ranges; smaller ones follow until
            // one fits.
            var start = (int)(Chance.Hash(seed + 1, column, row) % 3);
            for (var i = start; i < hills.Length; i++)
            {
                // The far corner must lie near the ridge too, by a slightly looser limit, so that
                // the mountain follows it.
                if (Ridge(column + hills[i].Width - 1, row + hills[i].Height - 1) > 0.93f && TryPlace(hills[i], column, row, margin: 0))
                    break;
            }
        }
    }

    /// <summary>
    /// Highest where the range noise is 0.5: a value of 0.48 gives 0.96, enough to begin a
    /// mountain. Water noise below 0.42 takes off 0.5, which rules one out.
    /// </summary>
    private float Ridge(int column, int row) =>
        1 - Math.Abs(ranges.At(column, row) - 0.5f) * 2 - (water.At(column, row) < 0.42f ? 0.5f : 0);

    private void ScatterShapes()
    {
        for (var at = 0; at < ground.Length; at++)
        {
            int column = at % size, row = at / size;
            var chance = Chance.Of(seed + 2, column, row);
            var pick = Chance.Hash(seed + 3, column, row);
            // The limits are cumulative: 0.7% of cells try a lake, 0.75% a pit, 0.05% the volcano
            // and 0.2% a mountain. The indexes rely on the order of Shape.All: chance 0.01 with
            // pick 13 gives index 21, clay5.
            if (chance < 0.007f)
                TryPlace(Shape.All[(int)(pick % 8)], column, row, margin: 1);
            else if (chance < 0.0145f)
                TryPlace(Shape.All[16 + (int)(pick % 8)], column, row, margin: 1);
            else if (chance < 0.0150f)
                TryPlace(Shape.All[15], column, row, margin: 1);
            else if (chance < 0.0170f)
                TryPlace(Shape.All[8 + (int)(pick % 7)], column, row, margin: 1);
        }
    }

    /// <summary>
    /// Checks the whole footprint and its margin before writing, so a refusal leaves both arrays as
    /// they were.
    /// </summary>
    private bool TryPlace(Shape shape, int column, int row, int margin)
    {
        for (var y = row - margin; y < row + shape.Height + margin; y++)
        {
            for (var x = column - margin; x < column + shape.Width + margin; x++)
            {
                if (ground[Index(x, y)] != Ground.Grassland || IsNearCore(x, y))
                    return false;
            }
        }
        for (var i = 0; i < shape.Width * shape.Height; i++)
            ground[Index(column + i % shape.Width, row + i / shape.Width)] = shape.Ground;
        shapes[Index(column, row)] = (byte)shape.Id;
        return true;
    }

    private bool IsNearCore(int column, int row)
    {
        int x = column - radius, y = radius - row;
        return x * x + y * y < (Terrain.CoreRadius + 2) * (Terrain.CoreRadius + 2);
    }

    private Terrain Finish()
    {
        var regions = Regions();
        var file = new byte[ground.Length * 8];
        var oases = new byte[ground.Length];
        for (var at = 0; at < ground.Length; at++)
        {
            int column = at % size, row = at / size;
            if (ground[at] == Ground.Desert && Chance.Of(seed + 4, column, row) < 0.08f)
                ground[at] = Ground.DesertWild;
            oases[at] = OasisAt(at, column, row);
        }
        // Packing needs a second loop, because the neighbour bits also look at cells further on,
        // whose ground must be final by then.
        for (var at = 0; at < ground.Length; at++)
        {
            int column = at % size, row = at / size;
            var isValley = ground[at] is Ground.Grassland or Ground.Desert;
            var record = file.AsSpan(at * 8, 8);
            record[0] = (byte)(isValley ? CellKind.Valley : oases[at] > 0 ? CellKind.Oasis : CellKind.Wilderness);
            record[1] = (byte)ground[at];
            record[2] = regions[at];
            record[3] = isValley ? LayoutAt(column, row) : (byte)0;
            record[4] = shapes[at];
            // The low four bits stand for like ground, the high four for the same region. Like
            // ground to the north and east gives 9, one region all round gives 15, and together
            // they make 9 + 240 = 249.
            record[6] = (byte)(Neighbours(at, other => ground[other] == ground[at]) | Neighbours(at, other => regions[other] == regions[at]) << 4);
        }
        return new Terrain(size, file, oases);
    }

    /// <summary>Forests bear wood, pits clay, mountains iron and lakes crop; a few of each bear more.</summary>
    private byte OasisAt(int at, int column, int row)
    {
        var (resource, share) = ground[at] switch
        {
            Ground.Forest => (1, 0.14f),
            Ground.Clay => (2, 0.45f),
            Ground.Hill => (3, 0.16f),
            Ground.Lake => (4, 0.28f),
            _ => (0, 0f),
        };
        if (Chance.Of(seed + 5, column, row) >= share)
            return 0;

        // Each resource owns four numbers, so a clay pit with rich 1 gets 6. Lakes have no third
        // grade; their upper 30% fall back to the first.
        var rich = Chance.Of(seed + 6, column, row) switch { < 0.5f => 0, < 0.7f => 1, _ => resource == 4 ? 0 : 2 };
        return (byte)((resource - 1) * 4 + 1 + rich);
    }

    private byte LayoutAt(int column, int row)
    {
        // The weights add up to 100, so the loop ends by layout 12. A draw of 12 less 4 is 8, less
        // 6 is 2, less 34 is below 0: layout 3.
        var left = (int)(Chance.Hash(seed + 7, column, row) % LayoutWeights.Sum());
        byte layout = 1;
        while ((left -= LayoutWeights[layout - 1]) >= 0)
            layout++;
        return layout;
    }

    /// <summary>Every cell belongs to the region whose centre is nearest, across the edges too; the core to none.</summary>
    private byte[] Regions()
    {
        var centres = Enumerable.Range(1, Names.Regions.Count)
            .Select(id => (X: (int)(Chance.Hash(seed + 8, id, 0) % (uint)size), Y: (int)(Chance.Hash(seed + 8, id, 1) % (uint)size)))
            .ToArray();
        var regions = new byte[ground.Length];
        for (var at = 0; at < regions.Length; at++)
        {
            int column = at % size, row = at / size;
            if (Terrain.IsCore(column - radius, radius - row))
                continue;

            var (nearest, best) = (NoRegion, int.MaxValue);
            for (var i = 0; i < centres.Length; i++)
            {
                int dx = Apart(column, centres[i].X), dy = Apart(row, centres[i].Y);
                // Only a strictly nearer centre wins, so a tie goes to the lower region number.
                if (dx * dx + dy * dy < best)
                    (nearest, best) = (i + 1, dx * dx + dy * dy);
            }
            regions[at] = (byte)nearest;
        }
        return regions;
    }

    /// <summary>
    /// Takes the shorter way round: in a world of 401, columns 3 and 399 are 5 apart, not 396.
    /// </summary>
    private int Apart(int a, int b) => Math.Min(Math.Abs(a - b), size - Math.Abs(a - b));

    /// <summary>A bit for each neighbour that is alike: north 8, west 4, south 2, east 1.</summary>
    private int Neighbours(int at, Func<int, bool> isAlike)
    {
        int column = at % size, row = at / size;
        return (isAlike(Index(column, row - 1)) ? 8 : 0) | (isAlike(Index(column - 1, row)) ? 4 : 0)
            | (isAlike(Index(column, row + 1)) ? 2 : 0) | (isAlike(Index(column + 1, row)) ? 1 : 0);
    }

    /// <summary>
    /// Wraps positions up to one world before the edge, so callers may pass -1 or size: in a world
    /// of 101, column -1 is 100.
    /// </summary>
    private int Index(int column, int row) => (row + size) % size * size + (column + size) % size;
}
