/*
 * Resolves the name of a land picture into a recipe: a size in cells, a function that draws at a
 * given scale, and a pivot. Find takes the lighting off the name, then tries the kinds of land in
 * turn and ends with Land, which reads the hyphenated names. Flat, On and Village build most
 * recipes and differ in where they put the pivot. Nothing is drawn until the recipe's function is
 * called with a scale. Names lists the daytime names and is kept in step with Find by hand.
 */
namespace Velmora.Pictures;

/// <summary>The land of the world map, by the names that the map's cells use. Sizes are in cells.</summary>
public static class MapPictures
{
    /// <summary>
    /// The order is part of the names: Sides writes the letters in it and Land accepts no other, so
    /// "nw" is found and "wn" is not.
    /// </summary>
    private const string Directions = "nwse";

    /// <summary>Lakes, hills and pits by their names: rows, columns and what makes each of them different.</summary>
    private static readonly Dictionary<string, Func<int, int, int, Lighting, Recipe>> Kinds = new()
    {
        ["lake"] = static (rows, columns, seed, light) => On(Shapes.LakeFrame(rows, columns), scale => Shapes.Lake(rows, columns, seed, light, scale)),
        ["hill"] = static (rows, columns, seed, light) => On(Shapes.HillFrame(rows, columns), scale => Shapes.Hill(rows, columns, seed, light, scale)),
        ["clay"] = static (rows, columns, seed, light) => On(Shapes.ClayFrame(rows, columns), scale => Shapes.ClayPit(rows, columns, seed, light, scale)),
        ["vulcano"] = static (_, _, _, light) => On(Shapes.VolcanoFrame, scale => Shapes.Volcano(light, scale)),
    };

    /// <summary>
    /// The index is the number in the name and also the seed, so "lake3" and "lake7" are both four
    /// by four but differ in outline. Reordering a row changes existing pictures. Find looks up
    /// each key of Kinds here, so a kind without a row would throw.
    /// </summary>
    private static readonly Dictionary<string, (int Rows, int Columns)[]> ShapeSizes = new()
    {
        ["lake"] = [(1, 1), (2, 2), (3, 4), (4, 4), (3, 3), (4, 5), (1, 2), (4, 4)],
        ["hill"] = [(2, 3), (2, 4), (2, 4), (4, 4), (3, 4), (2, 5), (4, 3)],
        ["vulcano"] = [(4, 5)],
        ["clay"] = [(1, 1), (1, 2), (2, 1), (3, 2), (2, 2), (2, 2), (3, 2), (2, 2)],
    };

    /// <summary>What has lights of its own at night.</summary>
    private static readonly string[] Shining = ["vid", "vulcano"];

    /// <summary>All that the map can show by day.</summary>
    public static IEnumerable<string> Names =>
    [
        .. from kind in Enumerable.Range(0, 12) from ending in new[] { "", "-1", "-2" } select $"grassland{kind}{ending}",
        .. from side in Sides from land in new[] { "sea", "desert", "dark" } from ending in side.Length < 4 ? [""] : land == "desert" ? new[] { "-0", "-1", "-2", "-3" } : ["-0", "-1", "-2"] select $"{land}-{side}{ending}",
        .. from side in Sides from ending in new[] { "", "-1", "-2" } select $"wald-{side}{ending}",
        .. from kind in ShapeSizes from number in Enumerable.Range(0, kind.Value.Length) select $"{kind.Key}{number}",
        .. from tribe in new[] { 1, 2, 3, 6, 7, 8 } from size in Enumerable.Range(0, MapVillage.Sizes) select $"vid{tribe}dorf{size}",
        "sea-corner-00", "sea-corner-01", "sea-corner-10", "sea-corner-11", "desert_w", "map-shade",
    ];

    /// <summary>Every choice of directions, from none to all.</summary>
    private static IEnumerable<string> Sides => Enumerable.Range(0, 1 << Directions.Length).Select(static set => string.Concat(Directions.Where((_, i) => (set & 1 << i) != 0)));

