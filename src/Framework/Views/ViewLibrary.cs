using System.IO;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>
/// The view files of the program by name: <c>upgrade-tab</c>, or with folders where two files are called alike. Each is built
/// once; what is shown are copies.
/// </summary>
public static class ViewLibrary
{
    private static readonly Dictionary<string, LoadedView> Loaded = new(StringComparer.OrdinalIgnoreCase);
    private static Dictionary<string, List<string>>? files;

    private sealed record LoadedView(Blueprint Blueprint, IReadOnlyCollection<string> UsedFiles);

    static ViewLibrary() => ProcessState.OnReset(() => Folder = DefaultFolder);

    /// <summary>Where the files are.</summary>
    public static string Folder
    {
        get;
        set
        {
            field = value;
            Renew();
        }
    } = DefaultFolder;

    /// <summary>All files, with their folders and without their ending.</summary>
    public static IReadOnlyList<string> Names => [.. Files.Values.SelectMany(static paths => paths).Order(StringComparer.Ordinal)];

    private static string DefaultFolder => Path.Combine(Assets.Folder, "views");

    private static Dictionary<string, List<string>> Files => files ??= FindFiles();

    /// <summary>A copy of the view, created and enabled when this returns if its place is active.</summary>
    public static Node Make(string name, Node parent)
    {
        var node = Get(name).Make(parent);
        node.Add(new ViewInstance { View = name });
        return node;
    }

    /// <summary>The view to copy from. A broken file fails with all its faults.</summary>
    public static Blueprint Get(string name)
    {
        if (!Loaded.TryGetValue(name, out var view))
            Loaded.Add(name, view = Load(name));
        return view.Blueprint;
    }

    public static bool Contains(string name) => Find(name) is not null;

    /// <summary>Forgets what was read; the next copies come from the files as they are then.</summary>
    public static void Renew()
    {
        files = null;
        Loaded.Clear();
    }

    /// <summary>Forgets the views that a file went into, and returns their names.</summary>
    internal static IReadOnlyList<string> Renew(string file)
    {
        files = null;
        var affected = Loaded.Where(view => view.Value.UsedFiles.Contains(file)).Select(static view => view.Key).ToArray();
        foreach (var name in affected)
            Loaded.Remove(name);
        return affected;
    }

    private static LoadedView Load(string name)
    {
        var file = Find(name) ?? throw new FileNotFoundException($"There is no view \"{name}\" in {Folder}.");
        var builder = new ViewBuilder(FindPart);
        return new(new(builder.Build(file)), builder.UsedFiles);
    }

    /// <summary>An element called ResourceAmount is the file resource-amount, wherever it is.</summary>
    private static ViewFile? FindPart(string element) => Find(ToFileName(element));

    private static ViewFile? Find(string name)
    {
        var shortName = name[(name.LastIndexOf('/') + 1)..];
        var found = Files.GetValueOrDefault(shortName)?.FindAll(path => shortName == name || path == name);
        if (found is null or [])
            return null;
        if (found.Count > 1)
            throw new ViewException([new(found[0], 1, $"{string.Join(" and ", found)} are called alike, so that \"{name}\" may be either.")]);
        using var reader = File.OpenText(Path.Combine(Folder, found[0] + ".xml"));
        return ViewFile.Read(found[0], reader);
    }

    private static string ToFileName(string element) =>
        string.Concat(element.Select(static (letter, i) => char.IsUpper(letter) ? (i > 0 ? "-" : "") + char.ToLowerInvariant(letter) : letter.ToString()));

    private static Dictionary<string, List<string>> FindFiles()
    {
        var found = new Dictionary<string, List<string>>(StringComparer.OrdinalIgnoreCase);
        if (!Directory.Exists(Folder))
            return found;
        foreach (var path in Directory.EnumerateFiles(Folder, "*.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var name = Path.GetFileNameWithoutExtension(path);
            if (!found.TryGetValue(name, out var paths))
                found.Add(name, paths = []);
            paths.Add(Path.ChangeExtension(Path.GetRelativePath(Folder, path), null).Replace('\\', '/'));
        }

        return found;
    }
}

/// <summary>Marks the first node of a view that was made from a file.</summary>
public sealed class ViewInstance : Component
{
    [Stored] public string View { get; set; } = "";
}
