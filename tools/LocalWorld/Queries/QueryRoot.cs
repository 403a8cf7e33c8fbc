/*
 * Answers the entry questions of one viewer: each member finds something in the viewer's world and
 * wraps it in a view, which in turn answers for its own fields. Where one thing is asked for by
 * its number and is missing or not the viewer's to see, a RefusedException is thrown, and
 * ViewMembers turns such a refusal into a query error with a translated sentence. ViewMembers also
 * finds members by their exact name and arguments by parameter name, so the lower-case names are
 * part of the contract. Searches by name share Contains and stop at MostFound.
 */
using Velmora.LocalWorld.Answers;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Queries;

/// <summary>Where queries begin.</summary>
internal sealed class QueryRoot(Viewer viewer)
{
    /// <summary>
    /// Counts matches, not entries looked at, since each search filters before it takes.
    /// </summary>
    private const int MostFound = 20;
    private readonly GameWorld world = viewer.World;

    public BootstrapDataView bootstrapData => new(world);
    public OwnPlayerView ownPlayer => new(viewer);

    /// <summary>
    /// Somebody else's village gets the same refusal as one that doesn't exist, so the answer
    /// doesn't tell which it was.
    /// </summary>
    public OwnVillageView ownVillage(int id) => world.FindVillage(id) is { } village && village.PlayerId == viewer.Player.Id
        ? new OwnVillageView(viewer, village)
        : throw new RefusedException("You have no village with this number.");

    public PlayerView player(int? id) => world.FindPlayer(id ?? viewer.Player.Id) is { } found
        ? new PlayerView(viewer, found)
        : throw new RefusedException("Nobody here has this number.");

    public IEnumerable<PlayerView> findPlayers(string name) =>
        world.State.Players.Where(player => Contains(player.Name, name)).Take(MostFound).Select(player => new PlayerView(viewer, player));

    public AllianceView alliance(int id) => new(viewer, Alliance(id));

    /// <summary>
    /// A viewer without an alliance is refused for any number, as a null AllianceId equals none.
    /// </summary>
    public OwnAllianceView ownAlliance(int id) => id == viewer.Player.AllianceId
        ? new OwnAllianceView(viewer, Alliance(id))
        : throw new RefusedException("This is not your alliance.");

    public IEnumerable<AllianceView> findAlliances(string tag) => world.State.Alliances
        .Where(alliance => Contains(alliance.Tag, tag) || Contains(alliance.Name, tag)).Take(MostFound)
        .Select(alliance => new AllianceView(viewer, alliance));

    /// <summary>A village by its number or its place; oases can be asked for in the same way.</summary>
    public object village(int? id, Coordinate? coordinates)
    {
        // Coordinates win over the number. A number is turned into a cell only if it is an
        // oasis's; any other leaves the cell empty and is looked up as a village's below.
        var cell = coordinates is { } place ? world.Terrain[place.x, place.y]
            : id is { } number && Oasis.IsId(number) ? world.Terrain.ById(Oasis.CellId(number))
            : default(Land.Cell?);
        // Once a cell is known, the number is not tried any more: with coordinates of an empty
        // field and the number of a real village, the answer is a refusal. With neither, it is the
        // viewer's current village.
        if ((cell is { } known ? world.VillageAt(known.Id) : world.FindVillage(id ?? viewer.Player.CurrentVillageId)) is { } village)
            return new VillageView(viewer, village);
        // A village founded on the cell has been answered above, so an oasis is looked for only
        // where none stands.
        if (cell is { } wild && world.OasisAt(wild) is { } oasis)
            return new OasisAsVillageView(viewer, oasis);

        throw new RefusedException("There is no village.");
    }

    public IEnumerable<VillageView> findNearbyVillages(string name)
    {
        var home = world.FindVillage(viewer.Player.CurrentVillageId)!;
        // Sorted before the cut, so that of thirty matches the nearest twenty remain, not the
        // first twenty of the world's list.
        return world.State.Villages.Where(village => Contains(village.Name, name))
            .OrderBy(village => world.Distance(home, village)).Take(MostFound).Select(village => new VillageView(viewer, village));
    }

