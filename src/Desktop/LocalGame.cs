using System.Threading;
using DODezade.Services;
using Velmora.Engine;
using Velmora.Game.Session;
using Velmora.LocalWorld;
using Velmora.Screens.Shell;

namespace Velmora.Desktop;

/// <summary>The world that the program brings along for those who have no other. It starts beside the first picture.</summary>
internal sealed class LocalGame : IDisposable
{
    /// <summary>Always the same, so that a second client finds the world of the first.</summary>
    private const int Port = 8470;

    private readonly Promise isUp = new();
    private readonly Thread starting;
    private WorldServer? world;

    public LocalGame(string? file)
    {
        var options = new WorldOptions { Port = Port, File = file, Language = static () => LanguageService.Current };
        OfferLogin(options);
        starting = new(() => Start(options)) { Name = "Local world", IsBackground = true };
        starting.Start();
    }

    public GameSetup Setup => new() { WorldList = new($"http://127.0.0.1:{Port}/worlds"), WorldsAreUp = isUp };

    public void Dispose()
    {
        starting.Join();
        world?.Dispose();
    }

    /// <summary>Nobody has to look for the name and the password of a world on their own device, or to log in there twice.</summary>
    private static void OfferLogin(WorldOptions options)
    {
        var login = new Credentials(options.Settings.Name);
        if (login.Name.Length > 0 && login.Name != options.Settings.PlayerName)
            return;
        (login.Name, login.Password, login.IsPasswordKept) = (options.Settings.PlayerName, options.Password, true);
        if (StoredSession.Address.Length == 0)
            (StoredSession.Address, StoredSession.StaysLoggedIn) = ($"127.0.0.1:{Port}", true);
    }

    private void Start(WorldOptions options)
    {
        try
        {
            world = WorldServer.StartOrJoin(options, out _);
            Later.Soon(isUp.Resolve);
            world?.Rehearse();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, nameof(LocalGame));
            Later.NextFrame(() => isUp.Reject(exception));
        }
    }
}
