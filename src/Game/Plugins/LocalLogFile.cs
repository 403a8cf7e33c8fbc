using System.Globalization;
using System.IO;
using System.Threading;

namespace Velmora.Game.Plugins;

/// <summary>
/// A text file in the folder of the stand-ins, for any thread. Each run begins a new one and keeps that of the run before;
/// it grows to a few megabytes and then stays as it is. Several windows write one each.
/// </summary>
internal sealed class LocalLogFile(string name) : IDisposable
{
    private const long MaximumLength = 4 * 1024 * 1024;

    private readonly Lock door = new();
    private StreamWriter? writer;
    private bool hasFailed;

    public void Write(string line)
    {
        lock (door)
        {
            if (hasFailed || OutsideServices.Folder is not { } folder)
                return;
            try
            {
                writer ??= Begin(folder);
                if (writer.BaseStream.Length < MaximumLength)
                    writer.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{Clock.UtcNow:yyyy-MM-dd HH:mm:ss} {line}"));
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                hasFailed = true;
                Log.Warning($"{name} cannot be written and stays as it is: {exception.Message}", nameof(LocalLogFile));
            }
        }
    }

    public void Dispose()
    {
        lock (door)
        {
            try
            {
                writer?.Dispose();
            }
            catch (IOException)
            {
                // What the disk didn't take is said to be lost already.
            }

            writer = null;
        }
    }

    private StreamWriter Begin(string folder)
    {
        AtomicFile.MakeFolder(folder);
        var path = Path.Combine(folder, name);
        for (var number = 2; File.Exists(path + ".log") && IsWritten(path + ".log"); number++)
            path = Path.Combine(folder, $"{name}-{number}");
        if (File.Exists(path + ".log"))
            File.Move(path + ".log", path + ".before.log", overwrite: true);
        return new(path + ".log") { AutoFlush = true };
    }

    private static bool IsWritten(string path)
    {
        using var free = FileClaim.TryTake(path);
        return free is null;
    }
}
