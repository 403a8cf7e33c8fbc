using System.IO;
using System.Net;
using System.Net.Http;
using System.Net.Sockets;
using System.Threading;
using System.Threading.Tasks;

namespace Velmora.Engine;

/// <summary>Settings and engine room of all requests.</summary>
public static class Http
{
    /// <summary>An answer of more bytes is broken off: no server may fill the memory.</summary>
    private const int LargestAnswer = 64 << 20;

    private static readonly HttpRequestOptionsKey<HttpRequest> Owner = new("owner");
    private static readonly List<HttpRequest> UnderWay = [];
    private static readonly Lazy<HttpClient> Client = new(MakeClient);

    /// <summary>Seconds; each new request starts with these.</summary>
    public static double ConnectTimeout { get; set; } = 5;

    public static double Timeout { get; set; } = 10;

    public static string UserAgent { get; set; } = "Velmora";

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
                request.End(HttpState.ConnectionTimedOut, $"{request.Address.Host} did not pick up within {request.ConnectTimeout} s.");
            else if (Clock.RealTime - request.SentAt > request.Timeout)
                request.End(HttpState.TimedOut, $"{request.Address.Host} did not answer within {request.Timeout} s.");
        }
    }

    /// <summary>For the next client or test in this process.</summary>
    public static void Clear()
    {
        BeginSession();
        (ConnectTimeout, Timeout, UserAgent) = (5, 10, "Velmora");
    }

    internal static void Start(HttpRequest request, CancellationToken stop)
    {
        UnderWay.Add(request);
        Outside.Enter();
        _ = Exchange(request, Message(request), stop);
        request.Begin();
    }

    internal static void Forget(HttpRequest request) => UnderWay.Remove(request);

    private static async Task Exchange(HttpRequest request, HttpRequestMessage message, CancellationToken stop)
    {
        // Connections are made and written to beside the main thread, so a hundred requests cost it no frame.
        await Task.CompletedTask.ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        try
        {
            using var sent = message;
            using var response = await Client.Value.SendAsync(message, stop).ConfigureAwait(false);
            var body = await response.Content.ReadAsByteArrayAsync(stop).ConfigureAwait(false);
            var answer = new HttpAnswer((int)response.StatusCode, HeadersOf(response), body);
            Finish(() => request.End(answer));
        }
        catch (Exception exception)
        {
            Finish(() => request.End(HttpState.Error, exception.Message));
        }
        finally
        {
            Outside.Leave();
        }

        // The request may have ended meanwhile, and even have been sent again.
        void Finish(Action end) => Later.Soon(() =>
        {
            if (request.IsAttempt(stop))
                end();
        });
    }

    private static HttpRequestMessage Message(HttpRequest request)
    {
        var message = new HttpRequestMessage(new HttpMethod(request.Method), request.Address);
        message.Options.Set(Owner, request);
        if (request.Body is not null || request.Headers.ContainsKey("Content-Type"))
            message.Content = new ByteArrayContent(request.Body ?? []);
        foreach (var (name, value) in request.Headers)
        {
            if (!message.Headers.TryAddWithoutValidation(name, value))
                message.Content?.Headers.TryAddWithoutValidation(name, value);
        }
        if (!request.Headers.ContainsKey("User-Agent"))
            message.Headers.TryAddWithoutValidation("User-Agent", UserAgent);
        return message;
    }

    private static Dictionary<string, List<string>> HeadersOf(HttpResponseMessage response)
    {
        var headers = new Dictionary<string, List<string>>(StringComparer.OrdinalIgnoreCase);
        foreach (var (name, values) in response.Headers.NonValidated.Concat(response.Content.Headers.NonValidated))
            headers[name.ToLowerInvariant()] = [.. values];
        return headers;
    }

    private static HttpClient MakeClient() => new(new SocketsHttpHandler
    {
        UseCookies = false,
        AllowAutoRedirect = false,
        AutomaticDecompression = DecompressionMethods.All,
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        ConnectCallback = Connect,
    })
    {
        MaxResponseContentBufferSize = LargestAnswer,
        // Time-outs count on the game's clock.
        Timeout = System.Threading.Timeout.InfiniteTimeSpan,
    };

    private static async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken stop)
    {
        var request = context.InitialRequestMessage.Options.TryGetValue(Owner, out var owner) ? owner : null;
        if (request is not null)
            Volatile.Write(ref request.ConnectingSince, Math.Max(request.SentAt, double.Epsilon));
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(context.DnsEndPoint, stop).ConfigureAwait(false);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
        finally
        {
            if (request is not null)
                Volatile.Write(ref request.ConnectingSince, 0);
        }
    }
}
