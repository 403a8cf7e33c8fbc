/*
 * Starts the map from the bootstrap data. OnCreated asks for them, MapConfigurationLoaded joins
 * them with the stored settings, and Init checks everything, takes over the sizes, creates the
 * pool of blocks and starts the blocks manager. The radius of the burnt land is static, so
 * MapCellRenderer reads it without an instance. Apart from that, each frame notes whether a window
 * is open.
 */
using System.Drawing;
using DODezade.CameraManagement;
using DODezade.Utilities;
using Velmora.Framework;

namespace DODezade.Map;

/// <summary>Sets the map up as soon as the size of the world is known.</summary>
public sealed class MapController : ViewModel
{
    private const MapBlockSize SizeOfTheBackend = MapBlockSize._10x10;

    /// <summary>
    /// A static value outlives the controller, so a reset puts it back to -1. While it is negative,
    /// MapCellRenderer counts with a radius of 22 instead.
    /// </summary>
    static MapController() => ProcessState.OnReset(static () => CoreRadius = -1);

    /// <summary>Of the burnt land in the middle of the world; -1 until the world is known.</summary>
    public static int CoreRadius { get; private set; } = -1;

    /// <summary>
    /// Init overwrites it with the size it is given; MapConfigurationLoaded passes in this same
    /// value.
    /// </summary>
    [Stored] public MapBlockSize mapBlockSize { get; set; } = SizeOfTheBackend;

    [Stored] public MapBlockContainer? mapBlockBlueprint { get; set; }

    [Stored] public Node? blockPoolParent { get; set; }

    [Stored] public int startingPooledBlocksCell { get; set; } = 30;

    [Stored] public MapBlocksManager? mapBlocksManager { get; set; }

    /// <summary>Something lies over the map.</summary>
    [ObservableValue] public bool detailWindowsOpen { get; private set => Set(ref field, value); }

    /// <summary>
    /// Width and height hold 801 until Init puts in those of the world.
    /// </summary>
    public int MapWidth { get; private set; } = 801;

    public int MapHeight { get; private set; } = 801;

    public MapBlockSize BlockSize => mapBlockSize;

    /// <summary>The camera may go anywhere: the world has no end.</summary>
    public static PlainScreenConfiguration GetScreenConfigurationForMap() =>
        new(default, RectangleF.Empty, targetScreenWidth: 5, minScreenWidth: 0, minimumOrtho: 5, maximumOrtho: 50);

    /// <summary>
    /// The checks stand before the first assignment, so that a bad argument is met while sizes,
    /// pool and manager are still untouched.
    /// </summary>
    public void Init(
        MapConfiguration? mapConfigurationData, MapBlockSize blockSize, MapBlockContainer? blockBlueprint, MapBlocksManager? mapBlocksManagerReference,
        Node? blockPoolParentTransform, int startingPooledBlocks)
    {
        SanityCheckUtil.CheckForNull<InvalidOperationException>(StageServiceProvider.Instance, "StageServiceProvider should be initialized before initializing the MapController.");
        ArgumentNullException.ThrowIfNull(mapConfigurationData);
        SanityCheckUtil.CheckForCondition<InvalidOperationException>(mapConfigurationData.width > 0, "width value should be greater than 0.");
        SanityCheckUtil.CheckForCondition<InvalidOperationException>(mapConfigurationData.height > 0, "height value should be greater than 0.");
        // Zero passes too: then only cell 0|0 is burnt, since the distance of 1|0 already rounds
        // to 1, and MapCellRenderer draws region borders as it does for -1.
        SanityCheckUtil.CheckForCondition<InvalidOperationException>(mapConfigurationData.coreRadius >= 0, "coreRadius parameter should be positive.");
        SanityCheckUtil.CheckForNull<ArgumentNullException>(blockBlueprint, "blockBlueprint parameter can't be null.");
        SanityCheckUtil.CheckForNull<ArgumentNullException>(mapBlocksManagerReference, "mapBlocksManagerReference parameter can't be null.");
        SanityCheckUtil.CheckForNull<ArgumentNullException>(blockPoolParentTransform, "blockPoolParentTransform parameter can't be null.");
        SanityCheckUtil.CheckForCondition<InvalidOperationException>(startingPooledBlocks > 0, "startingPooledBlocks parameter should be greater than 0.");
        // Another size is only warned about; the setup goes on with it.
        if (blockSize != SizeOfTheBackend)
            LogsHelper.LogWarning($"The selected map size {blockSize} is not compatible with the block size that can be handled by the backend.", nameof(MapController));

        (MapWidth, MapHeight, CoreRadius, mapBlockSize) = (mapConfigurationData.width, mapConfigurationData.height, mapConfigurationData.coreRadius, blockSize);
        StageServiceProvider.Get<IPoolingService>().CreatePool(startingPooledBlocks, 1, blockPoolParentTransform, blockBlueprint);
        // The scene's status is read when the call comes, a frame later, not now.
        GameHelper.PleaseCallNextFrame(SetCameraLimits);
        // Comes last, with the sizes stored above and the pool already requested.
        mapBlocksManagerReference.Init(Node, (MapWidth, MapHeight), blockSize);
    }

    public void MapConfigurationLoaded(BootstrapData serverObject) =>
        Init(serverObject.mapConfiguration, mapBlockSize, mapBlockBlueprint, mapBlocksManager, blockPoolParent, startingPooledBlocksCell);

    // There is one map, and nobody looks for it among the view models.
    protected override void OnCreated() => BootstrapData.PromiseGet(forceFetch: false).Then(MapConfigurationLoaded).Done();

    /// <summary>
    /// Popups count as windows here. The number is asked for anew each frame, so nobody has to
    /// report opening or closing.
    /// </summary>
    protected override void OnFrame() =>
        detailWindowsOpen = StageServiceProvider.Get<IWindowsService>().GetOpenWindowAmount(ignorePopups: false) > 0;

    /// <summary>They count for the view that is shown; until that is the map, the limits beside its camera do.</summary>
    private static void SetCameraLimits()
    {
        // In any other view this does nothing, and Init does not ask a second time.
        if (StageServiceProvider.Get<ISceneService>() is { CurrentSceneStatus: SceneStatus.MapView } scenes)
            scenes.SetCurrentScreenConfiguration(GetScreenConfigurationForMap());
    }
}
