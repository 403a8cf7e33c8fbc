/*
 * Sends real requests to little servers on this machine and checks states, answers and what the
 * servers heard. The work goes on outside the main thread: Send starts it, Settle waits for it and
 * then lets Later hand over the answers, which collect in one list. Timeouts run on a clock the
 * test turns by hand. The alias Requests is needed because Http alone would mean this namespace.
 */
using System.Net;
using System.Net.Http;
using System.Text;
using Velmora.Engine;
using Requests = Velmora.Engine.Http;

namespace Velmora.Tests.Engine.Http;

public sealed class HttpTests : IDisposable
{
    private const string Ok = "HTTP/1.1 200 OK\nContent-Length: 2\n\nhi";

    private readonly ManualTime time = new(DateTimeOffset.UnixEpoch);
    private readonly List<HttpAnswer?> answers = [];

    public HttpTests() => Clock.Use(time);

    public void Dispose()
    {
        // The order matters: open requests are dropped, their work outside gets time to end, and
        // what it left in Later is run while this test's clock still stands. Then the machine's
        // time returns for other tests.
        Requests.Clear();
        Outside.Wait(TimeSpan.FromSeconds(10));
        Later.Run();
        Clock.Use(new MachineTime());
    }

    private HttpRequest Send(HttpRequest request)
    {
        request.Send((_, answer) => answers.Add(answer));
        return request;
    }

    private static void Settle()
    {
        // Wait must report that everything outside has ended within ten seconds; only then does
        // Later.Run have all the answers to deliver.
        Assert.True(Outside.Wait(TimeSpan.FromSeconds(10)));
        Later.Run();
    }

    [Theory]
    [InlineData("GET", null)]
    [InlineData("PUT", null)]
    [InlineData("POST", "{\"a\":1}")]
    [InlineData("DELETE", "{\"a\":1}")]
    public void Every_method_takes_a_body_and_says_its_type_without_one_too(string method, string? body)
    {
        using var server = new LittleServer(Ok);
        var request = new HttpRequest(method, new(server.Address, "v1/x?")) { Body = body is null ? null : Encoding.UTF8.GetBytes(body) };
        request.SetHeader("Content-Type", "application/json");
        request.SetHeader("Cookie", "JWT=mine");
        Send(request);
        Assert.Equal(HttpState.Processing, request.State);
        // Even if the server has answered by now, nothing is delivered before Settle.
        Assert.Empty(answers);
        Settle();

        Assert.Equal(HttpState.Finished, request.State);
        Assert.Equal("hi", answers.Single()!.Text);
        Assert.StartsWith($"{method} /v1/x? HTTP/1.1", server.Heard);
        Assert.Contains("Content-Type: application/json\r\n", server.Heard);
        Assert.Contains("Cookie: JWT=mine\r\n", server.Heard);
        // A null body adds nothing to the text, so a request without one has to end with the blank
        // line after its headers.
        Assert.EndsWith("\r\n\r\n" + body, server.Heard);
    }

    [Fact]
    public void Redirects_and_cookies_are_the_callers_business()
    {
        using var server = new LittleServer("HTTP/1.1 302 Found\nLocation: /elsewhere\nSet-Cookie: JWT=a; Path=/\nSet-Cookie: b=c, d\nX-Nonce: 17\nContent-Length: 0\n\n");
        var request = Send(new("GET", server.Address));
        Settle();
        // The same request is sent a second time, because a cookie jar would show itself here by
        // returning JWT=a to the server.
        request.Send((_, answer) => answers.Add(answer));
        Settle();

        var answer = answers[1]!;
        Assert.Equal((302, false), (answer.Status, answer.IsSuccess));
        // The comma in the second cookie must not split it, and header names are found whatever
        // their case.
        Assert.Equal(["JWT=a; Path=/", "b=c, d"], answer.Headers["set-cookie"]);
        Assert.Equal("17", answer.FirstHeader("x-nonce"));
        Assert.DoesNotContain("Cookie", server.Heard);
    }

