namespace Velmora.LocalWorld.Land;

/// <summary>A lake, mountain or clay pit that spreads over several cells, from its north-western one.</summary>
internal sealed record Shape(int Id, string Name, int Height, int Width, Ground Ground)
{
    /// <summary>All shapes, by their number less one.</summary>
    public static IReadOnlyList<Shape> All { get; } =
    [
        new(1, "lake0", 1, 1, Ground.Lake),
        new(2, "lake1", 2, 2, Ground.Lake),
        new(3, "lake2", 3, 4, Ground.Lake),
        new(4, "lake3", 4, 4, Ground.Lake),
        new(5, "lake4", 3, 3, Ground.Lake),
        new(6, "lake5", 4, 5, Ground.Lake),
        new(7, "lake6", 1, 2, Ground.Lake),
        new(8, "lake7", 4, 4, Ground.Lake),
        new(9, "hill0", 2, 3, Ground.Hill),
        new(10, "hill1", 2, 4, Ground.Hill),
        new(11, "hill2", 2, 4, Ground.Hill),
        new(12, "hill3", 4, 4, Ground.Hill),
        new(13, "hill4", 3, 4, Ground.Hill),
        new(14, "hill5", 2, 5, Ground.Hill),
        new(15, "hill6", 4, 3, Ground.Hill),
        new(16, "vulcano0", 4, 5, Ground.Volcano),
        new(17, "clay0", 1, 1, Ground.Clay),
        new(18, "clay1", 1, 2, Ground.Clay),
        new(19, "clay2", 2, 1, Ground.Clay),
        new(20, "clay3", 3, 2, Ground.Clay),
        new(21, "clay4", 2, 2, Ground.Clay),
        new(22, "clay5", 2, 2, Ground.Clay),
        new(23, "clay6", 3, 2, Ground.Clay),
        new(24, "clay7", 2, 2, Ground.Clay),
    ];
}
