using System.Threading;
using DODezade.Interfaces.Services;
using DODezade.MainUI;
using DODezade.Services;
using DODezade.UIComponents.Windows;
using Velmora.Engine;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;
using Velmora.Pictures;
using Velmora.Screens.Shell;

namespace Velmora.Desktop;

/// <summary>
/// The whole game without a window, from its start on, with a world of its own. Both live by one clock, turned by hand, so a
/// picture or a test is the same on every machine.
/// </summary>
public class HeadlessGame : IDisposable
{
    private static readonly DateTimeOffset Start = new(2026, 5, 4, 12, 0, 0, TimeSpan.Zero);

    private readonly bool isOwnWorld;
    private int heldBack;

    /// <param name="prepare">Changes the world before the client sees it.</param>
    /// <param name="scale">Pixels for each canvas unit.</param>
    /// <param name="drawsWorld">Buildings, units and the like are drawn, which takes its time; without it they stay empty.</param>
    /// <param name="world">One that goes on from an earlier game, and goes on after this one.</param>
    /// <param name="dataFolder">What the device remembers; without one it is new.</param>
    /// <param name="language">Without one it is that of the device.</param>
    /// <param name="isToured">A new player is led through the main screen first.</param>
    /// <param name="height">Of the screen, in canvas units.</param>
    public HeadlessGame(
        Action<GameWorld>? prepare = null, float scale = 1, bool drawsWorld = false, WorldServer? world = null, string? dataFolder = null, string? language = null, bool isToured = false,
        int height = 960)
    {
        World = world ?? MakeWorld();
        isOwnWorld = world is null;
        Program = new(height, scale, dataFolder: dataFolder, now: World.Clock.Now);
        TutorialOnRailsController.IsDone = !isToured;
        GamePictures.Install(areDrawn: drawsWorld);
        MadeUpLanguages.Speak(language);
        World.HoldsBack += HoldBack;
        World.LetsGo += LetGo;
        if (prepare is not null)
            World.With(prepare);

        var time = new Node("Time of the world");
        time.Add<TurnsClock>().Clock = World.Clock;
        time.EnterScene(Scenes.Lasting);
    }

    public Headless Program { get; }

    public WorldServer World { get; }

    public WindowsService Windows => (WindowsService)StageServiceProvider.Get<IWindowsService>();

    public DetailWindowsShowController Opener => StageServiceProvider.Get<ISharedUIService>().DetailWindowsShowController!;

    /// <summary>A world whose clock is turned by the game that plays in it. All have one password, so that pictures of the login are the same.</summary>
    public static WorldServer MakeWorld(WorldSettings? settings = null) =>
        WorldServer.Start(new() { Clock = WorldClock.ByHand(Start), Settings = settings ?? new() { Size = 101 }, Password = "hearth" });

    /// <summary>As when the player opens the program.</summary>
    /// <param name="worldsAreUp">Until then the loading picture is seen.</param>
    public void Begin(Promise? worldsAreUp = null) => GameScenes.Start(new() { WorldList = World.ListAddress, WorldsAreUp = worldsAreUp ?? Promise.Resolved() });

    public void Run(double seconds) => Program.Run(seconds);

    /// <summary>Runs until the promise is settled, and returns it.</summary>
    public T Wait<T>(T promise, double atMost = 300) where T : IPromise
    {
        promise.WhenSettled(static () => { });
        RunUntil(() => !promise.IsPending, atMost);
        return promise;
    }

    public void RunUntil(Func<bool> isDone, double atMost = 300)
    {
        for (var end = Clock.RealTime + atMost; !isDone();)
        {
            if (Clock.RealTime >= end)
                throw new TimeoutException($"Nothing came within {atMost} seconds.");
            Program.Frame();
        }
    }

    public void Dispose()
    {
        Program.Dispose();
        World.HoldsBack -= HoldBack;
        World.LetsGo -= LetGo;
        // The next game's clock must not go on for answers that nobody waits for any more.
        while (heldBack > 0)
            LetGo();
        if (isOwnWorld)
            World.Dispose();
        GC.SuppressFinalize(this);
    }

    private void HoldBack()
    {
        Interlocked.Increment(ref heldBack);
        Outside.HoldBack();
    }

    private void LetGo()
    {
        Interlocked.Decrement(ref heldBack);
        Outside.LetGo();
    }

    [FrameOrder(int.MinValue)]
    private sealed class TurnsClock : Behaviour
    {
        public WorldClock? Clock { get; set; }

        protected override void OnFrame() => Clock!.TurnTo(Engine.Clock.Now);
    }
}
