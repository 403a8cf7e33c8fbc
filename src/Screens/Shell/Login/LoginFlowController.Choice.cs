using System.Text.Json;
using DODezade.Interfaces;
using DODezade.Utilities;
using RADadedudev.GraphQL;
using RestAPI.Api;
using Velmora.Game.Backend;
using Velmora.Game.Session;

namespace DODezade;

// What the player chooses, and what is chosen for them because they have done so before.
public sealed partial class LoginFlowController
{
    private readonly HashSet<ServerInfo> worldsAsked = [];

    /// <summary>A list may hold thousands.</summary>
    private readonly FewAtOnce questions = new(most: 6);

    public void PreselectServer()
    {
        (savedServerInfos, hasPlayed) = ([], StoredSession.WorldId.Length > 0);
        TellLostWorld();
        foreach (var saved in GetSavedServerStrings().Select(id => allServers.Find(server => server.uuid == id)).OfType<ServerInfo>())
        {
            savedServerInfos.Add(saved);
            FetchDetailedServerInfos(saved);
        }

        var last = savedServerInfos.Find(static server => server.uuid == StoredSession.WorldId);
        var known = StoredSession.StaysLoggedIn && last is not null ? last : savedServerInfos.Count == 1 ? savedServerInfos[0] : null;
        if (known is not null)
        {
            SelectRegion(known.domain);
            SelectServer(known);
        }
        else if (savedServerInfos.Count > 1)
        {
            loginState = LoginState.MyServersScreen;
            selectedRegion = ServerDomain.None;
        }
        else
            PreselectFirst();
    }

    [UICallable]
    public void SetLoginState(LoginState newState)
    {
        // Of one region there is nothing to choose.
        if (newState == LoginState.RegionSelection && regions is [var only])
        {
            SelectRegion(only.domain);
            return;
        }

        loginState = newState;
        if (newState == LoginState.RegionSelection)
            selectedRegion = ServerDomain.None;
        // From a world back to those that the player knows.
        else if (newState == LoginState.ServerSelection && selectedRegion == ServerDomain.None)
            loginState = savedServerInfos.Count > 0 ? LoginState.MyServersScreen : LoginState.RegionSelection;
    }

    [UICallable]
    public void SelectRegion(ServerDomain domain)
    {
        if (serverInfos is null)
            throw new InvalidOperationException("Init method should be called before calling SelectRegion.");
        selectedRegion = domain;
        serverInfos = serversByDomains!.TryGetValue(domain, out var servers) ? servers : [];
        foreach (var server in serverInfos)
            FetchDetailedServerInfos(server);
        loginState = LoginState.ServerSelection;
    }

    [UICallable]
    public void SelectServer(ServerInfo server)
    {
        if (serverInfos is null)
            throw new InvalidOperationException("Init method should be called before calling SelectServer.");
        selectedServer = server;
        loginState = LoginState.LoginScreen;
        foreach (var other in serverInfos)
            other.detailsOpen = false;
    }

    [UICallable]
    public void SwitchServerDetailsOpen(ServerInfo serverInfo)
    {
        ArgumentNullException.ThrowIfNull(serverInfo, "serverInfo parameter can't be null.");
        // One at a time, so that the way on stays on the screen.
        foreach (var other in allServers.Where(other => other != serverInfo))
            other.detailsOpen = false;
        serverInfo.detailsOpen = !serverInfo.detailsOpen;
        if (serverInfo.detailsOpen)
            FetchDetailedServerInfos(serverInfo);
    }

    /// <summary>Asks the world itself. One that does not answer is shown without them.</summary>
    public void FetchDetailedServerInfos(ServerInfo serverInfo)
    {
        if (serverInfo.detailedInfo is not null || StageServiceProvider.Instance is null || serverInfo.domain == ServerDomain.Dev
            || serverInfo.url.Length == 0 || !worldsAsked.Add(serverInfo))
            return;
        Ask().Done();

        async Promise Ask()
        {
            try
            {
                // Without the session's connection: what a foreign world answers must not touch it.
                var address = Config.Join(serverInfo.url, ConfigGraphQL.Current.backendRestApiRoute);
                var answer = await questions.Ask(() => new GeneralApi(new(new Dictionary<string, string>(), address)).GeneralInfo());
                if (answer.ResponseBody is { } details)
                    serverInfo.Describe(new(details));
            }
            catch (Exception exception)
            {
                LogsHelper.Log($"{serverInfo.name} tells no details: {exception.Message}", nameof(LoginFlowController));
            }

            worldsAsked.Remove(serverInfo);
        }
    }

    [UICallable]
    public void RemoveSavedServerClick(ServerInfo server) => Opener.ShowPopup<RemoveSavedServerPopupController>(
        DetailWindows.RemoveSavedServer, popup => popup.Setup(server, RemoveSavedServer));

    /// <summary>With all that the device knows of it: rules, map, name and password.</summary>
    public void RemoveSavedServer(ServerInfo server)
    {
        new Credentials(server.name, server.uuid).Forget();
        if (StoredSession.WorldId == server.uuid)
            StoredSession.Cookie = "";
        // Every key contains the empty id of a world that is listed without one.
        foreach (var key in Preferences.Plain.Keys.Where(key => server.uuid.Length > 0 && key.Contains(server.uuid, StringComparison.Ordinal)).ToArray())
            Preferences.Plain.Delete(key);
        PutSavedServerStrings(GetSavedServerStrings().FindAll(id => id != server.uuid));
        PreselectServer();
    }

    public void AddSavedServer(ServerInfo server)
    {
        var saved = GetSavedServerStrings();
        if (!saved.Contains(server.uuid))
            PutSavedServerStrings([.. saved, server.uuid]);
    }

    /// <summary>With those that another window has added.</summary>
    public List<string> GetSavedServerStrings()
    {
        try
        {
            return JsonSerializer.Deserialize<List<string>>(Preferences.Plain.GetLatestText(SavedServersKey, "[]")) ?? [];
        }
        catch (JsonException exception)
        {
            LogsHelper.LogException(exception);
            return [];
        }
    }

    public void PutSavedServerStrings(List<string> savedServers) => Preferences.Plain.SetText(SavedServersKey, JsonSerializer.Serialize(savedServers));

    /// <summary>Whoever was thrown out of a world that is no more is led to another one, which has nothing to do with it.</summary>
    private void TellLostWorld()
    {
        if (LostSession.Reason == SessionLoss.None || allServers.Exists(static server => server.uuid == StoredSession.WorldId))
            return;
        LostSession.Reason = SessionLoss.None;
        if (StoredSession.WorldName is { Length: > 0 } name)
            Toasts.Show(Translate.DoTranslate("loginPage_worldGone", new Dictionary<string, string?> { ["name"] = name }), ToastMessageType.Warning);
    }

    private void PreselectFirst()
    {
        SetLoginState(LoginState.RegionSelection);
        if (loginState == LoginState.ServerSelection && serverInfos is [var only])
            SelectServer(only);
    }
}
