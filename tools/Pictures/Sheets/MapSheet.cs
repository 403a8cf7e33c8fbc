/*
 * Draws a piece of map from a table of letters and two lists of named pictures. The layers go on
 * in a fixed order: grass, shades, grounds, then woods and things together from back to front,
 * then the lines, then the signs. Names of tiles are put together from the like neighbours that
 * Around finds and from numbers by Chance. All places are in cells until Put turns them into
 * pixels. Put draws each name once and keeps the picture until the map is done; the map itself
 * belongs to the caller.
 */
namespace Velmora.Pictures;

/// <summary>A piece of the world map as the player sees it.</summary>
internal static class MapSheet
{
    /// <summary>
    /// In pixels: 14 letters by 22 rows make a map of 1204 by 1892.
    /// </summary>
    private const int Cell = 86;

    /// <summary>Each letter is a cell: sea, forest, desert, wild desert, burnt land.</summary>
    private static readonly string[] Lands =
    [
        "SSSSSSS...FFFF", "SSSSSS....FFFF", "SSSSS......FFF", "SSSS........F.", "SSS...........", "SS.....FF.....", "S.....FFFF....", "......FFF.....",
        "..............", "..........DD..", "F........DDDD.", "FF......DDDWDD", "FFF.....DDDDDD", "FFFF.....DDDD.", "FFF.......DD..", "F.............",
        "..............", "....FF....BB..", "...FFFF..BBBSS", "...FFF...BBSSS", "..........SSSS", ".........SSSSS",
    ];

    /// <summary>
    /// The order here counts only between things with the same y, as Draw sorts them by y and the
    /// sort is stable.
    /// </summary>
    private static readonly (string Name, float X, float Y)[] Things =
    [
        ("hill3", 9, 4), ("hill1", 0, 8), ("lake1", 4, 11), ("clay4", 6, 15), ("vulcano0", 0, 18), ("hill0", 11, 15), ("lake0", 8, 8), ("clay1", 5, 3),
        ("vid1dorf3", 7, 2), ("vid3dorf2", 5, 8), ("vid3dorf1", 7, 10), ("vid1dorf1", 2, 6), ("vid8dorf2", 9, 2), ("vid2dorf3", 6, 13), ("vid2dorf1", 4, 15),
        ("vid6dorf3", 8, 17), ("vid6dorf1", 9, 16), ("vid7dorf2", 12, 13), ("vid7dorf0", 13, 8), ("vid1dorf0", 5, 5), ("vid6dorf0", 7, 19), ("vid3dorf0", 3, 13), ("vid7dorf1", 8, 14), ("vid8dorf0", 12, 3), ("vid2dorf2", 6, 20),
    ];

    /// <summary>What players and their troops put on it.</summary>
    private static readonly (string Name, float X, float Y)[] Signs =
    [
        ("mark5_60", 7, 2), ("mark0_60", 8, 17), ("difficulty-0", 10, 8), ("difficulty-1", 3, 16), ("flag-5", 5.3f, 7.7f), ("flag-12", 2.3f, 5.7f),
        ("fullOasisType1Occupied", 12, 1), ("fullOasisType2Free", 7, 6), ("fullOasisType1Free", 8, 5), ("fullOasisType10Free", 10, 6), ("fullOasisType9Occupied", 11, 7), ("fullOasisType13Free", 8, 8),
        ("fullOasisType14Free", 4, 12), ("fullOasisType6Free", 6, 16), ("fullOasisType5Free", 5, 3), ("fullOasisType11Free", 2, 9), ("fullOasisType3Free", 0, 14), ("fullOasisType9Free", 12, 16),
        ("attack1", 7.8f, 16.7f), ("raid1", 5.8f, 12.7f), ("return1", 6.8f, 1.7f), ("spy1", 11.8f, 12.7f), ("support1", 8.8f, 1.7f), ("reinforcement1", 7, 10),
    ];

    public static SKBitmap Draw()
    {
        var pictures = new Dictionary<string, SKBitmap>();
        var map = new SKBitmap(Lands[0].Length * Cell, Lands.Length * Cell);
        using var canvas = new SKCanvas(map);
        // Only woods and things are sorted, as they can stand in front of each other. At the same
        // y a wood is drawn before a thing.
        foreach (var (name, x, y) in Grass().Concat(Shades()).Concat(Grounds()).Concat(Woods().Concat(Things).OrderBy(static thing => thing.Y)))
            Put(name, x, y, 1);
        Lines(canvas, map);
        foreach (var (name, x, y) in Signs)
            Put(name, x, y, SizeOfSign(name));
        // The pictures are shared between calls of Put, so they can go only after the last sign.
        foreach (var picture in pictures.Values)
            picture.Dispose();
        return map;

        void Put(string name, float x, float y, float size)
        {
            var recipe = Catalogue.Find(name) ?? throw new FormatException($"There is no picture \"{name}\".");
            // The key is the name without the size, so a name must be asked for in one size only.
            // That holds as SizeOfSign goes by the name alone.
            if (!pictures.TryGetValue(name, out var picture))
                pictures[name] = picture = recipe.Draw(Cell * size);
            var place = new Vector2(x, y) + (IsShape(name) ? Vector2.Zero : new Vector2(0.5f));
            // The pivot is a fraction of the picture with y counted from below, hence 1 - Y.
            // Rounding to whole pixels keeps tiles from being blurred at their seams.
            canvas.DrawBitmap(picture, MathF.Round(place.X * Cell - recipe.Pivot.X * picture.Width), MathF.Round(place.Y * Cell - (1 - recipe.Pivot.Y) * picture.Height), SKSamplingOptions.Default);
        }
    }

