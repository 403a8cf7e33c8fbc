using System.IO;
using System.Text.Json;
using System.Threading;
using System.Threading.Tasks;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Saving;

/// <summary>Keeps a world's file up to date without anybody waiting for the disk.</summary>
/// <param name="path">The file.</param>
/// <param name="tell">Hears when a version could not be written, and when one was written again.</param>
internal sealed class WorldKeeper(string path, Action<bool>? tell)
{
    /// <summary>Before the disk is tried again.</summary>
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    private readonly Lock gate = new();
    private readonly ManualResetEventSlim isLast = new();
    private Sheets? unwritten;
    private Task? writing;
    private bool hasFailed;
    private bool isFormerKept;

    public string Path => path;

    /// <summary>Takes down the state as it is now. The newest one reaches the disk; older ones need not.</summary>
    public void Keep(WorldState state)
    {
        var now = TakeDown(state);
        lock (gate)
        {
            unwritten = now;
            writing ??= Task.Run(Write);
        }
    }

    /// <summary>Takes down the last state and waits until it is safe, or cannot be saved.</summary>
    public void Finish(WorldState state)
    {
        Keep(state);
        isLast.Set();
        Task? last;
        lock (gate)
            last = writing;
        last?.GetAwaiter().GetResult();
    }

    /// <summary>Writes a world down as it is before its end, in a file of its own. Returns where, or nothing if that fails.</summary>
    public string? KeepUnended(WorldState state)
    {
        try
        {
            WorldFile.Write(WorldFile.Unended(path), TakeDown(state));
            return WorldFile.Unended(path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"What the world was before its end could not be saved: {failure.Message}");
            return null;
        }
    }

    private static Sheets TakeDown(WorldState state)
    {
        var sheets = new Sheets();
        using (var writer = new Utf8JsonWriter(sheets))
            JsonSerializer.Serialize(writer, state, WorldJson.Default.WorldState);
        return sheets;
    }

    private void Write()
    {
        if (!isFormerKept)
            WorldFile.KeepFormer(path);
        isFormerKept = true;
        while (Next() is { } state)
        {
            try
            {
                WorldFile.Write(path, state);
                Tell(failed: false);
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                // The last good version is still there.
                if (WorldFile.DropFormer(path))
                {
                    lock (gate)
                        unwritten ??= state;
                    continue;
                }

                Console.Error.WriteLine($"The world could not be saved: {failure.Message}");
                Tell(failed: true);
                if (isLast.Wait(Pause))
                    continue;
                lock (gate)
                    unwritten ??= state;
            }
        }
    }

    private void Tell(bool failed)
    {
        if (failed == hasFailed)
            return;
        hasFailed = failed;
        tell?.Invoke(failed);
    }

    private Sheets? Next()
    {
        lock (gate)
        {
            var next = unwritten;
            unwritten = null;
            if (next is null)
                writing = null;
            return next;
        }
    }
}
