namespace DODezade.UIComponents.Windows.AcademyWindow;

/// <summary>The research under way; it closes when there is none.</summary>
public class AcademyResearchListController : DetailWindowController
{
    [ObservableValue] public Academy? academyInfo { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(Setup);
    }

    private void Setup(OwnVillage village)
    {
        if (!IsRunning)
            return;
        StopObserving(academyInfo);
        academyInfo = Academy.GetFromOwnVillageAcademy(village.id);
        ObserveWhole(academyInfo, CheckStillValid);
    }

    private void CheckStillValid()
    {
        if (academyInfo?.unitInDevelopment is null)
            Hide();
    }
}
