using System.IO;
using System.Net;
using System.Net.Http;
using System.Threading;
using System.Threading.Tasks;

namespace Velmora.Engine;

/// <summary>What requests share. It stays open until the last of them has ended, and for as long as new ones are sent this way.</summary>
internal sealed class Connections
{
    /// <summary>An answer of more bytes is broken off: no server may fill the memory.</summary>
    private const int LargestAnswer = 64 << 20;

    private static readonly HttpRequestOptionsKey<HttpRequest> Owner = new("owner");

    private readonly HttpClient client = Make(asksProxy: true);

    /// <summary>For what runs on this machine: a proxy of the system would look for it on its own.</summary>
    private readonly HttpClient direct = Make(asksProxy: false);
    private int users = 1;

    public void Enter() => Interlocked.Increment(ref users);

    public void Leave()
    {
        if (Interlocked.Decrement(ref users) > 0)
            return;
        client.Dispose();
        direct.Dispose();
    }

    public Task<HttpResponseMessage> Send(HttpRequest request, HttpRequestMessage message, CancellationToken stop)
    {
        message.Options.Set(Owner, request);
        return (request.Address.IsLoopback ? direct : client).SendAsync(message, stop);
    }

    private static HttpClient Make(bool asksProxy) => new(new SocketsHttpHandler
    {
        UseProxy = asksProxy,
        UseCookies = false,
        AllowAutoRedirect = false,
        AutomaticDecompression = DecompressionMethods.All,
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        ConnectCallback = Connect,
    })
    {
        MaxResponseContentBufferSize = LargestAnswer,
        // Time-outs count on the game's clock.
        Timeout = Timeout.InfiniteTimeSpan,
    };

    private static async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken stop)
    {
        var request = context.InitialRequestMessage.Options.TryGetValue(Owner, out var owner) ? owner : null;
        if (request is not null)
            Volatile.Write(ref request.ConnectingSince, Math.Max(request.SentAt, double.Epsilon));
        try
        {
            return await Lines.To(context.DnsEndPoint, stop).ConfigureAwait(false);
        }
        finally
        {
            if (request is not null)
                Volatile.Write(ref request.ConnectingSince, 0);
        }
    }
}
