using DODezade;
using DODezade.Enums;
using DODezade.UIComponents.Windows;
using RADadedudev;
using Velmora.Engine;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;
using Velmora.Screens.Shell;

namespace Velmora.Desktop;

/// <summary>The game with the player logged in: what pictures and tests of the windows begin with.</summary>
public sealed class HeadlessClient : HeadlessGame
{
    /// <param name="prepare">Changes the world before the client sees it.</param>
    /// <param name="scale">Pixels for each canvas unit.</param>
    /// <param name="drawsWorld">Buildings, units and the like are drawn, which takes its time; without it they stay empty.</param>
    /// <param name="language">Without one it is that of the device.</param>
    /// <param name="world">One that goes on from an earlier game, and goes on after this one.</param>
    /// <param name="isToured">A new player is led through the main screen first.</param>
    /// <param name="height">Of the screen, in canvas units.</param>
    public HeadlessClient(
        Action<GameWorld>? prepare = null, float scale = 1, bool drawsWorld = false, string? language = null, WorldServer? world = null, bool isToured = false, int height = 960)
        : base(prepare, scale, drawsWorld, world, language: language, isToured: isToured, height: height)
    {
        try
        {
            LogIn();
        }
        catch
        {
            // There is one game at a time, and nobody else can end this one: the next would find its remains.
            Dispose();
            throw;
        }
    }

    /// <summary>Opens a window as a player would, with something of the local world, and waits until it has settled.</summary>
    public DetailWindowController Open(DetailWindows window)
    {
        WindowSamples.Open(window);
        Run(seconds: 1);
        return Windows.InstantiatedWindows[window];
    }

    private void LogIn()
    {
        LoginFlowController.AcceptEverything();
        Begin();
        RunUntil(static () => ViewModel.GetInstanceOf<LoginPanelController>() is { IsRunning: true });
        var login = ViewModel.GetInstanceOf<LoginPanelController>()!;
        (login.username!.Text, login.password!.Text) = (World.PlayerName, World.Password);
        Wait(login.Login());
        if (Scenes.Active?.Name != GameScenes.Main)
            throw new InvalidOperationException($"The login failed: {login.errorText}");
        // The loading picture goes with the next frame.
        Run(seconds: 0.1);
    }
}
