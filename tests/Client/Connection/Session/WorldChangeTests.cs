/*
 * Checks that server objects cached in one world can be collected once the player has logged out
 * and entered another. LookAround opens windows and the map and returns weak references to what
 * CacheService holds; after the change of worlds and a forced collection, Living must find no
 * target left. Both helpers are kept from being inlined, because a strong reference in the test's
 * own frame could keep an object alive.
 */
using System.Runtime.CompilerServices;
using DODezade;
using Velmora.LocalWorld;

namespace Velmora.Tests.Client.Session;

public sealed class WorldChangeTests : IDisposable
{
    private readonly WorldServer first = HeadlessGame.MakeWorld();
    private readonly WorldServer second = HeadlessGame.MakeWorld(new() { Name = "Salt Road", Speed = 3, Size = 101 });

    public void Dispose()
    {
        first.Dispose();
        second.Dispose();
    }

    [Fact]
    public void Nothing_of_one_world_is_left_in_the_next()
    {
        // Puts the second world on the first one's list, where LogIn later taps it by name.
        first.List(second);
        using var game = new HeadlessGame(world: first);
        LoginFlowController.AcceptEverything();
        game.Begin();
        game.Run(seconds: 1);
        LogIn(game, "Amber Coast");
        var former = LookAround(game);
        game.Program.TapText("Log out");
        game.Run(seconds: 1);
        game.Program.TapText("Change");
        game.Run(seconds: 0.5);
        LogIn(game, "Salt Road");
        game.Run(seconds: 5);

        // The second collection takes what the finalizers have let go of.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        // Without this an empty cache would pass the next check unseen.
        Assert.NotEmpty(former);
        Assert.Empty(Living(former));
        Assert.Empty(game.Program.Errors);
    }

    /// <summary>Opens what keeps most; nothing of it may stay on this thread's stack.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static List<WeakReference<ServerObject>> LookAround(HeadlessGame game)
    {
        foreach (var window in new[] { DetailWindows.RallyPoint, DetailWindows.ReportsWindow, DetailWindows.HeroWindow, DetailWindows.AllianceInfo, DetailWindows.Marketplace })
        {
            Velmora.Screens.Shell.WindowSamples.Open(window);
            game.Run(seconds: 1);
        }

        StageServiceProvider.Get<ISceneService>().SwitchToMapView(0, 0);
        game.Run(seconds: 2);
        game.Opener.ShowPopup(DetailWindows.MainMenuPopup);
        game.Run(seconds: 1);
        return [.. CacheService.Cache.Values.Select(static known => new WeakReference<ServerObject>(known))];
    }

    /// <summary>
    /// Returns ids, so that a failure names what is still alive. Objects with an empty id drop out
    /// as collected ones do.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static List<string> Living(List<WeakReference<ServerObject>> former) =>
        [.. former.Select(static reference => reference.TryGetTarget(out var known) ? known.objectInfos.serverId : "").Where(static id => id.Length > 0)];

    private void LogIn(HeadlessGame game, string world)
    {
        game.Program.TapText(world);
        game.Run(seconds: 0.5);
        game.Program.TapText("Continue");
        game.Run(seconds: 0.5);
        var form = ViewModel.GetInstanceOf<LoginPanelController>()!;
        (form.username!.Text, form.password!.Text) = (first.PlayerName, first.Password);
        game.Program.TapText("Log in");
        game.Run(seconds: 1);
    }
}
