/*
 * Downloads the list of game worlds, sorts it into regions and holds the state that the login
 * pages show. OnStarted calls Init, which creates the collections and starts ShowServerList; that
 * asks for open agreements, downloads, and hands the list to FillServerInfos, which rebuilds the
 * regions and lets PreselectServer choose the page. A null in serverInfos means that Init has not
 * run, and methods that need it throw. A failed download sets errorGettingServerList and a text
 * key in listExcuse. The agreements are static, as they are needed without a login page too.
 */
using DODezade.Utilities;
using RADadedudev.GraphQL;
using Velmora.Game.Session;

namespace DODezade;

/// <summary>The way to a game world: the list by regions, the worlds that the player knows, and which page of the login is shown.</summary>
public sealed partial class LoginFlowController : ViewModel
{
    public const string SavedServersKey = "savedServers";
    private const string TosAcceptedKey = "TOSaccepted";
    /// <summary>
    /// Raising it asks everybody again whose stored number is lower.
    /// </summary>
    private const int TOSVersion = 2;
    private const string ShowInAppFlag = "showInApp";
    private const string LocalServer = "LocalServer";
    /// <summary>
    /// Both a text key and a mark: Excuse puts it into listExcuse, and the catch in Download looks
    /// for it there so as not to replace it with a more general reason.
    /// </summary>
    private const string Doubtful = "serverDoubtful";

    private Promise? download;

    public enum LoginState
    {
        Loading = 0,
        DevLogin = 1,
        RegionSelection = 2,
        ServerSelection = 3,
        LoginScreen = 4,
        MyServersScreen = 5,
        LoggingIn = 6,
        LoggedIn = 7,
    }

    /// <summary>
    /// Begins as Loading, the zero of the enum. A failed download leaves it as it is; the page
    /// learns of that from errorGettingServerList.
    /// </summary>
    [ObservableValue] public LoginState loginState { get; private set => Set(ref field, value); }

    /// <summary>The worlds of the selected region.</summary>
    [ObservableValue] public ObservableList<ServerInfo>? serverInfos { get; private set => Set(ref field, value); }

    /// <summary>Those that the player has logged in to, in that order.</summary>
    [ObservableValue] public ObservableList<ServerInfo> savedServerInfos { get; private set => Set(ref field, value); } = [];

    /// <summary>Somebody has logged in on this device before.</summary>
    [ObservableValue] public bool hasPlayed { get; private set => Set(ref field, value); }

    /// <summary>
    /// None also tells SetLoginState that the player came from the worlds they know, so that the
    /// way back leads there.
    /// </summary>
    [ObservableValue] public ServerDomain selectedRegion { get; private set => Set(ref field, value); } = ServerDomain.None;

    [ObservableValue] public ServerInfo? selectedServer { get; private set => Set(ref field, value); }

    [ObservableValue] public string currentVersion { get; private set => Set(ref field, value); } = "";

