using DODezade;
using RADadedudev;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;

namespace Velmora.Desktop;

/// <summary>Pictures of the scenes that lead to the game, taken on the way there.</summary>
internal static class GameScreens
{
    private static readonly Dictionary<string, Action<HeadlessGame>> Ways = new(StringComparer.OrdinalIgnoreCase)
    {
        ["start"] = static game => game.World.AnswerAfter(seconds: 5),
        ["consent"] = static _ => { },
        ["worlds"] = static game =>
        {
            LoginFlowController.AcceptEverything();
            game.World.List(Neighbour("Salt Road", speed: 3));
            game.World.List(Neighbour("Northern Reach", speed: 1));
        },
        ["login"] = static _ => LoginFlowController.AcceptEverything(),
    };

    public static IEnumerable<string> Names => Ways.Keys;

    public static bool Has(string screen) => Ways.ContainsKey(screen);

    /// <summary>Returns the number of errors that were logged.</summary>
    public static int Shoot(string screen, string path, string? language)
    {
        using var game = new HeadlessGame(scale: 2, language: language);
        Ways[screen](game);
        game.Begin();
        game.Run(seconds: 1);
        if (ViewModel.GetInstanceOf<LoginFlowController>() is { serverInfos: [var first, _, ..] } worlds)
            worlds.SwitchServerDetailsOpen(first);
        game.Run(seconds: 1);
        game.Program.Shot(path);
        return game.Program.Errors.Count;
    }

    private static WorldServer Neighbour(string name, int speed) =>
        HeadlessGame.MakeWorld(new WorldSettings { Name = name, Speed = speed, Size = 101 });
}
