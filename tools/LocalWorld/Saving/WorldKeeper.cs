using System.IO;
using System.Text.Json;
using System.Threading;
using System.Threading.Tasks;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Saving;

/// <summary>Keeps a world's file up to date without anybody waiting for the disk.</summary>
internal sealed class WorldKeeper(string path)
{
    private readonly Lock gate = new();
    private byte[]? unwritten;
    private Task? writing;

    public WorldState? Read() => WorldFile.Read(path);

    /// <summary>Takes down the state as it is now. The newest one reaches the disk; older ones need not.</summary>
    public void Keep(WorldState state)
    {
        var now = JsonSerializer.SerializeToUtf8Bytes(state, WorldJson.Default.WorldState);
        lock (gate)
        {
            unwritten = now;
            writing ??= Task.Factory.StartNew(Write, CancellationToken.None, TaskCreationOptions.DenyChildAttach, TaskScheduler.Default);
        }
    }

    /// <summary>Takes down the last state and waits until it is safe.</summary>
    public void Finish(WorldState state)
    {
        Keep(state);
        Task? last;
        lock (gate)
            last = writing;
        last?.GetAwaiter().GetResult();
    }

    private void Write()
    {
        while (Next() is { } state)
        {
            try
            {
                WorldFile.Write(path, state);
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                // The last good version is still there, and the next change tries again.
                Console.Error.WriteLine($"The world could not be saved: {failure.Message}");
            }
        }
    }

    private byte[]? Next()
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
