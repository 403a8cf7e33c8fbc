/*
 * Decides which map blocks exist around the camera and passes on to them what concerns the whole
 * map. Once Init has set the axes and observers, OnFrame runs UpdateVisibility, which follows the
 * zoom and the village sign, gives blocks outside the area back to the pool and brings in awaited
 * ones, nearest first, within a small share of each frame. Light, terrain, adventures, the current
 * village and troop movements report their changes through callbacks. These update the shared
 * Knowledge or the axes first, because the blocks read them, and then have the visible blocks
 * redraw or ask the server again.
 */
using System.Numerics;
using DODezade.Utilities;
using DODezade.VillageView;
using RADadedudev.GraphQL;
using Velmora.Rules;
using Velmora.Screens.Map;

namespace DODezade.Map;

/// <summary>Keeps the blocks around the camera alive, and knows the way back to the player's village.</summary>
public sealed partial class MapBlocksManager : ViewModel
{
    /// <summary>New blocks come as fast as the frames allow.</summary>
    private const double SecondsForNewBlocks = 0.002;

    /// <summary>
    /// Holds the blocks now in use, by block id; what leaves it goes back to the pool.
    /// </summary>
    private readonly Dictionary<(int X, int Y), MapBlockContainer> visibleMapBlocks = [];
    /// <summary>
    /// Blocks of the current area still to be shown, the farthest first, so that the nearest can be
    /// taken from the end.
    /// </summary>
    private readonly List<(int X, int Y)> awaited = [];
    private BlockAxis horizontal, vertical;
    /// <summary>
    /// The area that awaited was last filled for. ShowTerrain resets it to have the blocks gathered
    /// anew.
    /// </summary>
    private BlockArea oldVisibleArea;
    /// <summary>
    /// Minus infinity keeps the very first tap from counting as a second click.
    /// </summary>
    private (double Time, Vector2 Place) lastTap = (double.NegativeInfinity, default);
    private Node? parentForBlocks;
    private ICameraService? cameraService;
    private GraphQLFetchableList<Adventure>? adventureCollection;
    private OwnHero? hero;
    private DayNightController? light;
    /// <summary>
    /// Null until the hero's data has come for the first time, which is no change and asks for
    /// nothing.
    /// </summary>
    private (int Amount, HeroStatus.Status? Hero)? adventuresKnown;
    private TroopsMovementOverview? movements;

    /// <summary>Blocks beyond the computed area on each side.</summary>
    [Stored] public int preloadBlocksHorizontal { get; set; } = 1;

    [Stored] public int preloadBlocksVertical { get; set; } = 1;

    /// <summary>With more cells than this side by side, only what matters from afar is shown.</summary>
    [Stored] public int zoomedOutVisibleCells { get; set; } = 27;

    /// <summary>In degrees, for a sign in the upper right part of the screen.</summary>
    [ObservableValue] public float villageDirection { get; private set => Set(ref field, value); }

    /// <summary>Degrees from the village to the middle of the screen, from where its distance is counted, too.</summary>
    [ObservableValue] public float villageBearing { get; private set => Set(ref field, value); }

    /// <summary>In cells; 0 while the village can be seen.</summary>
    [ObservableValue] public float villageDistance { get; private set => Set(ref field, value); }

    [ObservableValue] public Vector3 villagePosition { get; private set => Set(ref field, value); }

    public bool IsInitialised { get; private set; }

    public (int X, int Y) WorldSizeInBlocks => (horizontal.Blocks, vertical.Blocks);

    public (int X, int Y) WorldSizeInCells => (horizontal.Cells, vertical.Cells);

    /// <summary>
    /// One axis can speak for both, since Init gives them the same block size and ShowTerrain keeps
    /// it.
    /// </summary>
    public MapBlockSize BlockSize => (MapBlockSize)horizontal.BlockSize;

    public IReadOnlyDictionary<(int X, int Y), MapBlockContainer> VisibleBlocks => visibleMapBlocks;

    public MapKnowledge Knowledge { get; } = new();

