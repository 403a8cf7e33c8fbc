/*
 * Keeps the views of the main scene side by side as containers, of which Show activates one.
 * LoadOtherScene loads a view's scene, and MoveSceneNodesToMainScene hangs its root nodes under a
 * container and stores its camera data; only then can Show open it. The switches to village,
 * fields and map ask MaySwitch first. Between village and fields they go through the clouds,
 * otherwise straight to SwitchToOtherView, which shows the view or leaves its name in awaitedView
 * until loading is done. The dictionaries all use the view's scene name as key.
 */
using DODezade.CameraManagement;
using DODezade.UIComponents;
using DODezade.Utilities;
using RADadedudev.PointerExtension;

namespace DODezade.Services;

// The views of the main scene: village, fields, map.
public sealed partial class SceneService
{
    /// <summary>
    /// Counted from the change of view in the clouds, not from the start of the transition.
    /// </summary>
    private const float SecondsUntilGroundIsSeen = 0.45f;

    private readonly Dictionary<string, SceneCameraData> loadedViewCameraSettings = [];
    private readonly Dictionary<string, IScreenConfiguration> loadedViewScreenConfigurations = [];
    private readonly Dictionary<string, Node> loadedViewParentObjects = [];
    /// <summary>
    /// Holds a name from the call of LoadOtherScene until its nodes have been taken in or loading
    /// has failed.
    /// </summary>
    private readonly List<string> currentlyLoadingScenes = [];
    private bool transitionInProgress;
    /// <summary>
    /// The last switch asked for during a transition; a later one replaces it.
    /// </summary>
    private Action? nextView;

    /// <summary>Of the window for which the views' cameras are set.</summary>
    private float heightOfViews = Screen.Height;

    /// <summary>Shown as soon as its scene has been taken in.</summary>
    private string? awaitedView;

    /// <summary>Root nodes that go with the scene that brought them.</summary>
    public List<string> notMoveToMainScene { get; set; } = ["Main Camera", "EventSystem"];

    public IReadOnlyDictionary<string, Node> LoadedViewParentObjects => loadedViewParentObjects;

    /// <summary>
    /// Empty outside the three views, which callers take as having no view to look up or store
    /// under.
    /// </summary>
    private string CurrentViewName => CurrentSceneStatus switch
    {
        SceneStatus.VillageView => VillageViewObjectContainerName,
        SceneStatus.ResourcesView => ResourcesViewObjectContainerName,
        SceneStatus.MapView => MapViewObjectContainerName,
        _ => "",
    };

    /// <summary>
    /// True means only that loading has begun. False covers names that are not loaded this way,
    /// such as village, fields and login, as well as views that are already there or on their way.
    /// </summary>
    public bool LoadOtherScene(string sceneName)
    {
        if (string.IsNullOrEmpty(sceneName) || MainSceneName.Length == 0 || sceneName == MainSceneName
            || sceneName is VillageViewObjectContainerName or ResourcesViewObjectContainerName or LoginSceneName
            || loadedViewParentObjects.ContainsKey(sceneName) || !Scenes.CanLoad(sceneName) || currentlyLoadingScenes.Contains(sceneName))
            return false;

        currentlyLoadingScenes.Add(sceneName);
        // The name is removed after a failure too, so that the view can be asked for again. A view
        // that nobody awaits any more stays loaded but hidden.
        TakeIn(sceneName, sceneName).Finally(() => currentlyLoadingScenes.Remove(sceneName)).Then(() =>
        {
            if (awaitedView == sceneName)
                Show(sceneName);
        }).Done();
        return true;
    }

    public Node MoveSceneNodesToMainScene(IEnumerable<Node> objectsInScene, string parentName)
    {
        if (string.IsNullOrEmpty(parentName))
        {
            LogsHelper.LogWarning("parentName must be set to a proper not empty string.", nameof(SceneService));
            return null!;
        }

        // The current camera's data serve as a fallback, so that a view without a camera of its
        // own can be opened too. Remember overwrites them when one of the nodes has a camera.
        loadedViewCameraSettings[parentName] = Sibling<ICameraService>().CurrentCamera is { } current ? DataOf(current) : default;
        if (!loadedViewParentObjects.TryGetValue(parentName, out var container))
        {
            container = new(parentName);
            container.SetActive(false);
            container.EnterScene(mainScene ?? Scenes.Active!);
            loadedViewParentObjects.Add(parentName, container);
        }

        // The container has to be at the origin before nodes are hung under it, and inactive so
        // that the view stays hidden until Show.
        container.WorldPosition = default;
        container.SetActive(false);
        // Null counts as no nodes. The copy keeps the loop independent of the scene's own list
        // while nodes change their parent.
        var nodes = objectsInScene?.ToArray() ?? [];
        if (nodes.Length == 0)
            LogsHelper.LogWarning($"No objects were added to parent view '{parentName}'.", nameof(SceneService));
        foreach (var node in nodes)
        {
            // The camera is read before the name is checked, because a node called "Main Camera"
            // is left behind and only its values are kept.
            if (node.Get<Camera>() is { } camera)
                Remember(camera, parentName);
            if (notMoveToMainScene.Contains(node.Name))
                continue;
            node.SetParent(container, keepWorldPlace: true);
            Databinding.ReInitializeAllUnder(node);
        }

        return container;
    }

