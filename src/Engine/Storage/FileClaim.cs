using System.IO;
using System.Threading;

namespace Velmora.Engine;

/// <summary>What only one of several programs may do at a time: whoever holds the file does it. The system lets go of it when that program ends.</summary>
public static class FileClaim
{
    private const int MillisecondsBetweenTries = 50;

    /// <summary>Null while another program holds it. Anything else that is in the way is thrown.</summary>
    /// <param name="patience">How many more times it tries, a twentieth of a second apart.</param>
    public static FileStream? TryTake(string path, int patience = 0, FileOptions options = FileOptions.None)
    {
        AtomicFile.MakeFolder(Path.GetDirectoryName(path)!);
        for (; ; patience--)
        {
            try
            {
                // Some drives let nobody write and read a file at once.
                return new(path, FileMode.OpenOrCreate, FileAccess.Write, FileShare.None, bufferSize: 0, options);
            }
            catch (IOException exception) when (IsTaken(exception))
            {
                if (patience == 0)
                    return null;
            }

            Pause();
        }
    }

    internal static void Pause()
    {
#pragma warning disable RS0030 // Before the first frame, after the last one, or for a moment that nobody sees.
        Thread.Sleep(MillisecondsBetweenTries);
#pragma warning restore RS0030
    }

    /// <summary>Whether another program holds the file, as each system says it.</summary>
    private static bool IsTaken(IOException failure)
    {
        var code = failure.HResult & 0xFFFF;
        return OperatingSystem.IsWindows() ? code is 32 or 33 : code == (OperatingSystem.IsMacOS() ? 35 : 11);
    }
}
