using System.Numerics;
using Velmora.Screens.VillageViews;

namespace DODezade.Map;

/// <summary>A picture on a cell.</summary>
/// <param name="Place">In cells from the middle of the cell, y up.</param>
/// <param name="Order">Higher ones lie in front.</param>
public readonly record struct CellSprite(string Name, Vector2 Place, float Scale, int Order);

/// <summary>Says which pictures show a cell of the map, from the land up to the player's own marks.</summary>
public static class MapCellRenderer
{
    public const int GroundOrder = 0;
    public const int DetailOrder = 1;

    /// <summary>Of all that stands on the ground.</summary>
    public const int ThingOrder = 5;

    private const int DefaultCoreRadius = 22;
    private const int MostIconsPerRow = 3;
    private const float IconStep = 0.29f;
    private const float DefaultIconOffset = 0.34f;
    private const int OverlayOrder = 36;

    private static readonly string[] Movements = ["attack", "raid", "return", "spy", "support"];
    private static readonly string[] Grounds = [.. Enumerable.Range(0, 12).Select(static kind => $"grassland{kind}")];
    private static readonly string[] Variants = ["-0", "-1", "-2", "-3"];

    /// <summary>There are few names and tens of thousands of cells, so each is put together once.</summary>
    private static readonly Dictionary<(string, string), string> Names = [];

    /// <summary>Everything that stands still.</summary>
    public static void Draw(
        MapCell cell, MapPlayerData? playerData, IReadOnlyDictionary<int, Adventure> adventures, bool isZoomedOut, ICollection<CellSprite> sprites)
    {
        Add(GetGround(cell, useLandDistribution: !isZoomedOut), GroundOrder);
        if (GetDetail(cell) is { } detail)
            Add(detail, cell.groundTypeEnum == MapCell.GroundType.Forest ? ThingOrder : DetailOrder);
        foreach (var shape in cell.shapes ?? [])
            sprites.Add(new(shape.name ?? "", new(-0.5f, 0.5f), 1, ThingOrder));
        if (cell.village is { } village)
            Add($"vid{village.tribeId}dorf{village.size}", ThingOrder);
        if (isZoomedOut)
            AddOverlay();
        else
            AddSigns();

        void Add(string name, int order) => sprites.Add(new(name, default, 1, order));

        void AddOverlay()
        {
            if (playerData?.markId is { } mark)
                Add($"mark{mark}_256_LessDetailed", OverlayOrder);
            else if (cell.oasis is not null)
                Add(GetOasis(cell), OverlayOrder);
        }

        void AddSigns()
        {
            if (MapController.CoreRadius <= 0 && (cell.neighborRegionInfo & 8) == 0)
                Add("mark-regionBorder-top", 20);
            if (MapController.CoreRadius <= 0 && (cell.neighborRegionInfo & 4) == 0)
                Add("mark-regionBorder-left", 20);
            if (adventures.TryGetValue(cell.id, out var adventure))
                sprites.Add(new($"difficulty-{adventure.difficulty}", new(DefaultIconOffset, -DefaultIconOffset), 1, 15));
            if (cell.typeEnum is MapCell.Type.FreeOasis or MapCell.Type.OccupiedOasis)
                sprites.Add(new(GetOasis(cell), new(0.25f), 0.45f, 15));
            if (playerData?.markId is { } mark)
                Add($"mark{mark}_60", 25);
            for (var i = 0; i < (playerData?.flags?.Count ?? 0); i++)
                sprites.Add(new($"flag-{playerData!.flags![i]}", GetIconPlace(i), 1, 26));
        }
    }

    /// <summary>
    /// The sign of the player's troops on their way to or from a cell; none when there are none. Its second picture, with a 2 in
    /// place of the 1, comes and goes over the first.
    /// </summary>
    public static CellSprite? GetMovement(MapPlayerData? playerData, bool isZoomedOut)
    {
        if (playerData?.movementTypes is not { Count: > 0 } types)
            return null;
        var rank = types.Select(static type => Array.IndexOf(Movements, type)).Where(static index => index >= 0).DefaultIfEmpty(-1).Min();
        if (rank < 0 && !types.Contains("reinforcement"))
            return null;
        var name = rank < 0 ? "reinforcement1" : $"{Movements[rank]}1";
        if (isZoomedOut)
            return new(name, default, 1, 37);
        return new(name, rank < 0 ? new(-DefaultIconOffset) : GetIconPlace(playerData.flags?.Count ?? 0), 0.27f, 27);
    }

