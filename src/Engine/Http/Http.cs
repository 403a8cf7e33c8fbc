using System.Net;
using System.Net.Http;
using System.Security.Authentication;
using System.Threading;
using System.Threading.Tasks;

namespace Velmora.Engine;

/// <summary>Settings and engine room of all requests.</summary>
public static class Http
{
    private static readonly List<HttpRequest> UnderWay = [];
    private static Connections? connections;

    /// <summary>Seconds; each new request starts with these.</summary>
    public static double ConnectTimeout { get; set; } = 5;

    public static double Timeout { get; set; } = 10;

    public static string UserAgent { get; set; } = "Velmora";

    /// <summary>In which the player reads answers, such as "de-DE"; none while nobody has said it.</summary>
    public static string Language { get; set; } = "";

    /// <summary>Grows with each login and logout.</summary>
    public static int Session { get; private set; }

    /// <summary>From here on nobody hears of a request that was sent before: its answer and its cookies belong to somebody else.</summary>
    public static void BeginSession()
    {
        Session++;
        foreach (var request in UnderWay.ToArray())
            request.Drop();
    }

    /// <summary>Ends what has taken too long by the game's clock; called once a frame.</summary>
    public static void CheckTimeouts()
    {
        for (var i = UnderWay.Count - 1; i >= 0 && i < UnderWay.Count; i--)
        {
            var request = UnderWay[i];
            var connectingSince = Volatile.Read(ref request.ConnectingSince);
            if (connectingSince > 0 && Clock.RealTime - connectingSince > request.ConnectTimeout)
                EndSilence(request, HttpState.ConnectionTimedOut, $"{request.Address.Host} did not pick up within {request.ConnectTimeout} s.");
            else if (Clock.RealTime - request.SentAt > request.Timeout)
                EndSilence(request, HttpState.TimedOut, $"{request.Address.Host} did not answer within {request.Timeout} s.");
        }
    }

    /// <summary>For the next client or test in this process.</summary>
    public static void Clear()
    {
        BeginSession();
        LeaveConnections();
        (ConnectTimeout, Timeout, UserAgent, Language) = (5, 10, "Velmora", "");
    }

    internal static void Start(HttpRequest request, CancellationToken stop)
    {
        UnderWay.Add(request);
        Outside.Enter();
        request.Connections = connections ??= new();
        request.Connections.Enter();
        _ = Exchange(request, request.Connections, Message(request), stop);
        request.Begin();
    }

    internal static void Forget(HttpRequest request) => UnderWay.Remove(request);

    /// <summary>The connection may be dead, and others like it. What comes next doesn't wait for them.</summary>
    private static void EndSilence(HttpRequest request, HttpState state, string failure)
    {
        if (connections == request.Connections)
            LeaveConnections();
        request.End(state, failure);
    }

    private static void LeaveConnections()
    {
        connections?.Leave();
        connections = null;
    }

    private static async Task Exchange(HttpRequest request, Connections connections, HttpRequestMessage message, CancellationToken stop)
    {
        // Connections are made and written to beside the main thread, so a hundred requests cost it no frame.
        await Task.CompletedTask.ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        try
        {
            using var sent = message;
            using var response = await connections.Send(request, message, stop).ConfigureAwait(false);
            var body = await response.Content.ReadAsByteArrayAsync(stop).ConfigureAwait(false);
            var answer = new HttpAnswer((int)response.StatusCode, HeadersOf(response), body);
            Finish(() => request.End(answer));
        }
        catch (Exception exception) when (Causes(exception).OfType<AuthenticationException>().Any())
        {
            var reason = Causes(exception).Last().Message;
            Finish(() =>
            {
                Log.Warning($"{request.Address.Host} can't be trusted: {reason}", nameof(Http));
                request.End(HttpState.Doubtful, reason);
            });
        }
        catch (Exception exception)
        {
            Finish(() => request.End(HttpState.Error, exception.Message));
        }
        finally
        {
            connections.Leave();
            Outside.Leave();
        }

        // The request may have ended meanwhile, and even have been sent again.
        void Finish(Action end) => Later.Soon(() =>
        {
            if (request.IsAttempt(stop))
                end();
        });
    }

    private static IEnumerable<Exception> Causes(Exception? exception)
    {
        for (; exception is not null; exception = exception.InnerException)
            yield return exception;
    }

    private static HttpRequestMessage Message(HttpRequest request)
    {
        // One connection for all requests, wherever the server can do that.
        var message = new HttpRequestMessage(new HttpMethod(request.Method), request.Address) { Version = HttpVersion.Version20 };
        if (request.Body is not null || request.Headers.ContainsKey("Content-Type"))
            message.Content = new ByteArrayContent(request.Body ?? []);
        foreach (var (name, value) in request.Headers)
        {
            if (!message.Headers.TryAddWithoutValidation(name, value))
                message.Content?.Headers.TryAddWithoutValidation(name, value);
        }
        if (!request.Headers.ContainsKey("User-Agent"))
            message.Headers.TryAddWithoutValidation("User-Agent", UserAgent);
        if (Language.Length > 0)
            message.Headers.TryAddWithoutValidation("Accept-Language", Language);
        return message;
    }

    private static Dictionary<string, List<string>> HeadersOf(HttpResponseMessage response)
    {
        var headers = new Dictionary<string, List<string>>(StringComparer.OrdinalIgnoreCase);
        foreach (var (name, values) in response.Headers.NonValidated.Concat(response.Content.Headers.NonValidated))
            headers[name.ToLowerInvariant()] = [.. values];
        return headers;
    }
}