    public bool SwitchToVillageView()
    {
        // A map that is still on its way has come too late.
        awaitedView = null;
        // MaySwitch has to be asked first: during a transition it keeps the wish even though this
        // returns false. Only the way from the fields leads through the clouds; from the map the
        // view changes at once.
        return MaySwitch(() => SwitchToVillageView()) && CurrentSceneStatus != SceneStatus.VillageView && (CurrentSceneStatus == SceneStatus.ResourcesView
            ? SwitchThroughClouds(VillageViewObjectContainerName, CameraThroughCloudsTransition.Direction.ZoomIn)
            : SwitchToOtherView(VillageViewObjectContainerName));
    }

    public bool SwitchToResourcesView()
    {
        awaitedView = null;
        return MaySwitch(() => SwitchToResourcesView()) && CurrentSceneStatus != SceneStatus.ResourcesView && (CurrentSceneStatus == SceneStatus.VillageView
            ? SwitchThroughClouds(ResourcesViewObjectContainerName, CameraThroughCloudsTransition.Direction.ZoomOut)
            : SwitchToOtherView(ResourcesViewObjectContainerName));
    }

    public bool SwitchToMapView(int xPos, int yPos)
    {
        // On an open map this returns false and leaves the position alone; moving there is up to
        // the caller.
        if (!MaySwitch(ShowMapAfterwards) || CurrentSceneStatus == SceneStatus.MapView)
            return false;
        // Loading only begins here. SwitchToOtherView then finds the name among the loading scenes
        // and leaves it in awaitedView, so the map opens by itself later.
        if (!loadedViewParentObjects.ContainsKey(MapViewObjectContainerName))
            LoadOtherScene(MapViewObjectContainerName);
        // Set before the switch, so that the map opens at the right place.
        if (TrySibling<IMapPositionService>(out var map))
            map.SetOpeningMapPosition(xPos, yPos);
        return SwitchToOtherView(MapViewObjectContainerName);

        // Runs when the clouds are gone. The first caller was told false long before, so going to
        // the position is done here.
        void ShowMapAfterwards()
        {
            if (SwitchToMapView(xPos, yPos))
                Sibling<IMapPositionService>().GoToCurrentPosition();
        }
    }

    /// <summary>
    /// Doesn't ask MaySwitch, since the cloud transition calls it midway, when MaySwitch would
    /// refuse. True can also mean that the view will be shown only after loading.
    /// </summary>
    public bool SwitchToOtherView(string viewName)
    {
        if (string.IsNullOrEmpty(viewName) || (!loadedViewCameraSettings.ContainsKey(viewName) && !currentlyLoadingScenes.Contains(viewName)))
        {
            LogsHelper.LogWarning($"{viewName} needs first to be loaded before being able to switch to it.", nameof(SceneService));
            transitionInProgress = false;
            return false;
        }

        // A container can exist shortly before its loading is finished; such a view is left to the
        // end of LoadOtherScene.
        if (loadedViewParentObjects.ContainsKey(viewName) && !currentlyLoadingScenes.Contains(viewName))
            Show(viewName);
        else
            awaitedView = viewName;
        return true;
    }

    /// <summary>
    /// Null outside the three views, and for a view whose camera brought no configuration.
    /// </summary>
    public IScreenConfiguration? GetCurrentScreenConfiguration() => loadedViewScreenConfigurations.GetValueOrDefault(CurrentViewName);

    public void SetCurrentScreenConfiguration(IScreenConfiguration configuration)
    {
        ArgumentNullException.ThrowIfNull(configuration);
        if (CurrentViewName.Length == 0)
            LogsHelper.LogWarning($"Trying to set a screen configuration object for a scene status {CurrentSceneStatus}. Ignored.", nameof(SceneService));
        else
            loadedViewScreenConfigurations[CurrentViewName] = configuration;
    }

    /// <summary>Another shape of the window shows more or less of every view above and below, not at its sides.</summary>
    private void KeepWidths()
    {
        // From a height of 800 to 1200 the factor is 1.5, so a size of 6 becomes 9. The current
        // camera is scaled from its own size rather than the stored one, which keeps the player's
        // zoom.
        var factor = Screen.Height / heightOfViews;
        heightOfViews = Screen.Height;
        // Walks over a copy, since the loop writes to the same dictionary.
        foreach (var (name, view) in loadedViewCameraSettings.ToArray())
            loadedViewCameraSettings[name] = view with { Size = view.Size * factor };
        // On its way through the clouds it only takes its new size at the end.
        if (!transitionInProgress && Sibling<ICameraService>() is { CurrentCamera: { } camera } cameras)
            cameras.SafeSetNewOrthoSize(camera.Size * factor);
    }