    /// <summary>
    /// The viewer's own villages depend on includeOwnVillages alone, even without an alliance. For
    /// others, the viewer's alliance must be set before it is compared; otherwise two players
    /// without one would count as allies.
    /// </summary>
    public IEnumerable<VillageView> findAllianceVillages(string name, bool includeOwnVillages) => world.State.Villages
        .Where(village => Contains(village.Name, name) && (village.PlayerId == viewer.Player.Id
            ? includeOwnVillages
            : viewer.Player.AllianceId is { } alliance && world.Owner(village).AllianceId == alliance))
        .Take(MostFound).Select(village => new VillageView(viewer, village));

    public MerchantsInfoView merchantsInfo(int buildingId) => new(world.Market.Merchants(Owner(buildingId)));

    public TrainingBonusView trainingBonus(int buildingId) => new(world, Owner(buildingId), buildingId);

    /// <summary>
    /// The owner reads a report until it is discarded. A matching key opens it to anybody, and
    /// after that, too, as the status is checked for the owner only.
    /// </summary>
    public ReportInterfaceView report(int id, string? authKey) => world.State.Reports.Find(report => report.Id == id) is { } found
        && ((found.OwnerId == viewer.Player.Id && found.Status != ReportStatus.Discarded) || found.Key == authKey)
            ? ReportInterfaceView.Of(viewer, found)
            : throw new RefusedException("You have no report with this number.");

    public ReportInterfaceView allianceReport(int id) => world.State.Reports.Find(report => report.Id == id) is { } found
        && world.FindPlayer(found.OwnerId) is { } owner && world.AreFriends(viewer.Player, owner)
            ? ReportInterfaceView.Of(viewer, found)
            : throw new RefusedException("Your alliance has no report with this number.");

    public MapReportsView mapReports(Coordinate coordinates, int count) => new(viewer, world.Terrain[coordinates.x, coordinates.y].Id, count);

    public StatisticsContainerView statistics => new(viewer);

    /// <summary>
    /// Searches only the viewer's received and sent letters, so another player's number is refused
    /// like an unknown one.
    /// </summary>
    public MessageView message(int id) => world.Post.To(viewer.Player).Concat(world.Post.From(viewer.Player)).FirstOrDefault(letter => letter.Id == id) is { } letter
        ? new MessageView(viewer, letter)
        : throw new RefusedException("You have no message with this number.");

    public MessageTemplateView messageTemplate(int id) => viewer.Player.Templates.Find(template => template.Id == id) is { } template
        ? new MessageTemplateView(viewer, template)
        : throw new RefusedException("You have no template with this number.");

    public FarmListView farmList(int id) => viewer.Player.RaidLists.Find(list => list.Id == id) is { } list
        ? new FarmListView(viewer, list)
        : throw new RefusedException("You have no raid list with this number.");

    public IEnumerable<FarmListView> farmListsWithTarget(int targetId)
    {
        // Targets are stored by cell, so a village's or an oasis's number is translated first. An
        // unknown one becomes 0 and is not refused: the answer is then whatever lists have a
        // target with that cell, as a rule an empty one.
        var cell = Oasis.IsId(targetId) ? Oasis.CellId(targetId) : world.FindVillage(targetId) is { } village ? world.CellOf(village).Id : 0;
        return viewer.Player.RaidLists.Where(list => list.Targets.Exists(target => target.CellId == cell)).Select(list => new FarmListView(viewer, list));
    }

    public FarmSlotView farmSlot(int id) => FindTarget(id) is var (list, target)
        ? new FarmSlotView(viewer, list, target)
        : throw new RefusedException("You have no target with this number.");

    public TargetView farmListTarget(int id) => FindTarget(id) is var (list, target)
        ? new TargetView(viewer, list, target)
        : throw new RefusedException("You have no target with this number.");

