using DODezade.MainUI.UpgradeQueue;
using DODezade.Utilities;
using DODezade.VillageView;
using RestAPI.Model;
using Building = DODezade.Generated.GraphQL.Building;
using Resource = DODezade.Generated.GraphQL.Resource;

namespace DODezade.UIComponents.Windows;

/// <summary>What the next level of a building costs and brings, and the three ways to order it.</summary>
public partial class GenericUpgradeTabController : InjectableViewModel
{
    private OwnVillage? currentVillage;

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public int buildingType
    {
        get;
        set
        {
            if (Set(ref field, value))
                OnInjectedValueChanged();
        }
    }

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public int currentBuildingLevel
    {
        get;
        set
        {
            if (Set(ref field, value))
                OnInjectedValueChanged();
        }
    } = -1;

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public Building? currentBuilding
    {
        get;
        set
        {
            if (SetObject(ref field, value))
                OnInjectedValueChanged();
        }
    }

    /// <summary>Watching a video makes the work at such a building shorter.</summary>
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public bool canSpeedup
    {
        get;
        set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(isBoostOffered));
        }
    }

    [ObservableValue] public GoldActionPrices? goldActionPrices { get; private set => Set(ref field, value); }

    [ObservableValue] public BuildingInfo? selectedBuilding { get; private set => Set(ref field, value); }

    /// <summary>The village's stock as the last answer told it; what can be paid is measured by it.</summary>
    [ObservableValue] public Resource? resources { get; private set => Set(ref field, value); }

    public override void OnInjectedValueChanged()
    {
        if (IsRunning && buildingType >= 1 && currentBuildingLevel >= 0 && currentBuilding is not null)
            Init(buildingType, currentBuildingLevel);
    }

    public virtual void Init(int buildingTypeToUse, int currentLevelToUse)
    {
        var rules = BootstrapData.Get();
        SanityCheckUtil.CheckForCondition<InvalidOperationException>(currentLevelToUse >= 0, "currentLevelToUse has to be at least 0.");
        SanityCheckUtil.CheckForNull<InvalidOperationException>(rules.buildings, "bootstrapData.buildings is null");
        SanityCheckUtil.CheckForCondition<InvalidOperationException>(
            rules.buildings.Exists(definition => definition.type == buildingTypeToUse), $"Building {buildingTypeToUse} not found");

        goldActionPrices = rules.goldActionPrices;
        canSpeedup = Building.CanBeCompletedImmediately((Building.TypeId)buildingTypeToUse);
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    [UICallable]
    public void ExchangeResources() => Opener.ShowExchangeResources(selectedBuilding!);

    /// <summary>Orders the next level. Success closes the window; after a refusal it stays, and the error is told.</summary>
    [UICallable]
    public async Promise UpgradeBuilding(Building? building, bool useMasterBuilder = false, string? adSalesToken = null)
    {
        SanityCheckUtil.CheckForNull<ArgumentNullException>(building, "building parameter can't be null.");
        var window = Node.GetInParents<DetailWindowController>();
        var begun = window?.Begun ?? 0;
        if (OwnVillage.GetCurrent() is { } village)
            BuildEventInQueue.Expect(village, building, isHurried: adSalesToken is not null);
        try
        {
            await StageServiceProvider.Get<IRestApiService>().BuildingApi.BuildingBuild(
                building.slotId, new(BuildingBuildRequestBody.ActionEnum.Build, building.buildingTypeId, useMasterBuilder, adSalesToken));
        }
        finally
        {
            // After a refusal too: the server had less in stock than this window showed, or other orders.
            OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId, OwnVillage.Query.BuildingUpgrade);
        }

        // The master builder takes several orders, so the page goes on to the next level.
        if (useMasterBuilder)
            Toasts.Success("upgradeTab_masterBuilder_ordered");
        // Meanwhile the player may have gone on to another page, or opened another building in the same window.
        else if (IsRunning && currentBuilding?.id == building.id)
            window?.HideIfStill(begun);
    }

    public virtual void UpdateTabData()
    {
        if (currentVillage is null || selectedBuilding is null)
            return;
        resources = currentVillage.resources;
        selectedBuilding.UpdateUpgradeAvailability(currentVillage);
        if (selectedBuilding.masterBuilderButtonActivated)
            selectedBuilding.UpdateUpgradeAvailability(currentVillage, countsWaiting: true);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        OnInjectedValueChanged();
    }

    private void CurrentVillageChanged(OwnVillage newVillage)
    {
        if (currentBuilding is null)
            return;
        currentVillage = newVillage;
        selectedBuilding = new(newVillage.tribeId, currentBuilding);
        ObserveWholeOnly(newVillage, UpdateTabData);
    }
}
