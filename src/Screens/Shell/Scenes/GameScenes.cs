using System.IO;
using DODezade;
using DODezade.CameraManagement;
using DODezade.MainUI;
using DODezade.VillageView;
using RADadedudev.GraphQL;
using RADadedudev.SceneInclude;
using Velmora.Framework;
using Velmora.Game.Plugins;
using Velmora.Game.Services;
using Velmora.Game.Session;
using Velmora.Screens.VillageViews;

namespace Velmora.Screens.Shell;

/// <summary>The scenes of the game, and how it starts.</summary>
public static class GameScenes
{
    public const string Main = "MainUI";
    private const string Tour = "Tour";

    private static Node? firstPicture;

    /// <summary>Can be done beside the opening of the window, as long as nothing else makes nodes.</summary>
    public static void PrepareFirstPicture()
    {
        firstPicture = new Node("first picture");
        LoadingPicture.Make(firstPicture);
    }

    /// <summary>Can be done on another thread at any time.</summary>
    public static void LearnViews() => ReadsAhead.Learn();

    /// <summary>Shows the loading picture with the next frame; from there the game goes on by itself.</summary>
    public static void Start(GameSetup setup)
    {
        TextAssets.AddFolder(Path.Combine(Assets.Folder, "texts"));
        // One for the whole run: the chosen world stays in it when the player logs out and the services are made anew.
        var settings = new ConfigGraphQL { serverListUrl = setup.WorldList.ToString() };
        Scenes.Register(SceneService.BootstrapSceneName, scene => BuildStart(scene, settings, setup));
        Scenes.Register(SceneService.LoginSceneName, static scene => AddCanvas(scene, "login"));
        Scenes.Register(Main, BuildMain);
        Scenes.Register(Tour, BuildTour);
        Scenes.Register(SceneService.VillageViewObjectContainerName, VillageScene.BuildVillage);
        Scenes.Register(SceneService.ResourcesViewObjectContainerName, VillageScene.BuildFields);
        Scenes.Register(SceneService.MapViewObjectContainerName, MapScene.Build);
        if (setup.Settings is { } outside)
            OutsideServices.RemoteConfiguration = new WebConfiguration(outside);
        Scenes.Load(SceneService.BootstrapSceneName).Done();
    }

    private static void BuildStart(Scene scene, ConfigGraphQL settings, GameSetup setup)
    {
        ViewModel.ForgetDestroyed();
        // The player sees something before the services are made, which takes longer than opening the window.
        if (firstPicture is null)
            PrepareFirstPicture();
        var picture = firstPicture!;
        firstPicture = null;
        picture.EnterScene(scene);
        Later.NextFrame(() =>
        {
            StartServices(scene, settings, setup);
            picture.Destroy();
        });
    }

    private static void StartServices(Scene scene, ConfigGraphQL settings, GameSetup setup)
    {
        var services = new Node("Services");
        ConnectionServices.AddTo(services, settings, setup.BuildSettings);
        SessionServices.AddTo(services);
        ScreenServices.AddTo(services);
        services.Add<DeviceFunctionsService>();
        services.Add<ExternalLogsService>();
        services.Add<ConnectionMessages>();
        services.Add<LostVillages>();
        services.Add<SceneService>();
        services.Add<ReadsAhead>();
        services.EnterScene(Scenes.Lasting);

        var start = new Node("start");
        start.Add<FastLoginController>().Beforehand = setup.WorldsAreUp;
        start.EnterScene(scene);
    }

    private static void BuildMain(Scene scene)
    {
        AddCamera(scene, "MainCamera").Add<CameraMobileGesturesListener>();
        AddCanvas(scene, "main-ui");
        StageServiceProvider.Get<ISharedUIService>().WaitForBackendScreenController?.FollowConnection();
        if (TutorialOnRailsController.IsDone)
            return;
        var tour = new Node("tour");
        tour.Add<SceneInclude>().linkedScene = Tour;
        tour.EnterScene(scene);
    }

    /// <summary>Needed once on each device. It lies above all windows.</summary>
    private static void BuildTour(Scene scene)
    {
        var canvas = new Node("canvas");
        canvas.Add<Canvas>().Order = 1;
        canvas.EnterScene(scene);
        ViewLibrary.Make("tour", canvas);
    }

    private static Node AddCamera(Scene scene, string tag = "")
    {
        var node = new Node("Main Camera") { Tag = tag };
        // What is seen before the pictures of the ground are there.
        node.Add<Camera>().Background = DayNightController.IsNight(Clock.Now.Hour) ? new(0xFF2B3F2E) : new(0xFF889C57);
        node.EnterScene(scene);
        return node;
    }

    private static void AddCanvas(Scene scene, string view)
    {
        var canvas = new Node("canvas");
        canvas.Add<Canvas>();
        canvas.EnterScene(scene);
        ViewLibrary.Make(view, canvas);
        ScreenServices.AddWindowLayers(canvas);
    }
}
