using RestAPI.Client;
using Velmora.Game.Session;
using LogsHelper = DODezade.Utilities.LogsHelper;

namespace DODezade;

// Why somebody was not let in, and what he is told of it.
public sealed partial class LoginPanelController
{
    /// <summary>The world doesn't let this player in; its page says why.</summary>
    private const int LoginBlocked = 446;
    private const int Banned = 463;
    private const int TooOld = 470;
    private const int BadRequest = 400;
    private const int TooMany = 429;
    private const int ServerError = 500;

    [ObservableValue] public LoginError error { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(errorText)); } }

    [ObservableValue] public string otherErrorMessage { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(errorText)); } } = "";

    /// <summary>What the player is told; empty while all is well.</summary>
    [ObservableValue]
    public string errorText => error switch
    {
        LoginError.None => "",
        LoginError.Auth => Translate.DoTranslate("serverSelection_loginError"),
        LoginError.GraphQl => Translate.DoTranslate("serverSelection_graphQlError"),
        LoginError.TokenRefresh => Translate.DoTranslate("serverSelection_tokenRefreshError"),
        _ => otherErrorMessage,
    };

    public void SetLoginError(LoginError errorType, string message) => (otherErrorMessage, error) = (message, errorType);

    /// <summary>A refusal means wrong credentials, unless the server says otherwise or is in trouble itself.</summary>
    public void OnLoginFailed(Exception failure)
    {
        LogsHelper.Log($"Login error: {failure.Message}", nameof(LoginPanelController));
        isLogging = false;
        var status = failure switch
        {
            ApiException refused => refused.ErrorCode,
            // Whatever stands between player and world answers with pages of its own. Of those only the number says something.
            IrregularApiException unreadable when !LoginAttempts.IsSilence(unreadable) => unreadable.ErrorCode,
            _ => 0,
        };
        if (status == LoginBlocked)
        {
            SetLoginError(LoginError.Other, Translate.DoTranslate("loginPage_loginBlocked"));
            Opener.ShowPopup<UserLoginBlockedPopupController>(
                DetailWindows.UserLoginBlockedPopup, popup => popup.Init(World));
        }
        else
        {
            var (kind, message) = status switch
            {
                Banned => (LoginError.Other, Translate.DoTranslate("banned_title")),
                TooOld => (LoginError.Other, Translate.DoTranslate("forceUpdate_description")),
                0 when LoginAttempts.IsDoubtful(failure) => (LoginError.Other, Translate.DoTranslate("serverDoubtful")),
                0 when LoginAttempts.IsSilence(failure) => (LoginError.Other, Translate.DoTranslate("networkIssues")),
                TooMany or >= ServerError or < BadRequest => (LoginError.Other, Translate.DoTranslate("serverInTrouble")),
                _ => (LoginError.Auth, ""),
            };
            SetLoginError(kind, message);
            // The next try is not written behind the wrong one, where nobody sees it.
            if (kind == LoginError.Auth)
                password!.Field.SelectAll();
            if (status == Banned)
                Opener.ShowPopup<BannedPopupController>(DetailWindows.BannedPopup, popup => popup.Setup(username!.Text));
            else if (status == TooOld)
                Opener.ShowPopup(DetailWindows.ForceUpdatePopup);
        }

        ResetSavedLoginTokens();
    }

    /// <summary>Only a refusal ends a session for good.</summary>
    private void TellWhatHappened()
    {
        if (LostSession.Reason == SessionLoss.Refused)
        {
            ResetSavedLoginTokens();
            SetLoginError(LoginError.TokenRefresh, "");
        }
        else if (LostSession.Reason == SessionLoss.NoAnswer)
            SetLoginError(LoginError.Other, Translate.DoTranslate(StageServiceProvider.Get<IServerResponseService>().IsServerDoubted ? "serverDoubtful" : "networkIssues"));
        else if (LostSession.Reason == SessionLoss.TooOld)
            SetLoginError(LoginError.Other, Translate.DoTranslate("forceUpdate_description"));

        canGoOn = LostSession.Reason is SessionLoss.NoAnswer or SessionLoss.TooOld && StoredSession.Cookie.Length > 0 && StoredSession.WorldId == World?.uuid;
        LostSession.Reason = SessionLoss.None;
    }
}
