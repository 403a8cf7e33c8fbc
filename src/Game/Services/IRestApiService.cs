using RestAPI.Api;
using Velmora.Game.Backend.Rest;

namespace DODezade.Interfaces.Services;

/// <summary>All commands to the game server, one group an area. They can be used once the service is configured.</summary>
public interface IRestApiService : IService
{
    VillageOrders VillageOrders { get; }

    IBuildingApi BuildingApi { get; }

    IVillageApi VillageApi { get; }

    IAdSalesApi AdSalesApi { get; }

    ITroopApi TroopApi { get; }

    IHeroApi HeroApi { get; }

    IPremiumApi PremiumApi { get; }

    IFarmListsApi RaidListApi { get; }

    IGeneralApi GeneralApi { get; }

    IMarketplaceApi MarketplaceApi { get; }

    ITradeRoutesApi TradeRoutesApi { get; }

    IUnitsApi UnitsApi { get; }

    IAllianceApi AllianceApi { get; }

    IPlayerApi PlayerApi { get; }

    ICoinvaultApi CoinvaultApi { get; }

    IDiplomacyApi DiplomacyApi { get; }

    IReportsApi ReportsApi { get; }

    IProfileApi ProfileApi { get; }

    ITasksApi TasksApi { get; }

    IHeroMansionApi HeroMansionApi { get; }

    IDailyQuestApi DailyQuestApi { get; }

    IMessageApi MessageApi { get; }

    IHospitalApi HospitalApi { get; }

    ITrapperApi TrapperApi { get; }

    ISitterApi SitterApi { get; }

    IBreweryApi BreweryApi { get; }

    IRallyPointApi RallyPointApi { get; }

    IDebugApi DebugApi { get; }

    bool Configured { get; set; }

    /// <summary>From here on all groups speak to this address, with this session cookie; it may be empty.</summary>
    void Configure(string restApiUrl, string cookieJwt);

    void UpdateCookie(string newCookie);
}
