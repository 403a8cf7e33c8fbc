using System.IO;

namespace Velmora.Engine;

/// <summary>
/// Texts that come with the program or are put beside it, by name: the name of their file without its ending.
/// That one is missing is a normal answer.
/// </summary>
public static class TextAssets
{
    private static readonly List<string> Folders = [];
    private static readonly Dictionary<string, string> Given = [];

    /// <summary>Folders named later are looked at first.</summary>
    public static void AddFolder(string folder) => Folders.Insert(0, folder);

    /// <summary>A text that has no file; it comes before all files.</summary>
    public static void Add(string name, string text) => Given[name] = text;

    public static string? Find(string name)
    {
        if (Given.TryGetValue(name, out var text))
            return text;
        // Names may be put together from what a server says.
        if (name.Length == 0 || name.AsSpan().ContainsAny('/', '\\', '\0') || name.Contains("..", StringComparison.Ordinal))
            return null;
        foreach (var folder in Folders)
        {
            foreach (var ending in (ReadOnlySpan<string>)[".txt", ".json"])
            {
                var path = Path.Combine(folder, name + ending);
                if (File.Exists(path))
                    return File.ReadAllText(path);
            }
        }
        return null;
    }

    /// <summary>For callers that can wait; settles in a later frame.</summary>
    public static Promise<string?> Load(string name)
    {
        var promise = new Promise<string?>();
        Later.NextFrame(() => promise.Resolve(Find(name)));
        return promise;
    }

    public static void Clear()
    {
        Folders.Clear();
        Given.Clear();
    }
}
