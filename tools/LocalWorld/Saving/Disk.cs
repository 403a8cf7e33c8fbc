using System.Buffers;
using System.IO;
using System.Runtime.InteropServices;
using Velmora.Engine;

namespace Velmora.LocalWorld.Saving;

/// <summary>What a disk can do to a file: refuse it, have no room for it, or lose a part of it without a word.</summary>
internal static partial class Disk
{
    /// <summary>As much of a file as is compared at a time.</summary>
    private const int Piece = 64 << 10;

    /// <summary>Whether the system doesn't let a program have a file, or have it now.</summary>
    public static bool IsRefused(Exception failure) => failure is IOException or UnauthorizedAccessException;

    /// <summary>Whether the disk has no room left, or its user may have no more of it.</summary>
    public static bool IsFull(Exception failure) => (failure.HResult & 0xFFFF) is var code
        && (OperatingSystem.IsWindows() ? code is 39 or 112 : code == 28 || code == (OperatingSystem.IsMacOS() ? 69 : 122));

    /// <summary>Whether the disk itself can't give a file back. What one may not open has the number 5, too, but is no <see cref="IOException"/>.</summary>
    public static bool IsBroken(Exception failure) => failure is IOException && (failure.HResult & 0xFFFF) is var code
        && (OperatingSystem.IsWindows() ? code is 23 or 1117 or 1392 or 1393 : code == 5);

    /// <summary>Writes a file that only its user can read, and returns when all of it is on the disk. What is refused or lost is thrown, and leaves no file.</summary>
    public static void Write(string path, IReadOnlyList<ReadOnlyMemory<byte>> parts)
    {
        PrivateFile.MakeFolder(Path.GetDirectoryName(Path.GetFullPath(path))!);
        try
        {
            PrivateFile.Write(path, parts);
            if (OperatingSystem.IsLinux() && !Holds(path, parts))
                throw new IOException("The disk has lost a part of the file.");
        }
        catch
        {
            // Half a file would take the last room from all else that is to be saved.
            Remove(path);
            throw;
        }
    }

    /// <summary>
    /// A virtual disk whose own disk is full can take a file and lose any part of it. What the system still remembers of it is no proof,
    /// so it has to forget that first. Only Linux does so when it is asked.
    /// </summary>
    public static bool Holds(string path, IReadOnlyList<ReadOnlyMemory<byte>> parts)
    {
        const int isNotNeeded = 4;
        using var file = File.OpenHandle(path);
        Advise(file, 0, 0, isNotNeeded);
        var read = ArrayPool<byte>.Shared.Rent(Piece);
        var at = 0L;
        var isSame = true;
        foreach (var part in parts)
        {
            for (var i = 0; isSame && i < part.Length;)
            {
                var count = RandomAccess.Read(file, read.AsSpan(0, Math.Min(Piece, part.Length - i)), at + i);
                isSame = count > 0 && part.Span[i..].StartsWith(read.AsSpan(0, count));
                i += count;
            }

            at += part.Length;
        }

        ArrayPool<byte>.Shared.Return(read);
        return isSame;
    }

    /// <summary>
    /// Writes down that a file has its name. Nobody has to wait for it: until then, a power cut leaves the new version beside the old one,
    /// where the next start finds it.
    /// </summary>
    public static void FlushName(string path)
    {
        try
        {
            using var file = File.OpenHandle(path, FileMode.Open, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete);
            RandomAccess.FlushToDisk(file);
        }
        catch (Exception failure) when (IsRefused(failure))
        {
            // Another program has it already. The system does this by itself, some seconds later.
        }
    }

    /// <summary>Makes room for another file. Where nothing can be written, the old one stays.</summary>
    public static void Remove(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception failure) when (IsRefused(failure))
        {
            // Whoever plays is told when the first version can't be saved.
        }
    }

    [LibraryImport("libc", EntryPoint = "posix_fadvise")]
    private static partial int Advise(SafeHandle file, long from, long length, int advice);
}
