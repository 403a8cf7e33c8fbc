using System.IO;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using Velmora.LocalWorld.Server;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Saving;

/// <summary>
/// The one file that a world is kept in. A new version is written beside the old one and takes its place
/// in one step, so that a power cut leaves either of them whole. Should the file be damaged or lost all the same, the world goes
/// on from where the last start found it.
/// </summary>
internal static class WorldFile
{
    /// <summary>
    /// The last version lies beside the file when another program held that one until the end, or after a power cut. Before anybody reads the
    /// file, it takes its place; what a kill has left half written goes. When patience ends and the file is still held, that is thrown.
    /// </summary>
    /// <param name="path">The file.</param>
    /// <param name="replace">Puts the first file in the place of the second one.</param>
    /// <param name="patience">With a file that is held.</param>
    public static void TakeLast(string path, Action<string, string> replace, Patience patience)
    {
        var last = Fresh(path);
        if (!File.Exists(last))
            return;
        if (Peek(last, patience) is { } card && IsLater(card, Peek(path, patience)))
            patience.Try(() => replace(last, path));
        else
            Disk.Remove(last);
    }

    /// <summary>
    /// The world as it was written; nothing when there is none, or what is there is damaged. One that another program holds, or that one
    /// may not open, is no damaged one: when patience ends, that is thrown, and the file stays. So does one that the disk can't read, unless
    /// there is a whole copy to go on from.
    /// </summary>
    /// <param name="path">The file.</param>
    /// <param name="tell">Hears of one that is damaged or lost.</param>
    /// <param name="patience">With a file that is held.</param>
    public static WorldState? Read(string path, Action<KeptWorld>? tell, Patience patience)
    {
        while (Read(path, WorldJson.Default.WorldState, tell, patience) is { } state)
        {
            // Time would run through such a world for ever, and nobody could do anything in it.
            if (state is { Settings: not null, Players: [var human, ..], Villages: { } villages } && state.Now >= state.FoundedAt
                && villages.Exists(village => village.PlayerId == human.Id))
                return state;
            PutAside(path, "Its player has no village.", tell, patience);
        }

        return null;
    }

    /// <summary>What a list tells of it; nothing, and no answer, in the same cases.</summary>
    public static WorldCard? ReadCard(string path, Action<KeptWorld>? tell, Patience patience)
    {
        while (Read(path, WorldJson.Default.WorldCard, tell, patience) is { } card)
        {
            if (FaultOf(card) is not { } fault)
                return card;
            PutAside(path, fault, tell, patience);
        }

        return null;
    }

    /// <summary>
    /// Makes room where a world cannot be opened: for what it was at the last start, if that is known, or for a new one. A file that stays,
    /// as another program holds it, is thrown: if a new world began all the same, it would take the damaged one for the copy of its last start.
    /// </summary>
    public static void PutAside(string path, string reason, Action<KeptWorld>? tell, Patience patience)
    {
        var aside = path + ".damaged";
        for (var i = 2; File.Exists(aside); i++)
            aside = $"{path}.damaged-{i}";
        bool isKnown;
        try
        {
            // In one step. Where nothing may be overwritten, some systems copy the file first, and a held one leaves that copy each time.
            patience.Try(() => File.Move(path, aside, overwrite: true));
            isKnown = File.Exists(Former(path));
            if (isKnown)
                Restore(path, aside, patience);
        }
        catch (Exception failure) when (Disk.IsRefused(failure))
        {
            Console.Error.WriteLine($"The world in {path} cannot be read ({reason}), nor put aside: {failure.Message}");
            throw;
        }

        Console.Error.WriteLine($"The world in {path} cannot be read ({reason}) and {(isKnown ? "goes on from where the last start found it" : "starts anew")}. It was put aside as {aside}.");
        tell?.Invoke(new(aside, isKnown ? WhyKept.DamagedAndRestored : WhyKept.Damaged));
    }

    /// <summary>Whether there is a world in this file, or was one that can go on.</summary>
    public static bool IsKnown(string path) => File.Exists(path) || File.Exists(Former(path));

    /// <summary>Makes room for another world. The copy goes first: without its file, it would take the place of that.</summary>
    public static void Clear(string path)
    {
        Disk.Remove(Former(path));
        Disk.Remove(path);
    }

    /// <summary>The world as the start found it, before anything new takes its place; nothing where there was none, or it can't be read.</summary>
    public static byte[]? FindFormer(string path)
    {
        try
        {
            if (File.Exists(path))
                return File.ReadAllBytes(path);
            // It was another world's.
            File.Delete(Unended(path));
        }
        catch (Exception failure) when (Disk.IsRefused(failure))
        {
            // An older copy is better than none.
        }

        return null;
    }

