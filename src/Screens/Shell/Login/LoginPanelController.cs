/*
 * Runs the login form for the chosen world, from filling it in to entering the game. OnCreated
 * calls Init, which checks and wires the inputs, and OnEnabled then fills them through
 * PreFillInputFields. Login goes through BeginLogin and DoLogin with name and password; GoOn goes
 * through TakeUpSession with the stored cookie. Both paths meet in EnterWorld, which turns the
 * callbacks of loginHandler into a promise. StoredSession carries address, cookie and world
 * between them, and LostSession.Reason carries the cause of a failure to TellWhatHappened.
 */
using RADadedudev.GraphQL;
using Velmora.Game.Session;
using Velmora.Screens.Kit;
using LogsHelper = DODezade.Utilities.LogsHelper;

namespace DODezade;

/// <summary>Name and password for the chosen world.</summary>
public sealed partial class LoginPanelController : ViewModel
{
    private LoginHandler loginHandler = null!;
    /// <summary>
    /// Shared by Login and GoOn: while it is pending, both return this same promise, so pressing
    /// either button again starts nothing new.
    /// </summary>
    private Promise? login;

    [ObservableValue] public bool isLogging { get; private set => Set(ref field, value); }

    /// <summary>The session was not refused, only cut off: it can be taken up without a password.</summary>
    [ObservableValue] public bool canGoOn { get; private set => Set(ref field, value); }

    [ObservableValue] public bool stayLoggedIn { get; private set => Set(ref field, value); }

    [ObservableValue] public bool rememberPassword { get; private set => Set(ref field, value); }

    /// <summary>Name and password are known, and there is nobody to register with.</summary>
    [ObservableValue] public bool isOnDevice { get; private set => Set(ref field, value); }

    /// <summary>Who the player is in a world on this device.</summary>
    [ObservableValue] public string knownName { get; private set => Set(ref field, value); } = "";

    /// <summary>The form holds something else than what lets the player into a world on this device.</summary>
    [ObservableValue] public bool isKnownLoginLost { get; private set => Set(ref field, value); }

    [Stored] public Input? username { get; set; }

    [Stored] public Input? password { get; set; }

    private LoginFlowController? loginFlowController => GetParentViewModel<LoginFlowController>();

    /// <summary>
    /// Looked up afresh at each read, and null without a parent flow or a chosen world.
    /// </summary>
    private ServerInfo? World => loginFlowController?.selectedServer;

    /// <summary>
    /// Built anew at each read and only usable while World is not null, so callers check that
    /// first.
    /// </summary>
    private Credentials Remembered => new(World!.name, World.uuid);

    /// <summary>
    /// Empties the cookie alone; address and world id stay. An empty cookie is enough to keep
    /// canGoOn false when TellWhatHappened next works it out.
    /// </summary>
    public static void ResetSavedLoginTokens() => StoredSession.Cookie = "";

    /// <summary>
    /// Must run once and before PreFillInputFields: later code uses both inputs without a null
    /// check, and a second run would subscribe the handlers twice.
    /// </summary>
    public void Init()
    {
        if (IsMissing(username))
            throw new InvalidOperationException("username can't be null. Please configure LoginPanelController correctly.");
        if (IsMissing(password))
            throw new InvalidOperationException("password can't be null. Please configure LoginPanelController correctly.");
        loginHandler = new();
        // Without a stored address the configured baseUrl stays as it is and stayLoggedIn stays
        // false.
        if (StoredSession.Address is { Length: > 0 } address)
        {
            Config.Instance!.baseUrl = address;
            stayLoggedIn = StoredSession.StaysLoggedIn;
        }

        StageServiceProvider.Get<IServerResponseService>().Init(ConfigGraphQL.Current.poorConnectionRetryAttempts);
        password.Text = "";
        username.TextChanged += _ => CompareWithKnownLogin();
        password.TextChanged += _ => CompareWithKnownLogin();
    }

