using RADadedudev.GraphQL;

namespace DODezade.UIComponents.Windows.VillageOverview;

/// <summary>A page of the overview. What only it needs is fetched when it opens, and anew after half a minute.</summary>
public abstract class VillageOverviewTabController : DetailWindowTabController
{
    private const int SecondsBetweenFetches = 31;

    [ObservableValue] public VillageOverviewMainController? mainController { get; private set => Set(ref field, value); }

    /// <summary>Outside of this window only the village on the main screen is kept fresh.</summary>
    [ObservableValue, PollForUpdates(30, (int)OwnVillage.Query.All)]
    public GraphQLFetchableList<OwnVillage>? villages { get; private set => Set(ref field, value); }

    public int lastRefresh { get; private set; }

    public override void OnOpen(int tabNumber)
    {
        mainController?.OnVillageListChanged -= VillageListChanged;
        mainController = (VillageOverviewMainController?)parentWindowController;
        mainController?.OnVillageListChanged += VillageListChanged;
        villages = mainController?.villagesFromBackend;
        VillageListChanged();
    }

    public void VillageListChanged()
    {
        var isDue = GameHelper.GetTimestamp() - lastRefresh >= SecondsBetweenFetches;
        if (isDue)
            lastRefresh = GameHelper.GetTimestamp();
        GatherVillageInformation(isDue);
    }

    protected abstract void GatherVillageInformation(bool forceFetch);

    protected override void OnDisabled()
    {
        base.OnDisabled();
        mainController?.OnVillageListChanged -= VillageListChanged;
    }
}
