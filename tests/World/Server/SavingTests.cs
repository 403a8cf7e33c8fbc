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
    public void A_damaged_file_is_put_aside_and_the_world_starts_anew()
    {
        File.WriteAllText(WorldFile, "{\"Settings\":{\"Name\":");
        using (var world = TurnedWorld.Start(WorldFile))
            Assert.Equal("Amber Coast", world.With(it => it.Settings.Name));
        Assert.True(File.Exists(WorldFile + ".damaged"));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
