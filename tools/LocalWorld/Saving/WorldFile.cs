using System.IO;
using System.Text.Json;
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
        if (!File.Exists(path))
            return null;

        try
        {
            return JsonSerializer.Deserialize(File.ReadAllBytes(path), WorldJson.Default.WorldState);
        }
        catch (JsonException failure)
        {
            var aside = path + ".damaged";
            File.Move(path, aside, overwrite: true);
            Console.Error.WriteLine($"The world in {path} cannot be read ({failure.Message}) and starts anew. It was put aside as {aside}.");
            return null;
        }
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
}
