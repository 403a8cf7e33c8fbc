using System.Numerics;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev.SceneInclude;

/// <summary>
/// Brings the content of another scene to this node, in the background. A scene that several ask for meanwhile is loaded once; all but
/// the last get copies. The component goes when that is done.
/// </summary>
public sealed class SceneInclude : Velmora.Engine.Behaviour
{
    private static readonly Dictionary<string, SceneInLoading> currentlyLoadingScenes = [];

    private bool isLoading;

    static SceneInclude() => ProcessState.OnReset(static () =>
    {
        currentlyLoadingScenes.Clear();
        OnSceneIncluded = null;
    });

    public enum Behaviour
    {
        AsChild = 0,

        /// <summary>Beside this node, where it hangs and as large.</summary>
        ReplaceAndThisLayout = 1,

        /// <summary>In the place of this node, which goes.</summary>
        ReplaceAndIncludedLayout = 2,
    }

    /// <summary>Told of each node that has arrived.</summary>
    public static event Action<Node>? OnSceneIncluded;

    [Stored] public Behaviour includeBehaviour { get; set; }

    /// <summary>The name of a registered scene.</summary>
    [Stored] public string linkedScene { get; set; } = "";

    public static bool IsSceneLoading() => currentlyLoadingScenes.Count > 0;

    protected override void OnLateFrame()
    {
        if (isLoading)
            return;
        isLoading = true;
        if (!currentlyLoadingScenes.TryGetValue(linkedScene, out var loading))
            currentlyLoadingScenes.Add(linkedScene, loading = new(Scenes.Load(linkedScene, add: true)));
        loading.AmountOfWaiting++;
        loading.Loaded.Then(_ => Link(loading)).Done();
    }

    private void Link(SceneInLoading loading)
    {
        var scene = loading.Loaded.Value;
        var isLast = --loading.AmountOfWaiting == 0;
        var anchor = scene.Roots.SelectMany(static root => root.GetInChildren<SceneIncludeAnchor>(includeInactive: true)).FirstOrDefault();
        foreach (var node in anchor is null ? scene.Roots.ToList() : [anchor.anchorObject ?? anchor.Node])
        {
            if (!IsMissing(this))
                Link(isLast ? node : node.Copy());
        }

        anchor?.AnchorWasIncluded();
        if (isLast)
        {
            currentlyLoadingScenes.Remove(linkedScene);
            Scenes.Unload(scene);
        }

        if (!IsMissing(this))
            Destroy();
    }

    private void Link(Node node)
    {
        var layout = node.Get<Box>() is { } box ? new RectTransformHelper(box) : default(RectTransformHelper?);
        if (includeBehaviour == Behaviour.AsChild)
        {
            node.SetParent(Node);
            (node.Scale, node.Position) = (Vector3.One, Vector3.Zero);
        }
        else
        {
            var at = Node.SiblingIndex;
            node.SetParent(Node.Parent);
            node.SiblingIndex = at;
            if (includeBehaviour == Behaviour.ReplaceAndThisLayout)
            {
                (node.Position, node.Scale, node.Angles) = (Node.Position, Node.Scale, Node.Angles);
                layout = Node.Get<Box>() is { } own ? new RectTransformHelper(own) : null;
            }
        }

        if (node.Get<Box>() is { } placed)
            layout?.CopyTo(placed);
        var wasActive = node.Active;
        Databinding.ReInitializeAllUnder(node);
        // It woke in its own scene, where its bindings found nothing: whatever is done when it is shown is done anew.
        if (wasActive && node.Active)
        {
            node.SetActive(false);
            node.SetActive(true);
        }

        if (OnSceneIncluded is { } told)
            told(node);
        if (includeBehaviour == Behaviour.ReplaceAndIncludedLayout)
            Node.Destroy();
    }

    /// <summary>One that is loaded for those who wait for it.</summary>
    private sealed class SceneInLoading(Promise<Scene> loaded)
    {
        public Promise<Scene> Loaded => loaded;

        public int AmountOfWaiting { get; set; }
    }
}

/// <summary>What of a scene is wanted elsewhere; without one it is all of its roots.</summary>
public sealed class SceneIncludeAnchor : Component
{
    public event Action? AnchorIncluded;

    [Stored] public Node? anchorObject { get; set; }

    public void AnchorWasIncluded() => AnchorIncluded?.Invoke();
}
