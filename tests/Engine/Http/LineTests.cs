/*
 * Checks over real loopback sockets how requests fare when a connection is dead, refused, lost or
 * silent. The tests play the server themselves, with a TcpListener or a LittleServer, and then
 * look at which socket was reached or at the state of an HttpRequest. Where a state depends on
 * work that ends elsewhere, they call Outside.Wait and then Later.Run before they read it. The
 * clock is shared by the program: each test turns a ManualTime by hand, and Dispose gives the
 * machine's time back.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Velmora.Engine;
using Requests = Velmora.Engine.Http;

namespace Velmora.Tests.Engine.Http;

/// <summary>Lines that are dead, or die while they are used.</summary>
public sealed class LineTests : IDisposable
{
    private readonly ManualTime time = new(DateTimeOffset.UnixEpoch);

    public LineTests() => Clock.Use(time);

    public void Dispose()
    {
        // The order counts: requests are cleared first, work still under way then gets up to ten
        // seconds, and what it left in Later runs while the manual clock is still in use.
        // Otherwise leftovers could run into the next test.
        Requests.Clear();
        Outside.Wait(TimeSpan.FromSeconds(10));
        Later.Run();
        Clock.Use(new MachineTime());
    }

    [Fact]
    public async Task A_dead_address_holds_nobody_up()
    {
        using var alive = new TcpListener(IPAddress.Loopback, 0);
        alive.Start();
        // The system picks the port, and the dead listener has to take the same one, since ToFirst
        // is given one port for all its addresses.
        var port = ((IPEndPoint)alive.LocalEndpoint).Port;
        // Who is called by more than he has room for no longer picks up.
        var deadAddress = IPAddress.Parse("127.0.0.2");
        using var dead = new TcpListener(deadAddress, port);
        dead.Start(0);
        using var first = new TcpClient();
        await first.ConnectAsync(deadAddress, port, TestContext.Current.CancellationToken);

        // The dead address stands first in the list, so an answer from loopback shows that the
        // second one got its turn. The token makes a hanging attempt fail after ten seconds.
        using var found = await Lines.ToFirst([deadAddress, IPAddress.Loopback], port, new CancellationTokenSource(TimeSpan.FromSeconds(10)).Token);
        Assert.Equal(IPAddress.Loopback, ((IPEndPoint)found.RemoteEndPoint!).Address);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task The_first_question_goes_over_the_line_begun_early_unless_that_was_refused(bool picksUp)
    {
        var soon = new CancellationTokenSource(TimeSpan.FromSeconds(10)).Token;
        using var first = new TcpListener(IPAddress.Loopback, 0);
        first.Start();
        var port = ((IPEndPoint)first.LocalEndpoint).Port;
        var address = new Uri($"http://127.0.0.1:{port}/");
        // Stopping before Lines.Begin is what makes the early attempt meet a closed port.
        if (!picksUp)
            first.Stop();
        Lines.Begin(address);
        // Takes the early connection out of the queue. If the request opened another one, nothing
        // would arrive here and the read at the end would run into its token.
        using var early = picksUp ? await first.AcceptTcpClientAsync(soon) : null;

        // A TcpListener binds its port only in Start. While the first one is still listening, this
        // one is never started, so the two do not clash.
        using var second = new TcpListener(IPAddress.Loopback, port);
        if (!picksUp)
        {
            // Leaves the refusal time to arrive before the port opens again; otherwise the early
            // attempt itself might reach the second listener.
            await Task.Delay(50, soon);
            second.Start();
        }
        new HttpRequest("GET", address).Send(static (_, _) => { });
        using var line = early ?? await second.AcceptTcpClientAsync(soon);
        // Zero bytes would mean that the other side closed; anything more is the request itself.
        Assert.NotEqual(0, await line.GetStream().ReadAsync(new byte[100], soon));
    }

    [Theory]
    [InlineData("127.0.0.1", HttpState.Processing)]
    [InlineData("192.0.2.7", HttpState.Error)]
    public async Task Only_what_went_out_from_a_lost_address_ends_with_it(string own, HttpState state)
    {
        // A server without an answer keeps the request from finishing by itself, and the limits of
        // 60 are never reached on a clock that stands still.
        using var server = new LittleServer();
        var request = new HttpRequest("POST", server.Address) { Body = [1], Timeout = 60, ConnectTimeout = 60 };
        request.Send(static (_, _) => { });
        // Heard is filled only once the request has come in whole, so the line is surely in use
        // when the addresses change.
        while (server.Heard.Length == 0)
            await Task.Delay(5, TestContext.Current.CancellationToken);

        Lines.Move(new HashSet<IPAddress> { IPAddress.Parse(own) });
        // An error has up to ten seconds to arrive. In the other case nothing is expected to end,
        // so a short wait is enough.
        Outside.Wait(TimeSpan.FromSeconds(state == HttpState.Error ? 10 : 0.2));
        Later.Run();
        Assert.Equal(state, request.State);
    }

    [Fact]
    public async Task After_a_silence_the_next_request_takes_a_new_connection()
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        _ = AnswerOnceOnEachConnection(server);
        var address = new Uri($"http://127.0.0.1:{((IPEndPoint)server.LocalEndpoint).Port}/");
        HttpRequest[] requests = [.. Enumerable.Range(0, 4).Select(_ => new HttpRequest("GET", address) { ConnectTimeout = 60 })];
        // Two at once, so that there are two connections, and both die.
        Send(requests[0]);
        Send(requests[1]);
        Settle();
        // Both connections have given their only answer by now and stay open, so a request sent
        // over either of them is met with silence.
        Send(requests[2]);
        await Task.Delay(50, TestContext.Current.CancellationToken);
        // Eleven seconds pass at once on the manual clock. The connect limit of 60 is not reached,
        // so it is the wait for an answer that runs out.
        time.Advance(11);
        Clock.Advance();
        Requests.CheckTimeouts();
        Assert.Equal(HttpState.TimedOut, requests[2].State);

        // Only a fresh connection still has an answer to give, so Finished shows that the other
        // old one was not tried.
        Send(requests[3]);
        Settle();
        Assert.Equal(HttpState.Finished, requests[3].State);

        static void Send(HttpRequest request) => request.Send(static (_, _) => { });

        static void Settle()
        {
            Outside.Wait(TimeSpan.FromSeconds(5));
            Later.Run();
        }
    }

    /// <summary>
    /// Reads once and answers once per connection, then leaves it open and silent. The list holds
    /// the clients until the listener is disposed, which makes the accept throw and ends the loop.
    /// </summary>
    private static async Task AnswerOnceOnEachConnection(TcpListener server)
    {
        var clients = new List<TcpClient>();
        try
        {
            while (true)
            {
                var client = await server.AcceptTcpClientAsync();
                clients.Add(client);
                // Not awaited, so that a second connection can be accepted while the first still
                // waits for its answer.
                _ = Answer(client.GetStream());
            }
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
        {
            clients.ForEach(static client => client.Dispose());
        }

        static async Task Answer(NetworkStream stream)
        {
            _ = await stream.ReadAsync(new byte[4096]);
            // Time enough for a second request to need a connection of its own.
            await Task.Delay(100);
            await stream.WriteAsync(Encoding.ASCII.GetBytes("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"));
        }
    }
}