    private static SceneCameraData DataOf(Camera camera) => new(camera.Node.WorldPosition, camera.Size);

    /// <summary>Adds a scene and folds it into the main one. Nobody sees it in between: all this happens before the frame is drawn.</summary>
    private async Promise TakeIn(string sceneName, string what)
    {
        // The scene may be unloaded only after its nodes have moved, or they would go with it.
        var scene = await Scenes.Load(sceneName, add: true);
        LogsHelper.Log($"Loaded {what} scene: '{sceneName}'.", nameof(SceneService));
        MoveSceneNodesToMainScene(scene.Roots, sceneName);
        Scenes.Unload(scene);
    }

    private void Remember(Camera camera, string viewName)
    {
        LogsHelper.DebugLog("A camera was found in the loaded scene. Copying camera values to internal buffer.", nameof(SceneService));
        // The configuration is kept in an object of its own, because the component belongs to the
        // camera's node, which may be unloaded with its scene.
        if (camera.Node.Get<IScreenConfiguration>() is { } configuration)
            loadedViewScreenConfigurations[viewName] = new PlainScreenConfiguration(configuration);
        else
            LogsHelper.LogWarning($"View {viewName} doesn't have a IScreenConfiguration attached to its camera.", nameof(SceneService));
        loadedViewCameraSettings[viewName] = DataOf(camera);
    }

    /// <summary>A view that is asked for while another one comes through the clouds follows it.</summary>
    private bool MaySwitch(Action afterwards, [System.Runtime.CompilerServices.CallerMemberName] string call = "")
    {
        if (transitionInProgress)
            LogsHelper.LogWarning($"Ignoring {call} call because other transition is in progress.", nameof(SceneService));
        // A call that is let through clears an older wish, so a wish carried out at the end of a
        // transition is not repeated.
        nextView = transitionInProgress ? afterwards : null;
        return !transitionInProgress;
    }

    /// <summary>
    /// The view's camera data must be stored already, as the size to zoom to is looked up without a
    /// check.
    /// </summary>
    private bool SwitchThroughClouds(string viewName, CameraThroughCloudsTransition.Direction direction)
    {
        // Without a camera or a screen configuration there is nothing to zoom, so the view changes
        // at once.
        if (Sibling<ICameraService>().CurrentCamera is not { } camera || GetCurrentScreenConfiguration() is null)
            return SwitchToOtherView(viewName);
        var transition = new CameraThroughCloudsTransition(camera.Size, loadedViewCameraSettings[viewName].Size, direction);
        var pointer = MouseInfo.instance;
        transition.TransitionStart += () => transitionInProgress = pointer.isWorldHidden = true;
        transition.ViewChange += () =>
        {
            SwitchToOtherView(viewName);
            // From then on the player sees what he taps.
            Tween.Run(SecondsUntilGroundIsSeen, static _ => { }).For(this).Then(() => pointer.isWorldHidden = false);
        };
        transition.TransitionEnd += () =>
        {
            // Cleared before the next view is called, or MaySwitch would refuse it and only keep
            // it once more.
            transitionInProgress = pointer.isWorldHidden = false;
            // Looked up anew, because KeepWidths may have changed the stored size during the
            // transition. A kept click is delivered only if no other view follows, since it was
            // meant for this one.
            Sibling<ICameraService>().SafeSetNewOrthoSize(loadedViewCameraSettings[viewName].Size);
            if (nextView is { } showNext)
                showNext();
            else
                pointer.DeliverKeptClick();
        };
        // Begins only when all handlers are attached, so that none of them misses an event.
        transition.BeginTransition(scaled: direction == CameraThroughCloudsTransition.Direction.ZoomIn);
        return true;
    }

    private void Show(string viewName)
    {
        awaitedView = null;
        // The status changes before containers and listeners are touched, so whatever they run
        // already reads the new view.
        CurrentSceneStatus = viewName switch
        {
            VillageViewObjectContainerName => SceneStatus.VillageView,
            ResourcesViewObjectContainerName => SceneStatus.ResourcesView,
            MapViewObjectContainerName => SceneStatus.MapView,
            _ => SceneStatus.Other,
        };
        foreach (var (name, container) in loadedViewParentObjects)
            container.SetActive(name == viewName);

        if (Sibling<ICameraService>() is { CurrentCamera: { } camera } cameras)
        {
            // The size is set for every view, the map included; only the position depends on the
            // view.
            var view = loadedViewCameraSettings[viewName];
            camera.Size = view.Size;
            // On the map its own service places the camera.
            if (CurrentSceneStatus != SceneStatus.MapView)
            {
                camera.Node.WorldPosition = view.Position;
                // A higher window leaves less room to move.
                cameras.SafeTranslateCamera(default);
            }
        }

        // Comes last, when container and camera are those of the new view. Each listener gets its
        // own guarded call, and without listeners the loop does nothing.
        foreach (var listener in Delegate.EnumerateInvocationList(ViewChanged))
            Guard.Run(listener, viewName);
    }
}
