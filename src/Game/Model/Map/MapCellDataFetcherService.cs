/*
 * Serves rectangles of map cells from two sources: GetStaticBlock reads the installed map file
 * cell by cell, while the other block methods ask MapBlock. Those differ in the query they pass
 * and in returning a block or a promise, and they all run through QueryForMapBlock or
 * QueryForPromiseMapBlock. Owners and villages are looked up by id in their own classes.
 */
using DODezade.Generated.GraphQL;

namespace DODezade.Map.Services;

/// <inheritdoc cref="IMapCellDataFetcherService"/>
public sealed partial class MapCellDataFetcherService : Component, IMapCellDataFetcherService
{
    /// <summary>
    /// Cells come column by column, y rising within each x. Missing or unreadable cells are left
    /// out, so a cell's place in the list doesn't tell its coordinates; read them from the cell.
    /// </summary>
    public List<MapCell> GetStaticBlock(int xStart, int yStart, int width, int height)
    {
        var block = new List<MapCell>(width * height);
        Exception? fault = null;
        for (var x = xStart; x < xStart + width; x++)
        {
            for (var y = yStart; y < yStart + height; y++)
            {
                try
                {
                    // Null while no map is installed. Sanitizing lets a block that crosses the
                    // world's edge go on at the opposite side.
                    if (GetStaticCellOnCoords(x, y, sanitize: true) is { } cell)
                        block.Add(cell);
                }
                catch (Exception exception)
                {
                    // One cell is missing then, and not all those around it.
                    fault = exception;
                }
            }
        }

        // Only the last fault is kept, so a block with many damaged cells logs one warning.
        if (fault is not null)
            LogsHelper.LogWarning($"Some cells near ({xStart}|{yStart}) can't be read: {fault.Message}", nameof(MapCellDataFetcherService));

        return block;
    }

    public MapBlock GetCellBlock(int xStart, int yStart, int width, int height, bool forceRefresh) =>
        QueryForMapBlock(xStart, yStart, width, height, forceRefresh, MapBlock.Query.All);

    public Promise<MapBlock> GetPromiseCellBlock(int xStart, int yStart, int width, int height, bool forceRefresh) =>
        QueryForPromiseMapBlock(xStart, yStart, width, height, forceRefresh, MapBlock.Query.All);

    public MapBlock GetBlockHash(int xStart, int yStart, int width, int height, bool forceRefresh) =>
        QueryForMapBlock(xStart, yStart, width, height, forceRefresh, MapBlock.Query.Hash);

    public Promise<MapBlock> GetPromiseBlockHash(int xStart, int yStart, int width, int height, bool forceRefresh) =>
        QueryForPromiseMapBlock(xStart, yStart, width, height, forceRefresh, MapBlock.Query.Hash);

    public MapBlock GetBlockPlayerData(int xStart, int yStart, int width, int height, bool forceRefresh) =>
        QueryForMapBlock(xStart, yStart, width, height, forceRefresh, MapBlock.Query.PlayerData);

    public Promise<MapBlock> GetPromiseBlockPlayerData(int xStart, int yStart, int width, int height, bool forceRefresh) =>
        QueryForPromiseMapBlock(xStart, yStart, width, height, forceRefresh, MapBlock.Query.PlayerData);

    /// <summary>
    /// MapBlock takes inclusive corners: xStart 10 with width 5 asks for 10 to 14. Without the -1,
    /// neighbouring blocks would overlap by a row or column.
    /// </summary>
    public MapBlock QueryForMapBlock(int xStart, int yStart, int width, int height, bool forceRefresh, MapBlock.Query query) =>
        MapBlock.Get(forceRefresh, xStart, yStart, xStart + width - 1, yStart + height - 1, query);

    public Promise<MapBlock> QueryForPromiseMapBlock(int xStart, int yStart, int width, int height, bool forceRefresh, MapBlock.Query query) =>
        MapBlock.PromiseGet(xStart, yStart, xStart + width - 1, yStart + height - 1, query, forceRefresh);

    public Player GetMapCellOwner(int playerId) => Player.Get(playerId);

    public Village GetMapCellVillage(int villageId) => Village.Get(villageId);
}