    /// <summary>With what the device remembers for the chosen world.</summary>
    public void PreFillInputFields()
    {
        if (World is null)
            return;
        username!.Text = Remembered.Name;
        rememberPassword = Remembered.IsPasswordKept;
        password!.Text = rememberPassword ? Remembered.Password : "";
        // FillInKnownLogin may overwrite the remembered name and password with those of a world on
        // this device. It also clears the error, so TellWhatHappened has to come after it.
        isOnDevice = OwnWorlds.LoginFor(World.url) is not null;
        FillInKnownLogin();
        TellWhatHappened();
    }

    /// <summary>For whoever wrote over the name of the player who is ready for them.</summary>
    [UICallable]
    public void FillInKnownLogin()
    {
        // The pattern fails on null, so for a world without a known login the fields keep their
        // text.
        if (OwnWorlds.LoginFor(World?.url ?? "") is var (name, known))
            (username!.Text, password!.Text, knownName) = (name, known, name);
        CompareWithKnownLogin();
        SetLoginError(LoginError.None, "");
    }

    [UICallable]
    public void ToggleStayLoggedInCheckbox() => StoredSession.StaysLoggedIn = stayLoggedIn = !stayLoggedIn;

    [UICallable]
    public void ToggleRememberPasswordCheckbox()
    {
        // Without a world only the flag changes; DoLogin writes it down later. With one, clearing
        // the flag also wipes the kept password at once.
        rememberPassword = !rememberPassword;
        if (World is null)
            return;
        Remembered.IsPasswordKept = rememberPassword;
        if (!rememberPassword)
            Remembered.Password = "";
    }

    [UICallable]
    public void OpenWebPageForgotPassword() => Open(WebPages.ForgottenPassword);

    [UICallable]
    public void OpenWebPageRegistration() => Open(WebPages.Registration);

    /// <summary>Settled when the game is there, or when it is clear that it will not be. While it is under way there is no second one.</summary>
    [UICallable]
    public Promise Login() => login is { IsPending: true } ? login : login = BeginLogin();

    /// <summary>Once more with the session that was cut off.</summary>
    [UICallable]
    public Promise GoOn() => login is { IsPending: true } ? login : login = TakeUpSession();

    /// <summary>The player would rather log in by name.</summary>
    [UICallable]
    public void ForgetSession()
    {
        ResetSavedLoginTokens();
        canGoOn = false;
        SetLoginError(LoginError.None, "");
    }

    /// <summary>
    /// Needs no name or password. Address, environment and tokens are all set before EnterWorld,
    /// because the handler starts its work there.
    /// </summary>
    private Promise TakeUpSession()
    {
        isLogging = true;
        SetLoginError(LoginError.None, "");
        // It may have moved, and nobody answered for that reason.
        if (World is { } world)
            StoredSession.Address = WithoutScheme(world.url);
        Config.Instance!.baseUrl = StoredSession.Address;
        StageServiceProvider.Get<IBuildSettingsService>().IsTestEnvironment = StoredSession.IsTestWorld;
        StageServiceProvider.Get<IAuthorizationService>().SetTokens(StoredSession.Cookie);
        return EnterWorld(StoredSession.WorldId);
    }

    private Promise BeginLogin()
    {
        LogsHelper.Log("In login method", nameof(LoginPanelController));
        if (IsMissing(username))
            throw new InvalidOperationException("username can't be null. Please initialize LoginPanelController correctly.");
        if (IsMissing(password))
            throw new InvalidOperationException("password can't be null. Please initialize LoginPanelController correctly.");
        isLogging = true;
        SetLoginError(LoginError.None, "");
        // If the game is closed before an answer comes, the next start must not take the old session to this world.
        ResetSavedLoginTokens();
        if (World is { } world)
            StoredSession.Address = Config.Instance!.baseUrl = WithoutScheme(world.url);
        LogsHelper.Log($"Doing classic login+password login to {Config.Instance!.baseUrl}", nameof(LoginPanelController));
        return DoLogin();
    }

