using System.Globalization;
using System.IO;
using System.Reflection;
using System.Text.Json;
using System.Threading;
using DODezade;
using DODezade.Services;
using Velmora.Engine;
using Velmora.Game.Session;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;
using Velmora.Screens.Shell;

namespace Velmora.Desktop;

/// <summary>The worlds that the program brings along for those who have no other. They start beside the first picture.</summary>
internal sealed class LocalGame : IDisposable
{
    private const string PasswordKey = "ownWorldsPassword";
    private const int MostTries = 30;

    /// <summary>How often another program is looked at that keeps the worlds.</summary>
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(0.3);

    private readonly string folder;
    private readonly WorldClaim claim;
    private readonly Promise isUp = new();
    private readonly ManualResetEventSlim isOver = new();
    private readonly Thread keeping;
    private DeviceWorlds? worlds;

    /// <param name="folder">Where the worlds are kept.</param>
    public LocalGame(string folder)
    {
        (this.folder, claim) = (folder, new(folder));
        var password = FindPassword();
        OfferLogin(password);
        PretendedAdverts.Install(new WorldSettings().AdvertSalt);
        var options = new WorldOptions
        {
            Password = password,
            Earliest = BuildDay,
            Language = static () => LanguageService.Current,
            IsReplaced = () => claim.IsLost,
            SavingFailed = static hasFailed => Later.Soon(() => SavingNotice.Show(hasFailed)),
            WasKept = static kept => Later.Soon(() => KeptWorldNotice.Show(kept.Why.ToString(), Path.GetDirectoryName(kept.File)!)),
        };
        var played = StoredSession.WorldId;
        keeping = new(() => Keep(options, played)) { Name = "Own worlds", IsBackground = true };
        keeping.Start();
    }

    public GameSetup Setup => new() { WorldList = new($"http://{Host}/worlds"), WorldsAreUp = isUp };

    /// <summary>As it was written into the program. The dates of its files are those of a copy, perhaps made while the clock was ahead.</summary>
    private static DateTimeOffset BuildDay => DateTimeOffset.Parse(
        typeof(LocalGame).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(static entry => entry.Key == nameof(BuildDay)).Value!,
        CultureInfo.InvariantCulture,
        DateTimeStyles.AssumeUniversal);

    private string Host => $"127.0.0.1:{claim.Port}";

    public void Dispose()
    {
        isOver.Set();
        keeping.Join();
        worlds?.Dispose();
        claim.Dispose();
        OwnWorlds.Forget();
    }

    /// <summary>Nobody has to look for the name and the password of a world on their own device, or to log in there twice.</summary>
    private void OfferLogin(string password)
    {
        OwnWorlds.Know(Host, new WorldSettings().PlayerName, password, () => !claim.IsHeld);
        var stored = StoredSession.Address;
        var host = stored.Split('/')[0];
        if (stored.Length == 0)
            (StoredSession.Address, StoredSession.StaysLoggedIn) = (Host, true);
        // Where that is forgotten, the player was here all the same.
        else if (host != Host && host.StartsWith("127.0.0.1:", StringComparison.Ordinal) && (claim.FormerPort is not { } former || host == $"127.0.0.1:{former}"))
            StoredSession.Address = Host + stored[host.Length..];
    }

    /// <summary>Who keeps the worlds draws it by lot at the first start, and writes it down at once: another program that starts in the same moment waits for it.</summary>
    private string FindPassword()
    {
        var store = Preferences.Protected;
        for (var tries = 0; !claim.IsHeld && !store.Has(PasswordKey) && tries < MostTries; tries++)
        {
            isOver.Wait(Pause / 3);
            store.ReadAgain();
        }

        if (!store.Has(PasswordKey))
        {
            store.SetText(PasswordKey, WorldOptions.NewPassword());
            store.Save();
        }

        return store.GetText(PasswordKey);
    }

    private void Keep(WorldOptions options, string played)
    {
        try
        {
            if (claim.IsHeld)
                Open(options, played);
            Later.Soon(isUp.Resolve);
            worlds?.Rehearse();
            while (worlds is null && !isOver.Wait(Pause))
            {
                if (claim.TryTake())
                    Open(options, played);
            }
        }
        catch (Exception exception)
        {
            Log.Exception(exception, nameof(LocalGame));
            Later.NextFrame(() => isUp.Reject(exception));
        }
    }

    private void Open(WorldOptions options, string played)
    {
        worlds = new(folder, options with { Port = claim.Port, Door = claim.Door }, played, TellOfCatchingUp);
        // Who has never played gets no choice, but a world that begins with him. Who has, and whose settings are lost, finds his own.
        if (played.Length == 0)
            Later.Soon(() => Preferences.Plain.SetText(LoginFlowController.SavedServersKey, JsonSerializer.Serialize<string[]>([worlds.LastPlayed])));
        // Another world has the address of one that was deleted, and nobody is to take it for his own.
        else if (worlds.IsGone(played))
        {
            Later.Soon(static () =>
            {
                if (OwnWorlds.IsPlayed)
                    StoredSession.Cookie = "";
            });
        }
    }

    /// <summary>Only to who is in that world, or goes there: another window may have opened it.</summary>
    private void TellOfCatchingUp(int number, double share) => Later.Soon(() =>
    {
        if (share >= 1 || StoredSession.Address == (number == 1 ? Host : $"{Host}/{number}"))
            CatchingUpNotice.Show((float)share);
    });
}
