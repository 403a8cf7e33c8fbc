/*
 * Tests how a visitor gets into a world, stays in and gets out, which language he is answered in,
 * and what bad requests do. Logging in takes two steps: the password brings a code, and the code
 * brings the cookie that later requests carry. Each test has its own world and a visitor who is
 * not yet logged in, both made before it runs and disposed after it. Time passes, and sessions
 * expire, only as far as a test needs it, through the world's clock and ExpireSessions.
 */
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;

namespace Velmora.Tests.World.Server;

public sealed class SessionTests : IDisposable
{
    private readonly WorldServer world = TurnedWorld.Start();
    private readonly Visitor visitor;

    public SessionTests() => visitor = new Visitor(world);

    [Fact]
    public void Only_the_right_password_opens_the_world_and_each_code_once()
    {
        // The var pattern always matches; it names the reply so that status and message can be
        // compared together.
        Assert.Equal((400, "The name or the password is wrong."), visitor.Login("guess") is var wrong ? (wrong.Status, wrong.Message) : default);
        Assert.Equal(401, visitor.Query("{ ownPlayer { name } }").Status);
        Assert.Equal(400, visitor.Post("auth").Status);

        var code = visitor.Post("auth/login", new { name = world.PlayerName, password = world.Password }).Json.GetProperty("code");
        // Sends the same code twice: the first use succeeds, the second is refused.
        Assert.Equal([200, 400], new[] { 1, 2 }.Select(_ => visitor.Post($"auth?code={code}").Status));

        code = visitor.Post("auth/login", new { name = world.PlayerName, password = world.Password }).Json.GetProperty("code");
        // This code was never used, so only its age can be the reason for the refusal.
        world.Clock.Advance(61);
        Assert.Equal(400, visitor.Post($"auth?code={code}").Status);
    }

    [Fact]
    public void A_stale_cookie_can_be_renewed_even_by_several_requests_at_once()
    {
        visitor.Login(world.Password);
        world.ExpireSessions();
        Assert.Equal(401, visitor.Query("{ ownPlayer { name } }").Status);

        // All five requests go out with the stale cookie before any new one is used. They run one
        // after another, as if several windows had noticed the expiry together.
        var cookies = Enumerable.Range(0, 5).Select(_ => visitor.Send("GET", "api/auth/refresh").NewCookie).ToList();
        // Each of the five new cookies must work, so a renewal may not make those before it
        // invalid.
        foreach (var cookie in cookies)
        {
            visitor.Cookie = cookie!;
            Assert.Equal(200, visitor.Query("{ ownPlayer { name } }").Status);
        }
    }

    [Fact]
    public void After_a_logout_the_cookie_is_worth_nothing()
    {
        visitor.Login(world.Password);
        visitor.Post("auth/logout");
        Assert.Equal(401, visitor.Query("{ ownPlayer { name } }").Status);
        // An expired session can be renewed, but one that was logged out cannot.
        Assert.Equal(401, visitor.Send("GET", "api/auth/refresh").Status);
        Assert.Equal(401, visitor.Send("GET", "map.bin").Status);
    }

    [Fact]
    public void The_world_speaks_the_language_of_the_login()
    {
        // Both steps are done by hand here, because the language goes along with the password.
        var code = visitor.Post("auth/login", new { name = world.PlayerName, password = world.Password, language = "de-DE" }).Json.GetProperty("code");
        visitor.Cookie = visitor.Post($"auth?code={code}").NewCookie!;
        Assert.Equal("Dieser Spieler vertritt dich nicht.", visitor.Post("sittings/remove-sitter", new { id = 7 }).Message);
        // The pattern leaves the number open, so the limit can change without breaking this test.
        Assert.Matches(@"^Ein Text hat höchstens \d+ Zeichen\.$", visitor.Put("profile", new { location = new string('x', 100_000) }).Message);
        Assert.Contains("Diese Handelsroute gibt es nicht mehr.", visitor.Put("trade-routes", new { routes = new[] { new { id = 7 } } }).Json.ToString());
        Assert.Contains("Gleicher Boden", visitor.Ask("ownPlayer { villages { tasks { name } } }").ToString());
        Assert.Contains("Neun Seen", visitor.Ask("ownPlayer { villages { region { name } } }").ToString());
        Assert.Contains("Dort ist kein Dorf.", visitor.Query("{ village(id: 987654321) { name } }").Json.GetProperty("errors").ToString());
        // What was written before he came, too.
        var alliance = world.With(static it => it.Human.AllianceId);
        var told = visitor.Ask($"ownAlliance(id: {alliance}) {{ internalInfo1 members {{ position }} }}").ToString() + visitor.Ask("ownPlayer { farmLists { name } }");
        Assert.All(["Quartiermeister", "Gesandter", "Oasen in der N"], word => Assert.Contains(word, told));
        Assert.Matches(@"Meldet Verluste an \[player\]\d+|Fragen an \[player\]\d+", told);

        // A login that names no language brings English back, so the German one does not stick to
        // the world.
        visitor.Login(world.Password);
        Assert.Equal("This is no sitter of yours.", visitor.Post("sittings/remove-sitter", new { id = 7 }).Message);
    }

    [Fact]
    public void Bad_requests_get_a_sentence_and_change_nothing()
    {
        visitor.Login(world.Password);
        // Two of the requests below try to set the gold, one in JSON that breaks off and one with
        // a negative amount; neither may have changed it.
        var gold = world.With(it => it.State.Players[0].Gold);

        Assert.Equal(413, visitor.SendText("POST", "api/debug", new string(' ', 10_000_000)).Status);
        Assert.Equal(400, visitor.SendText("POST", "api/debug", "{\"command\":\"player --setgold 7").Status);
        Assert.Equal(400, visitor.SendText("POST", "api/", "[1]").Status);
        Assert.Equal(400, visitor.Post("debug", new { command = "player --setgold -5" }).Status);
        Assert.Equal(404, visitor.Post("unknown/command").Status);
        Assert.Equal(400, visitor.Post("building/cancel/999999").Status);

        Assert.Equal(gold, world.With(it => it.State.Players[0].Gold));
    }

    public void Dispose()
    {
        // The visitor goes first, as it talks to the world.
        visitor.Dispose();
        world.Dispose();
    }

    [Fact]
    public void A_world_that_is_told_follows_the_language_without_a_new_login()
    {
        var language = "en-US";
        // Language is a function that reads the local variable, so a change of the variable
        // reaches the world without a new login.
        using var own = WorldServer.Start(new WorldOptions { Settings = new WorldSettings { Size = 101, IsQuiet = true }, Language = () => language });
        using var player = Visitor.LoggedIn(own);
        Assert.Equal("Own 3 villages.", Goal());
        language = "de-DE";
        Assert.Equal("Besitze 3 Dörfer.", Goal());

        // Another window may speak another one.
        player.Language = "en-US";
        Assert.Equal("Own 3 villages.", Goal());

        // Asks anew at each call, because the description is worded when it is asked for.
        string? Goal() => player.Ask("ownPlayer { tasks { type description } }").GetProperty("tasks").EnumerateArray()
            .Single(static task => task.GetProperty("type").GetString() == "villages").GetProperty("description").GetString();
    }
}
