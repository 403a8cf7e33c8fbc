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
    public static WorldState? Read(string path)
    {
        if (!File.Exists(path))
            return null;

        using var file = File.OpenRead(path);
        return JsonSerializer.Deserialize(file, WorldJson.Default.WorldState);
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