    /// <summary>
    /// Gives null for a name that no branch recognises.
    /// </summary>
    public static Recipe? Find(string name)
    {
        name = Name.Light(name, out var light);
        if (light == Lighting.Dark && !Shining.Any(beginning => name.StartsWith(beginning, StringComparison.Ordinal)))
            return null;
        // "grassland3-2" gives kind 3 and variant 2, "grassland3" gives variant 0, and a third
        // number makes the name unknown.
        if (name.StartsWith("grassland", StringComparison.Ordinal))
            return Name.Numbers(name, "grassland") is [>= 0 and < 12 and var kind, .. var more] && more is [] or [< 3] ? Flat(Cells.Grass(kind, more is [var other] ? other : 0), light) : null;
        if (name == "map-shade")
            return new(new(MapShade.Cells, MapShade.Cells), MapShade.Draw) { Pivot = new(0, 1) };
        if (name == "desert_w")
            return Flat(Cells.WildDesert(), light);
        if (name.StartsWith("vid", StringComparison.Ordinal))
            return Village(name, light);
        // A number past the end of the sizes falls through to Land, which finds no hyphen in
        // "lake9" and gives null.
        foreach (var (kind, make) in Kinds)
        {
            if (Name.Numbers(name, kind) is [var number] && number < ShapeSizes[kind].Length)
                return make(ShapeSizes[kind][number].Rows, ShapeSizes[kind][number].Columns, number, light);
        }
        return Land(name, light);
    }

    /// <summary>"sea-nw", "desert-nwse-3", "sea-corner-01".</summary>
    private static Recipe? Land(string name, Lighting light)
    {
        if (name.Split('-') is not [var land, var directions, .. var rest])
            return null;
        if (land == "sea" && directions == "corner" && rest is [[>= '0' and <= '1', >= '0' and <= '1'] corner])
            return Flat(Cells.SeaCorner(corner[0] - '0', corner[1] - '0'), light);
        // Rebuilding the letters in their fixed order rejects wrong order, repeats and foreign
        // letters at once: "nn" comes back as "n". An empty set passes, so "sea-" is a valid name.
        if (string.Concat(Directions.Where(directions.Contains)) != directions || rest is not ([] or [[>= '0' and <= '9']]))
            return null;
        var variant = rest is [var digit] ? digit[0] - '0' : 0;
        return land switch
        {
            "sea" => Flat(Cells.Sea(directions, variant), light),
            "desert" => Flat(Cells.Desert(directions, variant), light),
            "dark" => Flat(Cells.Dark(directions, variant), light),
            "wald" => Flat(Cells.Forest(directions, variant), light),
            _ => null,
        };
    }

    /// <summary>"vid3dorf2": tribe and size.</summary>
    private static Recipe? Village(string name, Lighting light)
    {
        // Turns "vid3dorf2" into "vid3-2", so that both numbers can be read. The size is checked
        // because it indexes the tables of MapVillage.
        if (Name.Numbers(name.Replace("dorf", "-", StringComparison.Ordinal), "vid") is not [var number, < MapVillage.Sizes and var size])
            return null;
        var tribe = Tribe.Of(number);
        Func<float, SKBitmap> draw = light == Lighting.Dark ? scale => MapVillage.DrawLights(tribe, size, scale) : scale => MapVillage.Draw(tribe, size, light, scale);
        // Middle is measured down from the top but a pivot runs up, hence 1 - 0.56 = 0.44.
        return new(new(MapVillage.PictureSize, MapVillage.PictureSize), draw) { Pivot = new(0.5f, 1 - MapVillage.Middle) };
    }

    private static Recipe Flat(Cell cell, Lighting light) => new(cell.Frame.Size, scale => cell.Draw(light, scale)) { Pivot = cell.Frame.Cell };

    /// <summary>
    /// Shapes over several cells are placed by the north-west corner. For a lake of one cell that
    /// is 0.25 / 1.5 = 0.17 across and 1 - 0.35 / 1.6 = 0.78 up.
    /// </summary>
    private static Recipe On(MapFrame frame, Func<float, SKBitmap> draw) => new(frame.Size, draw) { Pivot = frame.Corner };
}
