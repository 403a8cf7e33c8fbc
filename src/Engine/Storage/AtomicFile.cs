using System.IO;
using System.Text;
using System.Text.RegularExpressions;

namespace Velmora.Engine;

/// <summary>
/// Files that hold either what they held before or what they should hold now, never half of it. Only the user of the device can read
/// them, from their first byte on.
/// </summary>
public static partial class AtomicFile
{
    /// <summary>A draft that is as old as that belongs to a program that was ended in the middle of its work.</summary>
    private static readonly TimeSpan Forgotten = TimeSpan.FromMinutes(10);

    /// <param name="path">The file.</param>
    /// <param name="text">What it shall hold.</param>
    /// <param name="patience">How many more times the old one is to be replaced, a twentieth of a second apart, while another program reads it.</param>
    public static void Write(string path, string text, int patience = 0)
    {
        MakeFolder(Path.GetDirectoryName(Path.GetFullPath(path))!);

        // Another program may write the same file at this moment.
        var draft = $"{path}.{Environment.ProcessId}.new";
        File.Delete(draft);
        try
        {
            PrivateFile.Write(draft, [Encoding.UTF8.GetBytes(text)]);
            Try(() =>
            {
                File.Move(draft, path, overwrite: true);
                return true;
            }, patience);
        }
        catch
        {
            File.Delete(draft);
            throw;
        }
    }

    /// <summary>What a file holds.</summary>
    /// <param name="path">The file.</param>
    /// <param name="patience">How many more times it is tried, a twentieth of a second apart, while another program keeps it to itself.</param>
    public static byte[] Read(string path, int patience) => Try(() => File.ReadAllBytes(path), patience);

    /// <summary>Closes files and folders to others on the machine that an older version has left open.</summary>
    /// <param name="folder">Where they are. It stays as it is itself.</param>
    /// <param name="names">Their names, with asterisks.</param>
    public static void MakePrivate(string folder, params IEnumerable<string> names)
    {
        if (OperatingSystem.IsWindows())
            return;
        try
        {
            foreach (var path in names.SelectMany(name => Directory.GetFileSystemEntries(folder, name)))
                File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | (Directory.Exists(path) ? UnixFileMode.UserExecute : 0));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // There is no folder yet, or somebody else's.
        }
    }

    /// <summary>A folder that is new is private too; one that is there stays as it is.</summary>
    public static void MakeFolder(string path) => PrivateFile.MakeFolder(path);

    /// <summary>Removes drafts from a folder that nobody will finish any more.</summary>
    public static void Sweep(string folder)
    {
        try
        {
            if (!Directory.Exists(folder))
                return;
            foreach (var draft in Directory.GetFiles(folder, "*.new"))
            {
                if (Draft().IsMatch(draft) && File.GetLastWriteTimeUtc(draft) < TimeProvider.System.GetUtcNow() - Forgotten)
                    File.Delete(draft);
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // They do no harm.
        }
    }

    /// <summary>Virus scanners and backups hold a file for some seconds. What fails in the end is thrown.</summary>
    private static T Try<T>(Func<T> act, int patience)
    {
        while (true)
        {
            try
            {
                return act();
            }
            catch (Exception exception) when (patience > 0
                && (exception is IOException and not FileNotFoundException || (exception is UnauthorizedAccessException && OperatingSystem.IsWindows())))
            {
                patience--;
                FileClaim.Pause();
            }
        }
    }

    [GeneratedRegex(@"\.\d+\.new$")]
    private static partial Regex Draft();
}
