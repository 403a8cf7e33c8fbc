using System.Collections.Concurrent;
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
    private static readonly ConcurrentDictionary<string, ViewFile> Parsed = Findings.SharedTable<string, ViewFile>();
    private static Lazy<Dictionary<string, List<string>>> files = new(FindFiles);

    /// <summary>Somebody needs a view that can't be read, or makes no sense to this program. He gets the exception.</summary>
    public static event Action? Failed;

    private sealed record LoadedView(Blueprint Blueprint, IReadOnlyCollection<string> UsedFiles);

    static ViewLibrary() => ProcessState.OnReset(() => (Folder, Failed) = (DefaultFolder, null));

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

    /// <summary>How often a saved file was read again.</summary>
    public static int Reloads { get; private set; }

    private static string DefaultFolder => Path.Combine(Assets.Folder, "views");

    private static Dictionary<string, List<string>> Files => files.Value;

    /// <summary>A copy of the view, created and enabled when this returns if its place is active.</summary>
    public static Node Make(string name, Node parent)
    {
        var node = Get(name).Make(parent);
        ViewReload.Follow(node, name);
        return node;
    }

    /// <summary>The same for a view that is no file: an example, a test.</summary>
    public static Node MakeFrom(string xml, Node parent)
    {
        using var text = new StringReader(xml);
        return new Blueprint(new ViewBuilder(FindPart).Build(ViewFile.Read("text", text))).Make(parent);
    }

    /// <summary>The view to copy from. A broken file fails with all its faults.</summary>
    public static Blueprint Get(string name)
    {
        if (Loaded.TryGetValue(name, out var view))
            return view.Blueprint;
        try
        {
            Loaded.Add(name, view = Load(name));
            return view.Blueprint;
        }
        catch (Exception exception) when (exception is ViewException or IOException or UnauthorizedAccessException)
        {
            Failed?.Invoke();
            throw;
        }
    }

    /// <summary>Nobody will need them soon; the next copies are made from the files again.</summary>
    public static void Forget(IEnumerable<string> names)
    {
        foreach (var name in names)
            Loaded.Remove(name);
    }

    public static bool Contains(string name) => FindPaths(name).Count > 0;

    /// <summary>Forgets what was read; the next copies come from the files as they are then.</summary>
    public static void Renew()
    {
        ForgetFiles();
        Loaded.Clear();
    }

    /// <summary>
    /// Reads the files of views, and learns the classes that they speak of. Another thread can do this beforehand, while the program has
    /// other things to do: the views are made in half the time then. A fault is told to whoever makes them.
    /// </summary>
    public static void Learn(IEnumerable<string> names)
    {
        var known = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        try
        {
            foreach (var name in names)
            {
                if (Find(name) is { } file)
                    LearnPart(file.Root);
            }
        }
        catch (Exception exception) when (exception is ViewException or IOException)
        {
            Log.Info($"The views can't be learnt: {exception.Message}", nameof(ViewLibrary));
        }

        void LearnPart(ViewElement element)
        {
            if (known.Add(element.Name))
            {
                if (FindPart(element.Name) is { } part)
                    LearnPart(part.Root);
                else
                    ComponentTypes.Learn(element.Name);
            }
            foreach (var controller in element.Attributes.Where(static attribute => attribute.Name is "controller" or "with").SelectMany(static attribute => attribute.Value.Split(' ')))
            {
                if (known.Add(controller))
                    ComponentTypes.Learn(controller);
            }
            foreach (var child in element.Children)
                LearnPart(child);
        }
    }

    /// <summary>
    /// Reads a saved file again wherever it is used, also in the views on the screen. The program does so when it runs out of
    /// its repository; false when there is none.
    /// </summary>
    public static bool Watch()
    {
        for (var place = new DirectoryInfo(AppContext.BaseDirectory); place is not null; place = place.Parent)
        {
            var sources = Path.Combine(place.FullName, "assets", "views");
            if (!File.Exists(Path.Combine(place.FullName, "Velmora.slnx")) || !Directory.Exists(sources))
                continue;
            Watch(sources);
            return true;
        }

        return false;
    }

    /// <summary>The same for the files of another folder.</summary>
    public static void Watch(string folder)
    {
        Folder = folder;
        ViewReload.Watch(folder);
    }

    /// <summary>Builds the views that a file went into anew, and returns their names. One that is broken now stays as it was.</summary>
    internal static IReadOnlyList<string> Reload(string file)
    {
        ForgetFiles();
        Reloads++;
        var renewed = new List<string>();
        foreach (var (name, _) in Loaded.Where(view => view.Value.UsedFiles.Contains(file)).ToArray())
        {
            try
            {
                Loaded[name] = Load(name);
                renewed.Add(name);
            }
            catch (Exception exception) when (exception is ViewException or IOException)
            {
                Log.Error(exception.Message);
            }
        }

        return renewed;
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
        var found = FindPaths(name);
        if (found.Count == 0)
            return null;
        if (found.Count > 1)
            throw new ViewException([new(found[0], 1, $"{string.Join(" and ", found)} are called alike, so that \"{name}\" may be either.")]);
        return Parsed.GetOrAdd(found[0], static path =>
        {
            using var reader = File.OpenText(Path.Combine(Folder, path + ".xml"));
            return ViewFile.Read(path, reader);
        });
    }

    private static void ForgetFiles()
    {
        files = new(FindFiles);
        Parsed.Clear();
    }

    private static List<string> FindPaths(string name)
    {
        var shortName = name[(name.LastIndexOf('/') + 1)..];
        return Files.GetValueOrDefault(shortName)?.FindAll(path => shortName == name || path == name) ?? [];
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
