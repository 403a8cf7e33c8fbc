using System.IO;

namespace Velmora.Engine;

/// <summary>The files that come with the program, named by their place in the folder "assets": <c>pictures/hero.svg</c>.</summary>
public static class Assets
{
    public static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "assets");

    /// <summary>The full path of a file, or null if there is none. A name never leads out of the folder.</summary>
    public static string? Find(string name)
    {
        var path = Path.GetFullPath(Path.Combine(Folder, name));
        return path.StartsWith(Folder + Path.DirectorySeparatorChar, StringComparison.Ordinal) && File.Exists(path) ? path : null;
    }
}