    public async Promise DoLogin()
    {
        // Held in a local so that the steps after the await use the world the login was sent to,
        // even if the choice changes meanwhile.
        var world = World;
        if (world is not null)
        {
            (Remembered.Name, Remembered.Password, Remembered.IsPasswordKept) = (username!.Text, rememberPassword ? password!.Text : "", rememberPassword);
            // The flow can't be null here, since a world that is not null came from it.
            loginFlowController!.AddSavedServer(world);
        }

        try
        {
            // The callback only changes the text and leaves isLogging on; the failure that ends
            // the try arrives as an exception in the catch below.
            await LoginAttempts.Login(username!.Text, password!.Text, world?.uuid ?? "", failure =>
            {
                // A world that catches up tells so itself, and nothing is wrong.
                if (!CatchingUpNotice.IsAwaited)
                    SetLoginError(LoginError.Other, Translate.DoTranslate(LoginAttempts.IsDoubtful(failure) ? "serverDoubtful" : Failures.SilenceOf(StoredSession.Address)));
            });
        }
        catch (Exception failure)
        {
            // The failure ends here, so the promise of Login settles normally and callers learn of
            // it through error.
            OnLoginFailed(failure);
            return;
        }

        // Takes away a message that the callback may have shown during the wait.
        SetLoginError(LoginError.None, "");
        StageServiceProvider.Get<IBuildSettingsService>().IsTestEnvironment = StoredSession.IsTestWorld = world?.isTestEnvironment ?? false;
        StoredSession.WorldName = world?.name ?? "";
        await EnterWorld(world?.uuid ?? "");
    }

    /// <summary>
    /// End and Fail both resolve the promise, so awaiting it tells that the try is over, not that
    /// it succeeded.
    /// </summary>
    private Promise EnterWorld(string worldId)
    {
        var ended = new Promise();
        // Cleared first so that Fail can tell whether a reason was set during this try; such a
        // reason wins over the one derived from the exception.
        LostSession.Reason = SessionLoss.None;
        loginHandler.LoginSuccess(
            StageServiceProvider.Get<IAuthorizationService>(), worldId, loginFlowController?.currentVersion ?? ClientVersion.Text, End, Fail);
        return ended;

        void End()
        {
            isLogging = false;
            ended.Resolve();
        }

        void Fail(Exception failure)
        {
            ResetIsLoggingState();
            if (LostSession.Reason == SessionLoss.None)
                LostSession.Reason = LostSession.After(failure);
            // Read before TellWhatHappened, which resets the reason to None.
            var isSilence = LostSession.Reason == SessionLoss.NoAnswer;
            TellWhatHappened();
            // For a silence that can be resumed, the GraphQl text replaces the one just set. The
            // exception's message is stored, but errorText doesn't show it for this kind.
            if (canGoOn && isSilence)
                SetLoginError(LoginError.GraphQl, failure.Message);
            ended.Resolve();
        }
    }

    public void ResetIsLoggingState()
    {
        StageServiceProvider.Get<IAnimationsToolboxService>()?.SetLoadingAnimationState(false);
        isLogging = false;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Init();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        PreFillInputFields();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        LogsHelper.Log("Login panel start", nameof(LoginPanelController));
    }

    /// <summary>
    /// One differing field is enough: a known name with a changed password gives true. Without a
    /// known login the pattern fails and the result is false.
    /// </summary>
    private void CompareWithKnownLogin() =>
        isKnownLoginLost = OwnWorlds.LoginFor(World?.url ?? "") is var (name, known) && (username!.Text, password!.Text) != (name, known);

    /// <summary>
    /// With "https:" in front, "//" is found at 6 and the slice starts at 8. Without "//" IndexOf
    /// gives -1 and the slice starts at 0. Slashes at the end go in both cases.
    /// </summary>
    private static string WithoutScheme(string url) => url[(url.IndexOf("//", StringComparison.Ordinal) is >= 0 and var at ? at + 2 : 0)..].TrimEnd('/');

    private void Open(Func<string, string> page)
    {
        // Without a parent flow nothing opens; with a flow but no chosen world the page is built
        // from an empty id.
        if (loginFlowController is not null)
            Opener.ShowWebViewPage(page(World?.uuid ?? ""));
    }
}
