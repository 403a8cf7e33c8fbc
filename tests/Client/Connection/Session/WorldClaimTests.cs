/*
 * Checks how WorldClaim lets one program at a time hold the worlds of a folder, at an address that
 * lasts from one start to the next. Each test gets a temporary folder of its own and works on real
 * files and ports: worlds.port keeps the port, worlds.lock is the lock, and between claims the
 * tests occupy, replace, date or shut these. IsHeld, IsLost, Port and FormerPort tell the outcome.
 * In two tests DeviceWorlds takes over the claim's Port and Door and runs the worlds on them.
 */
using System.Globalization;
using System.IO;
using System.Net;
using System.Net.Http;
using System.Net.Sockets;
using Velmora.LocalWorld;

namespace Velmora.Tests.Client.Session;

public sealed class WorldClaimTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("velmora-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void The_second_program_takes_over_at_the_same_address()
    {
        using var first = new WorldClaim(folder);
        using var second = new WorldClaim(folder);
        // The second claim holds nothing, yet already knows the port of the first.
        Assert.Equal((true, false, first.Port), (first.IsHeld, second.IsHeld, second.Port));
        Assert.False(second.TryTake());

        // The using declaration disposes this claim once more at the end, so a second Dispose must
        // do no harm; Port is still read after the first.
        first.Dispose();
        Assert.True(second.TryTake());
        Assert.Equal(first.Port, second.Port);
    }

    [Fact]
    public void An_address_that_somebody_else_uses_is_left_to_him_for_good()
    {
        using var stranger = new TcpListener(IPAddress.Loopback, 0);
        stranger.Start();
        var taken = ((IPEndPoint)stranger.LocalEndpoint).Port;
        // Written by hand as if an earlier claim had used this port. The claim reads it as
        // FormerPort, finds it occupied and has to settle on another.
        File.WriteAllText(Path.Combine(folder, "worlds.port"), $"{taken}");

        int port;
        using (var claim = new WorldClaim(folder))
            Assert.NotEqual(claim.FormerPort, port = claim.Port);
        // The old port is free again from here on. The next claim must still stay with the newer
        // one, which its FormerPort shows to have been stored.
        stranger.Stop();
        using var next = new WorldClaim(folder);
        Assert.Equal((port, port), (next.Port, next.FormerPort));
    }

    [Fact]
    public void A_port_that_cannot_be_read_is_as_good_as_none()
    {
        // Claims and lets go at once, just to leave a worlds.port behind; FileMode.Open below
        // fails without one.
        using (new WorldClaim(folder))
        {
        }

        // FileShare.None shuts the claim out of the file, so the former port is unknown, but the
        // worlds are held all the same.
        using var backup = new FileStream(Path.Combine(folder, "worlds.port"), FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        using var claim = new WorldClaim(folder);
        Assert.Equal((true, null), (claim.IsHeld, claim.FormerPort));
    }

    [Fact]
    public void Nobody_can_take_the_address_before_the_worlds_are_open()
    {
        using var claim = new WorldClaim(folder);
        using var stranger = new TcpListener(IPAddress.Loopback, claim.Port);
        // The claim itself already occupies the port, so nobody can slip in before the server
        // starts. Door then hands this hold to DeviceWorlds, which has to answer at the same port.
        Assert.Throws<SocketException>(stranger.Start);

        using var worlds = new DeviceWorlds(folder, new() { Port = claim.Port, Door = claim.Door });
        Assert.Equal(claim.Port, worlds.Address.Port);
        using var http = new HttpClient();
        using var answer = http.Send(new(HttpMethod.Get, worlds.ListAddress), TestContext.Current.CancellationToken);
        Assert.True(answer.IsSuccessStatusCode);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_deletes_the_folder_and_begins_anew_loses_nothing_to_the_old_window(bool wasClockAhead)
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Nobody can delete it there while a window is open.");
        using var old = new WorldClaim(folder);
        // IsReplaced lets the old worlds learn that their claim is lost; from then on they must
        // not write to the folder.
        var oldWorlds = new DeviceWorlds(folder, new() { Port = old.Port, Door = old.Door, IsReplaced = () => old.IsLost });
        oldWorlds.Rehearse();
        // A backup brings the lock back as it was.
        var file = Path.Combine(folder, "worlds.lock");
        // The new lock gets the very time of the old one, in one case a day ahead, so the date
        // can't tell the two files apart.
        var time = File.GetLastWriteTimeUtc(file).AddDays(wasClockAhead ? 1 : 0);
        File.SetLastWriteTimeUtc(file, time);
        Directory.Delete(folder, recursive: true);
        Directory.CreateDirectory(folder);
        File.WriteAllText(file, "");
        File.SetLastWriteTimeUtc(file, time);

        using (var claim = new WorldClaim(folder))
            Assert.Equal((true, false, true), (claim.IsHeld, claim.IsLost, old.IsLost));
        // The new window is closed first.
        file = Path.Combine(folder, "world-2.json");
        File.WriteAllText(file, "the new game");
        // Disposed after the new game is written, since a late save by the old worlds would
        // overwrite it here.
        oldWorlds.Dispose();
        Assert.Equal("the new game", File.ReadAllText(file));
    }

    /// <summary>Backups and synchronised folders bring back older files, some with their dates.</summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void A_copy_that_is_put_back_takes_the_worlds_from_nobody(int days)
    {
        var (file, copy) = (Path.Combine(folder, "worlds.port"), Path.Combine(folder, "copy"));
        using (new WorldClaim(folder))
            File.Copy(file, copy);
        // Occupies the port that the copy names, the first field of its text. The next claim
        // therefore has to take another port, and the copy put back later names a wrong one.
        using var other = new TcpListener(IPAddress.Loopback, int.Parse(File.ReadAllText(copy).Split(' ')[0], CultureInfo.InvariantCulture));
        other.Start();

        int port;
        using (var claim = new WorldClaim(folder))
        {
            port = claim.Port;
            File.Move(copy, file, overwrite: true);
            using (var second = new WorldClaim(folder))
                Assert.Equal((false, false), (claim.IsLost, second.IsHeld));
            if (!OperatingSystem.IsWindows())
            {
                // The lock comes back, too.
                var @lock = Path.Combine(folder, "worlds.lock");
                File.WriteAllText(copy, "");
                // One day older or newer than the present lock: neither may make the running claim
                // think itself replaced.
                File.SetLastWriteTimeUtc(copy, File.GetLastWriteTimeUtc(@lock).AddDays(days));
                File.Move(copy, @lock, overwrite: true);
                Assert.False(claim.IsLost);
            }
        }

        // The next start finds the worlds where they were.
        using var next = new WorldClaim(folder);
        // The copy put back named the occupied port, yet the next claim must know the one that was
        // really in use.
        Assert.Equal(port, next.FormerPort);
    }

    [Fact]
    public void A_copy_that_may_only_be_read_has_one_keeper_all_the_same()
    {
        if (OperatingSystem.IsWindows())
            return;
        using (new WorldClaim(folder))
        {
        }

        var files = Directory.GetFiles(folder, "worlds.*");
        foreach (var file in files)
            File.SetUnixFileMode(file, UnixFileMode.UserRead);
        Options.Parse(["--data", folder]).MakeDataPrivate();
        // Expects the port file and the lock; if the pattern found nothing, the loop below would
        // check nothing and pass.
        Assert.Equal(2, files.Length);
        foreach (var file in files)
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
    }

    [Fact]
    public void Where_nothing_can_be_written_one_plays_all_the_same()
    {
        var file = Path.Combine(folder, "file");
        File.WriteAllText(file, "");
        // The path given as the folder is a plain file, so nothing can be created beneath it.
        using var nowhere = new WorldClaim(file);
        Assert.True(nowhere is { IsHeld: true, Port: > 0 });

        // The folder is there, but its disk lets nobody write.
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Only users with special rights make links there.");
        // A link to itself can't be opened, which has the effect of a lock that can't be written,
        // even for a user with all rights.
        File.CreateSymbolicLink(Path.Combine(folder, "worlds.lock"), "worlds.lock");
        using var readOnly = new WorldClaim(folder);
        Assert.True(readOnly is { IsHeld: true, Port: > 0 });
    }
}