    /// <summary>
    /// Must run before blocks can appear, as OnFrame waits for IsInitialised, which is set last.
    /// The list and the hero are stored before they are observed, because their handlers may be
    /// called at once and read these fields.
    /// </summary>
    public void Init(Node mapParent, (int Width, int Height) mapSize, MapBlockSize blockSizeValue)
    {
        SanityCheckUtil.CheckForNull<InvalidOperationException>(StageServiceProvider.Instance, "StageServiceProvider should be initialised for the MapBlocksManager to work!");
        ArgumentNullException.ThrowIfNull(mapParent);
        cameraService = StageServiceProvider.Get<ICameraService>();
        (horizontal, vertical) = (new(mapSize.Width, (int)blockSizeValue), new(mapSize.Height, (int)blockSizeValue));
        adventureCollection = Adventure.CollectionGetFromOwnPlayerHeroAdventures();
        ObserveWhole(adventureCollection, UpdateAdventures, deepObserve: true, instantlyCallWhenFilled: true);
        hero = OwnHero.GetFromOwnPlayerHero();
        ObserveWhole(hero, CountAdventures, deepObserve: true, instantlyCallWhenFilled: true);
        StageServiceProvider.Get<IMapCellDataFetcherService>().MapInstalled += ShowTerrain;
        parentForBlocks = mapParent;
        light = GetInstanceOf<DayNightController>()!;
        light.ObservePropertyByName(nameof(DayNightController.nightColor), ShowLight);
        ShowLight();
        IsInitialised = true;
    }

    [UICallable]
    public void CenterOnCurrentVillage() =>
        StageServiceProvider.Get<IMapPositionService>().GoToCell((int)villagePosition.X, (int)villagePosition.Y);

    public (int X, int Y) GetRealBlockSize((int X, int Y) block) => (horizontal.RealSize(block.X), vertical.RealSize(block.Y));

    public (int X, int Y) BlockIdToNormalisedBlockId((int X, int Y) block) => (horizontal.Normalise(block.X), vertical.Normalise(block.Y));

    public (int X, int Y) GetMapWrappingOffset((int X, int Y) block) => (horizontal.Copy(block.X), vertical.Copy(block.Y));

    public Vector3 GetBlockWorldPosition((int X, int Y) block) => new(horizontal.Place(block.X), vertical.Place(block.Y), 0);

    public static Vector3 GetCellWorldPosition(int x, int y) => new(x + 0.5f, y + 0.5f, 0);

    public (int X, int Y) GetCellsStartXY((int X, int Y) block) => (horizontal.FirstCell(block.X), vertical.FirstCell(block.Y));

    public (int X, int Y) GetContainingBlockId((int X, int Y) cell) => (horizontal.Nearest(cell.X), vertical.Nearest(cell.Y));

    /// <summary>
    /// The camera's size is half the height it sees: size 10 with an aspect of 1.6 gives 32 cells
    /// across and 20 up. Without a camera it is 0.
    /// </summary>
    public int GetHorizontalVisibleCells() => cameraService?.CurrentCamera is { } camera ? (int)MathF.Ceiling(camera.Size * camera.Aspect * 2) : 0;

    public int GetVerticalVisibleCells() => cameraService?.CurrentCamera is { } camera ? (int)MathF.Ceiling(camera.Size * 2) : 0;

    /// <summary>Half a screen more than the camera sees, on each side.</summary>
    public BlockArea GetVisibleArea((int X, int Y) cameraCell)
    {
        // Whole screens are added to the camera's cell, though it sees half of one to each side:
        // with 20 cells across and the camera at 100, the search runs from 80 to 120 while 90 to
        // 110 are in sight.
        var (across, up) = (GetHorizontalVisibleCells(), GetVerticalVisibleCells());
        var first = GetContainingBlockId((cameraCell.X - across, cameraCell.Y - up));
        var last = GetContainingBlockId((cameraCell.X + across, cameraCell.Y + up));
        return new(
            first.X - preloadBlocksHorizontal, first.Y - preloadBlocksVertical,
            last.X - first.X + (2 * preloadBlocksHorizontal), last.Y - first.Y + (2 * preloadBlocksVertical));
    }

    /// <summary>All that can be seen is looked at again now.</summary>
    internal void AskAgain()
    {
        // This sets the time of each block's next look to 0, so the requests start from their own
        // OnFrame. A block that is just waiting for an answer asks again after it.
        foreach (var container in visibleMapBlocks.Values)
            container.CurrentVillageChanged();
    }

