/*
 * Checks the handles by which other tests steer and watch a world: the record of received
 * requests, answers held back by the clock, faults made on purpose, and the list that names
 * several worlds. Each test starts its own world, and the constructor logs a visitor in, so a
 * login is already on record when a test begins. Most checks compare the reply with the state
 * behind it, because a request can take effect although its answer is late or lost.
 */
using System.Net.Http;
using System.Threading;
using System.Threading.Tasks;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;

namespace Velmora.Tests.World.Server;

/// <summary>What a test can do with a world that it has started.</summary>
public sealed class HandleTests : IDisposable
{
    private readonly WorldServer world = TurnedWorld.Start();
    private readonly Visitor visitor;

    public HandleTests() => visitor = Visitor.LoggedIn(world);

    [Fact]
    public void It_tells_what_came_in_but_no_passwords()
    {
        visitor.Post("debug", new { command = "resource --fillup" });
        visitor.Ask("ownPlayer { name }");

        Assert.Contains("--fillup", Assert.Single(world.Received("debug")).Body);
        Assert.Single(world.ReceivedQueries("ownPlayer"));
        // The login made by the constructor is on record, but with an empty body, so its password
        // can't be read there.
        Assert.Empty(Assert.Single(world.Received("auth/login")).Body);
        world.ForgetReceived();
        Assert.Empty(world.Received("debug"));
    }

    [Fact]
    public async Task Answers_wait_until_the_clock_has_been_turned()
    {
        // It starts at zero, so the test waits below until the world reports that it is holding an
        // answer back.
        using var held = new SemaphoreSlim(0);
        var waiting = 0;
        world.HoldsBack += () =>
        {
            waiting++;
            held.Release();
        };
        world.LetsGo += () => waiting--;
        world.AnswerAfter(seconds: 2);
        // Post blocks until its answer comes, and that needs the clock turned by this test, so it
        // runs on a thread of its own.
        var answer = Task.Factory.StartNew(() => visitor.Post("debug", new { command = "player --setgold 7" }), TaskCreationOptions.LongRunning);
        await held.WaitAsync(TestContext.Current.CancellationToken);

        // Only the answer is held back. The command itself has already been carried out.
        Assert.Equal(7, world.With(it => it.State.Players[0].Gold));
        world.Clock.Advance(1.9);
        // At 1.9 of 2 seconds the answer is still held; the last 0.1 lets it go.
        Assert.Equal(1, waiting);
        world.Clock.Advance(0.1);
        Assert.Equal((200, 0), ((await answer).Status, waiting));
    }

    [Fact]
    public void It_misbehaves_as_often_as_it_was_told_to()
    {
        var gold = new { command = "player --setgold 7" };
        world.Faults.AnswerWith(503, times: 2, to: "debug");
        Assert.Equal([503, 503], new[] { 1, 2 }.Select(_ => visitor.Post("debug", gold).Status));
        // A request answered with a fault isn't carried out, unlike the lost answer below, where
        // the gold does change.
        Assert.NotEqual(7, world.With(it => it.State.Players[0].Gold));

        world.Faults.LoseAnswers(to: "debug");
        Assert.Throws<HttpRequestException>(() => visitor.Post("debug", gold));
        Assert.Equal(7, world.With(it => it.State.Players[0].Gold));

        world.Faults.BreakAnswers(to: "");
        Assert.ThrowsAny<System.Text.Json.JsonException>(() => visitor.Query("{ ownPlayer { name } }").Json);
        // Each fault is used up by now, so the same request succeeds.
        Assert.Equal(200, visitor.Post("debug", gold).Status);
    }

    [Fact]
    public async Task Two_worlds_stand_in_one_list()
    {
        using var fast = TurnedWorld.Start(settings: new WorldSettings { Name = "Salt Road", Size = 101, Speed = 10 });
        world.List(fast);

        using var http = new HttpClient();
        var list = System.Text.Json.JsonDocument.Parse(await http.GetStringAsync(world.ListAddress, TestContext.Current.CancellationToken)).RootElement;
        Assert.Equal(["Amber Coast", "Salt Road"], list.EnumerateArray().Select(entry => entry.GetProperty("metadata").GetProperty("name").GetString()));
        Assert.Equal(2, list.EnumerateArray().Select(entry => entry.GetProperty("uuid").GetString()).Distinct().Count());
        // The uuid carries the time of founding, which the parser gives back as its start.
        Assert.Equal(world.With(it => it.State.FoundedAt), UUIDLibrary.UuidParser.Parse(list[0].GetProperty("uuid").GetString()!).Start);
    }

    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }
}
