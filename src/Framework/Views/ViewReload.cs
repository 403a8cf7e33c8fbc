/*
 * Watches a folder of view files and renews the nodes on the screen when a file is saved.
 * ViewLibrary.Make hands its nodes to Follow; a change leads from the watcher to Reload, which
 * lets ViewLibrary build the affected views anew and then renews the nodes made from them. Without
 * a watcher nothing is recorded, so nodes made before Watch keep their contents.
 */
using System.IO;
using RADadedudev;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>Puts saved view files into the views on the screen.</summary>
internal static class ViewReload
{
    private static readonly List<(Node Node, string View)> Shown = [];
    private static readonly Dictionary<string, string> LastRead = [];
    private static FileSystemWatcher? watcher;

    static ViewReload() => ProcessState.OnReset(static () =>
    {
        watcher?.Dispose();
        watcher = null;
        Shown.Clear();
    });

    public static void Follow(Node node, string view)
    {
        if (watcher is not null)
            Shown.Add((node, view));
    }

    public static void Watch(string folder)
    {
        watcher?.Dispose();
        LastRead.Clear();
        watcher = new(folder, "*.xml") { IncludeSubdirectories = true, EnableRaisingEvents = true };
        // The watcher raises its events on another thread, so the work is handed to
        // Later.NextFrame instead of being done in the handler.
        watcher.Changed += (_, change) => Later.NextFrame(() => Reload(folder, change.FullPath));
        watcher.Created += (_, change) => Later.NextFrame(() => Reload(folder, change.FullPath));
        watcher.Renamed += (_, change) => Later.NextFrame(() => Reload(folder, change.FullPath));
    }

    private static void Reload(string folder, string path)
    {
        // Saving once is told several times, also while the file is still empty.
        var text = File.Exists(path) ? File.ReadAllText(path) : "";
        if (text.Length == 0 || (LastRead.TryGetValue(path, out var last) && last == text))
            return;
        // Kept before the views are built, so a broken text isn't tried again until it changes.
        LastRead[path] = text;

        var file = Path.ChangeExtension(Path.GetRelativePath(folder, path), null).Replace('\\', '/');
        Shown.RemoveAll(static view => view.Node.IsDestroyed);
        foreach (var name in ViewLibrary.Reload(file))
        {
            // FindAll makes a list of its own, so views added to Shown during Renew can't disturb
            // the loop.
            foreach (var (node, _) in Shown.FindAll(view => view.View == name))
            {
                node.Renew(ViewLibrary.Get(name).Template);
                Databinding.ReInitializeAllUnder(node);
            }
        }
    }
}
