using System.IO;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Saving;

/// <summary>
/// The one file that a world is kept in. A new version is written beside the old one and takes its place
/// in one step, so that a power cut leaves either of them whole.
/// </summary>
internal static class WorldFile
{
    /// <summary>The world as it was written; nothing when there is none, or none that can be read.</summary>
    public static WorldState? Read(string path)
    {
        if (Read(path, WorldJson.Default.WorldState) is not { } state)
            return null;
        // Time would run through such a world for ever, and nobody could do anything in it.
        if (state.Now >= state.FoundedAt && state.Players is [var human, ..] && state.Villages.Exists(village => village.PlayerId == human.Id))
            return state;
        PutAside(path, "Its player has no village.");
        return null;
    }

    /// <summary>What a list tells of it; nothing in the same cases.</summary>
    public static WorldCard? ReadCard(string path)
    {
        if (Read(path, WorldJson.Default.WorldCard) is var card && card?.FoundedAt != 0)
            return card;
        PutAside(path, "It is no world.");
        return null;
    }

    /// <summary>Makes room for a new world where the old one cannot be opened.</summary>
    public static void PutAside(string path, string reason)
    {
        var aside = path + ".damaged";
        for (var i = 2; File.Exists(aside); i++)
            aside = $"{path}.damaged-{i}";
        File.Move(path, aside);
        Console.Error.WriteLine($"The world in {path} cannot be read ({reason}) and starts anew. It was put aside as {aside}.");
    }

    public static void Write(string path, byte[] state)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var fresh = path + ".new";
        using (var file = File.Create(fresh))
        {
            file.Write(state);
            file.Flush(flushToDisk: true);
        }
        File.Move(fresh, path, overwrite: true);
    }

    private static T? Read<T>(string path, JsonTypeInfo<T> type) where T : class
    {
        if (!File.Exists(path))
            return null;

        try
        {
            return JsonSerializer.Deserialize(File.ReadAllBytes(path), type) ?? throw new JsonException("It says nothing.");
        }
        catch (JsonException failure)
        {
            PutAside(path, failure.Message);
            return null;
        }
    }
}
