namespace DODezade.Interfaces.Services;

public interface IPlayersSurveysService : IService
{
    event Action SurveyStateChanged;

    bool IsSurveyAvailable { get; }

    bool IsNewSurvey { get; }

    string CurrentSurveyLink { get; }

    void MarkCurrentSurveyViewed();

    void MarkCurrentSurveyComplete();
}
