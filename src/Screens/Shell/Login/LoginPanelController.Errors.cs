/*
 * Turns a failed login or a lost session into the text and the popup that the player gets.
 * OnLoginFailed works from the exception of a login try, while TellWhatHappened works from the
 * reason left in LostSession and also decides whether the session can be taken up again. Both
 * speak through SetLoginError, which fills the two properties that errorText is worked out from.
 */
using Velmora.Game.Session;
using LogsHelper = DODezade.Utilities.LogsHelper;

namespace DODezade;

// Why somebody was not let in, and what he is told of it.
public sealed partial class LoginPanelController
{
    /// <summary>The world doesn't let this player in; its page says why.</summary>
    private const int LoginBlocked = 446;
    /// <summary>
    /// Statuses below this that no earlier arm of the switch took, 0 included, count as server
    /// trouble and not as a wrong password.
    /// </summary>
    private const int BadRequest = 400;
    private const int TooMany = 429;

    /// <summary>
    /// errorText has no setter of its own, so this property and otherErrorMessage must announce it,
    /// or a bound text would go stale.
    /// </summary>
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

    /// <summary>
    /// The message goes in first: when error then changes to Other, errorText already finds the new
    /// words.
    /// </summary>
    public void SetLoginError(LoginError errorType, string message) => (otherErrorMessage, error) = (message, errorType);

    /// <summary>A refusal means wrong credentials, unless the server says otherwise or is in trouble itself.</summary>
    public void OnLoginFailed(Exception failure)
    {
        LogsHelper.Log($"Login error: {failure.Message}", nameof(LoginPanelController));
        isLogging = false;
        var status = LoginAttempts.StatusOf(failure);
        if (status == LoginBlocked)
        {
            // This may be null: the text then falls back to a translation, while the popup is
            // handed the null itself.
            var reason = Failures.PlainWordsOf(failure);
            SetLoginError(LoginError.Other, reason ?? Translate.DoTranslate("loginPage_loginBlocked"));
            Opener.ShowPopup<UserLoginBlockedPopupController>(
                DetailWindows.UserLoginBlockedPopup, popup => popup.Init(World, reason));
        }
        else
        {
            // The first matching arm wins. Status 0 is tried as doubtful, then as silence, and if
            // neither fits it ends as serverInTrouble. A 429 without plain words passes its own
            // arm and becomes Auth, unless IsTrouble claims it.
            var (kind, message) = status switch
            {
                LoginAttempts.Banned => (LoginError.Other, Translate.DoTranslate("banned_title")),
                LoginAttempts.TooOld => (LoginError.Other, Translate.DoTranslate("forceUpdate_description")),
                0 when LoginAttempts.IsDoubtful(failure) => (LoginError.Other, Translate.DoTranslate("serverDoubtful")),
                0 when LoginAttempts.IsSilence(failure) => (LoginError.Other, Translate.DoTranslate(Failures.SilenceOf(StoredSession.Address, otherwise: "networkIssues"))),
                TooMany when Failures.PlainWordsOf(failure) is { } reason => (LoginError.Other, reason),
                _ when status < BadRequest || LoginAttempts.IsTrouble(status) => (LoginError.Other, Translate.DoTranslate("serverInTrouble")),
                _ => (LoginError.Auth, ""),
            };
            SetLoginError(kind, message);
            // The next try is not written behind the wrong one, where nobody sees it.
            if (kind == LoginError.Auth)
                password!.Field.SelectAll();
            if (status == LoginAttempts.Banned)
                ShowBan();
            else if (status == LoginAttempts.TooOld)
                Opener.ShowPopup(DetailWindows.ForceUpdatePopup);
        }

        ResetSavedLoginTokens();
    }

    private void ShowBan() => Opener.ShowPopup<BannedPopupController>(DetailWindows.BannedPopup, popup => popup.Setup(username!.Text));

    /// <summary>Only a refusal ends a session for good.</summary>
    private void TellWhatHappened()
    {
        // Taken and cleared at once, so that one loss is told one time; a further call finds None,
        // leaves the text alone and sets canGoOn to false.
        var reason = LostSession.Reason;
        LostSession.Reason = SessionLoss.None;
        if (reason == SessionLoss.Refused)
        {
            ResetSavedLoginTokens();
            SetLoginError(LoginError.TokenRefresh, "");
        }
        else if (reason != SessionLoss.None)
        {
            SetLoginError(LoginError.Other, Translate.DoTranslate(reason switch
            {
                SessionLoss.Banned => "banned_title",
                SessionLoss.TooOld => "forceUpdate_description",
                SessionLoss.InTrouble => "serverInTrouble",
                _ => StageServiceProvider.Get<IServerResponseService>().IsServerDoubted ? "serverDoubtful" : "networkIssues",
            }));
        }

        if (reason == SessionLoss.Banned)
            ShowBan();
        // The "or" belongs to the pattern, so both && conditions apply to all three reasons.
        // NoAnswer with a kept cookie gives false if another world is chosen.
        canGoOn = reason is SessionLoss.NoAnswer or SessionLoss.InTrouble or SessionLoss.TooOld && StoredSession.Cookie.Length > 0 && StoredSession.WorldId == World?.uuid;
    }
}
