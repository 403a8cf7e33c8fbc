namespace Velmora.Engine;

/// <summary>The scenes there are, by name, and those that are loaded. A scene is a function that puts its nodes into it.</summary>
public static class Scenes
{
    private static readonly Dictionary<string, Action<Scene>> Builders = [];
    private static readonly List<Scene> LoadedScenes = [];

    public static IReadOnlyList<Scene> Loaded => LoadedScenes;

    /// <summary>The one that was loaded singly last; new roots go here.</summary>
    public static Scene? Active { get; private set; }

    /// <summary>Home of nodes that outlive every change of scene.</summary>
    public static Scene Lasting { get; private set; } = new("Lasting") { IsLoaded = true };

    public static event Action<Scene>? SceneLoaded;

    public static void Register(string name, Action<Scene> build) => Builders[name] = build;

    public static bool CanLoad(string name) => Builders.ContainsKey(name);

    /// <summary>
    /// Builds a scene at the start of the next frame and settles when its nodes are awake.
    /// Unless it is added to the others, they end first.
    /// </summary>
    public static Promise<Scene> Load(string name, bool add = false)
    {
        if (!Builders.TryGetValue(name, out var build))
            return Promise<Scene>.Rejected(new ArgumentException($"There is no scene \"{name}\". There are: {string.Join(", ", Builders.Keys)}."));
        var promise = new Promise<Scene>();
        Later.NextFrame(() =>
        {
            Scene scene;
            try
            {
                scene = LoadNow(name, build, add);
            }
            catch (Exception exception)
            {
                promise.Reject(exception);
                return;
            }
            promise.Resolve(scene);
        });
        return promise;
    }

    public static void Unload(Scene scene)
    {
        if (!LoadedScenes.Remove(scene))
            return;
        scene.IsLoaded = false;
        while (scene.Roots.Count > 0)
            scene.Roots[^1].DestroyNow();
        if (Active == scene)
            Active = LoadedScenes.Count > 0 ? LoadedScenes[0] : null;
    }

    internal static void Clear()
    {
        while (LoadedScenes.Count > 0)
            Unload(LoadedScenes[^1]);
        while (Lasting.Roots.Count > 0)
            Lasting.Roots[^1].DestroyNow();
        Lasting = new("Lasting") { IsLoaded = true };
        Builders.Clear();
        SceneLoaded = null;
        Active = null;
    }

    private static Scene LoadNow(string name, Action<Scene> build, bool add)
    {
        while (!add && LoadedScenes.Count > 0)
            Unload(LoadedScenes[^1]);
        var scene = new Scene(name) { IsLoaded = true };
        LoadedScenes.Add(scene);
        if (!add || Active is null)
            Active = scene;
        try
        {
            build(scene);
        }
        catch when (add)
        {
            // Half of it would lie over the others.
            Unload(scene);
            throw;
        }
        if (SceneLoaded is not null)
            Guard.Run(SceneLoaded, scene);
        return scene;
    }
}
