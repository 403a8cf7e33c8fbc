using DODezade.Generated.GraphQL;

namespace DODezade.Interfaces.Services;

/// <summary>How far the map file of the world is.</summary>
public enum MapFileState
{
    Missing,
    Coming,

    /// <summary>It did not come, or something else came in its place.</summary>
    Failed,
    Installed,
}

/// <summary>The terrain of the world and what stands on it.</summary>
public interface IMapCellDataFetcherService : IService
{
    /// <summary>The terrain is there now; until then blocks have no cells.</summary>
    event Action? MapInstalled;

    /// <summary>The cells as the world's map file has them, without villages.</summary>
    List<MapCell> GetStaticBlock(int xStart, int yStart, int width, int height);

    MapBlock GetCellBlock(int xStart, int yStart, int width, int height, bool forceRefresh);

    Promise<MapBlock> GetPromiseCellBlock(int xStart, int yStart, int width, int height, bool forceRefresh);

    MapBlock GetBlockHash(int xStart, int yStart, int width, int height, bool forceRefresh);

    Promise<MapBlock> GetPromiseBlockHash(int xStart, int yStart, int width, int height, bool forceRefresh);

    MapBlock GetBlockPlayerData(int xStart, int yStart, int width, int height, bool forceRefresh);

    Promise<MapBlock> GetPromiseBlockPlayerData(int xStart, int yStart, int width, int height, bool forceRefresh);

    Player GetMapCellOwner(int playerId);

    Village GetMapCellVillage(int villageId);

    MapFileState State { get; }

    /// <summary>Takes the map that the device has kept, or downloads it; also to try again.</summary>
    void InitAfterLogin();

    /// <summary>One cell of the terrain; none outside the world or before its map is there.</summary>
    /// <param name="sanitize">Coordinates beyond the world's edge come in again on the other side.</param>
    MapCell? GetStaticCellOnCoords(int x, int y, bool sanitize);

    /// <summary>The cell as it was before anybody settled there: valley, oasis or wilderness.</summary>
    MapCell.Type GetStaticType(MapCell cell);
}
