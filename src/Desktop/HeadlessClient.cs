using System.IO;
using DODezade.Enums;
using DODezade.Generated.GraphQL;
using DODezade.Interfaces.Services;
using DODezade.Services;
using DODezade.UIComponents.Windows;
using RADadedudev;
using RADadedudev.GraphQL;
using Velmora.Engine;
using Velmora.Game.Services;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;
using Velmora.Pictures;
using Velmora.Screens.Shell;

namespace Velmora.Desktop;

/// <summary>
/// The client without a window, logged in to a world of its own. Both live by one clock, turned by hand, so a picture or a test
/// is the same on every machine.
/// </summary>
public sealed class HeadlessClient : IDisposable
{
    private static readonly DateTimeOffset Start = new(2026, 5, 4, 12, 0, 0, TimeSpan.Zero);

    private readonly WorldClock clock = WorldClock.ByHand(Start);
    private readonly Node canvas = new("canvas");

    /// <param name="prepare">Changes the world before the client sees it.</param>
    /// <param name="scale">Pixels for each canvas unit.</param>
    /// <param name="drawsWorld">Buildings, units and the like are drawn, which takes its time; without it they stay empty.</param>
    public HeadlessClient(Action<GameWorld>? prepare = null, float scale = 1, bool drawsWorld = false)
    {
        Program = new(scale: scale, now: Start);
        GamePictures.Install(GamePictures.SharedFolder, drawsWorld);
        World = WorldServer.Start(new() { Clock = clock, Settings = new() { Size = 101 } });
        World.HoldsBack += Outside.HoldBack;
        World.LetsGo += Outside.LetGo;
        if (prepare is not null)
            World.With(prepare);

        var services = new Node("Services");
        ConnectionServices.AddTo(services, new() { baseUrl = World.Address.Authority });
        services.Add<AuthorizationServiceSceneBehaviour>();
        services.Add<VillageChangeService>();
        services.Add<ArtefactService>();
        ScreenServices.AddTo(services);
        services.Add<TurnsClock>().Clock = clock;
        services.EnterScene(Scenes.Lasting);

        StageServiceProvider.Get<IServerResponseService>().Init(ConfigGraphQL.Current.poorConnectionRetryAttempts);
        ReadTexts();
        Wait(LogIn());
        canvas.Add<Canvas>();
        canvas.EnterScene(Scenes.Lasting);
        ScreenServices.AddWindowLayers(canvas);
    }

    public Headless Program { get; }

    public WorldServer World { get; }

    public WindowsService Windows => (WindowsService)StageServiceProvider.Get<IWindowsService>();

    public DetailWindowsShowController Opener => StageServiceProvider.Get<ISharedUIService>().DetailWindowsShowController!;

    /// <summary>Opens a window as a player would, with something of the local world, and waits until it has settled.</summary>
    public DetailWindowController Open(DetailWindows window)
    {
        WindowSamples.Open(window, Opener);
        Run(seconds: 1);
        return Windows.InstantiatedWindows[window];
    }

    public void Run(double seconds) => Program.Run(seconds);

    /// <summary>Runs until the promise is settled, and returns it.</summary>
    public T Wait<T>(T promise, double atMost = 300) where T : IPromise
    {
        promise.WhenSettled(static () => { });
        for (var end = Clock.RealTime + atMost; promise.IsPending;)
        {
            if (Clock.RealTime >= end)
                throw new TimeoutException($"Nothing came within {atMost} seconds.");
            Program.Frame();
        }

        return promise;
    }

    public void Dispose()
    {
        Program.Dispose();
        World.Dispose();
    }

    private static void ReadTexts()
    {
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Assets.Folder, "texts", "en-US")))
        {
            foreach (var line in File.ReadLines(file).Select(static line => line.Split(';', 2)).Where(static line => line.Length == 2))
                Config.language[line[0]] = line[1];
        }
    }

    private async Promise LogIn()
    {
        var session = StageServiceProvider.Get<IAuthorizationService>();
        await session.Login(ConfigGraphQL.BackendRestApiUrl, World.PlayerName, World.Password, "");
        await BootstrapData.PromiseGet();
        await OwnPlayer.PromiseGet();
        await OwnVillage.PromiseCollectionGetFromOwnPlayerVillages();
        StageServiceProvider.Get<IVillageChangeService>().InitAfterLogin();
        StageServiceProvider.Get<IArtefactService>().InitAfterLogin();
    }

    [FrameOrder(int.MinValue)]
    private sealed class TurnsClock : Behaviour
    {
        public WorldClock? Clock { get; set; }

        protected override void OnFrame() => Clock!.TurnTo(Engine.Clock.Now);
    }
}
