using System.Numerics;
using DODezade.Utilities;
using DODezade.VillageView;
using RADadedudev.GraphQL;
using SkiaSharp;
using Velmora.Game.Backend;
using Velmora.Screens.Map;

namespace DODezade.Map;

/// <summary>One block of the map: its land at once, its villages when the server has told of them, and a look at changes now and then.</summary>
public sealed partial class MapBlockContainer : ViewModel, IPoolableOperations
{
    private readonly List<MapMovement> movements = [];
    private MapBlocksManager? manager;
    private List<MapCell> blockMapCells = [];
    private MapBlock? mapBlockData;
    private string? lastBlockHash;
    private double timeNextUpdate;

    /// <summary>Something changed while the server was being asked, whose answer may know nothing of it.</summary>
    private bool isOutdated;

    /// <summary>Counts the uses of this container: what was asked for an earlier block must not reach a later one.</summary>
    private readonly LastOnly uses = new();

    /// <summary>What can be seen of the block.</summary>
    [Stored] public Node? cellsContainer { get; set; }

    [Stored] public BoxArea? blockCollider { get; set; }

    [Stored] public MapLand? land { get; set; }

    [Stored] public MapClouds? clouds { get; set; }

    [Stored] public float secondsForUpdate { get; set; } = 120;

    /// <summary>The cells show what the server told.</summary>
    public bool IsInitialized { get; private set; }

    public bool IsVisible { get; private set; }

    public (int X, int Y) CellsInBlock { get; private set; }

    public (int X, int Y) BlockId { get; private set; }

    public (int X, int Y) CellsStartXY { get; private set; }

    public int BlockSizeForWebRequest { get; private set; }

    public bool AreCellsDataUpdating { get; private set; }

    public IReadOnlyList<MapCell> Cells => blockMapCells;

    private static IMapCellDataFetcherService Fetcher => StageServiceProvider.Get<IMapCellDataFetcherService>();

    public void Init(
        (int X, int Y) blockId, (int X, int Y) blockSize, (int X, int Y) cellsStartXY, Node blockContainer, Vector3 position,
        int blockSizeForNetworkRequest, MapBlocksManager owner)
    {
        SanityCheckUtil.CheckForNull<InvalidOperationException>(StageServiceProvider.Instance, "StageServiceProvider should be initialized before trying initialize MapBlockContainer.");
        SanityCheckUtil.CheckForCondition<InvalidOperationException>(
            blockSize.X <= blockSizeForNetworkRequest && blockSize.Y <= blockSizeForNetworkRequest,
            $"Cannot handle given block size ({blockSize.X}, {blockSize.Y}) because the backend can handle only block size of {blockSizeForNetworkRequest} or less!");
        uses.Drop();
        (CellsInBlock, BlockId, CellsStartXY, BlockSizeForWebRequest, manager) = (blockSize, blockId, cellsStartXY, blockSizeForNetworkRequest, owner);
        AreCellsDataUpdating = isOutdated = false;
        timeNextUpdate = Clock.GameTime + secondsForUpdate;

        // A block of odd width has its place half a cell beside its middle.
        var offset = new Vector2(blockSize.X % 2 * 0.5f, blockSize.Y % 2 * 0.5f);
        (blockCollider!.Size, blockCollider.Offset) = (new(blockSize.X, blockSize.Y), offset);
        Node.SetParent(blockContainer);
        Node.Position = position;
        cellsContainer!.Position = new(offset, 0);
        clouds!.Size = new(blockSize.X, blockSize.Y);
        land!.Knowledge = owner.Knowledge;
        land.Show(blockSize.X, blockSize.Y);
        ShowLight();
        DrawStaticData();
    }

    /// <summary>The land as the world's map has it; also when that map has just come.</summary>
    public void DrawStaticData()
    {
        blockMapCells = Fetcher.GetStaticBlock(CellsStartXY.X, CellsStartXY.Y, CellsInBlock.X, CellsInBlock.Y);
        if (IsInitialized)
            TakeLiveData();
        land!.ShowAgain();
    }

    public void ShowCells()
    {
        Node.SetActive(true);
        cellsContainer!.SetActive(true);
        IsVisible = true;
        if (!IsInitialized)
            FetchFirst().Done();
    }

    public void HideCells()
    {
        IsInitialized = IsVisible = false;
        foreach (var movement in movements)
            movement.Show(null);
        StopCloudAnimation();
        cellsContainer!.SetActive(false);
    }

    public void ShowAgain() => land!.ShowAgain();

    public void ShowLight()
    {
        land!.ShowLight();
        clouds!.Color = manager!.Knowledge.IsNight ? DayNightController.Moonlight : SKColors.White;
    }

    public void UpdateZoom(bool newZoomedOut)
    {
        ShowMovements(newZoomedOut);
        land!.ShowAgain();
    }

    public void CurrentVillageChanged() => (timeNextUpdate, isOutdated) = (0, AreCellsDataUpdating);

    public bool HasCell(int cellId) => blockMapCells.Exists(cell => cell.id == cellId);

    public void DisablePooledObject()
    {
        SanityCheckUtil.CheckForNull<InvalidOperationException>(StageServiceProvider.Instance, "StageServiceProvider should be initialized before trying to disable the MapBlockContainer.");
        uses.Drop();
        AreCellsDataUpdating = false;
        HideCells();
        mapBlockData = null;
        lastBlockHash = null;
        blockMapCells = [];
    }

    /// <summary>Opens the sheet of the cell that was tapped.</summary>
    public void Clicked(Vector2 pointer)
    {
        var (x, y) = StageServiceProvider.Get<IMapPositionService>().GetMouseCellPosition(pointer, default);
        if (!Open(x, y))
            LogsHelper.LogWarning($"Map cell {x}|{y} was not found in block ({BlockId.X}, {BlockId.Y})", nameof(MapBlockContainer));
    }

    /// <summary>Opens the sheet of a cell, if it is one of this block.</summary>
    public bool Open(int x, int y)
    {
        if (blockMapCells.Find(cell => cell.x == x && cell.y == y) is not { } cell)
            return false;
        var sheet = Opener.ShowMapCell(cell);
        if (!IsInitialized)
            sheet?.WaitForClouds();
        return true;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        SanityCheckUtil.CheckForNull<ArgumentNullException>(cellsContainer, nameof(cellsContainer));
        SanityCheckUtil.CheckForNull<ArgumentNullException>(blockCollider, nameof(blockCollider));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (IsInitialized && IsVisible && !AreCellsDataUpdating)
            Refresh(isHashKnown: true).Done();
    }

    protected override void OnFrame()
    {
        if (!IsVisible || Clock.GameTime < timeNextUpdate)
            return;
        timeNextUpdate = Clock.GameTime + secondsForUpdate;
        if (AreCellsDataUpdating)
            return;
        (IsInitialized ? Refresh(isHashKnown: false) : FetchFirst()).Catch(static failure =>
        {
            // The player has asked for nothing now, and it is tried again.
            if (failure is not GraphQLException)
                throw failure;
        }).Done();
    }
}
