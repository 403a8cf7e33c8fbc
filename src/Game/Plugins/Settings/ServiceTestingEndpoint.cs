using System.Net.Http;
using DODezade.Services;
using PluginFramework.Core.Settings;

namespace PluginFramework.Core.Code;

/// <summary>Uploads a diagnostic record to the address of the settings.</summary>
public static class ServiceTestingEndpoint
{
    /// <summary>Waits for the end of the upload, at most as long as any other request may take.</summary>
    public static bool Send(string message, string json) => Prepare(message, json) is { } record && Tell(Upload(record));

    /// <summary>The same while the window goes on; the log tells what came of it.</summary>
    public static void SendAside(string message, string json)
    {
        if (Prepare(message, json) is { } record)
            JsonThreadService.Add(() => Upload(record), static failure => Tell(failure));
    }

    private static (string Endpoint, KeyValuePair<string, string>[] Fields)? Prepare(string message, string json)
    {
        var endpoint = PluginFrameworkSettings.Get<FrameworkSettings>()?.TestingEndPoint;
        if (string.IsNullOrEmpty(endpoint))
        {
            Log.Warning("No testing endpoint defined");
            return null;
        }

        var info = BuildInfoService.GetBuildVersionInfo();
        return (endpoint, [new("message", message), new("json", json), new("version", info.VersionString()), new("build_info", info.BuildInfoString())]);
    }

    private static Exception? Upload((string Endpoint, KeyValuePair<string, string>[] Fields) record)
    {
        try
        {
            // The game's own requests end in a later frame, which would never come while this waits.
            using var client = new HttpClient { Timeout = TimeSpan.FromSeconds(Http.Timeout) };
            using var request = new HttpRequestMessage(HttpMethod.Post, record.Endpoint) { Content = new FormUrlEncodedContent(record.Fields) };
            using var answer = client.Send(request);
            return null;
        }
        catch (Exception exception)
        {
            return exception;
        }
    }

    private static bool Tell(Exception? failure)
    {
        if (failure is null)
            Log.Info("Successfully sent data to testing endpoint");
        else
            Log.Error($"Failed to send data to testing endpoint: {failure.Message}");
        return failure is null;
    }
}
