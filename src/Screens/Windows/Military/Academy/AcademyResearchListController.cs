/*
 * Shows the academy of the current village and hides itself once no unit is in development there.
 * Setup receives the village and moves the observation to its academy, whose changes run
 * CheckStillValid.
 */
using DODezade.MainUI.UpgradeQueue;

namespace DODezade.UIComponents.Windows.AcademyWindow;

/// <summary>The research under way; it closes when there is none.</summary>
public class AcademyResearchListController : DetailWindowController
{
    [ObservableValue] public Academy? academyInfo { get; private set => Set(ref field, value); }

    /// <summary>
    /// 0 as long as the bootstrap data has no prices.
    /// </summary>
    [ObservableValue] public int finishPrice => BootstrapData.Get().goldActionPrices?.immediateConstruction ?? 0;

    /// <summary>Offers to finish everything for gold.</summary>
    [UICallable]
    public Promise FinishNow() => ImmediateConstruction.Offer();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(Setup);
    }

    private void Setup(OwnVillage village)
    {
        // The village can arrive after the window has ended; nothing may be observed then.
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