    private static IEnumerable<(int X, int Y)> Cells =>
        from y in Enumerable.Range(0, Lands.Length)
        from x in Enumerable.Range(0, Lands[0].Length)
        select (x, y);

    /// <summary>
    /// The cast cuts off the fraction: a chance of 0.4 gives 0.4 * 12 = 4.8 and so grassland4.
    /// </summary>
    private static IEnumerable<(string Name, float X, float Y)> Grass() =>
        Cells.Select(static cell => ($"grassland{(int)(Chance(cell.X, cell.Y) * 12)}-{(int)(Chance(cell.X, cell.Y, 8) * 3)}", (float)cell.X, (float)cell.Y));

    /// <summary>
    /// One shade for each block of MapShade.Cells by MapShade.Cells. Put adds half a cell to
    /// whatever isn't a shape, and the half taken off here cancels that, so the place is the corner
    /// of the cell.
    /// </summary>
    private static IEnumerable<(string Name, float X, float Y)> Shades() =>
        Cells.Where(static cell => cell.X % MapShade.Cells == 0 && cell.Y % MapShade.Cells == 0).Select(static cell => ("map-shade", cell.X - 0.5f, cell.Y - 0.5f));

    /// <summary>Sea, desert and burnt land, with the corners of the sea.</summary>
    private static IEnumerable<(string Name, float X, float Y)> Grounds()
    {
        foreach (var (x, y) in Cells)
        {
            var (directions, variant) = (Around(x, y), (int)(Chance(x, y) * 3));
            // Only a cell with its like on all four sides has variants. A chance below 0.3 picks
            // one of them, the rest get "-0", and cells at a border get no ending.
            var ending = directions == "nwse" ? $"-{(Chance(x, y, 3) < 0.3f ? variant : 0)}" : "";
            var name = At(x, y) switch
            {
                'S' => $"sea-{directions}{ending}",
                'D' => $"desert-{directions}{ending}",
                'W' => "desert_w",
                'B' => $"dark-{directions}{ending}",
                _ => "",
            };
            // Grass and forest have no ground of their own and leave the name empty.
            if (name.Length > 0)
                yield return (name, x, y);
            foreach (var (east, south) in ((int, int)[])[(0, 0), (1, 0), (0, 1), (1, 1)])
            {
                var (column, row) = (x + 2 * east - 1, y + 2 * south - 1);
                // The four directions can't tell of a diagonal neighbour. At x 5, y 0 all four
                // sides are sea but the cell to the lower right is not, so sea-corner-11 is laid
                // over the full tile.
                if (At(x, y) == 'S' && At(column, y) == 'S' && At(x, row) == 'S' && At(column, row) != 'S')
                    yield return ($"sea-corner-{east}{south}", x, y);
            }
        }
    }

    private static IEnumerable<(string Name, float X, float Y)> Woods() =>
        from cell in Cells
        where At(cell.X, cell.Y) == 'F'
        let ending = (int)(Chance(cell.X, cell.Y, 9) * 3) switch { 0 => "", 1 => "-1", _ => "-2" }
        /// <summary>
        /// The forest cell at x 7, y 5 has its like below and to the right and becomes wald-se,
        /// with or without an ending.
        /// </summary>
        select ($"wald-{Around(cell.X, cell.Y)}{ending}", (float)cell.X, (float)cell.Y);

    /// <summary>In cells.</summary>
    private static float SizeOfSign(string name) =>
        name.StartsWith("full", StringComparison.Ordinal) ? 0.45f
        : name.StartsWith("mark", StringComparison.Ordinal) || name.Contains('-') ? 1
        : 0.27f;

    /// <summary>Shapes of several cells hang on the corner of their first one, all others stand on the middle.</summary>
    private static bool IsShape(string name) => char.IsDigit(name[^1]) && "hlcv".Contains(name[0]) && !name.StartsWith("vid", StringComparison.Ordinal);

    private static void Lines(SKCanvas canvas, SKBitmap map)
    {
        // The first byte is the alpha, 28 of 255, so the ground shows through the lines.
        using var paint = new SKPaint { Color = new(0x1C1A2A10), StrokeWidth = 1.2f };
        for (var x = 0; x < map.Width; x += Cell)
            canvas.DrawLine(x, 0, x, map.Height, paint);
        for (var y = 0; y < map.Height; y += Cell)
            canvas.DrawLine(0, y, map.Width, y, paint);
    }

    /// <summary>
    /// Outside the table the nearest cell goes on, so sea or forest at the rim doesn't get a border
    /// there.
    /// </summary>
    private static char At(int x, int y) => Lands[Math.Clamp(y, 0, Lands.Length - 1)][Math.Clamp(x, 0, Lands[0].Length - 1)];

    private static string Around(int x, int y)
    {
        // Desert goes on into wild desert without a border. The other way round isn't needed, as
        // wild desert has one picture for all surroundings.
        bool Same(int column, int row) => At(column, row) == At(x, y) || (At(x, y) == 'D' && At(column, row) == 'W');
        // The letters always come in the order n, w, s, e. Grounds compares with "nwse", and the
        // names in the catalogue depend on it too.
        return (Same(x, y - 1) ? "n" : "") + (Same(x - 1, y) ? "w" : "") + (Same(x, y + 1) ? "s" : "") + (Same(x + 1, y) ? "e" : "");
    }
}
