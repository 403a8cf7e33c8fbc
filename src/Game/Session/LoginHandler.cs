using System.Text.Json;
using DODezade.Generated.GraphQL;
using DODezade.GraphQL.DTO;
using DODezade.Services;
using Velmora.Game.Backend;
using Velmora.Game.Session;

namespace DODezade;

/// <summary>
/// What follows every login: the rules of the game world, its clock, the player and the villages; then the main scene. A later
/// chain takes the place of an earlier one, which is not heard of again.
/// </summary>
public sealed class LoginHandler
{
    private const string LogContext = "LoginPanelController";

    private static readonly LastOnly chains = new();

    /// <summary>As they were stored when this was made.</summary>
    public string LastCookie { get; } = StoredSession.Cookie;

    public string LastServer { get; } = StoredSession.WorldId;

    private static StageServiceProvider Services => StageServiceProvider.Instance!;

    /// <summary>Returns at once.</summary>
    /// <param name="auth">With the cookie of the new session.</param>
    /// <param name="uuid">Of the game world.</param>
    /// <param name="currentVersion">Of this client; another one does not trust the rules that this one has stored.</param>
    /// <param name="sceneloadCallback">When the main scene is there.</param>
    /// <param name="catchCallback">With what ended the chain. It goes on without fresh rules: they are asked for again when somebody needs them.</param>
    public void LoginSuccess(IAuthorizationService auth, string uuid, string currentVersion, Action? sceneloadCallback, Action<Exception>? catchCallback)
    {
        var chain = chains.Begin();
        auth.UpdateCurrentServerUuid(uuid);
        StoredSession.Cookie = auth.CurrentCookie;
        StoredSession.WorldId = uuid;
        Services.GetService<IAnimationsToolboxService>()?.SetLoadingAnimationState(true);
        Load().Done();

        async Promise Load()
        {
            try
            {
                CacheService.ResetCacheService();
                await LoadRules("BootstrapJson" + uuid, currentVersion);
                if (!chain.IsLast)
                    return;
                auth.RegisterForCookieRefresh();
                await ServerClock.Measure();
                await OwnPlayer.PromiseGet();
                await OwnVillage.PromiseCollectionGetFromOwnPlayerVillages();
                if (!chain.IsLast)
                    return;
                LostSession.Reason = SessionLoss.None;
                AnalyticsHelper.Log(AnalyticsHelper.LoggedToGameWorld);
                StartServices();
                Services.GetService<ISceneService>()!.LoadMainScene(() =>
                {
                    LogsHelper.Log("Loading main scene completed.", LogContext);
                    ServerClock.AskForZone();
                    sceneloadCallback?.Invoke();
                });
            }
            catch (Exception exception)
            {
                Fail("Error getting OwnPlayer:\n ", exception);
            }
        }

        void Fail(string what, Exception exception)
        {
            if (!chain.IsLast)
                return;
            LogsHelper.LogError(what + exception, LogContext);
            catchCallback?.Invoke(exception);
        }
    }

    /// <summary>The rules hardly ever change, so each version of the client asks a world for them once.</summary>
    private static async Promise LoadRules(string world, string version)
    {
        var key = world + version;
        var rules = BootstrapData.GetNoFetch();
        var infos = rules.GraphQlObjectInfos;
        infos.saveLastRawData = true;
        if (await ReadStored(Preferences.Plain.GetText(key)) is { } stored)
            rules.CopyValuesFromDTO(stored, (int)BootstrapData.Query.All, beSilent: false);
        try
        {
            await BootstrapData.PromiseGet(forceFetch: !AreWhole(rules));
            // Half of the rules, from a server in trouble, would be all that this version ever has.
            if (infos.lastReceivedJsonString is { } json && AreWhole(rules))
            {
                foreach (var old in Preferences.Plain.Keys.Where(other => other.StartsWith(world, StringComparison.Ordinal) && other != key).ToArray())
                    Preferences.Plain.Delete(old);
                Preferences.Plain.SetText(key, json);
            }
        }
        catch (Exception exception)
        {
            LogsHelper.LogError("Error getting bootstrap data: " + exception, LogContext);
        }

        infos.saveLastRawData = false;
    }

    private static bool AreWhole(BootstrapData rules) =>
        rules is { tribes.Count: > 0, buildingsRaw.Count: > 0, mapConfiguration: not null, goldActionPrices: not null };

    /// <summary>They are long, and the main thread has enough to do at the start. A damaged copy is as good as none.</summary>
    private static Promise<BootstrapDataDTO?> ReadStored(string json)
    {
        var read = new Promise<BootstrapDataDTO?>();
        JsonThreadService.Add(() => Read(json), read.Resolve, read.Reject);
        return read;
    }

    private static BootstrapDataDTO? Read(string json)
    {
        if (json.Length == 0)
            return null;
        try
        {
            var record = new BootstrapDataDTO();
            record.Read(json);
            return record;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static void StartServices()
    {
        Services.GetService<IVillageChangeService>()?.InitAfterLogin();
        Services.GetService<IArtefactService>()?.InitAfterLogin();
        Services.GetService<IPlayersSurveysService>()?.InitAfterLogin();
        if (Services.TrySibling<IMapCellDataFetcherService>(out var map))
            map.InitAfterLogin();
    }
}
