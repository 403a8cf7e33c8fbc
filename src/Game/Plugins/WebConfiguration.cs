/*
 * Downloads a JSON object and answers lookups from the texts in it. Fetch replaces the whole set
 * at once when the answer can be read; until then, and after a failure, GetText works with the
 * earlier settings.
 */
using System.Text.Json;

namespace Velmora.Game.Plugins;

/// <summary>Settings in a file on the web: one JSON object of texts.</summary>
public sealed class WebConfiguration(Uri address) : IRemoteConfiguration
{
    private Dictionary<string, string> settings = [];

    public Promise Fetch()
    {
        var done = new Promise();
        new HttpRequest("GET", address).Send((_, answer) =>
        {
            if (answer is { IsSuccess: true })
                Take(answer.Body);
            // Resolved after a failure as well, so whoever waits can go on with what is there.
            done.Resolve();
        });
        return done;
    }

    /// <summary>
    /// An unknown key gives an empty text, not null.
    /// </summary>
    public string GetText(string key) => settings.GetValueOrDefault(key, "");

    private void Take(byte[] body)
    {
        try
        {
            using var file = JsonDocument.Parse(body);
            // Members that aren't texts are left out, and the last of equal names wins:
            // {"a":"1","a":"2","b":3} gives only a = "2". EnumerateObject throws
            // InvalidOperationException if the root is no object.
            settings = file.RootElement.EnumerateObject().Where(static member => member.Value.ValueKind == JsonValueKind.String)
                .GroupBy(static member => member.Name).ToDictionary(static same => same.Key, static same => same.Last().Value.GetString()!);
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            LogsHelper.LogWarning($"The settings from outside can't be read: {exception.Message}", nameof(WebConfiguration));
        }
    }
}
