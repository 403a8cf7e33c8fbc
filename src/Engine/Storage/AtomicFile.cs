using System.IO;
using System.Text;

namespace Velmora.Engine;

/// <summary>Files that hold either what they held before or what they should hold now, never half of it.</summary>
public static class AtomicFile
{
    /// <summary>A private file can be read by the user of the device alone, from its first byte on.</summary>
    public static void Write(string path, string text, bool isPrivate = false)
    {
        var folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (isPrivate && !OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        Directory.CreateDirectory(folder);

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
}
