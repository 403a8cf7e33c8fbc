using System.Collections.Concurrent;
using System.IO;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Threading;
using System.Threading.Tasks;

namespace Velmora.Engine;

/// <summary>Finds a way to a server, and closes it when this device can no longer be reached there.</summary>
public static class Lines
{
    /// <summary>An address that doesn't answer so soon may be dead, so the next one is tried beside it.</summary>
    private static readonly TimeSpan HeadStart = TimeSpan.FromSeconds(0.3);

    /// <summary>Servers soon hang up on those who say nothing.</summary>
    private static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(10);
    private static readonly ConcurrentDictionary<Line, IPAddress> Open = [];
    private static EarlyLine? early;
    private static CancellationTokenSource moved = new();

    static Lines() => NetworkChange.NetworkAddressChanged += static (_, _) => Move(OwnAddresses());

    /// <summary>Makes the next connection to this server now, before anybody has a question: far away, that takes as long as an answer.</summary>
    public static void Begin(Uri server)
    {
        var place = new DnsEndPoint(server.IdnHost, server.Port);
        var stop = new CancellationTokenSource(LongestSilence);
        var begun = new EarlyLine(place, Find(place, stop.Token));
        early = begun;
        stop.Token.Register(() =>
        {
            if (Interlocked.CompareExchange(ref early, null, begun) == begun)
                _ = Abandon(begun.Stream);
        });
    }

    public static async Task<Stream> To(DnsEndPoint server, CancellationToken stop)
    {
        if (early is { } begun && begun.Server.Equals(server) && Interlocked.CompareExchange(ref early, null, begun) == begun)
        {
            try
            {
                return await begun.Stream.WaitAsync(stop).ConfigureAwait(false);
            }
            catch (Exception exception) when (exception is SocketException or OperationCanceledException)
            {
                _ = Abandon(begun.Stream);
            }
        }
        return await Find(server, stop).ConfigureAwait(false);
    }

    /// <summary>To whichever of the addresses picks up first.</summary>
    public static async Task<Socket> ToFirst(IReadOnlyList<IPAddress> addresses, int port, CancellationToken stop)
    {
        using var isFound = CancellationTokenSource.CreateLinkedTokenSource(stop);
        var attempts = new List<Task<Socket>>();
        for (var next = 0; ;)
        {
            if (next < addresses.Count)
                attempts.Add(Connect(new(addresses[next++], port), isFound.Token));
            var pause = next < addresses.Count ? Task.Delay(HeadStart, stop) : Task.Delay(Timeout.Infinite, isFound.Token);
            var first = await Task.WhenAny([.. attempts, pause]).ConfigureAwait(false);
            stop.ThrowIfCancellationRequested();
            if (first is not Task<Socket> attempt)
                continue;
            attempts.Remove(attempt);
            if (!attempt.IsCompletedSuccessfully && (attempts.Count > 0 || next < addresses.Count))
                continue;
            await isFound.CancelAsync().ConfigureAwait(false);
            foreach (var late in attempts)
                _ = Abandon(late);
            return await attempt.ConfigureAwait(false);
        }
    }

    /// <summary>What goes out from an address that this device has lost is never answered. All other connections stay: an order may be under way there.</summary>
    public static void Move(IReadOnlySet<IPAddress>? own)
    {
        Interlocked.Exchange(ref moved, new()).Cancel();
        if (own is null)
            return;
        foreach (var (line, address) in Open)
        {
            if (!own.Contains(address))
                line.Dispose();
        }
    }

    private static async Task<Stream> Find(DnsEndPoint server, CancellationToken stop)
    {
        while (true)
        {
            var here = Volatile.Read(ref moved).Token;
            using var stopOrMoved = CancellationTokenSource.CreateLinkedTokenSource(stop, here);
            try
            {
                var addresses = await Dns.GetHostAddressesAsync(server.Host, stopOrMoved.Token).ConfigureAwait(false);
                var line = new Line(await ToFirst(Alternating(addresses), server.Port, stopOrMoved.Token).ConfigureAwait(false));
                if (!here.IsCancellationRequested)
                    return line;
                await line.DisposeAsync().ConfigureAwait(false);
            }
            catch (OperationCanceledException) when (here.IsCancellationRequested && !stop.IsCancellationRequested)
            {
                // From another address now. Nobody has been told anything yet.
            }
        }
    }

    /// <summary>Null when the system doesn't say.</summary>
    private static HashSet<IPAddress>? OwnAddresses()
    {
        try
        {
            return [.. NetworkInterface.GetAllNetworkInterfaces().SelectMany(static way => way.GetIPProperties().UnicastAddresses).Select(static own => Plain(own.Address))];
        }
        catch (NetworkInformationException)
        {
            return null;
        }
    }

    /// <summary>In the order of the system, but the other family comes second: where one is dead, all its addresses are.</summary>
    private static IPAddress[] Alternating(IPAddress[] addresses) =>
    [
        .. addresses.GroupBy(static address => address.AddressFamily)
            .SelectMany(static (family, order) => family.Select((address, place) => (address, place, order)))
            .OrderBy(static entry => entry.place).ThenBy(static entry => entry.order).Select(static entry => entry.address),
    ];

    private static async Task<Socket> Connect(IPEndPoint server, CancellationToken stop)
    {
        var socket = new Socket(server.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(server, stop).ConfigureAwait(false);
            return socket;
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    private static async Task Abandon<T>(Task<T> late) where T : IDisposable
    {
        try
        {
            (await late.ConfigureAwait(false)).Dispose();
        }
        catch (Exception exception) when (exception is SocketException or OperationCanceledException)
        {
            // It never stood.
        }
    }

    /// <summary>The same address in the same words: without the number of the network card, and not dressed up as one of the other family.</summary>
    private static IPAddress Plain(IPAddress address) => new((address.IsIPv4MappedToIPv6 ? address.MapToIPv4() : address).GetAddressBytes());

    private sealed record EarlyLine(DnsEndPoint Server, Task<Stream> Stream);

    private sealed class Line : NetworkStream
    {
        public Line(Socket socket)
            : base(socket, ownsSocket: true) => Open[this] = Plain(((IPEndPoint)socket.LocalEndPoint!).Address);

        protected override void Dispose(bool disposing)
        {
            Open.TryRemove(this, out _);
            base.Dispose(disposing);
        }
    }
}
