using DODezade.Generated.GraphQL;
using RestAPI.Client;

namespace DODezade.Interfaces.Services;

/// <summary>Follows the village that the player looks at.</summary>
public interface IVillageChangeService : IService
{
    delegate void OnConnectedDelegate(OwnVillage village);

    event OnConnectedDelegate? OnVillageChange;

    /// <summary>The player is in another village and didn't ask for it. Tells which one he was in.</summary>
    event OnConnectedDelegate? LeftUnasked;

    void InitAfterLogin();

    /// <summary>Calls with the current village, now if it is known, and after each change.</summary>
    void CallWithNewVillageData(OnConnectedDelegate callback);

    Promise<ApiResponse<object>> VillageChangeCurrent(int villageId);

    /// <summary>The village that is still shown is being left: the server could carry out its orders in the next one, so it gets none.</summary>
    bool IsChanging { get; }
}
