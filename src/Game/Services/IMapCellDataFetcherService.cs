namespace DODezade.Interfaces.Services;

/// <summary>The terrain of the world and what stands on it.</summary>
public interface IMapCellDataFetcherService : IService
{
    void InitAfterLogin();
}
