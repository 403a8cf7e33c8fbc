using DODezade.Map.Services;
using DODezade.Services;

namespace Velmora.Game.Session;

/// <summary>What stands between the connection and the screens.</summary>
public static class SessionServices
{
    /// <summary>Adds them to the registry's node, which is still asleep.</summary>
    public static void AddTo(Node node)
    {
        node.Add<AuthorizationServiceSceneBehaviour>();
        node.Add<ServerClock>();
        node.Add<LanguageService>();
        node.Add<CameraService>();
        node.Add<PoolingService>();
        node.Add<ClipboardService>();
        node.Add<PlayerSurveysRemoteConfigService>();
        node.Add<VillageChangeService>();
        node.Add<ArtefactService>();
        node.Add<MapCellDataFetcherService>();
        node.Add<MapPositionService>();
    }
}
