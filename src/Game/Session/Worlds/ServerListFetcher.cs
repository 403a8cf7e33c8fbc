using System.Text.Json;

namespace DODezade;

/// <summary>Downloads the list of game worlds, and tries again while no answer comes.</summary>
public sealed class ServerListFetcher(string serverListUrl, int retryAttempts)
{
    private const double Pause = 0.5;

    private readonly Promise<List<ServerData>> promise = new();
    private int currentRetryCount;

    /// <summary>An entry that cannot be read is marked and logged; the others are as good as ever.</summary>
    public Promise<List<ServerData>> GetServerList()
    {
        if (Uri.TryCreate(serverListUrl, UriKind.Absolute, out var address))
            Ask(new("GET", address));
        else
            promise.Reject(new InvalidOperationException("No address of a world list is configured."));
        return promise;
    }

    private static List<ServerData> Read(byte[] body)
    {
        using var json = JsonDocument.Parse(body);
        return [.. json.RootElement.EnumerateArray().Select(ReadEntry)];
    }

    private static ServerData ReadEntry(JsonElement entry)
    {
        try
        {
            return entry.Deserialize<ServerData>() ?? throw new JsonException("The entry is empty.");
        }
        catch (JsonException exception)
        {
            var uuid = entry.ValueKind == JsonValueKind.Object && entry.TryGetProperty("uuid", out var id) ? id.ToString() : "";
            var message = $"Error parsing server with 'uuid: {uuid}' at path '{exception.Path}'.\n{exception.Message}";
            LogsHelper.LogError(message, nameof(ServerListFetcher));
            return new() { hasParseError = true, parseError = message };
        }
    }

    private void Ask(HttpRequest request) => request.Send((ended, answer) =>
    {
        currentRetryCount++;
        if (answer is not null)
            Take(answer);
        else if (currentRetryCount > retryAttempts)
            promise.Reject(new InvalidOperationException(ended.Failure ?? ""));
        else
            RepeatedCallHelper.CallDelayed(() => Ask(ended), Pause);
    });

    private void Take(HttpAnswer answer)
    {
        try
        {
            promise.Resolve(Read(answer.Body));
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            promise.Reject(new InvalidOperationException($"The server answered {answer.Status}, and with no list of worlds.", exception));
        }
    }
}
