/*
 * Tells whether a survey awaits the player and where, and takes note when it is viewed or
 * completed.
 */
namespace DODezade.Interfaces.Services;

public interface IPlayersSurveysService : IService
{
    event Action SurveyStateChanged;

    bool IsSurveyAvailable { get; }

    bool IsNewSurvey { get; }

    string CurrentSurveyLink { get; }

    void InitAfterLogin();

    void MarkCurrentSurveyViewed();

    void MarkCurrentSurveyComplete();
}
