using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewItem;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;

/// <summary>Who moves and who stands where: first by kinds, then one by one.</summary>
public class RallyPointTroopsOverviewNavigation : DetailWindowTabController
{
    /// <summary>Single troops, one by one: made when the player first asks for them.</summary>
    [Stored] public ViewBlueprint? detailsView { get; set; }

    public RallyPointTroopsOverviewDetailsController? troopsOverviewDetailsController
    {
        get
        {
            if (field is null && detailsView is not null)
            {
                field = detailsView.Make<RallyPointTroopsOverviewDetailsController>(Node);
                field.troopsOverviewNavigation = this;
            }

            return field;
        }
        set;
    }

    [ObservableValue] public TroopsOverviewPageState currentState { get; private set => Set(ref field, value); }

    [ObservableValue] public OwnVillage? ownVillage { get; private set => Set(ref field, value); }

    /// <summary>Who left the page in the detailed view comes back to it.</summary>
    [UICallable]
    public virtual void GoToPage(TroopsOverviewPageState state)
    {
        if (state == TroopsOverviewPageState.MainPage && Preferences.Plain.GetInt(RallyPointTroopsOverviewDetailsController.DetailsViewEnabledPrefsKey) >= 1)
            OpenDetailsOnCategory(Category.AdvancedCustomDetails);
        else
            currentState = state;
    }

    [UICallable]
    public virtual void OpenDetailsOnCategory(Category category) => troopsOverviewDetailsController!.GoToTroopsDetails(category);

    [UICallable]
    public void SendTroops() => parentWindowController?.SetWindowTab((int)RallyPointWindowController.RallyPointTabs.SendTroops);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Instance?.GetService<IVillageChangeService>()?.CallWithNewVillageData(ShowVillage);
        GoToPage(TroopsOverviewPageState.MainPage);
    }

    private void ShowVillage(OwnVillage newVillage)
    {
        // The troops to be merged stand in the village before.
        if (ownVillage is { } before && before.id != newVillage.id && currentState >= TroopsOverviewPageState.MergeTroops)
            GoToPage(TroopsOverviewPageState.TroopsDetail);
        ownVillage = newVillage;
    }
}
