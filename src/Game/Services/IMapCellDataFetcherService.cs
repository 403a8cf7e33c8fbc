using DODezade.Generated.GraphQL;
using Velmora.Engine;

namespace DODezade.Interfaces.Services;

/// <summary>The terrain of the world and what stands on it.</summary>
public interface IMapCellDataFetcherService : IService
{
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

    void InitAfterLogin();
}
