using Velmora.LocalWorld.Answers;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Queries;

/// <summary>Where queries begin.</summary>
internal sealed class QueryRoot(Viewer viewer)
{
    private const int MostFound = 20;
    private readonly GameWorld world = viewer.World;

    public BootstrapDataView bootstrapData => new(world);
    public OwnPlayerView ownPlayer => new(viewer);

    public OwnVillageView ownVillage(int id) => world.FindVillage(id) is { } village && village.PlayerId == viewer.Player.Id
        ? new OwnVillageView(viewer, village)
        : throw new RefusedException("You have no village with this number.");

    public PlayerView player(int? id) => world.FindPlayer(id ?? viewer.Player.Id) is { } found
        ? new PlayerView(viewer, found)
        : throw new RefusedException("Nobody here has this number.");

    public IEnumerable<PlayerView> findPlayers(string name) =>
        world.State.Players.Where(player => Contains(player.Name, name)).Take(MostFound).Select(player => new PlayerView(viewer, player));

    public AllianceView alliance(int id) => new(viewer, Alliance(id));

    public OwnAllianceView ownAlliance(int id) => id == viewer.Player.AllianceId
        ? new OwnAllianceView(viewer, Alliance(id))
        : throw new RefusedException("This is not your alliance.");

    public IEnumerable<AllianceView> findAlliances(string tag) => world.State.Alliances
        .Where(alliance => Contains(alliance.Tag, tag) || Contains(alliance.Name, tag)).Take(MostFound)
        .Select(alliance => new AllianceView(viewer, alliance));

    /// <summary>A village by its number or its place; oases can be asked for in the same way.</summary>
    public object village(int? id, Coordinate? coordinates)
    {
        var cell = coordinates is { } place ? world.Terrain[place.x, place.y]
            : id is { } number && Oasis.IsId(number) ? world.Terrain.ById(Oasis.CellId(number))
            : default(Land.Cell?);
        if ((cell is { } known ? world.VillageAt(known.Id) : world.FindVillage(id ?? viewer.Player.CurrentVillageId)) is { } village)
            return new VillageView(viewer, village);
        if (cell is { } wild && world.OasisAt(wild) is { } oasis)
            return new OasisAsVillageView(viewer, oasis);

        throw new RefusedException("There is no village.");
    }

    public IEnumerable<VillageView> findNearbyVillages(string name)
    {
        var home = world.FindVillage(viewer.Player.CurrentVillageId)!;
        return world.State.Villages.Where(village => Contains(village.Name, name))
            .OrderBy(village => world.Distance(home, village)).Take(MostFound).Select(village => new VillageView(viewer, village));
    }

    public IEnumerable<VillageView> findAllianceVillages(string name, bool includeOwnVillages) => world.State.Villages
        .Where(village => Contains(village.Name, name) && (village.PlayerId == viewer.Player.Id
            ? includeOwnVillages
            : viewer.Player.AllianceId is { } alliance && world.Owner(village).AllianceId == alliance))
        .Take(MostFound).Select(village => new VillageView(viewer, village));

    public MerchantsInfoView merchantsInfo(int buildingId) => new(Owner(buildingId));

    public TrainingBonusView trainingBonus(int buildingId) => new(world, Owner(buildingId), buildingId);

    public ReportInterfaceView report(int id, string? authKey) => world.State.Reports.Find(report => report.Id == id) is { } found
        && (found.OwnerId == viewer.Player.Id || found.Key == authKey)
            ? ReportInterfaceView.Of(viewer, found)
            : throw new RefusedException("You have no report with this number.");

    public ReportInterfaceView allianceReport(int id) => world.State.Reports.Find(report => report.Id == id) is { } found
        && world.FindPlayer(found.OwnerId) is { } owner && world.AreFriends(viewer.Player, owner)
            ? ReportInterfaceView.Of(viewer, found)
            : throw new RefusedException("Your alliance has no report with this number.");

    public MapReportsView mapReports(Coordinate coordinates, int count) => new(viewer, world.Terrain[coordinates.x, coordinates.y].Id, count);

    public MapBlockView mapBlock(int xMin, int yMin, int xMax, int yMax) => new(viewer, xMin, yMin, xMax, yMax);

    public MapCellView mapCell(Coordinate coordinates) => new(viewer, world.Terrain[coordinates.x, coordinates.y]);

    private Village Owner(int buildingId) => world.FindVillage(BuildingView.VillageOf(buildingId)) is { } village && village.PlayerId == viewer.Player.Id
        ? village
        : throw new RefusedException("You have no building with this number.");

    private Alliance Alliance(int id) => world.State.Alliances.Find(alliance => alliance.Id == id)
        ?? throw new RefusedException("No alliance has this number.");

    private static bool Contains(string text, string part) => part.Length > 0 && text.Contains(part, StringComparison.OrdinalIgnoreCase);
}

/// <summary>A place on the map, as clients write it.</summary>
internal sealed record Coordinate(int x, int y);