    /// <summary>What stands at the edge of a block reaches into those around it.</summary>
    internal void ShowAround((int X, int Y) block)
    {
        foreach (var near in new BlockArea(block.X - 1, block.Y - 1, 3, 3).Blocks())
        {
            // Neighbours that are not in use are passed over; they draw themselves when they are
            // shown.
            if (visibleMapBlocks.TryGetValue(near, out var container))
                container.ShowAgain();
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(VillageChanged);
        // Kept in a field so that OnDisabled stops observing the same object.
        movements = TroopsMovementOverview.Get();
        movements.ObservePropertyByName(nameof(TroopsMovementOverview.changes), AskAgain);
        Gestures.Tapped += Tapped;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        movements?.StopObserving(nameof(TroopsMovementOverview.changes), AskAgain);
        Gestures.Tapped -= Tapped;
    }

    protected override void OnFrame()
    {
        if (IsInitialised && cameraService?.CurrentCamera is { } camera)
            UpdateVisibility(camera);
    }

    protected override void OnDestroyed()
    {
        // The services may be gone already when the map is destroyed. Where they are still there,
        // the handler has to be taken off, or the fetcher would go on calling a destroyed map.
        if (StageServiceProvider.Instance is { } services && services.TrySibling<IMapCellDataFetcherService>(out var terrain))
            terrain.MapInstalled -= ShowTerrain;
        light?.StopObserving(nameof(DayNightController.nightColor), ShowLight);
        base.OnDestroyed();
    }

    private void UpdateVisibility(Camera camera)
    {
        var place = camera.Node.WorldPosition;
        // Comes before new blocks are made, so that they find the current zoom in Knowledge.
        UpdateZoom();
        UpdateVillageIndicator(camera);
        var area = GetVisibleArea(((int)place.X, (int)place.Y));
        if (area != oldVisibleArea)
        {
            // Goes first, so that the containers given back can serve the new blocks.
            RemoveBlocks(block => !area.Contains(block));
            // What was still awaited for the old area may lie outside the new one.
            awaited.Clear();
            awaited.AddRange(area.Blocks().Where(block => !visibleMapBlocks.ContainsKey(block)));
            // The last one comes first.
            awaited.Sort((left, right) => Away(right).CompareTo(Away(left)));
            oldVisibleArea = area;
        }

        // Runs in each frame, also when the area has stayed the same, until nothing is awaited.
        // The time is looked at between blocks: one that has begun is finished, even if it takes
        // longer than the limit.
        for (var start = Clock.Precise; awaited.Count > 0 && Clock.Precise - start < SecondsForNewBlocks;)
        {
            var block = awaited[^1];
            awaited.RemoveAt(awaited.Count - 1);
            ShowBlock(block);
        }

        float Away((int X, int Y) block) => (GetBlockWorldPosition(block) - place).LengthSquared();
    }

    private void RemoveBlocks(Predicate<(int X, int Y)> isGone)
    {
        // Copied to an array first, so that the dictionary is not changed while it is being
        // searched.
        foreach (var (block, container) in visibleMapBlocks.Where(entry => isGone(entry.Key)).ToArray())
        {
            visibleMapBlocks.Remove(block);
            StageServiceProvider.Get<IPoolingService>().AddToPool(container);
        }
    }

    private void ShowBlock((int X, int Y) block)
    {
        var container = StageServiceProvider.Get<IPoolingService>().GetObject<MapBlockContainer>();
        // Add throws if the block is there already; awaited holds none that was visible when it
        // was filled.
        visibleMapBlocks.Add(block, container);
        container.Init(block, GetRealBlockSize(block), GetCellsStartXY(block), parentForBlocks!, GetBlockWorldPosition(block), horizontal.BlockSize, this);
        // Needs Init before it, since the first request uses the block's place and size set there.
        container.ShowCells();
    }

    private void UpdateZoom()
    {
        // The count is rounded up before it is compared: with the limit at 27, a view of 27.2
        // cells counts as 28 and is zoomed out, while exactly 27 is not.
        var isZoomedOut = GetHorizontalVisibleCells() > zoomedOutVisibleCells;
        if (Knowledge.IsZoomedOut == isZoomedOut)
            return;
        // Set before the blocks are told, because their land is drawn from this same Knowledge.
        Knowledge.IsZoomedOut = isZoomedOut;
        foreach (var container in visibleMapBlocks.Values)
            container.UpdateZoom(isZoomedOut);
    }

    private void ShowLight()
    {
        Knowledge.Light = light!.LightOnDay;
        foreach (var container in visibleMapBlocks.Values)
            container.ShowLight();
    }

    private void UpdateVillageIndicator(Camera camera)
    {
        // The camera may have gone past the world's edge, so its place is brought back to world
        // coordinates first.
        var place = new Vector2(
            MapIdUtility.SanitizeCoordinateToWorld(camera.Node.WorldPosition.X, 0), MapIdUtility.SanitizeCoordinateToWorld(camera.Node.WorldPosition.Y, 1));
        var view = new Vector2(camera.Size * camera.Aspect, camera.Size) * 2;
        // Behind the world's edge it begins anew, so the nearest copy of the village leads home.
        var (width, height) = WorldSizeInCells;
        var village = place + new Vector2(WorldMap.Wrap(villagePosition.X - place.X, width), WorldMap.Wrap(villagePosition.Y - place.Y, height));
        var away = Vector2.Abs(village - place);
        // In a view of 20 by 10 cells the village counts as seen up to 10 cells to the side and 5
        // up or down. Direction and bearing then keep their last values.
        if (away.X <= view.X / 2 && away.Y <= view.Y / 2)
        {
            villageDistance = 0;
            return;
        }

        // The sign stands four fifths of the way from the middle to the right and upper edges. The
        // direction runs from the village to it: 0 degrees with the village straight to its left,
        // 90 with the village straight below.
        var sign = place + (0.4f * view) - village;
        villageDirection = MathF.Atan2(sign.Y, sign.X) * 180 / MathF.PI;
        villageBearing = MathF.Atan2(place.Y - village.Y, place.X - village.X) * 180 / MathF.PI;
        villageDistance = Vector2.Distance(place, village);
    }

    private void VillageChanged(OwnVillage village)
    {
        // Set before the blocks are asked again, and read in the next frame by the village sign.
        villagePosition = new(village.x, village.y, 1);
        AskAgain();
    }

    /// <summary>New ones come, and old ones go, without a word about where they lie. The one that the hero is on stays until he has been there.</summary>
    private void CountAdventures()
    {
        var now = (hero!.adventuresAmount, hero.status?.statusEnum);
        // A changed status is enough, even with the same amount. The returned list is not used
        // here: UpdateAdventures observes the collection and does the showing.
        if (adventuresKnown is { } known && known != now)
            Adventure.CollectionGetFromOwnPlayerHeroAdventures(forceRefresh: true);
        adventuresKnown = now;
    }

    private void UpdateAdventures()
    {
        var known = Knowledge.Adventures;
        // Gathers the cells that look different now, beginning with those whose adventure has
        // gone. ToList ends the search through the keys before any are removed.
        var changed = known.Keys.Where(id => !adventureCollection!.Any(adventure => adventure.mapId == id)).ToList();
        changed.ForEach(id => known.Remove(id));
        foreach (var adventure in adventureCollection!)
        {
            // When one is over, its object is filled with the next one of the list.
            if (ReferenceEquals(known.GetValueOrDefault(adventure.mapId), adventure))
                continue;
            // Say one object stood for cell 10 and another for cell 20. When the first is over and
            // is filled with the data of 20, cell 10 is dropped and cell 20 gets the first object,
            // so both are redrawn.
            known[adventure.mapId] = adventure;
            changed.Add(adventure.mapId);
        }

        foreach (var container in visibleMapBlocks.Values.Where(container => changed.Exists(container.HasCell)))
            container.ShowAgain();
    }

    private void ShowTerrain()
    {
        // Without a configuration, or with the same size, the blocks stay and just take their land
        // anew.
        if (BootstrapData.GetNoFetch().mapConfiguration is { } size && (size.width, size.height) != WorldSizeInCells)
        {
            // Their ids and places were computed with the old axes. The area is reset as well, so
            // that the next frame sees a difference and brings in blocks of the new world.
            RemoveBlocks(static _ => true);
            (horizontal, vertical, oldVisibleArea) = (new(size.width, horizontal.BlockSize), new(size.height, vertical.BlockSize), default);
        }

        foreach (var container in visibleMapBlocks.Values)
            container.DrawStaticData();
    }

    // The first half of a double click moves the map, and the second one would choose what lies there by then.
    private void Tapped(Tap tap)
    {
        // Taps that began on something else, or that hit no block, are left alone.
        if (tap.StartedOn is not null || cameraService?.CurrentCamera?.HitAt(tap.Position)?.Node.Get<MapBlockContainer>() is not { } block)
            return;
        // The second click does not renew lastTap, so a third one is still measured from the
        // first.
        if (Interaction.IsSecondClick(lastTap.Time, lastTap.Place))
            return;
        lastTap = (Clock.GameTime, tap.Position);
        block.Clicked(tap.Position);
    }
}