    /// <summary>Its code.</summary>
    [ObservableValue] public string language { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public ObservableDictionary<ServerDomain, ObservableList<ServerInfo>>? serversByDomains { get; private set => Set(ref field, value); }

    /// <summary>Those of <see cref="serversByDomains"/>, in the order of their numbers.</summary>
    [ObservableValue] public ObservableList<Region> regions { get; } = [];

    [ObservableValue] public bool errorGettingServerList { get; private set => Set(ref field, value); }

    /// <summary>The text that says why the list is not there yet, or hasn't come.</summary>
    [ObservableValue] public string listExcuse { get; private set => Set(ref field, value); } = "pleaseWait";

    /// <summary>Also those that belong to no region.</summary>
    [ObservableValue] public ObservableList<ServerInfo> allServers { get; private set => Set(ref field, value); } = [];

    /// <summary>Worlds that only a development build offers.</summary>
    public List<string> devServerUrls { get; set; } = [];

    /// <summary>For pictures and tests: nobody is asked for their agreement.</summary>
    public static void AcceptEverything()
    {
        // With both values set, AskForAgreements opens no window. The consents to advertising and
        // analytics stay as they were.
        DataConsentPopup.ConsentGiven = true;
        Preferences.Plain.SetInt(TosAcceptedKey, TOSVersion);
    }

    /// <summary>
    /// A device without the key gives -1, which is below the version and so counts as not accepted.
    /// </summary>
    public static bool CheckForTosNotAccepted() => Preferences.Plain.GetInt(TosAcceptedKey, -1) < TOSVersion;

    public void Init()
    {
        (currentVersion, language) = (ClientVersion.Text, Languages.GetCurrentLanguage());
        // Has to come before ShowServerList, which throws while this is null.
        serverInfos = [];
        serversByDomains = [];
        ShowServerList(showAnimation: false);
    }

    /// <summary>While the list is under way there is no second one.</summary>
    [UICallable]
    public Promise ShowServerList(bool showAnimation)
    {
        if (serverInfos is null)
            throw new InvalidOperationException("Init method should be called before calling ShowServerList.");
        // A second caller gets the promise of the running download. Once that has settled, even
        // after a failure, a new one may begin.
        if (download is { IsPending: true })
            return download;
        errorGettingServerList = false;
        listExcuse = "pleaseWait";
        AskForAgreements();
        return download = Download();

        async Promise Download()
        {
            var animations = StageServiceProvider.Get<IAnimationsToolboxService>();
            if (showAnimation)
                animations.SetLoadingAnimationState(true);
            var fetcher = new ServerListFetcher(ConfigGraphQL.ServerListUrl, ConfigGraphQL.Current.poorConnectionRetryAttempts, Excuse);
            try
            {
                var list = await fetcher.GetServerList();
                AddDevServers(list);
                // An empty list throws in here, and so ends in the catch below like a download
                // that failed.
                FillServerInfos(list);
            }
            catch (Exception exception)
            {
                LogsHelper.LogError($"Error happened during the server list download: {exception.Message}", nameof(LoginFlowController));
                // The most telling reason wins: first a status that means trouble at the server,
                // then a doubtful answer noted by Excuse, and only then the general text for
                // silence.
                if (LoginAttempts.IsTrouble(fetcher.Status))
                    listExcuse = "serverInTrouble";
                else if (listExcuse != Doubtful)
                    listExcuse = Failures.SilenceOf(ConfigGraphQL.ServerListUrl, otherwise: "login_noWorldList");
                errorGettingServerList = true;
            }

            if (showAnimation)
                animations.SetLoadingAnimationState(false);
        }
    }

    public void AddDevServers(List<ServerData> serverDataList)
    {
        if (!StageServiceProvider.Get<IBuildSettingsService>().BuildSettings.isDevelopBuild)
            return;
        // The place in devServerUrls ends the id: index 3 gives a last group of 000000000003.
        // Saved worlds are found by this id, so a changed order would make them point to other
        // addresses.
        serverDataList.AddRange(devServerUrls.Select(static (url, i) => new ServerData
        {
            domain = nameof(ServerDomain.Dev),
            uuid = $"13f87800-07c3-11eb-2805-00000000000{i}",
            flags = new() { [ShowInAppFlag] = "true" },
            languages = [],
            metadata = new() { url = url, name = url },
            isTestEnvironment = true,
        }));
    }

    public void FillServerInfos(List<ServerData> serverDataList)
    {
        if (serverInfos is null || serversByDomains is null)
            throw new InvalidOperationException("Init method should be called before calling ShowServerList.");
        ArgumentNullException.ThrowIfNull(serverDataList, "serverDataList parameter can't be null.");
        if (serverDataList.Count == 0)
            throw new ArgumentException("serverDataList parameter can't be an empty list.");

        // A development build also lists worlds without the flag; entries that could not be parsed
        // are left out in either case.
        var showsAll = StageServiceProvider.Get<IBuildSettingsService>().BuildSettings.isDevelopBuild;
        serversByDomains.Clear();
        allServers = [];
        foreach (var data in serverDataList.Where(data => !data.hasParseError && (showsAll || data.HasFlag(ShowInAppFlag))))
        {
            var server = new ServerInfo(data);
            // A world with a negative number of days gets into neither the regions nor allServers.
            if (server.daysStarted < 0)
                continue;
            foreach (var region in RegionsOf(data))
            {
                // A world of several regions is the same object in each of their lists, and its
                // domain ends up as the last of them. PreselectServer opens that region for a
                // world it knows.
                server.domain = region;
                if (!serversByDomains.ContainsKey(region))
                    serversByDomains.Add(region, []);
                serversByDomains[region].Add(server);
            }

            allServers.Add(server);
        }

        regions.Clear();
        regions.AddRange(serversByDomains.OrderBy(static region => region.Key).Select(static region => new Region(region.Key, region.Value.Count)));
        // Comes last because it searches allServers and, through SelectRegion and SetLoginState,
        // reads serversByDomains and regions.
        PreselectServer();
    }

    /// <summary>To the next one that there is.</summary>
    [UICallable]
    public void SwitchLanguage()
    {
        var languages = Languages.GetAvailableLanguages().ToList();
        // Goes round: of three languages, index 2 leads to (2 + 1) % 3 = 0. A code that is not in
        // the list has index -1 and leads to the first.
        language = languages[(languages.IndexOf(language) + 1) % languages.Count];
        Languages.SetLanguage(language);
        TranslateWorlds().Done();
    }

    [UICallable]
    public void OpenTerms() => Opener.ShowWebViewPage(WebPages.Terms);

    [UICallable]
    public void OpenPrivacyPolicy() => Opener.ShowWebViewPage(WebPages.Privacy);

    [UICallable]
    public void OpenHelp() => Opener.ShowWebViewPage(WebPages.Answers);

    public int GetDaysStarted(long serverDataStart) => ServerInfo.GetDaysStarted(serverDataStart);

    protected override void OnStarted()
    {
        Databinding.ReInitializeAllUnder(Node);
        Init();
    }

    /// <summary>What the worlds say of themselves comes with their list. Without an answer they go on in the language before.</summary>
    private async Promise TranslateWorlds()
    {
        // Compared with the language once the answer is there. Only the subtitles are replaced,
        // matched by id, so that the lists and the player's selection stay untouched, which
        // FillServerInfos would rebuild.
        var asked = language;
        try
        {
            var list = await new ServerListFetcher(ConfigGraphQL.ServerListUrl, retryAttempts: 0).GetServerList();
            // On a slow line the answers to several taps may come in any order.
            foreach (var data in asked == language ? list : [])
                allServers.Find(server => server.uuid == data.uuid)?.subtitle = data.metadata?.subtitle ?? "";
        }
        catch (InvalidOperationException exception)
        {
            LogsHelper.Log($"The worlds were not translated: {exception.Message}", nameof(LoginFlowController));
        }
    }

    private void Excuse(HttpRequest failed) => listExcuse = failed.State == HttpState.Doubtful ? Doubtful : Failures.SilenceOf(ConfigGraphQL.ServerListUrl);

    /// <summary>
    /// A valid domain gives just that region. Without one, a world of the type LocalServer belongs
    /// to each readable name in its mainpageGroups, and any other world to none.
    /// </summary>
    private static IEnumerable<ServerDomain> RegionsOf(ServerData data)
    {
        if (TryRegion(data.domain, out var region))
            return [region];
        return data.metadata?.type == LocalServer
            ? (data.metadata.mainpageGroups ?? []).Select(static name => TryRegion(name, out var group) ? group : ServerDomain.None).Where(static group => group != ServerDomain.None)
            : [];
    }

    /// <summary>
    /// Enum.TryParse also takes numbers, so a text such as "2" is turned down by its first
    /// character. That check must stay behind TryParse, which has already refused null and empty
    /// text, where there is no first character.
    /// </summary>
    private static bool TryRegion(string? name, out ServerDomain region) =>
        Enum.TryParse(name, ignoreCase: true, out region) && Enum.IsDefined(region) && region != ServerDomain.None && !char.IsAsciiDigit(name![0]);

    /// <summary>Before the login, and in the game for those who stay logged in: the terms may be new.</summary>
    public static void AskForAgreements()
    {
        // One window at a time: the terms wait until the consent popup calls back on closing.
        // Where consent was given before, they are asked for directly, and only if their version
        // is new to the player.
        if (!DataConsentPopup.ConsentGiven)
        {
            ShowDataConsentPopup(static () =>
            {
                if (CheckForTosNotAccepted())
                    ShowAcceptToSDialog();
            });
        }
        else if (CheckForTosNotAccepted())
            ShowAcceptToSDialog();
    }

    private static ILanguageService Languages => StageServiceProvider.Get<ILanguageService>();

    public static void ShowDataConsentPopup(Action whenClosed) =>
        Opener.ShowPopup<DataConsentPopup>(DetailWindows.DataConsentPopup, popup => popup.SetupCallback(whenClosed));

    public static void ShowAcceptToSDialog() => Opener.ShowPopup<AcceptTOSController>(DetailWindows.AcceptTOSPopup, static popup => popup.resultCallback = static isAccepted =>
    {
        // Declining stores nothing before the game quits, so the terms are asked for again next
        // time.
        if (isAccepted)
            Preferences.Plain.SetInt(TosAcceptedKey, TOSVersion);
        else
            Device.Quit();
    });
}
