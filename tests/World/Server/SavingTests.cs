/*
 * Starts world servers on a real file in a temporary folder and checks what reaches the disk and
 * what the next start makes of it. The usual path is to start a world, change it through With or a
 * Visitor's requests, dispose it so that it is saved, tamper with the file, then start again on
 * the same path and compare. Beside the file, the tests meet its neighbours: ".new" holds a
 * version that has not yet taken its place, ".former" the copy of the last start, ".damaged" what
 * could not be read. Disk trouble is staged with links, truncated text or a Replace of the test's
 * own.
 */
using System.IO;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Threading;
using System.Threading.Tasks;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Saving;
using Velmora.LocalWorld.Simulation.Alliances;

namespace Velmora.Tests.World.Server;

public sealed class SavingTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so no case sees another's files, and Dispose
    /// removes them.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("velmora-world").FullName;

    private string WorldFile => Path.Combine(folder, "world.json");

    [Fact]
    public void Who_comes_back_finds_the_villages_as_they_must_be_by_now()
    {
        // This clock moves only when the test advances it.
        var clock = WorldClock.ByHand(DateTimeOffset.FromUnixTimeSeconds(1_800_000_000));
        string cookie;
        int level;
        using (var world = TurnedWorld.Start(WorldFile, clock))
        {
            using var visitor = Visitor.LoggedIn(world);
            visitor.Post("debug", new { command = "resource --fillup" });
            // Read before the order, so the check after the restart holds whatever level the
            // village began with.
            level = world.With(it => it.State.Villages[0].LevelOf(19));
            Assert.Equal(200, visitor.Post("building/build/29", new { buildingId = 19 }).Status);
            cookie = visitor.Cookie;
        }

        // The 80,000 seconds pass while no world runs, so the finished building can only come from
        // catching up after the second start.
        clock.Advance(80_000);
        using (var world = TurnedWorld.Start(WorldFile, clock))
        {
            // There is no new login here: the session itself has to survive the restart.
            using var visitor = new Visitor(world) { Cookie = cookie };
            Assert.Equal(level + 1, world.With(it => it.State.Villages[0].LevelOf(19)));
            Assert.Equal(200, visitor.Query("{ ownPlayer { name } }").Status);
        }
        // The cookie is still accepted, yet its own text must not stand in the file.
        Assert.DoesNotContain(cookie, File.ReadAllText(WorldFile));
    }

    /// <summary>
    /// The file is of December 2026 and has at least one of everything that a world keeps. Whoever has renamed a property finds its old name
    /// in the message: it must still be read.
    /// </summary>
    [Fact]
    public void A_world_of_an_older_version_keeps_all_that_it_had()
    {
        var saved = Resources.Read("saved-world.json").Single();
        // Works on a copy of the options in which a name in the file that no property takes makes
        // Deserialize throw, instead of being passed over.
        var strict = new WorldJson(new(WorldJson.Default.Options) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow });
        Assert.NotNull(JsonSerializer.Deserialize(saved, strict.WorldState));

        // The strict reading proves only that each name is known; a real start on the same text
        // shows that the values arrive too.
        File.WriteAllText(WorldFile, saved);
        using var world = TurnedWorld.Start(WorldFile);
        Assert.Equal([45_340, 45_500, 45_340, 41_570], world.With(static it => it.VillagesOf(it.Human).Single().Stock));
    }

    /// <summary>Neighbours' alliances once let nobody write who joined them.</summary>
    [Fact]
    public void Who_joined_an_alliance_in_an_older_world_can_call_it_for_help_by_now()
    {
        // Saves the member without any rights, as an older world would have left him.
        using (var world = TurnedWorld.Start(WorldFile))
            world.With(static it => it.AllianceOf(it.Human)!.MemberOf(it.Human).Rights = AllianceRights.None);

        using var later = TurnedWorld.Start(WorldFile);
        using var visitor = Visitor.LoggedIn(later);
        // This is answered with 200 only if the second start has given the member the right to
        // write to his alliance.
        Assert.Equal(200, visitor.Post("message/send", new { recipients = new[] { "[ally]" }, subject = "I need shields", message = "They are coming." }).Status);
    }

    /// <summary>There, one letter was both the sent and the received one, and some have come in the player's own name that nobody wrote.</summary>
    [Fact]
    public void A_note_to_oneself_of_an_older_world_can_be_thrown_away_on_one_side()
    {
        using (var world = TurnedWorld.Start(WorldFile))
        {
            world.With(static it =>
            {
                var own = it.Human.Id;
                it.State.Letters.Clear();
                // Adds two letters with an Occasion from the player to himself, one of them
                // archived. Nobody wrote these; the third, below, has a text and counts as
                // written.
                foreach (var isArchived in (bool[])[false, true])
                    it.State.Letters.Add(new() { Id = it.NextId(), SenderId = own, RecipientId = own, Occasion = "answer", Names = new() { ["subject"] = "Plans" }, IsArchived = isArchived });
                it.State.Letters.Add(new() { Id = it.NextId(), SenderId = own, RecipientId = own, Subject = "Plans", Text = "Horses first.", SentAt = it.Now, IsArchived = true });
            });
        }

        using var later = TurnedWorld.Start(WorldFile);
        using var visitor = Visitor.LoggedIn(later);
        // Single also checks that the two letters with an Occasion do not appear among the sent
        // ones.
        visitor.Send("DELETE", "api/message", new { id = new[] { Assert.Single(Letters("sent")).GetProperty("id").GetInt32() } });
        Assert.Empty(Letters("sent"));
        // Two remain in the archive: the archived letter with an Occasion and the received side of
        // the note. Deleting the sent side must not take the other along.
        Assert.Equal((2, "Horses first."), (Letters("archive").Count, Letters("archive")[^1].GetProperty("message").GetString()));

        // Asks the server anew at each call, so the same box can be compared before and after the
        // deletion.
        List<JsonElement> Letters(string box) => [.. visitor.Ask($"ownPlayer {{ messages {{ {box}(first: 9) {{ edges {{ node {{ id message }} }} }} }} }}")
            .GetProperty("messages").GetProperty(box).GetProperty("edges").EnumerateArray().Select(static edge => edge.GetProperty("node"))];
    }

    [Fact]
    public void Whoever_closes_the_program_each_evening_hears_from_those_whom_he_has_passed()
    {
        var clock = WorldClock.ByHand(DateTimeOffset.FromUnixTimeSeconds(1_800_000_000));
        // The number is that of all such letters in the world: none after the first evening, one
        // in total after the second.
        Assert.Equal(0, PassMidnight());
        Assert.Equal(1, PassMidnight());

        int PassMidnight()
        {
            // The world is closed at the end of each call, so whatever the second evening is
            // compared with has to come out of the file.
            using var world = TurnedWorld.Start(WorldFile, clock);
            world.With(static it => it.VillagesOf(it.Human).First().Buildings.ForEach(static building => building.Level++));
            // The day passes while the world is open; the letters are counted before it closes.
            clock.Advance(Duration.Day);
            return world.With(static it => it.State.Letters.Count(static letter => letter.Occasion == "passed"));
        }
    }

    [Fact]
    public void A_kill_in_the_middle_of_saving_costs_nothing()
    {
        using (var world = TurnedWorld.Start(WorldFile))
            world.With(it => it.State.Players[0].Gold = 4711);
        // The first 500 characters of a good version stand for a process that ended while writing.
        // The next start has to ignore them and read the intact file.
        File.WriteAllText(WorldFile + ".new", File.ReadAllText(WorldFile)[..500]);

        using (var world = TurnedWorld.Start(WorldFile))
            Assert.Equal(4711, world.With(it => it.State.Players[0].Gold));
    }

    [Fact]
    public void A_damaged_file_is_put_aside_the_world_starts_anew_and_the_player_hears_of_it()
    {
        // The JSON breaks off in the middle of a value, and no earlier version exists to go back
        // to.
        File.WriteAllText(WorldFile, "{\"Settings\":{\"Name\":");
        List<KeptWorld> kept = [];
        using (var world = WorldServer.Start(new() { File = WorldFile, Settings = new() { Size = 101 }, WasKept = kept.Add }))
            Assert.Equal("Amber Coast", world.With(it => it.Settings.Name));
        // The reason is Damaged because nothing could be restored. With a copy of an earlier start
        // it would be DamagedAndRestored, as another test here expects.
        Assert.Equal([new(WorldFile + ".damaged", WhyKept.Damaged)], kept);
        Assert.True(File.Exists(kept[0].File));
    }

    [Fact]
    public void Others_on_the_machine_cannot_read_a_world()
    {
        // Unix file modes cannot be asked for on Windows; there the test passes without checking
        // anything.
        if (OperatingSystem.IsWindows())
            return;
        // The folder "data" does not exist yet, so its mode is the one that the server gives it.
        var file = Path.Combine(folder, "data", "world.json");
        using (var world = TurnedWorld.Start(file))
            world.With(static it => it.Human.Gold = 1);
        // The folder must have mode 700 and the file 600: all for the owner, nothing for group or
        // others.
        Assert.Equal(
            (UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, UnixFileMode.UserRead | UnixFileMode.UserWrite),
            (File.GetUnixFileMode(Path.GetDirectoryName(file)!), File.GetUnixFileMode(file)));
    }

    /// <summary>
    /// One text breaks off, one is empty, and one is valid JSON that holds no world. All three must
    /// count as damaged.
    /// </summary>
    [Theory]
    [InlineData("{\"Settings\":{\"Name\":")]
    [InlineData("")]
    [InlineData("{}")]
    public void A_damaged_world_goes_on_from_where_the_last_start_found_it(string damaged)
    {
        // The first round saves 4711. The second start finds that version, which is kept as the
        // copy, and then saves 4712. When the file is damaged, 4712 is lost and 4711 must come
        // back.
        foreach (var gold in (int[])[4711, 4712])
        {
            using var played = TurnedWorld.Start(WorldFile);
            played.With(it => it.State.Players[0].Gold = gold);
        }
        File.WriteAllText(WorldFile, damaged);

        using (var world = TurnedWorld.Start(WorldFile))
            Assert.Equal(4711, world.With(it => it.State.Players[0].Gold));
        // What was put aside must be the damaged text unchanged, even when it is empty.
        Assert.Equal(damaged, File.ReadAllText(WorldFile + ".damaged"));
    }

    [Fact]
    public void A_world_that_the_disk_cannot_read_goes_on_from_where_the_last_start_found_it()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only there a file can be had that no disk gives back.");
        foreach (var gold in (int[])[4711, 4712])
        {
            using var played = TurnedWorld.Start(WorldFile);
            played.With(it => it.Human.Gold = gold);
        }
        File.Delete(WorldFile);
        // The link can be opened, but a read from its beginning fails with an I/O error, as
        // nothing is mapped at the start of the process's memory. So this is a failing read, not
        // bad content.
        File.CreateSymbolicLink(WorldFile, "/proc/self/mem");

        List<KeptWorld> kept = [];
        // A short Patience keeps the test from waiting long for a read that will not succeed.
        using var world = WorldServer.Start(new() { File = WorldFile, Patience = 0.1, WasKept = kept.Add });
        Assert.Equal(4711, world.With(static it => it.Human.Gold));
        Assert.Equal([new(WorldFile + ".damaged", WhyKept.DamagedAndRestored)], kept);
    }

    [Fact]
    public void A_file_that_is_lost_while_somebody_plays_leaves_the_good_copy_alone()
    {
        foreach (var gold in (int[])[4711, 4712, 4713])
        {
            using var played = TurnedWorld.Start(WorldFile);
            // The file vanishes after the third start has read 4712 and before the change to 4713
            // is saved.
            if (gold == 4713)
                File.Delete(WorldFile);
            played.With(it => it.Human.Gold = gold);
        }
        // The save has to work without a file to replace.
        Assert.Contains("4713", File.ReadAllText(WorldFile));
        File.Delete(WorldFile);

        using var world = TurnedWorld.Start(WorldFile);
        // The copy still holds 4711 from the second round, not 4712. It is therefore not taken
        // when a start reads the file, but from what lies on the disk at a later save; here
        // nothing lay there, and the older copy had to stay.
        Assert.Equal(4711, world.With(static it => it.Human.Gold));
    }

    [Fact]
    public void Somebody_hears_when_nothing_can_be_saved_and_when_it_can_again()
    {
        // A file stands where the folder should be, as good as a full disk.
        File.WriteAllText(Path.Combine(folder, "sub"), "");
        var file = Path.Combine(folder, "sub", "world.json");
        // A blocking collection lets the test wait up to ten seconds for each call of
        // SavingFailed: true when saving has failed, false when it works again.
        var heard = new System.Collections.Concurrent.BlockingCollection<bool>();
        using (var world = WorldServer.Start(new() { File = file, Settings = new() { Size = 101 }, SavingFailed = heard.Add }))
        {
            world.With(it => it.State.Players[0].Gold = 4711);
            Assert.True(heard.TryTake(out var hasFailed, millisecondsTimeout: 10_000, TestContext.Current.CancellationToken) && hasFailed);
            // No further order follows, so the server has to try again by itself.
            File.Delete(Path.Combine(folder, "sub"));
            Assert.True(heard.TryTake(out hasFailed, millisecondsTimeout: 10_000, TestContext.Current.CancellationToken) && !hasFailed);
        }
        // What was changed while nothing could be saved must not be lost.
        Assert.Contains("4711", File.ReadAllText(file));
    }

    [Fact]
    public void What_finds_no_room_takes_none_either()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only there a full disk is a file.");
        var heard = new System.Collections.Concurrent.BlockingCollection<bool>();
        using (var world = WorldServer.Start(new() { File = WorldFile, Settings = new() { Size = 101 }, SavingFailed = heard.Add }))
        {
            // Each write through this link fails for want of space. It is laid only after the
            // start, so that only later saves meet it.
            File.CreateSymbolicLink(WorldFile + ".new", "/dev/full");
            world.With(it => it.State.Players[0].Gold = 4711);
            Assert.True(heard.TryTake(out var hasFailed, millisecondsTimeout: 10_000, TestContext.Current.CancellationToken) && hasFailed);
            // Nobody here removes the link. Good news can only come if the server clears away its
            // failed ".new" and writes a fresh one.
            Assert.True(heard.TryTake(out hasFailed, millisecondsTimeout: 10_000, TestContext.Current.CancellationToken) && !hasFailed);
        }
        Assert.True(File.Exists(WorldFile));
    }

    /// <summary>As a virtual disk does whose own disk is full: each call succeeds, and a part of the file is gone, wherever it lies.</summary>
    [Fact]
    public void What_a_disk_loses_without_a_word_is_noticed()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only there the system forgets what it has written.");
        // Two parts of different length, 270,000 bytes together, so that the check has to carry on
        // across the seam between them.
        byte[][] parts = [[.. Enumerable.Repeat((byte)'a', 70_000)], [.. Enumerable.Repeat((byte)'b', 200_000)]];
        byte[] whole = [.. parts[0], .. parts[1]];
        File.WriteAllBytes(WorldFile, whole);
        Assert.True(Holds());
        // Loses one byte at a time: the first, the last of part one (69,999), the first of part
        // two (70,000), one inside part two and the very last (269,999).
        foreach (var hole in (int[])[0, 69_999, 70_000, 180_000, whole.Length - 1])
        {
            // The lost byte becomes zero and the length stays the same, so comparing lengths would
            // not notice it.
            File.WriteAllBytes(WorldFile, [.. whole[..hole], 0, .. whole[(hole + 1)..]]);
            Assert.False(Holds(), $"Byte {hole} is lost.");
        }
        // Here the length is wrong: one byte is missing at the end.
        File.WriteAllBytes(WorldFile, whole[..^1]);
        Assert.False(Holds());

        // It takes everything and keeps nothing.
        var heard = new System.Collections.Concurrent.BlockingCollection<bool>();
        File.Delete(WorldFile);
        using (var world = WorldServer.Start(new() { File = WorldFile, Settings = new() { Size = 101 }, Patience = 0, SavingFailed = heard.Add }))
        {
            // Writes to this link succeed and reading it back gives nothing, so only a comparison
            // after writing can tell the loss.
            File.CreateSymbolicLink(WorldFile + ".new", "/dev/null");
            world.With(static it => it.Human.Gold = 4711);
            Assert.True(heard.TryTake(out var hasFailed, millisecondsTimeout: 10_000, TestContext.Current.CancellationToken) && hasFailed);
        }
        Assert.Contains("4711", File.ReadAllText(WorldFile));

        // Compares the file with the parts in their order, as if they were one piece.
        bool Holds() => Disk.Holds(WorldFile, [.. parts.Select(static part => (ReadOnlyMemory<byte>)part)]);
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
            // One order succeeds and one is refused, so that both kinds of answer have to outlast
            // the restart.
            Assert.Equal(200, visitor.Post("message/send", order, number: "first").Status);
            Assert.Equal(400, visitor.Post("building/build/999", number: "refused").Status);
        }

        using (var world = TurnedWorld.Start(WorldFile))
        {
            using var visitor = new Visitor(world) { Cookie = cookie };
            // The number marks this as the same order: it gets its 200 again, but no second letter
            // may come of it.
            Assert.Equal(200, visitor.Post("message/send", order, number: "first").Status);
            Assert.Equal(400, visitor.Post("building/build/999", number: "refused").Status);
            // Letters are counted in the player's own box, which works because the recipient's
            // name is his own in these worlds.
            Assert.Single(world.With(static it => it.Post.To(it.Human).Where(static letter => letter.Subject == "Once")));
            // The same content under another number is a new order, so there are two letters
            // afterwards.
            Assert.Equal(200, visitor.Post("message/send", order, number: "second").Status);
            Assert.Equal(2, world.With(static it => it.Post.To(it.Human).Count(static letter => letter.Subject == "Once")));
        }
    }

    /// <summary>Some systems let nobody replace a file that is being read, by a virus scanner or a backup.</summary>
    [Fact]
    public void A_file_that_somebody_reads_for_a_while_costs_no_orders()
    {
        // Leaves a first version on the disk, which the test reads below and from which ".former"
        // comes.
        using (var before = TurnedWorld.Start(WorldFile))
            before.With(static it => it.Human.Gold = 1);
        var begin = TimeProvider.System.GetTimestamp();
        List<bool> heard = [];
        using (var world = WorldServer.Start(new() { File = WorldFile, SavingFailed = heard.Add, Replace = Replace }))
        {
            using var visitor = Visitor.LoggedIn(world);
            Assert.Equal(200, visitor.Post("message/send", new { recipients = new[] { "Maren" }, subject = "Written just before the end", message = "." }).Status);
            // The order has been answered while the old version still stands there. Closing the
            // world then has to wait until Replace lets the new one through. The check relies on
            // getting here within the 1.5 seconds.
            Assert.DoesNotContain("just before the end", File.ReadAllText(WorldFile));
        }
        Assert.Contains("just before the end", File.ReadAllText(WorldFile));
        Assert.True(File.Exists(WorldFile + ".former"), "The copy of the last start is gone, though the disk has room.");
        // So short a refusal must not be reported as a failure.
        Assert.Empty(heard);

        void Replace(string fresh, string path)
        {
            if (TimeProvider.System.GetElapsedTime(begin).TotalSeconds < 1.5)
                throw new UnauthorizedAccessException("Access to the path is denied.");
            File.Move(fresh, path, overwrite: true);
        }
    }

    /// <summary>As a virus scanner may, for longer than a program that is closed waits.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData("half")]
    [InlineData("older")]
    [InlineData("another world's")]
    [InlineData("the first evening's")]
    public void What_could_not_take_its_place_before_the_end_does_at_the_next_start(string? instead)
    {
        var clock = WorldClock.ByHand(DateTimeOffset.FromUnixTimeSeconds(1_800_000_000));
        using (var before = TurnedWorld.Start(WorldFile, clock))
            before.With(static it => it.Human.Gold = 4711);
        // Gives the second version a later time, 1,800,000,060 against 1,800,000,000 in the file.
        // The case "older" depends on this difference.
        clock.Advance(seconds: 60);
        // Replace refuses throughout, so 4712 gets no further than ".new" while the file keeps
        // 4711.
        using (var world = StartWhileHeld())
            world.With(static it => it.Human.Gold = 4712);
        // As long as the waiting version cannot take its place, a start must fail rather than go
        // on from the older file. It must also leave ".new" alone, which is read next.
        Assert.Throws<IOException>(() => StartWhileHeld().Dispose());

        var last = WorldFile + ".new";
        var text = File.ReadAllText(last);
        if (instead is not null)
        {
            // "half" lacks its last character and is no valid JSON. "older" gets the time
            // 1,799,999,999, one second before that of the file. "another world's" differs in when
            // it was founded. These three must be refused.
            File.WriteAllText(last, instead switch
            {
                "half" => text[..^1],
                "older" => text.Replace("\"Now\":1800000060", "\"Now\":1799999999", StringComparison.Ordinal),
                "another world's" => text.Replace("\"FoundedAt\":1", "\"FoundedAt\":2", StringComparison.Ordinal),
                // It was founded anew at the login, and what is held is from before.
                _ => text.Replace("\"FoundedAt\":17", "\"FoundedAt\":16", StringComparison.Ordinal).Replace("\"IsUntouched\":true", "\"IsUntouched\":false", StringComparison.Ordinal),
            });
            // Guards the cases themselves: if a property were renamed, Replace would find nothing
            // and the case would test the unchanged text.
            Assert.NotEqual(text, File.ReadAllText(last));
        }

        using (var world = TurnedWorld.Start(WorldFile, clock))
            Assert.Equal(instead is null or "the first evening's" ? 4712 : 4711, world.With(static it => it.Human.Gold));
        // Taken over or refused, the waiting version must be gone afterwards, so that no later
        // start meets it again.
        Assert.False(File.Exists(last));

        WorldServer StartWhileHeld() => WorldServer.Start(new()
        {
            Clock = clock,
            File = WorldFile,
            Patience = 0.1,
            Replace = static (_, _) => throw new IOException("The process cannot access the file because it is being used by another process."),
        });
    }

    /// <summary>Else a new world began, and its first version took the damaged one for the copy of the last start.</summary>
    [Fact]
    public void A_damaged_file_that_cannot_be_put_aside_leaves_the_good_copy_alone()
    {
        // After two rounds the file holds 4712 and the copy 4711, as in the tests above.
        foreach (var gold in (int[])[4711, 4712])
        {
            using var played = TurnedWorld.Start(WorldFile);
            played.With(it => it.Human.Gold = gold);
        }
        File.WriteAllText(WorldFile, "{");
        // Nothing can be moved there, as if the damaged one were held.
        Directory.CreateDirectory(WorldFile + ".damaged");
        // The start has to fail here. Beginning a new world would save over the damaged file and
        // could cost the copy.
        Assert.Throws<IOException>(() => WorldServer.Start(new() { File = WorldFile, Patience = 0.1 }).Dispose());

        Directory.Delete(WorldFile + ".damaged");
        // Once the way is free, the same start puts the damaged file aside and restores 4711.
        using var world = TurnedWorld.Start(WorldFile);
        Assert.Equal(4711, world.With(static it => it.Human.Gold));
    }

    [Fact]
    public void What_the_player_was_told_is_done_is_in_the_file()
    {
        using var world = TurnedWorld.Start(WorldFile);
        using var visitor = Visitor.LoggedIn(world);
        for (var i = 0; i < 20; i++)
        {
            Assert.Equal(200, visitor.Post("message/send", new { recipients = new[] { "Maren" }, subject = $"Letter {i}.", message = "." }).Status);
            // The file is read while the world is still running, so the save has to be complete
            // before the answer goes out. Twenty rounds give an answer that comes too early more
            // chances to show.
            Assert.Contains($"Letter {i}.", File.ReadAllText(WorldFile));
        }
    }

    [Fact]
    public async Task While_an_order_waits_for_the_disk_others_are_answered()
    {
        using var disk = new ManualResetEventSlim(initialState: true);
        using var world = WorldServer.Start(new() { File = WorldFile, Settings = new() { Size = 101 }, Replace = Replace });
        using var visitor = Visitor.LoggedIn(world);
        // Until here Replace ran freely, for the start and the login. From now on each save stands
        // still in it.
        disk.Reset();
        var order = Task.Run(() => visitor.Post("message/send", new { recipients = new[] { "Maren" }, subject = "Slow", message = "." }), TestContext.Current.CancellationToken);
        // Waits until the letter can be seen in the world. This also shows that queries are
        // answered before the letter is on the disk.
        while (visitor.Ask("ownPlayer { messages { sent(first: 1) { edges { node { subject } } } } }").ToString() is var inbox && !inbox.Contains("Slow"))
            await Task.Yield();
        // This order gets its answer although Replace is still blocked, so it does not wait for
        // the save.
        Assert.Equal(200, visitor.Post("village/change-current", new { newVillageId = world.With(static it => it.VillagesOf(it.Human).Last().Id) }).Status);
        Assert.False(order.IsCompleted);
        disk.Set();
        Assert.Equal(200, (await order).Status);

        void Replace(string fresh, string path)
        {
            // The limit lets a failed test end instead of hanging; after ten seconds the move goes
            // ahead anyway.
            disk.Wait(millisecondsTimeout: 10_000);
            File.Move(fresh, path, overwrite: true);
        }
    }

    /// <summary>Where each save takes seconds, an order that its client repeats would wait for one more each time, and for what the player looks at meanwhile.</summary>
    [Fact]
    public async Task A_repeated_order_waits_for_the_save_under_way_and_for_no_other()
    {
        // Each save takes one permit. A hundred of them let the start and the login pass.
        using var disk = new SemaphoreSlim(initialCount: 100);
        // The first counts saves that have reached Replace, the second those that were let
        // through.
        var (begun, saves) = (0, 0);
        using var world = WorldServer.Start(new() { File = WorldFile, Settings = new() { Size = 101 }, Replace = Replace });
        var village = world.With(static it => it.VillagesOf(it.Human).Last().Id);
        using var visitor = Visitor.LoggedIn(world);
        // Takes all permits that are left without waiting, so that each save from here on needs a
        // Release.
        while (disk.Wait(0, TestContext.Current.CancellationToken))
        {
        }
        (begun, saves) = (0, 0);
        List<Task<Reply>> tries = [Task.Run(Order, TestContext.Current.CancellationToken)];
        // The first order's save must already be in Replace before anything else changes;
        // otherwise that change would be part of it.
        while (Volatile.Read(ref begun) == 0)
            await Task.Yield();
        // Changes the world after the version under way was written, so that another save becomes
        // due. The repeated orders must not wait for that one.
        Assert.Equal(200, visitor.Post("village/change-current", new { newVillageId = village }).Status);
        tries.AddRange(Enumerable.Range(0, 2).Select(_ => Task.Run(Order, TestContext.Current.CancellationToken)));
        // All three tries must have reached the server before a save is let through; else a late
        // one would prove nothing.
        while (world.Received("message/send").Count < tries.Count)
            await Task.Yield();
        Assert.DoesNotContain(tries, static order => order.IsCompleted);
        // Lets exactly one save through; the next one stops in Replace before it is counted.
        disk.Release();
        var answers = Task.WhenAll(tries);
        // If a try waited for a second save, it would still hang after these five seconds, as
        // Replace holds that save for ten.
        await Task.WhenAny(answers, Task.Delay(5_000, TestContext.Current.CancellationToken));
        Assert.Equal((true, 1), (answers.IsCompleted, saves));
        // Frees whatever is still waiting, and the save at closing.
        disk.Release(100);
        Assert.All(await answers, static reply => Assert.Equal(200, reply.Status));

        Reply Order() => visitor.Post("message/send", new { recipients = new[] { "Maren" }, subject = "Slow", message = "." }, number: "repeated");
        void Replace(string fresh, string path)
        {
            Interlocked.Increment(ref begun);
            disk.Wait(millisecondsTimeout: 10_000);
            Interlocked.Increment(ref saves);
            File.Move(fresh, path, overwrite: true);
        }
    }

    [Fact]
    public void Who_is_not_logged_in_leaves_nothing_in_a_world()
    {
        using var world = TurnedWorld.Start(WorldFile);
        using var visitor = Visitor.LoggedIn(world);
        var order = new { recipients = new[] { "Maren" }, subject = "Once", message = "And no more." };
        Assert.Equal(200, visitor.Post("message/send", order, number: "first").Status);
        // With the file gone, any save from here on would show itself by creating it again.
        File.Delete(WorldFile);

        using (var stranger = new Visitor(world))
        {
            // Each refused order has a number of its own. None may be remembered, or they could
            // push out the answers kept for the player.
            for (var i = 0; i < 600; i++)
            {
                Assert.Equal(401, stranger.Post("message/send", order, number: $"{i}").Status);
                stranger.Post("auth/logout", number: $"out {i}");
            }
            Assert.Equal(400, stranger.Login("guessed").Status);
        }
        Assert.False(File.Exists(WorldFile), "Somebody without a login lets the world be written.");
        // The answer to the player's first order must still be known after all that: the same
        // number brings 200 and no second letter.
        Assert.Equal(200, visitor.Post("message/send", order, number: "first").Status);
        Assert.Single(world.With(static it => it.Post.To(it.Human).Where(static letter => letter.Subject == "Once")));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
