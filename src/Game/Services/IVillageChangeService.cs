namespace DODezade.Interfaces.Services;

/// <summary>Follows the village that the player looks at.</summary>
public interface IVillageChangeService : IService
{
    void InitAfterLogin();
}
