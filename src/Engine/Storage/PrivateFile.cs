using System.IO;

namespace Velmora.Engine;

/// <summary>Files that only the user of the device can read, from their first byte on. The local world compiles this source, too.</summary>
internal static class PrivateFile
{
    /// <summary>Returns when all of it is on the disk. What is refused is thrown, and may leave half a file.</summary>
    public static void Write(string path, IReadOnlyList<ReadOnlyMemory<byte>> parts)
    {
        // Some drives let nobody write and read a file at once.
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
        {
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            // Except on Windows, .NET reports a refused write but not a refused flush.
            options.Options = FileOptions.WriteThrough;
        }

        using var file = new FileStream(path, options);
        RandomAccess.Write(file.SafeFileHandle, parts, fileOffset: 0);
        // On Linux, what is written has reached the disk.
        file.Flush(flushToDisk: !OperatingSystem.IsLinux());
    }

    public static void MakeFolder(string path)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(path);
        else
            Directory.CreateDirectory(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }
}
