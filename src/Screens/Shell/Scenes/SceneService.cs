/*
 * Moves the game between the Bootstrap, Login and main scenes and takes the session down on the
 * way out. OnCreated hands the configured name to Init, and LoadMainScene works only once Init has
 * accepted a name. Loading the main scene prepares the village's buildings, loads the scene, takes
 * in the village and resources views, switches to the village, calls the caller back and lifts the
 * loading sign a frame later. ExitToLogin goes the other way: it tells the listeners, destroys the
 * node of the services and starts again from Bootstrap.
 */
using DODezade.Utilities;
using RADadedudev.PointerExtension;
using Velmora.Game.Session;
using Velmora.Screens.VillageViews;

namespace DODezade.Services;

/// <summary>
/// Leads from the start through the login to the main scene and back. The main scene takes in the scenes of its views, each below
/// a node of its own; switching shows one of them.
/// </summary>
public sealed partial class SceneService : Behaviour, ISceneService
{
    public const string VillageViewObjectContainerName = "VillageView";
    public const string ResourcesViewObjectContainerName = "ResourcesView";
    public const string MapViewObjectContainerName = "Map";
    public const string LoginSceneName = "Login";
    public const string BootstrapSceneName = "Bootstrap";

    private Scene? mainScene;
    /// <summary>
    /// Shared by both loads: LoadLoginScene raises it too, so neither load can begin while the
    /// other is still running.
    /// </summary>
    private bool isMainSceneLoading;

    public event Action<string>? ViewChanged;

    public event Action? LoggedOut;

    public string mainSceneNameForInit { get; set; } = "MainUI";

    public string MainSceneName { get; private set; } = "";

    public SceneStatus CurrentSceneStatus { get; private set; }

    public void Init(string nameMainScene)
    {
        // A refused name leaves MainSceneName as it was, empty at first, and LoadMainScene then
        // stops with an error.
        if (string.IsNullOrEmpty(nameMainScene) || !Scenes.CanLoad(nameMainScene))
        {
            LogsHelper.LogError("The main scene to set don't exist or can't be loaded. Please configure the build settings and the SceneService correctly.", nameof(SceneService));
            return;
        }

        MainSceneName = nameMainScene;
        CurrentSceneStatus = SceneStatus.NotLogged;
    }

    public void LoadMainScene(Action? sceneLoadedCallback)
    {
        if (MainSceneName.Length == 0)
        {
            LogsHelper.LogError("Main scene name is not set. Please set the value before calling LoadMainScene() method.", nameof(SceneService));
            return;
        }

        if (Scenes.Active?.Name == MainSceneName)
            return;
        if (isMainSceneLoading)
        {
            LogsHelper.LogWarning("Main scene loading already in progress. Ignoring second call to load the main scene.", nameof(SceneService));
            return;
        }

        // Finally lowers both flags when the load fails as well; otherwise one failure would block
        // every later attempt.
        transitionInProgress = isMainSceneLoading = true;
        Load().Finally(() => transitionInProgress = isMainSceneLoading = false).Done();

        async Promise Load()
        {
            LogsHelper.DebugLog($"Loading main scene: '{MainSceneName}'.", nameof(SceneService));
            if (OwnVillage.GetCurrent() is { } village)
                VillageBuildings.Prepare(village);
            mainScene = await Scenes.Load(MainSceneName);
            LogsHelper.Log($"Loaded main scene: '{MainSceneName}'.", nameof(SceneService));
            if (Camera.Main is { } camera)
                Sibling<ICameraService>().SetMainCamera(camera);
            // Walks over a copy, so roots that come or go during the initialisation can't disturb
            // the loop.
            foreach (var root in mainScene.Roots.ToArray())
                Databinding.ReInitializeAllUnder(root);

            await TakeIn(VillageViewObjectContainerName, "village");
            await TakeIn(ResourcesViewObjectContainerName, "resources");
            // Lowered here and not only in Finally, so the switch and the callback already run
            // outside the transition.
            transitionInProgress = false;
            SwitchToVillageView();
            sceneLoadedCallback?.Invoke();
            GameHelper.PleaseCallNextFrame(ShowMainScene);
        }
    }

    public void LoadLoginScene()
    {
        if (Scenes.Active?.Name == LoginSceneName)
            return;
        if (isMainSceneLoading)
        {
            LogsHelper.LogWarning("Login scene loading already in progress. Ignoring second call to load the login scene.", nameof(SceneService));
            return;
        }

        isMainSceneLoading = true;
        Load().Finally(() => isMainSceneLoading = false).Done();

        async Promise Load()
        {
            LogsHelper.DebugLog($"Loading login scene: '{LoginSceneName}'.", nameof(SceneService));
            await Scenes.Load(LoginSceneName);
            LogsHelper.Log($"Loaded login scene: '{LoginSceneName}'.", nameof(SceneService));
            GameHelper.PleaseCallNextFrame(HideLoadingAnimation);
        }
    }

    /// <summary>
    /// Without a session, only the loading sign is taken away. Otherwise the order matters: the
    /// listeners of LoggedOut run while the services still exist, and the services' node is
    /// destroyed only after that.
    /// </summary>
    public void ExitToLogin()
    {
        HideLoadingAnimation();
        if (CurrentSceneStatus == SceneStatus.NotLogged)
            return;
        // Whoever was thrown out still wants to stay the next time.
        if (LostSession.Reason == SessionLoss.None)
            StoredSession.StaysLoggedIn = false;
        CacheService.ResetCacheService();
        foreach (var handler in Delegate.EnumerateInvocationList(LoggedOut))
        {
            // Caught for each handler on its own, so one that throws keeps neither the other
            // handlers nor the rest of the exit from running.
            try
            {
                handler();
            }
            catch (Exception exception)
            {
                LogsHelper.LogException(exception);
            }
        }

        // Nothing on the screen has another turn without the services.
        foreach (var root in Scenes.Loaded.SelectMany(static scene => scene.Roots).ToArray())
            root.SetActive(false);
        // This service goes too; what follows needs no other one.
        StageServiceProvider.Instance?.Node.DestroyNow();
        GraphQLDataPollingManagerForLocalPolling.ResetInstance();
        // It may have ended in the clouds.
        MouseInfo.instance.ForgetWorld();
        CurrentSceneStatus = SceneStatus.NotLogged;
        loadedViewParentObjects.Clear();
        loadedViewCameraSettings.Clear();
        // The services were destroyed above, so the way back begins at Bootstrap and not directly
        // at Login.
        Scenes.Load(BootstrapSceneName).Done();
    }

    protected override void OnCreated()
    {
        Init(mainSceneNameForInit);
        Screen.Resized += KeepWidths;
    }

    /// <summary>
    /// Pairs with OnCreated; without it the event would go on calling this service after its node
    /// is gone.
    /// </summary>
    protected override void OnDestroyed() => Screen.Resized -= KeepWidths;

    private void ShowMainScene()
    {
        HideLoadingAnimation();
        LoginFlowController.AskForAgreements();
        // By then this frame has been drawn.
        GameHelper.PleaseCallNextFrame(static () => LogsHelper.Log("The player sees the main scene.", nameof(SceneService)));
    }

    private void HideLoadingAnimation()
    {
        // Does nothing when no animation service stands beside this one.
        if (TrySibling<IAnimationsToolboxService>(out var animations))
            animations.SetLoadingAnimationState(false);
    }
}
