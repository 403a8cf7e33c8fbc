/*
 * Fetches the world list over HTTP and delivers it through one promise. GetServerList starts the
 * first request; Ask then follows a redirect, hands an answer to Take, or repeats the request when
 * none came. Take settles the promise with what Read makes of the text. The promise and both
 * counters belong to the instance and are never reset, so each download needs a fetcher of its
 * own.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace DODezade;

/// <summary>Downloads the list of game worlds, and tries again while no answer comes.</summary>
/// <param name="serverListUrl">Where the list is.</param>
/// <param name="retryAttempts">After the first one.</param>
/// <param name="beforeNext">Told before each further attempt, with the last one.</param>
public sealed class ServerListFetcher(string serverListUrl, int retryAttempts, Action<HttpRequest>? beforeNext = null)
{
    private const double Pause = 0.5;
    private const int MostMoves = 5;

    private readonly Promise<List<ServerData>> promise = new();
    private int currentRetryCount;
    private int moves;

    /// <summary>Of the last answer; 0 without one.</summary>
    public int Status { get; private set; }

    /// <summary>A value that cannot be read is logged and costs only itself.</summary>
    public Promise<List<ServerData>> GetServerList()
    {
        if (Uri.TryCreate(serverListUrl, UriKind.Absolute, out var address))
            Ask(new("GET", address));
        else
            promise.Reject(new InvalidOperationException("No address of a world list is configured."));
        return promise;
    }

    /// <summary>
    /// A text of "null" or one that is no array throws here, which Take turns into a rejection of
    /// the whole list.
    /// </summary>
    private static List<ServerData> Read(string list) => [.. (JsonNode.Parse(list) ?? throw new JsonException("The list is empty.")).AsArray().Select(ReadEntry)];

    private static ServerData ReadEntry(JsonNode? entry)
    {
        // Each failed pass removes one property from the entry, so the loop ends: either the rest
        // can be read, or nothing more can be removed and an entry with hasParseError comes back.
        while (true)
        {
            try
            {
                return entry.Deserialize<ServerData>() ?? throw new JsonException("The entry is empty.");
            }
            catch (JsonException exception)
            {
                var uuid = (entry as JsonObject)?["uuid"]?.ToString();
                var message = $"Error parsing server with 'uuid: {uuid}' at path '{exception.Path}'.\n{exception.Message}";
                LogsHelper.LogError(message, nameof(ServerListFetcher));
                if (!LeaveOut(entry, exception.Path ?? ""))
                    return new() { hasParseError = true, parseError = message };
            }
        }
    }

    /// <param name="entry">Of the list.</param>
    /// <param name="path">Such as "$.metadata.speed" or "$.languages[0]".</param>
    private static bool LeaveOut(JsonNode? entry, string path)
    {
        // "$.metadata.speed" becomes "metadata", "speed", and "$.languages[0]" becomes
        // "languages", so one bad element costs the whole list of languages. A path of "$" leaves
        // no names, and nothing is removed.
        string[] names = [.. path.Split('.').Skip(1).Select(static name => name.Split('[')[0])];
        // Tries the inner property first, so that the rest of the outer object survives; the outer
        // one goes only if that fails.
        return names is [var outer, ..] && entry is JsonObject whole
            && ((names is [_, var inner, ..] && whole[outer] is JsonObject part && part.Remove(inner)) || whole.Remove(outer));
    }

    private void Ask(HttpRequest request) => request.Send((ended, answer) =>
    {
        // Counts redirects too. With retryAttempts at 2 and no redirects, the third request
        // without an answer rejects the promise.
        currentRetryCount++;
        // After five moves a further redirect is treated as the final answer and goes to Take.
        if (answer is not null && moves < MostMoves && NewPlace(ended, answer) is { } place)
        {
            moves++;
            Ask(new("GET", place));
        }
        else if (answer is not null)
            Take(answer);
        else if (currentRetryCount > retryAttempts)
            promise.Reject(new InvalidOperationException(ended.Failure ?? ""));
        else
        {
            beforeNext?.Invoke(ended);
            RepeatedCallHelper.CallDelayed(() => Ask(ended), Pause);
        }
    });

    /// <summary>Lists move, above all from "http" to "https", but never back.</summary>
    private static Uri? NewPlace(HttpRequest request, HttpAnswer answer) => answer.Status is 301 or 302 or 303 or 307 or 308
        && Uri.TryCreate(request.Address, answer.FirstHeader("location"), out var place)
        && (place.Scheme == Uri.UriSchemeHttps || (place.Scheme == Uri.UriSchemeHttp && request.Address.Scheme == Uri.UriSchemeHttp)) ? place : null;

    /// <summary>
    /// Any answer ends the attempts, whatever its status: only its text decides between success and
    /// rejection.
    /// </summary>
    private void Take(HttpAnswer answer)
    {
        // Set before the promise is settled, so that its handlers can already read it.
        Status = answer.Status;
        try
        {
            promise.Resolve(Read(answer.Text));
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or ArgumentException)
        {
            promise.Reject(new InvalidOperationException($"The server answered {answer.Status}, and with no list of worlds.", exception));
        }
    }
}
