using System.Text.Json;
using System.Threading;
using System.Threading.Tasks;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Saving;

/// <summary>Keeps a world's file up to date. Whoever changes the world can wait for the disk, but need not.</summary>
/// <param name="path">The file.</param>
/// <param name="options">Whom to tell when nothing can be written, and when to give up.</param>
internal sealed class WorldKeeper(string path, WorldOptions options)
{
    private readonly Lock gate = new();
    private Version? unwritten;
    private Task? writing;

    /// <summary>Since the disk has refused a version, until it takes one.</summary>
    private volatile Patience? refusal;

    private volatile bool isLast;
    private bool hasFailed;
    private bool isFormerFound;

    /// <summary>What the start found, until there is a copy of it.</summary>
    private byte[]? former;

    public string Path => path;

    /// <summary>
    /// Takes down the state as it is now. The newest one reaches the disk; older ones need not. The answer comes when this one or a newer
    /// one is there; at once, while the disk refuses.
    /// </summary>
    public Task Keep(WorldState state)
    {
        var now = TakeDown(state);
        lock (gate)
        {
            unwritten = new(now, unwritten?.Settled ?? new(TaskCreationOptions.RunContinuationsAsynchronously));
            writing ??= Task.Run(Write);
            return refusal is null ? unwritten.Settled.Task : Task.CompletedTask;
        }
    }

    /// <summary>Takes down the last state and waits until it is safe, or cannot be saved.</summary>
    public void Finish(WorldState state)
    {
        Keep(state);
        isLast = true;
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
            WorldFile.Write(WorldFile.Unended(path), TakeDown(state).Parts, options.Replace);
            return WorldFile.Unended(path);
        }
        catch (Exception failure) when (Disk.IsFull(failure) && WorldFile.DropFormer(path))
        {
            // Of the two copies, this one can bring the world back.
            return KeepUnended(state);
        }
        catch (Exception failure) when (Disk.IsRefused(failure))
        {
            Disk.Remove(WorldFile.Fresh(WorldFile.Unended(path)));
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
        while (Next() is { } version)
        {
            if (options.IsReplaced?.Invoke() == true)
            {
                Tell(failed: true, "Another program keeps worlds there by now.");
                version.Settled.TrySetResult();
                continue;
            }

            try
            {
                WorldFile.Write(path, version.State.Parts, Replace);
                refusal = null;
                Tell(failed: false);
                version.Settled.TrySetResult();
                Disk.FlushName(path);
                if (former is not null)
                    WorldFile.KeepFormer(path, former);
                former = null;
            }
            catch (Exception failure)
            {
                // The last good version is still there.
                TakeBack(version, failure);
            }
        }
    }

    /// <summary>What the start found is copied once the new version has its place: nobody who has given an order waits for that.</summary>
    private void Replace(string fresh, string old)
    {
        if (!isFormerFound)
            former = WorldFile.FindFormer(old);
        isFormerFound = true;
        options.Replace(fresh, old);
    }

    /// <summary>Keeps what the disk has refused for the next try, and lets go of those who wait for it.</summary>
    private void TakeBack(Version version, Exception failure)
    {
        refusal ??= new(options.Patience);
        var isFull = Disk.IsFull(failure);
        // The newest version needs the room more than what the last start found.
        var hasRoomNow = isFull && WorldFile.DropFormer(path);
        var isHopeless = !hasRoomNow && (isFull || refusal.IsOver);
        if (isHopeless)
            Tell(failed: true, failure.Message);
        lock (gate)
        {
            if (unwritten is null && isLast && isHopeless)
                return;
            unwritten ??= version;
            unwritten.Settled.TrySetResult();
            version.Settled.TrySetResult();
        }

        if (!hasRoomNow)
            Patience.Wait();
    }

    private void Tell(bool failed, string reason = "")
    {
        if (failed == hasFailed)
            return;
        hasFailed = failed;
        if (failed)
            Console.Error.WriteLine($"The world could not be saved: {reason}");
        options.SavingFailed?.Invoke(failed);
    }

    private Version? Next()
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

    /// <param name="State">What is to be written.</param>
    /// <param name="Settled">Done when it is, or when the disk has refused it.</param>
    private sealed record Version(Sheets State, TaskCompletionSource Settled);
}
