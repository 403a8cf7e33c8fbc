using DODezade.Utilities;
using DODezade.VillageView;
using RADadedudev.GraphQL;
using RestAPI.Model;
using Velmora.Game.Backend;
using Resource = DODezade.Generated.GraphQL.Resource;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows;

/// <summary>What can be built on a free place, by categories, and what is missing for the rest. A file beside it holds the rules.</summary>
public partial class NewBuildingConstructionController : DetailWindowController
{
    private OwnVillage? currentVillage;
    private GraphQLFetchableList<OwnVillage>? villages;
    private bool hasStorageArtefact;

    public int CurrentSlotId { get; private set; }

    /// <summary>The same for the head of the window.</summary>
    [ObservableValue] public int slotId { get; private set => Set(ref field, value); }

    [ObservableValue] public string villageName { get; private set => Set(ref field, value); } = "";

    /// <summary>The same for the head of a building; empty for a player with one village.</summary>
    [ObservableValue] public string nameAmongOthers { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public int tribeId { get; private set => Set(ref field, value); }

    [ObservableValue] public bool detailPopupOpen { get; private set => Set(ref field, value); }

    /// <summary>The hero's hall is on the page, and there is nothing for it to bring in.</summary>
    [ObservableValue] public bool hasNoOasis { get; private set => Set(ref field, value); }

    [ObservableValue] public int masterBuilderCost { get; private set => Set(ref field, value); }

    [ObservableValue] public ObservableDictionary<int, ObservableList<BuildingInfo>> buildingsInCategory { get; } = new() { { 1, [] }, { 2, [] }, { 3, [] } };

    [ObservableValue] public ObservableDictionary<int, int> numberOfAvailableBuildingsInCategory { get; } = new() { { 1, 0 }, { 2, 0 }, { 3, 0 } };

    [ObservableValue] public ObservableDictionary<int, int> numberOfUnavailableBuildingsInCategory { get; } = new() { { 1, 0 }, { 2, 0 }, { 3, 0 } };

    [ObservableValue] public ObservableDictionary<int, int> totalNumberOfBuildingsInCategory { get; } = new() { { 1, 0 }, { 2, 0 }, { 3, 0 } };

    /// <summary>The category on the screen.</summary>
    [ObservableValue]
    public int category
    {
        get;
        set
        {
            if (Set(ref field, value))
                ShowCategory();
        }
    } = (int)BootstrapBuilding.Category.Infrastructure;

    [ObservableValue] public ObservableList<BuildingInfo> readyBuildings { get; } = [];

    [ObservableValue] public ObservableList<BuildingInfo> lockedBuildings { get; } = [];

    [ObservableValue] public BuildingInfo? selectedBuilding { get; private set => Set(ref field, value); }

    /// <summary>The text that holds what its first level is good for.</summary>
    [ObservableValue] public string effectKey { get; private set => Set(ref field, value); } = "infoTab_genericEffect";

    [ObservableValue] public Resource? resources { get; private set => Set(ref field, value); }

    public void Init(int slotId)
    {
        (CurrentSlotId, this.slotId) = (slotId, slotId);
        (selectedBuilding, detailPopupOpen) = (null, false);
        masterBuilderCost = BootstrapData.Get().goldActionPrices?.masterBuilder ?? 0;
        StopObserving(currentVillage);
        currentVillage = null;
        villages = OwnVillage.CollectionGetFromOwnPlayerVillages();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
        SetWindowTab(0);
        // It begins where the player has most to choose from.
        category = numberOfAvailableBuildingsInCategory.MaxBy(static entry => entry.Value).Key;
        // Where only one thing can stand there is no choice to make.
        if (CalculateAvailableBuildings() == 1)
            GameHelper.PleaseCallNextFrame(OpenOnlyBuilding);
    }

    [UICallable]
    public void OpenDetailPopup(BuildingInfo clickedBuilding)
    {
        SanityCheckUtil.CheckForNull<ArgumentNullException>(clickedBuilding, "clickedBuilding parameter can't be null.");
        selectedBuilding = clickedBuilding;
        effectKey = EffectTexts.AmountKey((TypeId)clickedBuilding.currentBuildingData!.type, clickedBuilding.nextBuildingLevelData?.effectValue % 1 > 0);
        detailPopupOpen = true;
        LookForOases(clickedBuilding).Catch(Forgiven.Failure);
    }

    /// <summary>Goes straight to one building of the list.</summary>
    public void Choose(TypeId type)
    {
        foreach (var (key, list) in buildingsInCategory)
        {
            if (list.Find(entry => entry.currentBuildingData!.type == (int)type) is not { } found)
                continue;
            category = key;
            OpenDetailPopup(found);
            return;
        }
    }

    [UICallable]
    public void ExchangeResources() => Opener.ShowExchangeResources(selectedBuilding!);

    [UICallable]
    public void CloseDetailPopup()
    {
        detailPopupOpen = false;
        if (CalculateAvailableBuildings() == 1)
            Hide();
    }

    [UICallable]
    public override void Hide()
    {
        base.Hide();
        detailPopupOpen = false;
    }

    /// <param name="useMasterBuilder">"true" or "false".</param>
    [UICallable]
    public async Promise BuildSelectedBuilding(string useMasterBuilder)
    {
        ArgumentNullException.ThrowIfNull(useMasterBuilder);
        if (!bool.TryParse(useMasterBuilder, out var byMasterBuilder))
            throw new ArgumentException($"\"{useMasterBuilder}\" is neither true nor false.", nameof(useMasterBuilder));
        SanityCheckUtil.CheckForNull<InvalidOperationException>(
            StageServiceProvider.Instance, "StageServiceProvider instance not found in game. NewBuildingConstructionController can't function without it.");
        SanityCheckUtil.CheckForNull<InvalidOperationException>(selectedBuilding, "selectedBuilding value can't be null. Please first select a building.");

        var (ordered, begun) = (selectedBuilding, Begun);
        var type = ordered.currentBuildingData!.type;
        try
        {
            await StageServiceProvider.Get<IRestApiService>().BuildingApi.BuildingBuild(
                SlotOf((TypeId)type) ?? CurrentSlotId, new(BuildingBuildRequestBody.ActionEnum.Build, type, byMasterBuilder));
        }
        finally
        {
            // After a refusal too: the server had less in stock than this window showed, or other orders.
            OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId, OwnVillage.Query.BuildingUpgrade);
        }

        if (byMasterBuilder)
            Toasts.Success("upgradeTab_masterBuilder_ordered");
        // Meanwhile the player may have gone on to another building or place.
        if (selectedBuilding == ordered)
            HideIfStill(begun);
    }

