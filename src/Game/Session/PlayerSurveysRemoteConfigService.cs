/*
 * Compares the survey link of the remote configuration with two links in the plain preferences,
 * the one last opened and the one last completed. Marking stores the present link under one of
 * these keys and then raises SurveyStateChanged, as does the end of the fetch after the login. The
 * event carries no data, so listeners read the properties again.
 */
using DODezade.Generated.GraphQL;
using Velmora.Game.Plugins;

namespace DODezade.Services;

/// <summary>Offers the survey that the remote configuration names, until the player has answered it.</summary>
public sealed class PlayerSurveysRemoteConfigService : Component, IPlayersSurveysService
{
    private const string RemoteConfigSurveyKey = "player_survey";
    private const string LastOpenedSurveyKey = "LastSurveyOpened";
    private const string LastCompletedSurveyKey = "LastSurveyComplete";

    public event Action? SurveyStateChanged;

    /// <summary>Empty when there is none.</summary>
    public string RemoteConfigSurveyLink => OutsideServices.RemoteConfiguration.GetText(RemoteConfigSurveyKey);

    public bool IsSurveyAvailable => IsOtherThan(LastCompletedSurveyKey);

    public bool IsNewSurvey => IsOtherThan(LastOpenedSurveyKey);

    /// <summary>
    /// Adds its own question mark, so the configured link has to come without a query.
    /// </summary>
    public string CurrentSurveyLink =>
        $"{RemoteConfigSurveyLink}?player={OwnPlayer.Get().id}&server={StageServiceProvider.Get<IAuthorizationService>().CurrentServerUuid}&device={Device.Id}";

    public void MarkCurrentSurveyViewed() => Mark(LastOpenedSurveyKey);

    public void MarkCurrentSurveyComplete() => Mark(LastCompletedSurveyKey);

    /// <summary>What was asked for before the login may have been lost with it.</summary>
    public void InitAfterLogin() => OutsideServices.RemoteConfiguration.Fetch().Finally(Tell).Done();

    /// <summary>
    /// With A stored and B configured this is true; once B is marked, it is false until the link
    /// changes again. An empty link gives false.
    /// </summary>
    private bool IsOtherThan(string key) => RemoteConfigSurveyLink is { Length: > 0 } link && link != Preferences.Plain.GetText(key);

    private void Mark(string key)
    {
        // Stored before Tell, so that listeners already read the new state.
        Preferences.Plain.SetText(key, RemoteConfigSurveyLink);
        Tell();
    }

    private void Tell()
    {
        // A listener that throws ends this round for those after it, but the caller goes on.
        try
        {
            SurveyStateChanged?.Invoke();
        }
        catch (Exception exception)
        {
            LogsHelper.LogException(exception);
        }
    }
}
