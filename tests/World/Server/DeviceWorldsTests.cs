/*
 * Runs the worlds kept in one folder and checks what becomes of them over restarts, long absences,
 * clocks that go wrong and files that are held, lost or damaged. Tests speak to them over HTTP as
 * a client does: List reads the list, Enter logs in and returns a cookie, and Ask sends a query
 * with it. Time comes from a clock set by hand, which outlives the restarts. The list has the
 * newest world first and the grown one from world.json last; entering the newest puts another
 * before it, so positions shift by one.
 */
using System.IO;
using System.Net.Http;
using System.Text.Json;
using System.Threading.Tasks;
using Velmora.LocalWorld;

namespace Velmora.Tests.World.Server;

public sealed class DeviceWorldsTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("velmora-worlds").FullName;
    private readonly WorldClock clock = WorldClock.ByHand(DateTimeOffset.FromUnixTimeSeconds(1_800_000_000));
    /// <summary>
    /// Tests hold cookies of several worlds and send them by hand, so the client must not keep any
    /// itself.
    /// </summary>
    private readonly HttpClient http = new(new SocketsHttpHandler { UseCookies = false });
    private DeviceWorlds worlds;

    public DeviceWorldsTests() => worlds = new(folder, new() { Clock = clock, Password = "p" });

    public void Dispose()
    {
        // The worlds go first, as they still write into the folder that is deleted at the end.
        worlds.Dispose();
        http.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void There_is_always_a_world_that_begins_with_its_player()
    {
        Assert.Equal(["Salt Road", "Amber Coast"], List().Select(NameOf));
        Assert.False(File.Exists(Path.Combine(folder, "world.json")), "Nobody has asked for the grown world.");
        var first = worlds.Newest;

        // Nobody has been there, so its first day is today again.
        clock.Advance(3 * 86_400);
        Restart();
        Assert.NotEqual(first, worlds.Newest);
        // A world that nobody has entered is made anew at the next start, with another id and the
        // present as its beginning.
        Assert.Equal(clock.Now.ToUnixTimeSeconds(), List()[0].GetProperty("start").GetInt64());

        first = worlds.Newest;
        // As long as nothing has been played, the newest world stands in for the last one played.
        Assert.Equal(first, worlds.LastPlayed);
        var cookie = Enter(List()[0]);
        Assert.Equal(["Northern Reach", "Salt Road", "Amber Coast"], List().Select(NameOf));
        clock.Advance(3600);
        Restart();
        Assert.Equal(first, worlds.LastPlayed);
        Assert.Equal(first, List()[1].GetProperty("uuid").GetString());
        // The cookie is older than the restart, so sessions have to be saved with the world.
        Assert.Contains("\"Maren\"", Ask(List()[1], cookie));
    }

    /// <summary>The first was opened together with the program, the next by nobody. The player reads the list and comes when he likes.</summary>
    [Theory]
    [InlineData(0, 9)]
    [InlineData(0, 50)]
    [InlineData(1, 9)]
    [InlineData(1, 0.1)]
    [InlineData(0, -50)]
    public void A_new_world_begins_when_its_player_comes(int worldsBefore, double hours)
    {
        // Entering a world opens the next, so with 1 the test looks at one that was opened while
        // the program ran.
        for (var i = 0; i < worldsBefore; i++)
            Enter(List()[0]);
        var listed = List()[0];
        // Rehearsing must not begin the world: its start has to follow the clock until the player
        // enters.
        worlds.Rehearse();
        if (hours > 0)
            clock.Advance(hours * 3600);
        else
            clock.Set(clock.Now.AddHours(hours));
        var again = List()[0];
        // The id stays as listed, while the start moves along with the clock, backwards, too.
        Assert.Equal((listed.GetProperty("uuid").GetString(), clock.Now.ToUnixTimeSeconds()), (again.GetProperty("uuid").GetString(), again.GetProperty("start").GetInt64()));

        var cookie = Enter(listed);
        // Protection lasts five days from the moment he enters, not from when the world was
        // listed.
        var end = clock.Now.ToUnixTimeSeconds() + 5 * 86_400;
        Assert.Contains($"\"noobProtection\":{end}", Ask(listed, cookie, "ownPlayer { noobProtection }"));

        // From then on time passes there, and clients know it by the same name.
        clock.Advance(3 * 3600);
        Enter(listed);
        Restart();
        var played = List()[1];
        Assert.Equal(listed.GetProperty("uuid").GetString(), played.GetProperty("uuid").GetString());
        Assert.Contains($"\"noobProtection\":{end}", Ask(played, cookie, "ownPlayer { noobProtection }"));
    }

    /// <summary>As it is after an empty battery, or before the network tells the time.</summary>
    [Fact]
    public void A_world_that_begins_while_the_clock_is_years_behind_has_not_ended_once_that_is_right()
    {
        // The clock stands seven years back, but the program is told that it cannot be earlier
        // than three days before today.
        var (today, made) = (clock.Now, clock.Now.AddDays(-3));
        clock.Set(today.AddYears(-7));
        Restart(earliest: made);
        Enter(List()[0]);
        Restart(earliest: made);
        // By the wrong clock the world must not begin in the future.
        Assert.InRange(List()[1].GetProperty("start").GetInt64(), 0, clock.Now.ToUnixTimeSeconds());
        Assert.DoesNotContain("Your clock was ahead", Ask(List()[1], Enter(List()[1]), "ownPlayer { messages { incoming(first: 9) { edges { node { subject } } } } }"));

        clock.Set(today);
        Restart(earliest: made);
        // An end of 0 means that the world goes on, although the clock has just jumped by seven
        // years.
        Assert.Equal(0, List()[1].GetProperty("end").GetInt64());
        // Protection counts from the earliest moment allowed and not from the wrong clock, or it
        // would have run out years ago.
        Assert.Contains($"\"noobProtection\":{made.ToUnixTimeSeconds() + (5 * 86_400)}", Ask(List()[1], Enter(List()[1]), "ownPlayer { noobProtection }"));
    }

    [Fact]
    public void Whoever_begins_again_gets_to_know_another_tribe()
    {
        // Six tribes take turns, each new world getting the next, and the seventh round is back at
        // the first.
        foreach (var (number, name) in (ReadOnlySpan<(int, string)>)[(3, "Greencloaks"), (6, "River People"), (7, "Tent Riders"), (8, "Shield Kin"), (1, "Roadwrights"), (2, "Forest Kin"), (3, "Greencloaks")])
        {
            var newest = List()[0];
            Assert.EndsWith($"Your tribe: {name}", newest.GetProperty("metadata").GetProperty("subtitle").GetString(), StringComparison.Ordinal);
            Assert.Contains($"\"tribeId\":{number}", Ask(newest, Enter(newest), "ownPlayer { tribeId }"));
        }

        Assert.Contains("\"tribeId\":3", Ask(List()[^1], Enter(List()[^1]), "ownPlayer { tribeId }"));
    }

    /// <summary>
    /// The rows fail at different depths: no content, no settings, a tribe of -1, and a village
    /// whose player 7 does not exist.
    /// </summary>
    [Theory]
    [InlineData("{}")]
    [InlineData("null")]
    [InlineData("{\"Settings\":null,\"FoundedAt\":1799000000}")]
    [InlineData("{\"Settings\":{\"Name\":\"Amber Coast\",\"Tribe\":-1},\"FoundedAt\":1799000000}")]
    [InlineData("{\"FoundedAt\":1799000000,\"Players\":[{\"Id\":1}],\"Villages\":[{\"Id\":2,\"PlayerId\":7}]}")]
    public void A_world_that_cannot_be_opened_keeps_nobody_out(string file)
    {
        worlds.Dispose();
        File.WriteAllText(Path.Combine(folder, "world.json"), file);
        worlds = new(folder, new() { Clock = clock, Password = "p" });

        Assert.Contains("\"Maren\"", Ask(List()[1], Enter(List()[1])));
        // The unreadable file is put aside unchanged under another name, and a new world takes its
        // place.
        Assert.Equal(file, File.ReadAllText(Path.Combine(folder, "world.json.damaged")));
    }

    /// <summary>Half an hour after the player was there, he wins, or the last day is over; he comes back after an hour, days, weeks or a year.</summary>
    [Theory]
    [InlineData(true, "open")]
    [InlineData(true, "asleep")]
    [InlineData(true, "closed")]
    [InlineData(false, "open")]
    [InlineData(false, "asleep")]
    [InlineData(false, "closed")]
    public void A_world_that_ends_while_nobody_looks_is_at_rest_and_keeps_nobody_out(bool isWon, string program)
    {
        worlds.Dispose();
        var file = Path.Combine(folder, "world-2.json");
        // Prepares two played worlds: world-2, which ends in half an hour, and world-3, a
        // neighbour that must stay unharmed. In the list they stand at [^2] and [^3].
        using (var world = TurnedWorld.Start(file, clock))
            world.With(it => BusyWorld.EndSoon(it, isWon));
        using (var world = TurnedWorld.Start(Path.Combine(folder, "world-3.json"), clock, new() { Size = 101, IsGrown = false, IsQuiet = true }))
            world.With(static it => it.State.IsUntouched = false);
        var (before, left) = (File.ReadAllBytes(file), clock.Now);

        foreach (var hours in (ReadOnlySpan<int>)[1, 3 * 24, 21 * 24, 365 * 24])
        {
            // Puts back the state before the end, so each absence starts from the same point.
            File.WriteAllBytes(file, before);
            clock.Set(left);
            worlds = new(folder, new() { Clock = clock, Password = "p" });
            Enter(List()[^2]);
            if (program == "closed")
                worlds.Dispose();
            // Divides the time into eight visits: for one hour that is 450 seconds each, so the
            // end falls on the fourth. An "asleep" program gets one jump instead, and a "closed"
            // one misses the time altogether.
            for (var visit = 0; program == "open" && visit < 8; visit++)
            {
                clock.Advance(hours * 3600 / 8);
                Enter(List()[^2]);
            }
            clock.Set(left.AddHours(hours));
            if (program == "closed")
                worlds = new(folder, new() { Clock = clock, Password = "p" });

            Assert.Contains(isWon ? "WorldEndPlayerWon" : "WorldEndNativesWon", Ask(List()[^2], Enter(List()[^2]), "notifications { __typename }"));
            Assert.Contains("\"expiresAt\":0", Ask(List()[^2], Enter(List()[^2]), "ownPlayer { goldFeatures { velmoraPlus { expiresAt } } }"));
            // The end is the moment at which it happened, half an hour after he left, however late
            // it was noticed.
            Assert.Equal(left.AddMinutes(30).ToUnixTimeSeconds(), List()[^2].GetProperty("end").GetInt64());
            Assert.Contains("\"Maren\"", Ask(List()[^3], Enter(List()[^3])));
            Assert.Contains("\"Maren\"", Ask(List()[0], Enter(List()[0])));
            worlds.Dispose();
            // Read after closing, when all has been saved: nothing may be left under way in a
            // world that has ended.
            Assert.Equal("", BusyWorld.UnderWay(File.ReadAllBytes(file)));
        }
    }

    /// <summary>As virus scanners and backups do.</summary>
    [Fact]
    public async Task A_world_whose_file_is_held_comes_back_as_it_was()
    {
        var (cookie, id) = (Enter(List()[0]), worlds.Newest);
        Enter(List()[0]);
        worlds.Dispose();
        var file = Path.Combine(folder, "world-2.json");
        var before = File.ReadAllText(file);
        List<KeptWorld> kept = [];

        // FileShare.None keeps others from opening the file. It is let go after a second, which
        // the start has to wait out.
        var holding = new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        var letGo = Task.Delay(1000, TestContext.Current.CancellationToken).ContinueWith(_ => holding.Dispose(), TaskScheduler.Default);
        worlds = new(folder, new() { Clock = clock, Password = "p", WasKept = kept.Add }, id);
        Assert.Equal(["Ember Isles", "Northern Reach", "Salt Road", "Amber Coast"], List().Select(NameOf));
        // A short wait is no event, so nobody is told of it.
        Assert.Empty(kept);
        await letGo;
        worlds.Dispose();

        // Somebody keeps it for longer than anybody would wait.
        using (new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            // Now the file stays held for longer than the half second of patience. The world is
            // missing from the list and reported once, while the others can be played.
            worlds = new(folder, new() { Clock = clock, Password = "p", WasKept = kept.Add, Patience = 0.5 }, id);
            Assert.Equal(["Ember Isles", "Northern Reach", "Amber Coast"], List().Select(NameOf));
            Assert.Equal([new(file, WhyKept.Held)], kept);
            Assert.Contains("\"Maren\"", Ask(List()[1], Enter(List()[1])));
        }
        Assert.Equal(before, File.ReadAllText(file));
        // Once the file is free the world is back in the list without another start, and the old
        // cookie still opens it.
        Assert.Equal("Salt Road", NameOf(List()[2]));
        Assert.Contains("\"Maren\"", Ask(List()[2], cookie));
    }

    /// <summary>Virus scanners and repairs of a disk take files away.</summary>
    [Fact]
    public void A_world_whose_file_is_lost_goes_on_from_where_the_last_start_found_it()
    {
        string[] cookies = [Enter(List()[0]), Enter(List()[0])];
        // Each start keeps a copy when it first writes.
        Restart();
        Assert.All([(List()[2], cookies[0]), (List()[1], cookies[1])], world => Assert.Contains("\"Maren\"", Ask(world.Item1, world.Item2)));
        worlds.Dispose();
        string[] files = [Path.Combine(folder, "world-2.json"), Path.Combine(folder, "world-3.json")];
        // Only the files themselves go; the copies beside them stay and are what the next start
        // restores from.
        Array.ForEach(files, File.Delete);

        List<KeptWorld> kept = [];
        worlds = new(folder, new() { Clock = clock, Password = "p", WasKept = kept.Add });
        Assert.Equal(["Ember Isles", "Northern Reach", "Salt Road", "Amber Coast"], List().Select(NameOf));
        Assert.Equal(files.Select(static file => new KeptWorld(file, WhyKept.DamagedAndRestored)), kept);
        Assert.Contains("\"Maren\"", Ask(List()[2], cookies[0]));
        worlds.Dispose();

        // Between the list and the first look.
        worlds = new(folder, new() { Clock = clock, Password = "p", WasKept = kept.Add }, first: worlds.Newest);
        // Here the file vanishes after the start, so it is the first request that has to restore
        // it. That makes the third message, after two at the start before.
        File.Delete(files[0]);
        Assert.Contains("\"Maren\"", Ask(List()[2], cookies[0]));
        Assert.Equal(3, kept.Count);
    }

    [Fact]
    public void Only_a_deleted_world_is_gone()
    {
        var id = worlds.Newest;
        Enter(List()[0]);
        Enter(List()[0]);
        Restart();
        Assert.False(worlds.IsGone(id));
        worlds.Dispose();
        var file = Path.Combine(folder, "world-2.json");
        using (new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            // A file that cannot be read for the moment is no proof that the world was deleted.
            worlds = new(folder, new() { Clock = clock, Password = "p", Patience = 0.1 }, id);
            Assert.False(worlds.IsGone(id), "Somebody only holds its file.");
            worlds.Dispose();
        }

        // The pattern takes the copy as well. If that were left, the world would be restored from
        // it.
        Array.ForEach(Directory.GetFiles(folder, "world-2.json*"), File.Delete);
        clock.Advance(60);
        worlds = new(folder, new() { Clock = clock, Password = "p" }, id);
        Assert.True(worlds.IsGone(id));
    }

    [Fact]
    public void Whoever_enters_a_world_of_weeks_ago_lets_that_one_alone_catch_up()
    {
        Enter(List()[0]);
        Enter(List()[0]);
        worlds.Dispose();
        clock.Advance(21 * 86_400);
        List<(int Number, double Share)> told = [];
        // Collects which world catches up and how far it is. What the rehearsal reports is
        // cleared, so the list holds only what entering sets off.
        worlds = new(folder, new() { Clock = clock, Password = "p" }, catchesUp: (number, share) => told.Add((number, share)));
        worlds.Rehearse();
        told.Clear();
        Enter(List()[2]);
        // The third in the list is world 2. A share of 1 says that it has caught up completely,
        // and no word may come of world 3.
        Assert.Equal((2, 1), told[^1]);
        Assert.All(told, static word => Assert.Equal(2, word.Number));
    }

    [Theory]
    [InlineData("{}", WhyKept.Damaged)]
    [InlineData(null, WhyKept.DamagedAndRestored)]
    public void Of_a_damaged_world_and_its_copy_one_hears_only_how_it_ends(string? copy, WhyKept end)
    {
        Enter(List()[0]);
        Restart();
        Enter(List()[1]);
        worlds.Dispose();
        var file = Path.Combine(folder, "world-2.json");
        File.WriteAllText(file, "{");
        // With null the copy stays as it was and can replace the broken file. With "{}" it is of
        // no use either, and a new world has to begin.
        File.WriteAllText(file + ".former", copy ?? File.ReadAllText(file + ".former"));
        List<KeptWorld> kept = [];
        worlds = new(folder, new() { Clock = clock, Password = "p", WasKept = kept.Add });
        // One message for both steps: the damage is not told separately when the copy has helped.
        Assert.Equal(end, Assert.Single(kept).Why);
    }

    [Fact]
    public void A_world_that_nobody_has_entered_never_comes_back()
    {
        var (newest, file) = (worlds.Newest, Path.Combine(folder, "world-2.json"));
        // Asks without logging in, which does not count as entering.
        Ask(List()[0], cookie: "");
        worlds.Dispose();
        // A copy like this would bring back a played world. One that nobody has entered has to be
        // replaced all the same, without a message.
        File.Copy(file, file + ".former");
        clock.Advance(3 * 86_400);
        List<KeptWorld> kept = [];
        worlds = new(folder, new() { Clock = clock, Password = "p", WasKept = kept.Add });
        Assert.NotEqual(newest, worlds.Newest);
        Assert.Equal(["Salt Road", "Amber Coast"], List().Select(NameOf));
        Enter(List()[0]);
        Assert.Empty(kept);
    }

    [Fact]
    public void Where_nothing_can_be_written_one_plays_all_the_same()
    {
        worlds.Dispose();
        // A file has the name that a folder would need, so nothing can be created below it.
        var file = Path.Combine(folder, "no folder");
        File.WriteAllText(file, "");
        var failures = 0;
        // Counts only calls that report a failure; the same callback can also be called with
        // false.
        worlds = new(Path.Combine(file, "worlds"), new() { Clock = clock, Password = "p", Patience = 0.5, SavingFailed = hasFailed => failures += hasFailed ? 1 : 0 });

        Assert.Contains("\"Maren\"", Ask(List()[0], Enter(List()[0])));
        worlds.Dispose();
        Assert.True(failures > 0, "Nobody was told that nothing is saved.");
    }

    [Theory]
    [InlineData("Host", "evil.example")]
    [InlineData("Origin", "https://evil.example")]
    public void Web_pages_elsewhere_hear_nothing(string header, string value)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, worlds.ListAddress);
        // The address is right and only this header names another place, so the header alone leads
        // to 403.
        request.Headers.TryAddWithoutValidation(header, value);
        using var answer = http.Send(request, TestContext.Current.CancellationToken);
        Assert.Equal(403, (int)answer.StatusCode);
    }

    private static string NameOf(JsonElement world) => world.GetProperty("name").GetString()!;

    private void Restart(DateTimeOffset earliest = default)
    {
        // Closing first saves the worlds and lets go of their files before the next instance opens
        // them.
        worlds.Dispose();
        worlds = new(folder, new() { Clock = clock, Password = "p", Earliest = earliest });
    }

    private List<JsonElement> List() => [.. JsonDocument.Parse(Send(HttpMethod.Get, worlds.ListAddress).Text).RootElement.EnumerateArray()];

    /// <summary>Logs in; returns the cookie.</summary>
    private string Enter(JsonElement world)
    {
        // Logging in takes two steps: the password yields a code, and the code is exchanged for
        // the session's cookie.
        var code = JsonDocument.Parse(Send(HttpMethod.Post, AddressIn(world, "api/auth/login"), """{"name":"Maren","password":"p"}""").Text).RootElement.GetProperty("code");
        return Send(HttpMethod.Post, AddressIn(world, $"api/auth?code={code}")).Cookie!;
    }

    /// <summary>
    /// Returns the raw text, errors included, so tests look for pieces of JSON in it. With two
    /// dollar signs only doubled braces insert a value; single ones belong to the query.
    /// </summary>
    private string Ask(JsonElement world, string cookie, string query = "ownPlayer { name }") =>
        Send(HttpMethod.Post, AddressIn(world, "api"), $$"""{"query":"{ {{query}} }"}""", cookie).Text;

    private static Uri AddressIn(JsonElement world, string path) => new(new Uri(world.GetProperty("metadata").GetProperty("url").GetString()!), path);

    private (string Text, string? Cookie) Send(HttpMethod method, Uri address, string body = "", string cookie = "")
    {
        using var request = new HttpRequestMessage(method, address) { Content = new StringContent(body) };
        if (cookie.Length > 0)
            request.Headers.Add("Cookie", cookie);
        using var answer = http.Send(request, TestContext.Current.CancellationToken);
        using var text = new StreamReader(answer.Content.ReadAsStream(TestContext.Current.CancellationToken));
        // Keeps the cookie's name and value and drops the attributes after the first semicolon,
        // which is the form in which it is sent back.
        return (text.ReadToEnd(), answer.Headers.TryGetValues("Set-Cookie", out var cookies) ? cookies.First().Split(';')[0] : null);
    }
}
