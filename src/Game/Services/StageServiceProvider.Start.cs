/*
 * Brings up what the game needs once the registry's component is created. OnCreated first
 * registers the instance through Init, then runs crash reports, analytics, adverts and the server
 * connection in that order, each through Start, which turns an exception into a warning in the
 * log. Init has to lead, since StartAnalytics asks Get for the build settings, and Get throws
 * while no registry is alive.
 */
using DODezade.Generated.GraphQL;
using PluginFramework.Modules.Analytics.Code;
using PluginFramework.Modules.CrashReports.Code;
using Plugins.Modules.Ads.Code;
using RADadedudev.GraphQL;
using RestAPI.Client;

namespace DODezade.Services;

// What starts with the registry. Each step can be repeated, and none stops the others.
public sealed partial class StageServiceProvider
{
    private const string AnalyticsConsent = "AnalyticsConsent";
    private const string AdvertConsent = "AdvertConsent";

    public static void LogRestApiCall(HttpRequest request) =>
        // Without the query: it can hold a one-time code.
        LogsHelper.Log($"Call to {request.Address.GetLeftPart(UriPartial.Path)}", "RestAPI");

    protected override void OnCreated()
    {
        Init(cacheServicesAtStartup);
        Start("crash reports", StartCrashReports);
        Start("analytics", StartAnalytics);
        Start("adverts", StartAdverts);
        // Removing a handler that isn't there does nothing, so this pair leaves one subscription
        // however often it runs.
        ApiClient.ApiRequestSent -= LogRestApiCall;
        ApiClient.ApiRequestSent += LogRestApiCall;
        Start("server connection", StartConnection);
    }

    private static void Start(string name, Action start)
    {
        try
        {
            start();
        }
        catch (Exception exception)
        {
            LogsHelper.LogWarning($"The {name} failed to initialise: {exception}", nameof(StageServiceProvider));
        }
    }

    private static void StartCrashReports()
    {
        // Without a module instance both calls are skipped, and the step ends without a warning.
        CrashReportModuleService.Instance?.Init();
        CrashReportModuleService.Instance?.SetUserId(Device.Id);
    }

    private static void StartAnalytics()
    {
        // Before anything is sent.
        AnalyticsModuleService.Instance?.SetUserConsent(HasAgreedTo(AnalyticsConsent));
        AnalyticsModuleService.Instance?.Init(sandbox: false);
        AnalyticsModuleService.Instance?.SetUserId(Device.Id);
        // A missing build settings service counts as production, because null compared with true
        // gives false.
        AnalyticsModuleService.Instance?.SetUserProperty("environment", Get<IBuildSettingsService>()?.BuildSettings.isDevelopBuild == true ? "develop" : "production");
    }

    private static void StartAdverts()
    {
        AdsModuleService.Instance?.Init();
        AdsModuleService.Instance?.SetUserConsent(HasAgreedTo(AdvertConsent));
    }

    /// <summary>Players who were never asked have not agreed.</summary>
    private static bool HasAgreedTo(string consent) => Preferences.Plain.GetInt(consent) > 0;

    private static void StartConnection()
    {
        // The HTTP settings go in before the GraphQL client is set up, so that they already hold
        // for whatever it sends.
        Http.UserAgent = "Velmora/Android";
        Http.Timeout = ConfigGraphQL.Current.webRequestsTimeout;
        Http.ConnectTimeout = ConfigGraphQL.Current.connectionTimeout;
        GraphQLBackendSetup.Initialise(GameHelper.instance, typeof(OwnPlayer));
    }
}
