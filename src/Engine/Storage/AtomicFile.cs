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

    public static void Write(string path, string text)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        MakeFolder(Path.GetDirectoryName(Path.GetFullPath(path))!);

        // Another program may write the same file at this moment.
        var draft = $"{path}.{Environment.ProcessId}.new";
        File.Delete(draft);
        try
        {
            using (var stream = new FileStream(draft, options))
            {
                stream.Write(Encoding.UTF8.GetBytes(text));
                stream.Flush(flushToDisk: true);
            }
            File.Move(draft, path, overwrite: true);
        }
        catch
        {
            File.Delete(draft);
            throw;
        }
    }

    /// <summary>A folder that is new is private too; one that is there stays as it is.</summary>
    public static void MakeFolder(string path)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(path);
        else
            Directory.CreateDirectory(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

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

    [GeneratedRegex(@"\.\d+\.new$")]
    private static partial Regex Draft();
}
