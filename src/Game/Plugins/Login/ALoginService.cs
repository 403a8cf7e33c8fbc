using System.Security.Authentication;

namespace PluginFramework.Core.Code;

public enum LoginMode
{
    Silent = 0,
    PromptOnce = 1,
    PromptAlways = 2,
}

/// <summary>
/// Signs in through an outside provider. A provider does the three steps below and tells of their ends;
/// what is asked for while it starts waits for that.
/// </summary>
public abstract class ALoginService<T> : Singleton<T> where T : ALoginService<T>, new()
{
    private int retryLogin = 1;

    public enum LoginState
    {
        None = 0,
        Init = 1,
        Initialized = 2,
        Login = 3,
        LoggedIn = 4,
        Logout = 5,
        LoggedOut = 6,
    }

    public event Action<bool>? LoginFinished;

    public event Action<bool>? LogoutFinished;

    /// <summary>With the names of the old and the new state.</summary>
    public event Action<string, string>? StateChange;

    public LoginState State { get; private set; }

    public LoginMode LoginMode { get; private set; }

    public string? Token { get; protected set; }

    public string? AuthCode { get; protected set; }

    public string? UserId { get; protected set; }

    public string? UserName { get; protected set; }

    public string Service { get; protected set; } = "unknown";

    public void Init()
    {
        if (State != LoginState.None)
            return;
        ChangeState(LoginState.Init);
        DoInit();
    }

    public void Login(LoginMode loginMode)
    {
        if (Begin(LoginState.Login, () => LoginMode = loginMode))
            DoLogin();
    }

    public void Logout()
    {
        if (Begin(LoginState.Logout, static () => { }))
            DoLogout();
    }

    protected abstract void DoInit();

    protected abstract void DoLogin();

    protected abstract void DoLogout();

    protected virtual void ResetForLoginRetry()
    {
    }

    protected void InitSuccess()
    {
        if (State == LoginState.Login)
            DoLogin();
        else if (State == LoginState.Logout)
            DoLogout();
        else
            ChangeState(LoginState.Initialized);
    }

    protected void InitFailed() => throw new AuthenticationException("SDK initialization failed");

    protected void LoginSuccess()
    {
        ChangeState(LoginState.LoggedIn);
        LoginFinished?.Invoke(true);
    }

    /// <param name="retry">Another try may help; there is one in the life of the service.</param>
    protected void LoginFailed(bool retry)
    {
        ResetLoginCredentials();
        ChangeState(LoginState.Initialized);
        if (!retry || retryLogin == 0)
        {
            LoginFinished?.Invoke(false);
            return;
        }
        retryLogin--;
        ChangeState(LoginState.Login);
        ResetForLoginRetry();
        DoLogin();
    }

    protected void LogoutSuccess()
    {
        ResetLoginCredentials();
        ChangeState(LoginState.LoggedOut);
        LogoutFinished?.Invoke(true);
    }

    protected void LogoutFailed()
    {
        ChangeState(LoginState.Initialized);
        LogoutFinished?.Invoke(false);
    }

    protected void ResetLoginCredentials() => Token = UserId = UserName = null;

    protected void ChangeState(LoginState state)
    {
        var old = State;
        State = state;
        StateChange?.Invoke($"{old}", $"{state}");
    }

    /// <summary>Whether the step can be done now; else it follows once the provider has started.</summary>
    private bool Begin(LoginState step, Action prepare)
    {
        if (State is LoginState.Login or LoginState.Logout)
        {
            Log.Info("There is already a login or logout in process", GetType().Name);
            return false;
        }
        Init();
        var isStarted = State != LoginState.Init;
        prepare();
        ChangeState(step);
        return isStarted;
    }
}