    /// <summary>The burnt land in the middle of the world. Whoever wants to settle there is warned.</summary>
    public static bool IsCellDeathZone(int x, int y) => Radius(x, y) <= (MapController.CoreRadius < 0 ? DefaultCoreRadius : MapController.CoreRadius);

    public static int Radius(int x, int y) => (int)MathF.Round(MathF.Sqrt(((float)x * x) + ((float)y * y)));

    /// <summary>Looks like chance, and is the same for a cell on every device.</summary>
    public static int RandomDeterministicSuffix(int x, int y, int variationCount)
    {
        unchecked
        {
            var a = x + (x * x * x) + (y * y * y * y);
            var value = Abs(x) + (x * (y + (2 * x) - 3)) + (y * ((7 * y) + 5)) + (int)((uint)Abs(a) % 4157);
            return (int)((uint)Abs(value) % variationCount);
        }

        // The smallest number has no positive counterpart and stays as it is.
        static int Abs(int number) => unchecked(number < 0 ? -number : number);
    }

    /// <summary>Such land in one small picture.</summary>
    public static string GetWildLand(MapCell cell) => cell.groundTypeEnum switch
    {
        _ when IsCellDeathZone(cell.x, cell.y) => "dark-",
        MapCell.GroundType.Forest => "wald-nwse",
        MapCell.GroundType.Sea or MapCell.GroundType.Lake => "lake0",
        MapCell.GroundType.Hill => "hill0",
        MapCell.GroundType.Clay => "clay0",
        MapCell.GroundType.Desert => "desert-nwse-0",
        MapCell.GroundType.DesertWild => "desert_w",
        _ => "grassland2",
    };

    /// <summary>"grassland0-2" for "grassland0" and 2.</summary>
    public static string WithVariant(string name, int variant) => Join(name, Variants[variant]);

    /// <summary>What shines of it at night.</summary>
    public static string LightsOf(string name) => Join(name, MoonlitSprite.Lights);

    private static string Join(string start, string end) => Names.TryGetValue((start, end), out var name) ? name : Names[(start, end)] = start + end;

    /// <summary>Rows of three from the north-west corner.</summary>
    private static Vector2 GetIconPlace(int number) =>
        new((number % MostIconsPerRow * IconStep) - DefaultIconOffset, DefaultIconOffset - (number / MostIconsPerRow * IconStep));

    private static string GetGround(MapCell cell, bool useLandDistribution)
    {
        if (IsCellDeathZone(cell.x, cell.y))
            return GetName(cell, "dark-", cell.sameRegionDirections, 3);
        var kind = useLandDistribution && cell.landDistribution is not (-1 or 0 or 99) ? cell.landDistribution - 1 : 0;
        return kind < Grounds.Length ? Grounds[kind] : Grounds[0];
    }

    private static string? GetDetail(MapCell cell) => cell.groundTypeEnum switch
    {
        MapCell.GroundType.Forest => Join("wald-", cell.sameGroundTypeInDirections),
        MapCell.GroundType.Sea => GetName(cell, "sea-", cell.sameGroundTypeInDirections, 3),
        MapCell.GroundType.Desert => GetName(cell, "desert-", cell.sameGroundTypeInDirections, 4),
        MapCell.GroundType.DesertWild => "desert_w",
        _ => null,
    };

    private static string GetOasis(MapCell cell) =>
        $"fullOasisType{cell.oasis?.type ?? 0}{(cell.typeEnum == MapCell.Type.FreeOasis ? "Free" : "Occupied")}";

    private static string GetName(MapCell cell, string land, string directions, int count)
    {
        var name = Join(land, directions);
        return directions == "nwse" ? WithVariant(name, RandomDeterministicSuffix(cell.x, cell.y, count)) : name;
    }
}
