/*
 * Takes pictures of the scenes before the login, where no HeadlessClient can be used because it
 * logs in at once. Each entry in Ways has steps for before the game begins and, where needed,
 * steps for the login flow once it is there. Shoot runs them in that order around Begin, with a
 * second of game time after each stage, then takes the picture.
 */
using DODezade;
using RADadedudev;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;

namespace Velmora.Desktop;

/// <summary>Pictures of the scenes that lead to the game, taken on the way there.</summary>
internal static class GameScreens
{
    private const string Start = "start";

    /// <summary>What is done before the game begins, and what when the list of worlds is there.</summary>
    private static readonly Dictionary<string, (Action<HeadlessGame> First, Action<LoginFlowController>? Then)> Ways = new(StringComparer.OrdinalIgnoreCase)
    {
        [Start] = (static _ => { }, null),
        ["consent"] = (static _ => { }, null),
        ["regions"] = (ListRegions, static flow => flow.SetLoginState(LoginFlowController.LoginState.RegionSelection)),
        ["worlds"] = (ListWorlds, static flow => flow.SwitchServerDetailsOpen(flow.serverInfos![0])),
        ["my-worlds"] = (ListWorlds, static flow =>
        {
            // Needs at least two worlds in the list, which ListWorlds provides. They are saved
            // before PreselectServer chooses.
            flow.AddSavedServer(flow.allServers[0]);
            flow.AddSavedServer(flow.allServers[1]);
            flow.PreselectServer();
        }
        ),
        ["login"] = (static _ => LoginFlowController.AcceptEverything(), null),
    };

    public static IEnumerable<string> Names => Ways.Keys;

    public static bool Has(string screen) => Ways.ContainsKey(screen);

    /// <summary>Returns the number of errors that were logged.</summary>
    public static int Shoot(string screen, string path, Options options)
    {
        using var game = new HeadlessGame(scale: 2, drawsWorld: true, language: options.Language, height: options.Height);
        // An unknown name throws here, so callers ask Has first.
        var (first, then) = Ways[screen];
        first(game);
        // For the start screen the promise is never settled, which keeps the loading picture up.
        // With null, Begin takes the worlds as ready.
        game.Begin(worldsAreUp: screen == Start ? new() : null);
        game.Run(seconds: 1);
        then?.Invoke(ViewModel.GetInstanceOf<LoginFlowController>()!);
        game.Run(seconds: 1);
        game.Program.Shot(path);
        return game.Program.Errors.Count;
    }

    private static void ListWorlds(HeadlessGame game)
    {
        // Without this the flow would stop at the question that "consent" shows.
        LoginFlowController.AcceptEverything();
        game.World.List(Neighbour("Salt Road", speed: 3));
        game.World.List(Neighbour("Northern Reach", speed: 1));
    }

    /// <summary>Of one alone nobody is asked.</summary>
    private static void ListRegions(HeadlessGame game)
    {
        ListWorlds(game);
        // Edits the JSON text of the answer: a value "Europe" becomes "Asia","was":"Europe". Only
        // the last one is changed, so two regions remain to choose from. Without "Europe" in the
        // answer Insert throws.
        game.World.Faults.ChangeAnswers(static list => list.Insert(list.LastIndexOf("Europe", StringComparison.Ordinal), "Asia\",\"was\":\""), to: "worlds");
    }

    private static WorldServer Neighbour(string name, int speed) =>
        HeadlessGame.MakeWorld(new WorldSettings { Name = name, Speed = speed, Size = 101 });
}