    /// <summary>How many are offered in all categories together.</summary>
    public int CalculateAvailableBuildings() => buildingsInCategory.Values.Sum(static list => list.Count);

    private void OpenOnlyBuilding()
    {
        if (IsRunning && buildingsInCategory.Values.FirstOrDefault(static list => list.Count == 1) is [var only])
            OpenDetailPopup(only);
    }

    private async Promise LookForOases(BuildingInfo opened)
    {
        hasNoOasis = false;
        if (opened.currentBuildingData!.type != (int)TypeId.HeroMansion)
            return;
        var hall = await HeroMansion.PromiseGetFromOwnVillageHeroMansion(currentVillage!.id);
        hasNoOasis = ReferenceEquals(selectedBuilding, opened) && hall.withinReachOases is { Count: 0 };
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        // The place belongs to the village that the window was opened in.
        if (currentVillage is not null)
        {
            Hide();
            return;
        }

        currentVillage = village;
        (villageName, nameAmongOthers, tribeId) = (village.nameDecoded, village.GetNameAmongOthers(), village.tribeId);
        hasStorageArtefact = StageServiceProvider.Get<IArtefactService>().GetActiveBonus(Artefact.Type.StorageMasterplan, village.id) >= 0;
        PrepareCategories();
        resources = village.resources;
        ObserveWholeOnly(resources, ObserveResourcesCallback);
        ObserveProperty(village, nameof(OwnVillage.buildEvents), OrdersChanged);
        ObserveProperty(village, nameof(OwnVillage.buildings), OrdersChanged);
    }

    /// <summary>Builders may be free now, and what was missing may stand. On a slow line it may stand here: it was ordered before this window opened.</summary>
    private void OrdersChanged()
    {
        if (currentVillage is not { } village)
            return;
        if (village.buildings?.Exists(building => building.slotId == slotId && building.buildingTypeId != 0) == true)
            Hide();
        else
            PrepareCategories();
    }

    private void ObserveResourcesCallback()
    {
        if (currentVillage is null)
            return;
        foreach (var entry in buildingsInCategory.Values.SelectMany(static list => list))
            Judge(entry);
    }

    private void Judge(BuildingInfo entry)
    {
        entry.UpdateUpgradeAvailability(currentVillage!);
        CalculateBuildingPrerequisitesAvailable(entry, hasStorageArtefact);
    }

    [WindowSample(DetailWindows.NewBuildingConstruction)]
    private static void ShowSample() => Opener.ShowNewBuilding(NewBuildingOpener.FreeSlot()!.Value);
}

/// <summary>The way in from a free place of the village.</summary>
public static class NewBuildingOpener
{
    /// <summary>The first place of the current village on which nothing stands.</summary>
    public static int? FreeSlot()
    {
        var taken = OwnVillage.GetCurrent()?.buildings?.Where(static building => building.buildingTypeId != 0).Select(static building => building.slotId).ToHashSet() ?? [];
        return Enumerable.Range(VillageSlotIds.Slot19, 20).Where(slot => !taken.Contains(slot) && slot is not (VillageSlotIds.MainBuilding or VillageSlotIds.WonderOfTheWorld))
            .Cast<int?>().FirstOrDefault();
    }

    public static NewBuildingConstructionController? ShowNewBuilding(this DetailWindowsShowController opener, int slotId) =>
        opener.ShowWindow<NewBuildingConstructionController>(DetailWindows.NewBuildingConstruction, window => window.Init(slotId));
}
