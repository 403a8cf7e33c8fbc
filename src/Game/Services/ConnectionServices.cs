using DODezade.Services;
using RADadedudev.GraphQL;

namespace Velmora.Game.Services;

public static class ConnectionServices
{
    /// <summary>
    /// Puts the scheduler, the registry and all that speaks to the server on a node that is still asleep, in the order in which
    /// they need each other. The session and whatever the screens need come beside them.
    /// </summary>
    public static void AddTo(Node node, ConfigGraphQL settings, string? buildSettings = null)
    {
        node.Add<GameHelper>().frameworkConfig = settings;
        node.Add<BuildSettingsService>().jsonSettingsFile = buildSettings;
        node.Add<PluginsLogHandler>();
        node.Add<StageServiceProvider>();
        node.Add<JsonThreadService>();
        node.Add<ServerObjectUpdatingService>();
        node.Add<ServerResponseService>();
        node.Add<RestApiService>();
    }
}
