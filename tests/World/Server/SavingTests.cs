using System.IO;
using Velmora.LocalWorld;

namespace Velmora.Tests.World.Server;

public sealed class SavingTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("velmora-world").FullName;

    private string WorldFile => Path.Combine(folder, "world.json");

    [Fact]
    public void Who_comes_back_finds_the_villages_as_they_must_be_by_now()
    {
        var clock = WorldClock.ByHand(DateTimeOffset.FromUnixTimeSeconds(1_800_000_000));
        string cookie;
        int level;
        using (var world = TurnedWorld.Start(WorldFile, clock))
        {
            using var visitor = Visitor.LoggedIn(world);
            visitor.Post("debug", new { command = "resource --fillup" });
            level = world.With(it => it.State.Villages[0].LevelOf(19));
            Assert.Equal(200, visitor.Post("building/build/29", new { buildingId = 19 }).Status);
            cookie = visitor.Cookie;
        }

        clock.Advance(80_000);
        using (var world = TurnedWorld.Start(WorldFile, clock))
        {
            using var visitor = new Visitor(world) { Cookie = cookie };
            Assert.Equal(level + 1, world.With(it => it.State.Villages[0].LevelOf(19)));
            Assert.Equal(200, visitor.Query("{ ownPlayer { name } }").Status);
        }
        Assert.DoesNotContain(cookie, File.ReadAllText(WorldFile));
    }

    [Fact]
    public void A_kill_in_the_middle_of_saving_costs_nothing()
    {
        using (var world = TurnedWorld.Start(WorldFile))
            world.With(it => it.State.Players[0].Gold = 4711);
        File.WriteAllText(WorldFile + ".new", File.ReadAllText(WorldFile)[..500]);

        using (var world = TurnedWorld.Start(WorldFile))
            Assert.Equal(4711, world.With(it => it.State.Players[0].Gold));
    }

    [Fact]
    public void A_damaged_file_is_put_aside_the_world_starts_anew_and_the_player_hears_of_it()
    {
        File.WriteAllText(WorldFile, "{\"Settings\":{\"Name\":");
        List<KeptWorld> kept = [];
        using (var world = WorldServer.Start(new() { File = WorldFile, Settings = new() { Size = 101 }, WasKept = kept.Add }))
            Assert.Equal("Amber Coast", world.With(it => it.Settings.Name));
        Assert.Equal([new(WorldFile + ".damaged", WhyKept.Damaged)], kept);
        Assert.True(File.Exists(kept[0].File));
    }

    [Fact]
    public void Others_on_the_machine_cannot_read_a_world()
    {
        if (OperatingSystem.IsWindows())
            return;
        var file = Path.Combine(folder, "data", "world.json");
        using (var world = TurnedWorld.Start(file))
            world.With(static it => it.Human.Gold = 1);
        Assert.Equal(
            (UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, UnixFileMode.UserRead | UnixFileMode.UserWrite),
            (File.GetUnixFileMode(Path.GetDirectoryName(file)!), File.GetUnixFileMode(file)));
    }

    [Theory]
    [InlineData("{\"Settings\":{\"Name\":")]
    [InlineData("")]
    [InlineData("{}")]
    public void A_damaged_world_goes_on_from_where_the_last_start_found_it(string damaged)
    {
        foreach (var gold in (int[])[4711, 4712])
        {
            using var played = TurnedWorld.Start(WorldFile);
            played.With(it => it.State.Players[0].Gold = gold);
        }
        File.WriteAllText(WorldFile, damaged);

        using (var world = TurnedWorld.Start(WorldFile))
            Assert.Equal(4711, world.With(it => it.State.Players[0].Gold));
        Assert.Equal(damaged, File.ReadAllText(WorldFile + ".damaged"));
    }

    [Fact]
    public void Somebody_hears_when_nothing_can_be_saved_and_when_it_can_again()
    {
        // A file stands where the folder should be, as good as a full disk.
        File.WriteAllText(Path.Combine(folder, "sub"), "");
        var file = Path.Combine(folder, "sub", "world.json");
        var heard = new System.Collections.Concurrent.BlockingCollection<bool>();
        using (var world = WorldServer.Start(new() { File = file, Settings = new() { Size = 101 }, SavingFailed = heard.Add }))
        {
            world.With(it => it.State.Players[0].Gold = 4711);
            Assert.True(heard.TryTake(out var hasFailed, millisecondsTimeout: 10_000, TestContext.Current.CancellationToken) && hasFailed);
            File.Delete(Path.Combine(folder, "sub"));
            Assert.True(heard.TryTake(out hasFailed, millisecondsTimeout: 10_000, TestContext.Current.CancellationToken) && !hasFailed);
        }
        Assert.Contains("4711", File.ReadAllText(file));
    }

    [Fact]
    public void What_finds_no_room_takes_none_either()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only there a full disk is a file.");
        File.CreateSymbolicLink(WorldFile + ".new", "/dev/full");
        var heard = new System.Collections.Concurrent.BlockingCollection<bool>();
        using (var world = WorldServer.Start(new() { File = WorldFile, Settings = new() { Size = 101 }, SavingFailed = heard.Add }))
        {
            world.With(it => it.State.Players[0].Gold = 4711);
            Assert.True(heard.TryTake(out var hasFailed, millisecondsTimeout: 10_000, TestContext.Current.CancellationToken) && hasFailed);
            Assert.True(heard.TryTake(out hasFailed, millisecondsTimeout: 10_000, TestContext.Current.CancellationToken) && !hasFailed);
        }
        Assert.True(File.Exists(WorldFile));
    }

    /// <summary>The program that kept the world ended before its answer came; the client asks the next one.</summary>
    [Fact]
    public void An_order_that_is_repeated_after_a_restart_happens_once()
    {
        var order = new { recipients = new[] { "Maren" }, subject = "Once", message = "And no more." };
        string cookie;
        using (var world = TurnedWorld.Start(WorldFile))
        {
            using var visitor = Visitor.LoggedIn(world);
            cookie = visitor.Cookie;
            Assert.Equal(200, visitor.Post("message/send", order, number: "first").Status);
            Assert.Equal(400, visitor.Post("building/build/999", number: "refused").Status);
        }

        using (var world = TurnedWorld.Start(WorldFile))
        {
            using var visitor = new Visitor(world) { Cookie = cookie };
            Assert.Equal(200, visitor.Post("message/send", order, number: "first").Status);
            Assert.Equal(400, visitor.Post("building/build/999", number: "refused").Status);
            Assert.Single(world.With(static it => it.State.Letters.FindAll(static letter => letter.Subject == "Once")));
            Assert.Equal(200, visitor.Post("message/send", order, number: "second").Status);
            Assert.Equal(2, world.With(static it => it.State.Letters.Count(static letter => letter.Subject == "Once")));
        }
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
