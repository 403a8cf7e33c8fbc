using System.Net.Http;
using PluginFramework.Core.Settings;

namespace PluginFramework.Core.Code;

/// <summary>Uploads a diagnostic record to the address of the settings.</summary>
public static class ServiceTestingEndpoint
{
    /// <summary>Waits for the end of the upload, at most as long as any other request may take.</summary>
    public static bool Send(string message, string json)
    {
        var endpoint = PluginFrameworkSettings.Get<FrameworkSettings>()?.TestingEndPoint;
        if (string.IsNullOrEmpty(endpoint))
        {
            Log.Warning("No testing endpoint defined");
            return false;
        }
        var info = BuildInfoService.GetBuildVersionInfo();
        try
        {
            // The game's own requests end in a later frame, which would never come while this waits.
            using var client = new HttpClient { Timeout = TimeSpan.FromSeconds(Http.Timeout) };
            using var request = new HttpRequestMessage(HttpMethod.Post, endpoint)
            {
                Content = new FormUrlEncodedContent(
                [
                    new("message", message),
                    new("json", json),
                    new("version", info.VersionString()),
                    new("build_info", info.BuildInfoString()),
                ]),
            };
            using var answer = client.Send(request);
            Log.Info("Successfully sent data to testing endpoint");
            return true;
        }
        catch (Exception exception)
        {
            Log.Error($"Failed to send data to testing endpoint: {exception.Message}");
            return false;
        }
    }
}
