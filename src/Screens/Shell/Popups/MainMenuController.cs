using DODezade.MainUI;
using DODezade.Scripts.UIComponents.Popups.Debug;
using DODezade.Scripts.UIComponents.Windows.PlayerTasks;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.GoldClub;
using DODezade.Utilities;
using Velmora.Game.Session;
using Velmora.Screens.Main;

namespace DODezade;

/// <summary>A way to every window that has no other one, to the survey, and out.</summary>
public sealed class MainMenuController : DetailWindowController
{
    [ObservableValue] public OwnPlayer? player { get; private set => Set(ref field, value); }

    [ObservableValue] public string worldName { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public int tasksToCollect { get; private set => Set(ref field, value); }

    /// <summary>Where it is over, nothing waits for the player any more.</summary>
    [ObservableValue] public WorldEndController? worldEnd { get; private set => Set(ref field, value); }

    [ObservableValue] public bool hasSurvey { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isSurveyNew { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isForTesters { get; private set => Set(ref field, value); }

    /// <summary>The player has opened the survey before, and is asked what became of it.</summary>
    [ObservableValue] public bool asksAboutSurvey { get; private set => Set(ref field, value); }

    private static IPlayersSurveysService Surveys => StageServiceProvider.Get<IPlayersSurveysService>();

    [UICallable]
    public void ShowTasks() => Opener.ShowTasks();

    /// <summary>Also without an answer from the server the player gets out.</summary>
    [UICallable]
    public Promise Logout()
    {
        var scenes = StageServiceProvider.Get<ISceneService>();
        return StageServiceProvider.Get<IAuthorizationService>().Logout()
            .Then(static _ => { })
            .Catch(exception => LogsHelper.LogWarning($"The server did not hear of the logout: {exception.Message}", nameof(MainMenuController)))
            .Then(scenes.ExitToLogin);
    }

    /// <summary>It opens in the browser, which doesn't tell whether the player came to its end.</summary>
    [UICallable]
    public void OpenPlayerSurvey()
    {
        asksAboutSurvey = !isSurveyNew && !asksAboutSurvey;
        if (asksAboutSurvey)
            return;
        Surveys.MarkCurrentSurveyViewed();
        Opener.ShowWebViewPage(Surveys.CurrentSurveyLink);
    }

    /// <summary>It belongs to the gold club.</summary>
    [UICallable]
    public void OpenCropFinder()
    {
        if (OwnPlayer.Get().goldFeatures?.goldClub == true)
            Opener.ShowPopup(DetailWindows.CropFinderPopup);
        else
            Opener.ShowGoldClubPopup(GoldClubFeature.CropFinderOnTheMap);
    }

    [UICallable]
    public void OpenProfile() => Opener.OpenPlayerProfilePopup(OwnPlayer.Get().id);

    [UICallable]
    public void FinishPlayerSurvey()
    {
        asksAboutSurvey = false;
        Surveys.MarkCurrentSurveyComplete();
    }

    [UICallable]
    public void OpenHelp() => Opener.ShowWebViewPage(WebPages.Answers);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        isForTesters = DebugMenuPopupController.IsAllowed;
        (player, worldName) = (OwnPlayer.Get(), StoredSession.WorldName);
        worldEnd = GetInstanceOf<WorldEndController>();
        asksAboutSurvey = false;
        tasksToCollect = GetInstanceOf<RootLevelObservables>()?.tasksToCollect ?? 0;
        Surveys.SurveyStateChanged += ShowSurvey;
        ShowSurvey();
    }

    protected override void OnDisabled()
    {
        if (StageServiceProvider.Instance is not null)
            Surveys.SurveyStateChanged -= ShowSurvey;
        base.OnDisabled();
    }

    private void ShowSurvey() => (hasSurvey, isSurveyNew) = (Surveys.IsSurveyAvailable, Surveys.IsNewSurvey);
}
