using DODezade.Services;

namespace Velmora.Game.Session;

/// <summary>The version of this client with the number of its build, such as 1.0.0#214.</summary>
public static class ClientVersion
{
    public static string Text => $"{typeof(ClientVersion).Assembly.GetName().Version?.ToString(3)}#{StageServiceProvider.Get<IBuildSettingsService>().BuildSettings.buildVersion}";
}