    /// <summary>
    /// Without a match, FirstOrDefault gives a pair of nulls rather than null, so the pattern has
    /// to test the route inside it.
    /// </summary>
    public TradeRouteView tradeRoute(int id) => world.VillagesOf(viewer.Player).SelectMany(village => village.Routes.Select(route => (village, route)))
        .FirstOrDefault(entry => entry.route.Id == id) is { route: { } route } found
            ? new TradeRouteView(world, found.village, route)
            : throw new RefusedException("You have no trade route with this number.");

    /// <summary>
    /// Makes a set for each route's destination and compares its objectId, so the number is worked
    /// out in the view alone.
    /// </summary>
    public TradeRoutesSetView tradeRoutesSet(string objectId) => world.VillagesOf(viewer.Player)
        .SelectMany(village => village.Routes.Select(route => new TradeRoutesSetView(viewer, village, route.ToId))).FirstOrDefault(set => set.objectId == objectId)
        ?? throw new RefusedException("You have no trade routes with this number.");

    public IEnumerable<ArtefactView> smallArtefacts => ArtefactView.All(viewer, kind => kind.Size == "small");
    /// <summary>
    /// Takes whatever is not small, so that a kind of any further size still appears in one of the
    /// two lists.
    /// </summary>
    public IEnumerable<ArtefactView> largeArtefacts => ArtefactView.All(viewer, kind => kind.Size != "small");

    public ArtefactView artefact(int id) => world.State.Artefacts.Find(artefact => artefact.Id == id) is { } found
        ? new ArtefactView(viewer, found)
        : throw new RefusedException("There is no artefact with this number.");

    public IEnumerable<object> infoboxMessages => InfoboxViews.Of(viewer);

    public IEnumerable<object> notifications => NotificationViews.Of(viewer);

    public object croplands(int first, string? after, CroplandsFilter? filter) => viewer.Player.GoldClub
        ? CroplandView.Page(viewer, first, after, filter)
        : throw new RefusedException("Only the gold club knows the best croplands.");

    public IEnumerable<AppProductView> appProducts(string storeType, string locale) => GoldPackage.All.Select(static package => new AppProductView(package));

    public FavouriteTabView favouriteTab(string? name) => new(viewer.Player.Profile.Tabs.GetValueOrDefault(name ?? ""));

    public CombatSimulatorView combatSimulator => new();

    public MapBlockView mapBlock(int xMin, int yMin, int xMax, int yMax) => new(viewer, xMin, yMin, xMax, yMax);

    public MapCellView mapCell(Coordinate coordinates) => new(viewer, world.Terrain[coordinates.x, coordinates.y]);

    /// <summary>
    /// Gives the village that a building's number belongs to, and refuses unless the viewer owns
    /// it.
    /// </summary>
    private Village Owner(int buildingId) => world.FindVillage(BuildingView.VillageOf(buildingId)) is { } village && village.PlayerId == viewer.Player.Id
        ? village
        : throw new RefusedException("You have no building with this number.");

    /// <summary>
    /// The cast to a nullable pair lets a failed search give null, on which the callers' patterns
    /// fail, instead of a pair of nulls, which they would accept.
    /// </summary>
    private (RaidList List, RaidTarget Target)? FindTarget(int id) => viewer.Player.RaidLists
        .SelectMany(list => list.Targets.Select(target => (list, target))).Where(entry => entry.target.Id == id).Select(entry => ((RaidList, RaidTarget)?)entry)
            .FirstOrDefault();

    private Alliance Alliance(int id) => world.State.Alliances.Find(alliance => alliance.Id == id)
        ?? throw new RefusedException("No alliance has this number.");

    /// <summary>
    /// Every text contains the empty one, so an empty search would match everybody; here it finds
    /// nothing. Case doesn't matter: "ali" finds "Alina".
    /// </summary>
    private static bool Contains(string text, string part) => part.Length > 0 && text.Contains(part, StringComparison.OrdinalIgnoreCase);
}
