/*
 * Checks that preferences outlive restarts, damaged or locked files and a second program that
 * writes to the same folder. Each test gets its own temporary folder, opened in the constructor
 * and let go in Dispose. Opening the folder again plays a new start: Plain and Protected then lead
 * to new stores, while a store fetched earlier goes on working and plays the other program. The
 * way to the stores is static, so every test has to leave it closed for the next one.
 */
using System.IO;
using System.Threading.Tasks;
using Velmora.Engine;

namespace Velmora.Tests.Engine.Storage;

public sealed class PreferencesTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("velmora").FullName;

    public PreferencesTests() => Preferences.Open(folder);

    public void Dispose()
    {
        // Closed before the folder goes, so that the static stores no longer point to a place that
        // is deleted.
        Preferences.Open(null);
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Saving has to come first, because the new stores know only what the files hold.
    /// </summary>
    private void Restart()
    {
        Preferences.SaveAll();
        Preferences.Open(folder);
    }

    [Fact]
    public void What_was_set_is_there_after_a_restart_and_what_was_deleted_is_gone()
    {
        // A million characters. Texts of this size are kept in files of their own in the folder
        // "preferences", which is why preferences.json stays below 1000 bytes further down.
        var map = string.Concat(Enumerable.Repeat("0123456789", 100_000));
        Preferences.Plain.SetInt("filter", -31);
        Preferences.Plain.SetText("name", "Ørsted \"七\"\n");
        // The key holds separators and a step upwards, so it can't serve as a file name as it
        // stands.
        Preferences.Plain.SetText("../map/of world", map);
        Preferences.Plain.SetText("old map", map);
        Restart();

        Assert.Equal(-31, Preferences.Plain.GetInt("filter", 7));
        Assert.Equal("Ørsted \"七\"\n", Preferences.Plain.GetText("name"));
        Assert.Equal(map, Preferences.Plain.GetText("../map/of world"));
        Assert.True(new FileInfo(Path.Combine(folder, "preferences.json")).Length < 1000);

        Preferences.Plain.SetText("old map", "short");
        Preferences.Plain.Delete("../map/of world");
        Restart();

        Assert.False(Preferences.Plain.Has("../map/of world"));
        Assert.Equal("short", Preferences.Plain.GetText("old map"));
        // "name" holds a text that is no number, so the given fallback comes back instead of an
        // exception.
        Assert.Equal(7, Preferences.Plain.GetInt("name", 7));
        // One long text was deleted and the other replaced by a short one, so neither may leave
        // its file behind.
        Assert.Empty(Directory.GetFiles(Path.Combine(folder, "preferences")));
    }

    [Fact]
    public void What_another_program_has_set_is_there_when_it_is_read_again()
    {
        // The reference is taken before the folder is opened again, so two stores now work on the
        // same file.
        var early = Preferences.Protected;
        early.SetText("mine", "1");
        Preferences.Open(folder);
        Preferences.Protected.SetText("theirs", "2");
        Preferences.Protected.SetText("mine", "3");
        Preferences.SaveAll();

        Assert.False(early.Has("theirs"));
        // Reading again with "other" brings nothing in. Only the call without a name fetches
        // "theirs".
        early.ReadAgain("other");
        Assert.False(early.Has("theirs"));
        early.ReadAgain();
        // "mine" stays "1" although the file says "3": what a store has set itself and not yet
        // saved wins over what it reads.
        Assert.Equal(("1", "2"), (early.GetText("mine"), early.GetText("theirs")));

        Preferences.Protected.Delete("theirs");
        Preferences.SaveAll();
        // Reading again also takes away what the other program deleted, but not the store's own
        // "mine".
        early.ReadAgain();
        Assert.Equal((true, false), (early.Has("mine"), early.Has("theirs")));
    }

    [Fact]
    public void Drafts_of_a_program_that_was_killed_are_swept_away_and_nothing_else()
    {
        // Only the first file is both old and named like a draft of this kind. The second is named
        // alike but new, the third is old but has another name, so both must stay.
        string[] files = ["worlds.port.19686.new", "worlds.port.19687.new", "brand.new"];
        foreach (var file in files)
            File.WriteAllText(Path.Combine(folder, file), "");
        File.SetLastWriteTimeUtc(Path.Combine(folder, files[0]), new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc));
        File.SetLastWriteTimeUtc(Path.Combine(folder, files[2]), new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc));

        Preferences.Open(folder);
        // Both sides are sorted, because GetFiles promises no order.
        Assert.Equal(files[1..].Order(), Directory.GetFiles(folder).Select(Path.GetFileName).Order());
    }

    [Theory]
    [InlineData("{ \"a\": \"1\", ")]
    [InlineData("[1, 2]")]
    [InlineData("{ \"a\": { } }")]
    [InlineData("")]
    public void A_damaged_file_costs_the_preferences_and_not_the_start(string content)
    {
        File.WriteAllText(Path.Combine(folder, "preferences.json"), content);

        Preferences.Open(folder);
        // For the row that breaks off after "1" the answer is 5 as well: nothing is salvaged from
        // a file that can't be read as a whole.
        Assert.Equal(5, Preferences.Plain.GetInt("a", 5));

        // The damaged content must not stand in the way of the next save either.
        Preferences.Plain.SetInt("a", 6);
        Restart();
        Assert.Equal(6, Preferences.Plain.GetInt("a"));
    }

    [Fact]
    public void One_odd_value_costs_only_itself_and_a_damaged_file_is_kept()
    {
        var path = Path.Combine(folder, "preferences.json");
        // The file as a whole is valid JSON here, so only the entry whose value is an object is
        // dropped.
        File.WriteAllText(path, """{ "language": "de", "odd": { }, "zoom": 3 }""");
        Preferences.Open(folder);
        Assert.Equal(("de", false), (Preferences.Plain.GetText("language"), Preferences.Plain.Has("odd")));

        // The file is damaged while the store is open. Saving must notice that, put the damaged
        // content aside under ".damaged" and write what is in memory, so "de" survives together
        // with the new "consent".
        File.WriteAllText(path, "{ \"language\": \"de");
        Preferences.Plain.SetInt("consent", 1);
        Restart();
        Assert.Equal(("de", 1), (Preferences.Plain.GetText("language"), Preferences.Plain.GetInt("consent")));
        Assert.Equal("{ \"language\": \"de", File.ReadAllText(path + ".damaged"));
    }

    [Fact]
    public void Two_programs_keep_each_others_settings()
    {
        Preferences.Plain.SetText("language", "en");
        Preferences.Plain.SetInt("sound", 1);
        Preferences.SaveAll();
        // This store still believes in "en" and a sound of 1 while the next one changes both.
        var first = Preferences.Plain;
        Preferences.Open(folder);
        Preferences.Plain.SetText("language", "de");
        Preferences.Plain.Delete("sound");
        Preferences.Plain.Save();

        first.SetInt("consent", 1);
        // Saving may write only what this store changed itself. If it wrote all it knows, "en" and
        // the deleted "sound" would come back.
        first.Save();
        Preferences.Open(folder);
        Assert.Equal(("de", 1, false), (Preferences.Plain.GetText("language"), Preferences.Plain.GetInt("consent"), Preferences.Plain.Has("sound")));
    }

    [Fact]
    public void While_another_program_writes_this_one_waits()
    {
        Preferences.Plain.SetText("language", "de");
        // The claim on the lock file lasts for this one SaveAll, which returns without writing.
        // The value stays in memory, and the last save below finds the lock free.
        using (FileClaim.TryTake(Path.Combine(folder, "preferences.json.lock")))
            Preferences.SaveAll();
        Assert.False(File.Exists(Path.Combine(folder, "preferences.json")));
        Preferences.SaveAll(isLast: true);
        Preferences.Open(folder);
        Assert.Equal("de", Preferences.Plain.GetText("language"));
    }

    /// <summary>As virus scanners and backups do at the start of a program.</summary>
    [Fact]
    public async Task A_file_that_is_held_for_a_while_is_not_taken_for_an_empty_one()
    {
        Preferences.Plain.SetText("deviceId", "the same as ever");
        Preferences.SaveAll();
        // FileShare.None keeps others from opening the file until the stream is disposed.
        var holding = new FileStream(Path.Combine(folder, "preferences.json"), FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        // The continuation runs even if the delay is cancelled, so the file is let go in either
        // case.
        var letGo = Task.Delay(1500, TestContext.Current.CancellationToken).ContinueWith(_ => holding.Dispose(), TaskScheduler.Default);
        // Open has to wait here until the file can be read. If it gave up early, the deviceId
        // would seem to be missing.
        Preferences.Open(folder);
        Assert.Equal("the same as ever", Preferences.Plain.GetText("deviceId"));
        // The stream must be closed before Dispose deletes the folder.
        await letGo;
    }

    [Fact]
    public void What_an_older_version_has_left_open_is_closed_and_nothing_else()
    {
        if (OperatingSystem.IsWindows())
            return;
        // Readable by everybody, writable by the owner: 644 in octal. What MakePrivate finds ends
        // at 600.
        const UnixFileMode open = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.GroupRead | UnixFileMode.OtherRead;
        foreach (var name in (string[])["world.json.former", "holiday.txt"])
        {
            File.WriteAllText(Path.Combine(folder, name), "");
            File.SetUnixFileMode(Path.Combine(folder, name), open);
        }
        // The first pattern matches no file, which must not keep the second from being applied.
        AtomicFile.MakePrivate(folder, "nothing*", "world.json*");
        Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(folder, "world.json.former")));
        Assert.Equal(open, File.GetUnixFileMode(Path.Combine(folder, "holiday.txt")));
    }

    [Fact]
    public void What_could_not_be_saved_is_saved_later()
    {
        // Long enough to get a file of its own, so the first save creates the folder that is moved
        // away below.
        var text = new string('x', 100_000);
        Preferences.Plain.SetText("map", text);
        Preferences.SaveAll();

        // Nothing can be written where a file is in the way of the folder.
        var (place, aside) = (Path.Combine(folder, "preferences"), Path.Combine(folder, "aside"));
        Directory.Move(place, aside);
        File.WriteAllText(place, "");
        var other = new string('y', 100_000);
        Preferences.Plain.SetText("map", other);
        Preferences.Plain.SetText("language", "de");
        Preferences.SaveAll();
        // The failed save throws nothing and leaves the new text in memory, from where a later
        // save can still write it.
        Assert.Equal(other, Preferences.Plain.GetText("map"));

        File.Delete(place);
        Directory.Move(aside, place);
        Preferences.SaveAll(isLast: true);
        Preferences.Open(folder);
        Assert.Equal((other, "de"), (Preferences.Plain.GetText("map"), Preferences.Plain.GetText("language")));
    }

    [Fact]
    public void Only_the_user_can_read_the_protected_store()
    {
        // Windows inherits the rights of the user's folder.
        if (OperatingSystem.IsWindows())
            return;
        var path = Path.Combine(folder, "protected.json");
        // The file exists beforehand with the usual rights, so saving has to narrow them and not
        // just create new files privately.
        File.WriteAllText(path, "{}");
        Preferences.Protected.SetText("cookie", "secret");
        // Goes to the folder "protected", whose files are checked along with the main one.
        Preferences.Protected.SetText("long", new string('x', 100_000));
        Preferences.SaveAll();

        foreach (var file in Directory.GetFiles(Path.Combine(folder, "protected")).Append(path))
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
    }
}