    /// <summary>Keeps a copy of it. An older one stays until the disk has taken all of this.</summary>
    public static void KeepFormer(string path, byte[] world)
    {
        try
        {
            Write(Former(path), [world], static (draft, former) => File.Move(draft, former, overwrite: true));
        }
        catch (Exception failure) when (Disk.IsRefused(failure))
        {
            Disk.Remove(Fresh(Former(path)));
        }
    }

    /// <summary>Puts what a world was before its end in its place again. Returns whether that is known.</summary>
    public static bool TakeUnended(string path)
    {
        try
        {
            if (!File.Exists(Unended(path)))
                return false;
            File.Move(Unended(path), path, overwrite: true);
            return true;
        }
        catch (Exception failure) when (Disk.IsRefused(failure))
        {
            return false;
        }
    }

    /// <summary>On a full disk the newest version needs the room more. Returns whether there is more now.</summary>
    public static bool DropFormer(string path)
    {
        try
        {
            var isThere = File.Exists(Former(path));
            File.Delete(Former(path));
            return isThere;
        }
        catch (Exception failure) when (Disk.IsRefused(failure))
        {
            return false;
        }
    }

    /// <param name="path">The file.</param>
    /// <param name="parts">What it shall hold.</param>
    /// <param name="replace">Puts the first file in the place of the second one.</param>
    public static void Write(string path, IReadOnlyList<ReadOnlyMemory<byte>> parts, Action<string, string> replace)
    {
        var fresh = Fresh(path);
        Disk.Write(fresh, parts);
        // If another program holds the old version until the end, the next start finds this one.
        replace(fresh, path);
    }

    /// <summary>Where a world is kept as it was before a clock ended it.</summary>
    public static string Unended(string path) => path + ".unended";

    /// <summary>Where a version is written.</summary>
    public static string Fresh(string path) => path + ".new";

    /// <summary>
    /// Whether a world goes on from this version instead of the one that is in its place. One that nobody had entered gives way although it
    /// was founded at another time: at the login it was founded anew.
    /// </summary>
    private static bool IsLater(WorldCard version, WorldCard? old) =>
        old is null || (version.FoundedAt == old.FoundedAt ? version.Now >= old.Now : old.IsUntouched && !version.IsUntouched);

    /// <summary>Puts what the last start found in the place of a damaged file, which comes back if that fails: without a file a new world would begin.</summary>
    private static void Restore(string path, string aside, Patience patience)
    {
        try
        {
            patience.Try(() => File.Move(Former(path), path, overwrite: true));
        }
        catch (Exception failure) when (Disk.IsRefused(failure))
        {
            File.Move(aside, path, overwrite: true);
            throw;
        }
    }

    /// <summary>What a list would tell of a file; nothing if it is damaged or not there. The file stays as it is.</summary>
    private static WorldCard? Peek(string path, Patience patience)
    {
        try
        {
            return File.Exists(path) && JsonSerializer.Deserialize(patience.Try(() => File.ReadAllBytes(path)), WorldJson.Default.WorldCard) is { } card && FaultOf(card) is null ? card : null;
        }
        catch (Exception failure) when (failure is JsonException || Disk.IsBroken(failure))
        {
            return null;
        }
    }

    /// <summary>Why a list can't tell of it, if it can't: one such world would keep the player out of all others, too.</summary>
    private static string? FaultOf(WorldCard card)
    {
        if (card is not { FoundedAt: not 0, Settings.Name: not null })
            return "It is no world.";
        try
        {
            WorldInfo.ListEntry(card, new("http://localhost"), card.Now);
            return null;
        }
        catch (Exception failure)
        {
            return failure.Message;
        }
    }

    private static T? Read<T>(string path, JsonTypeInfo<T> type, Action<KeptWorld>? tell, Patience patience) where T : class
    {
        while (File.Exists(path) || TakeFormer(path, tell, patience))
        {
            try
            {
                return JsonSerializer.Deserialize(patience.Try(() => File.ReadAllBytes(path)), type) ?? throw new JsonException("It says nothing.");
            }
            catch (Exception failure) when (failure is JsonException || (Disk.IsBroken(failure) && Peek(Former(path), patience) is not null))
            {
                PutAside(path, failure.Message, tell, patience);
            }
        }

        return null;
    }

    /// <summary>
    /// Virus scanners, repairs of a disk and hands take files away: then what the last start found takes the place of the lost one.
    /// Returns whether there is a file now.
    /// </summary>
    private static bool TakeFormer(string path, Action<KeptWorld>? tell, Patience patience)
    {
        var isTaken = patience.Try(() =>
        {
            // While the copy is held, the file itself may come back.
            if (File.Exists(path) || !File.Exists(Former(path)))
                return false;
            File.Move(Former(path), path);
            return true;
        });
        if (isTaken)
        {
            Console.Error.WriteLine($"The world in {path} is missing and goes on from where the last start found it.");
            tell?.Invoke(new(path, WhyKept.DamagedAndRestored));
        }

        return File.Exists(path);
    }

    private static string Former(string path) => path + ".former";
}
