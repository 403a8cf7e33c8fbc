/*
 * Hands out the groups of server commands, all built on one shared Configuration. Configure has to
 * come first; until then each group property throws. A group is made when it is first asked for
 * and kept until the next Configure, which starts again with a new Configuration and new
 * VillageOrders. UpdateCookie changes the cookie in the Configuration in use, so the groups stay
 * valid.
 */
using RADadedudev.GraphQL;
using RestAPI.Api;
using RestAPI.Client;
using Velmora.Game.Backend;
using Velmora.Game.Backend.Rest;

namespace DODezade.Services;

public sealed class RestApiService : Component, IRestApiService
{
    /// <summary>
    /// Keyed by the interface of the group, not by its class. The groups hold the configuration
    /// they were made with.
    /// </summary>
    private readonly Dictionary<Type, object> groups = [];
    private Configuration? configuration;

    /// <summary>
    /// The type argument is written out because it is the key in groups; inferred from the lambda
    /// it would be the class.
    /// </summary>
    public IBuildingApi BuildingApi => Group<IBuildingApi>(static shared => new BuildingApi(shared));

    public IVillageApi VillageApi => Group<IVillageApi>(static shared => new VillageApi(shared));

    public IAdSalesApi AdSalesApi => Group<IAdSalesApi>(static shared => new AdSalesApi(shared));

    public ITroopApi TroopApi => Group<ITroopApi>(static shared => new TroopApi(shared));

    public IHeroApi HeroApi => Group<IHeroApi>(static shared => new HeroApi(shared));

    public IPremiumApi PremiumApi => Group<IPremiumApi>(static shared => new PremiumApi(shared));

    public IFarmListsApi RaidListApi => Group<IFarmListsApi>(static shared => new FarmListsApi(shared));

    public IGeneralApi GeneralApi => Group<IGeneralApi>(static shared => new GeneralApi(shared));

    public IMarketplaceApi MarketplaceApi => Group<IMarketplaceApi>(static shared => new MarketplaceApi(shared));

    public ITradeRoutesApi TradeRoutesApi => Group<ITradeRoutesApi>(static shared => new TradeRoutesApi(shared));

    public IUnitsApi UnitsApi => Group<IUnitsApi>(static shared => new UnitsApi(shared));

    public IAllianceApi AllianceApi => Group<IAllianceApi>(static shared => new AllianceApi(shared));

    public IPlayerApi PlayerApi => Group<IPlayerApi>(static shared => new PlayerApi(shared));

    public ICoinvaultApi CoinvaultApi => Group<ICoinvaultApi>(static shared => new CoinvaultApi(shared));

    public IDiplomacyApi DiplomacyApi => Group<IDiplomacyApi>(static shared => new DiplomacyApi(shared));

    public IReportsApi ReportsApi => Group<IReportsApi>(static shared => new ReportsApi(shared));

    public IProfileApi ProfileApi => Group<IProfileApi>(static shared => new ProfileApi(shared));

    public ITasksApi TasksApi => Group<ITasksApi>(static shared => new TasksApi(shared));

    public IHeroMansionApi HeroMansionApi => Group<IHeroMansionApi>(static shared => new HeroMansionApi(shared));

    public IDailyQuestApi DailyQuestApi => Group<IDailyQuestApi>(static shared => new DailyQuestApi(shared));

    public IMessageApi MessageApi => Group<IMessageApi>(static shared => new MessageApi(shared));

    public IHospitalApi HospitalApi => Group<IHospitalApi>(static shared => new HospitalApi(shared));

    public ITrapperApi TrapperApi => Group<ITrapperApi>(static shared => new TrapperApi(shared));

    public ISitterApi SitterApi => Group<ISitterApi>(static shared => new SitterApi(shared));

    public IBreweryApi BreweryApi => Group<IBreweryApi>(static shared => new BreweryApi(shared));

    public IRallyPointApi RallyPointApi => Group<IRallyPointApi>(static shared => new RallyPointApi(shared));

    /// <summary>
    /// Passes its own name, so the exception before Configure speaks of IDebugApi and not of the
    /// service.
    /// </summary>
    public IDebugApi DebugApi => Group<IDebugApi>(static shared => new DebugApi(shared), nameof(IDebugApi));

    /// <summary>
    /// Replaced by each Configure, so a reference kept from before no longer belongs to the
    /// commands of new groups.
    /// </summary>
    public VillageOrders VillageOrders { get; private set; } = new();

    /// <summary>
    /// Setting this to true isn't enough for the groups, which also need a configuration; setting
    /// it to false locks them until it is true again.
    /// </summary>
    public bool Configured { get; set; }

    public void Configure(string restApiUrl, string cookieJwt)
    {
        // The checks come before any change, so a failed one leaves an earlier configuration in
        // use.
        ArgumentNullException.ThrowIfNull(restApiUrl);
        ArgumentNullException.ThrowIfNull(cookieJwt);
        SanityCheckUtil.CheckForNull<InvalidOperationException>(
            StageServiceProvider.Instance, "StageServiceProvider should be initialized before calling this method.");

        var headers = new Dictionary<string, string> { ["Cookie"] = SessionCookie.Header(cookieJwt) };
        if (ConfigGraphQL.Current.XVersionEnabled)
            headers["X-Version"] = ConfigGraphQL.Current.BackendReleaseVersion;
        // The handler sees each ended request before its promise is settled. The time-out is
        // turned from seconds into milliseconds: 30 becomes 30000.
        configuration = new(headers, restApiUrl, StageServiceProvider.Get<IServerResponseService>().HandleRestAPIResponse)
        {
            VillageOrders = VillageOrders = new(),
            Timeout = ConfigGraphQL.Current.webRequestsTimeout * 1000,
        };
        // Kept groups would go on using the old address and cookie. Those that callers still hold
        // do so, hence groups should be fetched from here anew.
        groups.Clear();
        Configured = true;
    }

    public void UpdateCookie(string newCookie)
    {
        ArgumentNullException.ThrowIfNull(newCookie);
        // Changes the dictionary that all groups share, so the next command begun takes the new
        // cookie, while a CommandCall that exists already keeps its copy. Before Configure there
        // is nothing to change and the cookie is dropped.
        if (configuration is not null)
            configuration.DefaultHeader["Cookie"] = SessionCookie.Header(newCookie);
    }

    /// <summary>
    /// Finds the group of type T or makes and keeps it, so repeated reads of a property give the
    /// same object until Configure clears them.
    /// </summary>
    private T Group<T>(Func<Configuration, T> make, string name = nameof(RestApiService)) where T : class
    {
        if (!Configured || configuration is null)
            throw new InvalidOperationException($"{name} should be configured before it can be used!");
        if (!groups.TryGetValue(typeof(T), out var group))
            groups[typeof(T)] = group = make(configuration);
        // Can't fail, as the entry under typeof(T) comes only from a make that returns T.
        return (T)group;
    }
}