    [Fact]
    public void An_answer_that_would_fill_the_memory_is_broken_off()
    {
        // The server announces 70 million bytes but sends 1000. The word "buffer" in the failure
        // tells the refusal for size from a connection that merely ended too early.
        using var server = new LittleServer("HTTP/1.1 200 OK\nContent-Length: 70000000\n\n" + new string('x', 1000));
        var request = Send(new("GET", server.Address));
        Settle();
        Assert.Equal((HttpState.Error, null), (request.State, answers.Single()));
        Assert.Contains("buffer", request.Failure);
    }

    [Fact]
    public void Time_outs_count_on_the_games_clock()
    {
        using var server = new LittleServer();
        // The time to connect is longer than the whole timeout, so it is the 30 seconds that run
        // out: after 29 the request still waits, after 31 it has ended.
        var request = Send(new("GET", server.Address) { Timeout = 30, ConnectTimeout = 60 });
        Turn(29);
        Assert.Equal(HttpState.Processing, request.State);
        Turn(2);
        Assert.Equal(HttpState.TimedOut, request.State);
        Assert.Equal([null], answers);

        void Turn(double seconds)
        {
            // The manual time moves first, then the clock takes it over, and then the check
            // compares; in another order it would see the old time.
            time.Advance(seconds);
            Clock.Advance();
            Requests.CheckTimeouts();
        }
    }

    [Fact]
    public void Where_nobody_listens_there_is_an_error_and_no_answer()
    {
        var server = new LittleServer();
        // Disposing of the server leaves an address where nothing accepts connections any more.
        server.Dispose();
        var request = Send(new("GET", server.Address));
        Settle();
        Assert.Equal(HttpState.Error, request.State);
        Assert.NotEmpty(request.Failure!);
        Assert.Equal([null], answers);
    }

    [Fact]
    public void Only_what_is_on_another_machine_is_asked_for_through_the_systems_proxy()
    {
        using var here = new LittleServer(Ok);
        using var proxy = new LittleServer("HTTP/1.1 407 Who are you?\nProxy-Authenticate: Basic realm=\"all\"\nContent-Length: 0\n\n");
        var usual = HttpClient.DefaultProxy;
        try
        {
            // DefaultProxy holds for the whole process, so it is put back in the finally.
            HttpClient.DefaultProxy = new WebProxy(proxy.Address) { Credentials = new NetworkCredential("clerk", "paper") };
            Send(new("GET", here.Address));
            Send(new("GET", new($"http://localhost:{here.Address.Port}/")));
            Settle();
            Assert.Equal([200, 200], answers.Select(static answer => answer?.Status));
            Assert.Equal("", proxy.Heard);

            // For a far address the proxy gets the full address in the request line. It answers
            // with 407, and the request is repeated with the name and password in Base64.
            Send(new("GET", new("http://far.example/worlds")));
            Settle();
            Assert.StartsWith("GET http://far.example/worlds HTTP/1.1", proxy.Heard);
            Assert.Contains($"Proxy-Authorization: Basic {Convert.ToBase64String("clerk:paper"u8)}\r\n", proxy.Heard);
        }
        finally
        {
            HttpClient.DefaultProxy = usual;
        }
    }

    [Fact]
    public void Answers_of_an_earlier_session_are_dropped()
    {
        using var server = new LittleServer(Ok);
        Send(new("GET", server.Address));
        // The request is still under way or undelivered when the new session begins, so its
        // callback must not run any more.
        Requests.BeginSession();
        Settle();
        Assert.Empty(answers);
    }

    [Fact]
    public void A_header_cannot_bring_further_ones() =>
        Assert.Throws<ArgumentException>(() => new HttpRequest("GET", new("http://localhost/")).SetHeader("Cookie", "a\r\nX-Evil: 1"));
}
