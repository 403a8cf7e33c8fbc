using DODezade.Services;
using RADadedudev.GraphQL;
using Velmora.Game.Plugins;
using Velmora.Game.Session;

namespace DODezade;

/// <summary>Decides what the player sees first: the game, if they stayed logged in, or the login.</summary>
public sealed class FastLoginController : ViewModel
{
    /// <summary>Seconds after which the start no longer waits for settings from outside.</summary>
    private const double Patience = 5;

    private LoginHandler loginHandler = null!;
    private bool hasDecided;
    private bool isLoggingInAgain;
    private bool isRefused;
    private bool isTooOld;
    private bool hasGivenUp;

    /// <summary>Something else that has to be there first, such as a server that starts with this program.</summary>
    public Promise Beforehand { get; set; } = Promise.Resolved();

    [ObservableValue] public bool stayLoggedIn { get; private set => Set(ref field, value); }

    [ObservableValue] public string serverName { get; private set => Set(ref field, value); } = "";

    /// <summary>Names the version of the client, wherever that matters.</summary>
    [ObservableValue] public string buildVersion { get; private set => Set(ref field, value); } = "";

    private static IAuthorizationService Authorization => StageServiceProvider.Get<IAuthorizationService>();

    private static ISceneService Scenes => StageServiceProvider.Get<ISceneService>();

    public void DoLoginLogic()
    {
        if (hasDecided)
            return;
        hasDecided = true;
        if (ShouldDoAuthRefresh())
            DoAuthRefresh();
        else
            Scenes.LoadLoginScene();
    }

    /// <summary>A session whose world was deleted has ended since this was made.</summary>
    public bool ShouldDoAuthRefresh() => stayLoggedIn && StoredSession.Cookie.Length > 0 && loginHandler is { LastCookie.Length: > 0, LastServer.Length: > 0 };

    /// <summary>Goes on with the stored cookie as if it were good: whether it is shows the first answer.</summary>
    public void DoAuthRefresh()
    {
        StageServiceProvider.Get<IServerResponseService>().RegisterCallbackForError(FailureType.TokenRefresh, LogInAgain);
        LogsHelper.Log($"Pretending that last tokens were good to trigger auth refresh to {Config.Instance!.baseUrl}.", "LoginPanelController");
        StageServiceProvider.Get<IBuildSettingsService>().IsTestEnvironment = StoredSession.IsTestWorld;
        Authorization.SetTokens(loginHandler.LastCookie);
        Load();
    }

    public async Promise InitializeRemoteConfigAsync()
    {
        try
        {
            await OutsideServices.RemoteConfiguration.Fetch();
        }
        catch (Exception exception)
        {
            LogsHelper.LogWarning($"There are no settings from outside: {exception.Message}", nameof(FastLoginController));
        }
    }

    public void ResetLoginState() => StoredSession.Cookie = "";

    protected override void OnCreated()
    {
        base.OnCreated();
        loginHandler = new();
        buildVersion = ClientVersion.Text;
        serverName = StoredSession.WorldName;
        if (StoredSession.Address is { Length: > 0 } address)
        {
            Config.Instance!.baseUrl = address;
            stayLoggedIn = StoredSession.StaysLoggedIn;
        }

        var responses = StageServiceProvider.Get<IServerResponseService>();
        responses.Init(ConfigGraphQL.Current.poorConnectionRetryAttempts);
        responses.VersionRefused += () => isTooOld = true;
    }

    protected override void OnStarted()
    {
        StageServiceProvider.Get<IAnimationsToolboxService>()?.SetLoadingAnimationState(true);
        RepeatedCallHelper.CallDelayed(DoLoginLogic, Patience, Node);
        // Nothing here depends on them, so nobody waits.
        InitializeRemoteConfigAsync().Done();
        Beforehand.Finally(DoLoginLogic).Done();
    }

    private void Load() => loginHandler.LoginSuccess(Authorization, loginHandler.LastServer, buildVersion, null, GiveUp);

    /// <summary>The stored cookie could not be renewed, so the remembered name and password have to do.</summary>
    private void LogInAgain()
    {
        // Once there is a main scene, its player has just been led to the login and wants to decide there.
        if (IsDestroyed)
            return;
        isLoggingInAgain = isRefused = true;
        LogsHelper.Log($"Failed in token refresh to {Config.Instance!.baseUrl}", nameof(FastLoginController));
        ResetLoginState();
        Begin().Done();

        async Promise Begin()
        {
            try
            {
                await LoginAttempts.Login(new Credentials(serverName, loginHandler.LastServer), loginHandler.LastServer);
                isLoggingInAgain = isRefused = false;
                Load();
            }
            catch (Exception exception)
            {
                isLoggingInAgain = false;
                GiveUp(exception);
            }
        }
    }

    /// <summary>Nobody is left on a screen that only says to wait. The login tells what happened, and goes on from there.</summary>
    private void GiveUp(Exception reason)
    {
        // The first attempt hears of its end while the second one is under way, or has failed already.
        if (isLoggingInAgain || hasGivenUp)
            return;
        hasGivenUp = true;
        // Whoever is banned may have no password remembered, which says less.
        if (LostSession.Reason != SessionLoss.Banned)
        {
            var loss = isTooOld ? SessionLoss.TooOld : LostSession.After(reason);
            LostSession.Reason = isRefused && loss == SessionLoss.InTrouble ? SessionLoss.Refused : loss;
        }

        Scenes.LoadLoginScene();
    }
}
