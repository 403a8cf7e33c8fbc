/*
 * Adds up what one resource yields per hour in the current village: fields, bonus buildings,
 * oases, hero and gold. OnOpen picks the resource from the tab and starts observing;
 * CurrentVillageChanged swaps the village and its oases. Changes to village, oases, hero or gold
 * features all lead to CalculateAllValues, which computes everything anew from the fields kept
 * here. A derived tab can override it, call the base first and then replace the values whose
 * setters are protected.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows.GoldShop;
using DODezade.VillageView;
using RADadedudev.GraphQL;
using RestAPI.Model;
using Velmora.Screens.Windows;
using Building = DODezade.Generated.GraphQL.Building;
using GoldLimits = Velmora.Rules.GoldLimits;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;
using Yields = Velmora.Rules.Yields;

namespace DODezade.UIComponents.Windows;

/// <summary>Where an hour's yield of one resource comes from, and what gold would add to it.</summary>
public class ResourceOverviewTabController : DetailWindowTabController
{
    /// <summary>
    /// Added to the number of a resource this gives the building type that raises it: 1 leads to 5,
    /// and 4 to 8.
    /// </summary>
    private const int FirstBonusBuilding = 4;

    private OwnHero? ownHero;
    private OwnPlayer? ownPlayer;

    /// <summary>
    /// Null until CurrentVillageChanged has run for the first time.
    /// </summary>
    protected OwnVillage? currentVillage { get; private set; }

    /// <summary>
    /// Whatever isn't wood, clay or iron counts as crop, as with the price in OnOpen.
    /// </summary>
    private SetAutoProlongationRequestBody.FeatureEnum Bonus => type switch
    {
        ResourceTypes.Wood => SetAutoProlongationRequestBody.FeatureEnum.ProductionboostLumber,
        ResourceTypes.Clay => SetAutoProlongationRequestBody.FeatureEnum.ProductionboostClay,
        ResourceTypes.Iron => SetAutoProlongationRequestBody.FeatureEnum.ProductionboostIron,
        _ => SetAutoProlongationRequestBody.FeatureEnum.ProductionboostCrop,
    };

    [ObservableValue] public ResourceTypes type { get; protected set => Set(ref field, value); } = ResourceTypes.Wood;

    [ObservableValue] public ObservableList<BuildingInfo> productionBuildings { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public ObservableList<BuildingInfo> bonusBuildings { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public ObservableList<OccupiedOasis> bonusOases { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public SubscriptionFeature? goldFeature { get; private set => Set(ref field, value); }

    [ObservableValue] public int productionFromBuildings { get; private set => Set(ref field, value); }

    /// <summary>Of buildings and oases together.</summary>
    [ObservableValue] public int productionBonusPercent { get; private set => Set(ref field, value); }

    [ObservableValue] public int buildingBonusPercent { get; private set => Set(ref field, value); }

    /// <summary>With what waterworks add to them.</summary>
    [ObservableValue] public int oasisBonusPercent { get; private set => Set(ref field, value); }

    /// <summary>What mills and the like add.</summary>
    [ObservableValue] public int productionBonus { get; private set => Set(ref field, value); }

    [ObservableValue] public int productionFromOases { get; private set => Set(ref field, value); }

    /// <summary>
    /// What the hero adds; 0 unless he is alive and at home in this village. A derived tab may put
    /// the server's figure here.
    /// </summary>
    [ObservableValue] public int productionFromHero { get; protected set => Set(ref field, value); }

    [ObservableValue] public int productionFromGoldFeature { get; protected set => Set(ref field, value); }

    /// <summary>What the gold bonus adds, or would add.</summary>
    [ObservableValue] public int goldOffer { get; private set => Set(ref field, value); }

    [ObservableValue] public int productionInterimBalance { get; private set => Set(ref field, value); }

    /// <summary>Until then a part of the production may be missing.</summary>
    [ObservableValue] public GraphQLFetchableList<OccupiedOasis>? oases { get; private set => Set(ref field, value); }

    [ObservableValue] public int productionTotal { get; private set => Set(ref field, value); }

    /// <summary>As if the gold bonus were active.</summary>
    [ObservableValue] public int productionWithBonus { get; protected set => Set(ref field, value); }

    [ObservableValue] public int goldFeatureCost { get; private set => Set(ref field, value); }

    /// <summary>What the bonus buildings add to each field, in the order of <see cref="productionBuildings"/>.</summary>
    [ObservableValue] public List<int> productionBonuses { get; private set => Set(ref field, value); } = [];

    public override void OnOpen(int tabNumber)
    {
        if (tabNumber is < 0 or > 4)
            throw new InvalidOperationException("tabNumber value should be between 0 and 4.");
        // Must come before the fields get new objects, or the old ones could no longer be let go
        // and would go on causing calculations.
        StopObserving(ownPlayer?.goldFeatures);
        StopObserving(ownHero);
        (productionBuildings, bonusBuildings) = ([], []);
        // Tab 0 gives 1 and tab 3 gives 4; tab 4 would give 5 and is held at crop.
        type = (ResourceTypes)Math.Min(tabNumber + 1, (int)ResourceTypes.Crop);
        ownPlayer = OwnPlayer.Get();
        ownHero = OwnHero.GetFromOwnPlayerHero();
        var prices = BootstrapData.Get().goldActionPrices;
        goldFeatureCost = type switch
        {
            ResourceTypes.Wood => prices?.resourceBonusLumber,
            ResourceTypes.Clay => prices?.resourceBonusClay,
            ResourceTypes.Iron => prices?.resourceBonusIron,
            _ => prices?.resourceBonusCrop,
        } ?? 0;
        // Type, player and hero have to be set by now, since CurrentVillageChanged calculates with
        // all three.
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
        ObserveWhole(ownPlayer.goldFeatures, CalculateAllValues, deepObserve: true, instantlyCallWhenFilled: false);
        ObserveWhole(ownHero, CalculateAllValues, deepObserve: true, instantlyCallWhenFilled: false);
    }

    [UICallable]
    public void AskForFeature() => ConfirmAdvantagePopup.Ask(
        new() { type = Bonus, info = goldFeature, goldCost = goldFeatureCost, extensionDuration = GoldLimits.Days(BootstrapData.Get().serverConfiguration?.speed ?? 2) }, ActivateFeature);

    /// <summary>
    /// Resources are fetched again only after the booking went through; if it fails, the exception
    /// leaves here first.
    /// </summary>
    [UICallable]
    public async Promise ActivateFeature()
    {
        // The two enumerations name the same features by the same numbers.
        await GoldFeatures.Book((BookFeatureRequestBody.FeatureEnum)(int)Bonus);
        OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId, OwnVillage.Query.Resources);
    }

    [UICallable]
    public Promise ToggleAutoExtension() => GoldFeatures.ToggleAutoExtension(Bonus, goldFeature);

    /// <summary>
    /// The order matters: FillBuildings fills the fields whose yields FillOases reads, and the sums
    /// below need the results of both.
    /// </summary>
    public virtual void CalculateAllValues()
    {
        // Hero or gold features may change before a village is known.
        if (currentVillage is null)
            return;
        FillBuildings(currentVillage);
        FillOases(currentVillage);
        productionBonusPercent = buildingBonusPercent + oasisBonusPercent;
        var isAtHome = ownHero is { isAlive: true } && ownHero.homeVillage?.id == currentVillage.id;
        productionFromHero = isAtHome ? new ResourceAmounts(ownHero!.production).Get(type) : 0;
        productionInterimBalance = productionFromBuildings + productionBonus + productionFromOases + productionFromHero;
        // Computed whether or not the bonus is active. If ForGold gave 250 for a balance of 1000,
        // the total would be 1000 without the bonus and 1250 with it, while productionWithBonus is
        // 1250 either way. The offer is kept apart because a derived tab may replace
        // productionFromGoldFeature.
        goldOffer = productionFromGoldFeature = Yields.ForGold(productionInterimBalance);
        goldFeature = ownPlayer?.goldFeatures?.GetFeatureForResource(type);
        productionTotal = productionInterimBalance + (goldFeature?.isActive == true ? productionFromGoldFeature : 0);
        productionWithBonus = productionInterimBalance + productionFromGoldFeature;
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        // The former village and its oases must be let go before the fields are overwritten.
        StopObserving(currentVillage);
        StopObserving(oases);
        currentVillage = village;
        oases = OccupiedOasis.CollectionGetFromOwnVillageOccupiedOases(forceRefresh: true, village.id);
        ObserveWhole(village, CalculateAllValues, deepObserve: true, instantlyCallWhenFilled: false);
        ObserveWhole(oases, CalculateAllValues, deepObserve: true, instantlyCallWhenFilled: false);
        // The observers above are told not to call at once, so the first calculation happens here,
        // perhaps still without oases.
        CalculateAllValues();
    }

    private void FillBuildings(OwnVillage village)
    {
        var all = village.buildings ?? [];
        var bonusType = (TypeId)((int)type + FirstBonusBuilding);
        var bonusLevels = BootstrapData.Get().GetBuilding((int)bonusType)?.levels;
        // Crop has two such buildings, the other being the bakery. Level 0 is left out, as the
        // lookup below takes level - 1 as its index.
        var bonuses = all.Where(building => building.typeIdEnum == bonusType)
            .Concat(type == ResourceTypes.Crop ? all.Where(static building => building.typeIdEnum == TypeId.Bakery) : [])
            .Where(static building => building.level >= 1).ToList();
        Follow(bonusBuildings, bonuses, village);
        // Level 3 reads entry 2. A level beyond the table, or a missing table, adds 0.
        buildingBonusPercent = bonuses.Sum(building => building.level <= bonusLevels?.Count ? (int)(bonusLevels[building.level - 1].effectValue ?? 0) : 0);

        Follow(productionBuildings, [.. all.Where(building => building.buildingTypeId == (int)type)], village);
        // Needs the rows and the percentage from above. Each field's share is worked out on its
        // own and then summed, so the total agrees with what the rows show.
        productionBonuses = FieldYields().ConvertAll(yield => Yields.Part(yield, buildingBonusPercent));
        (productionFromBuildings, productionBonus) = (FieldYields().Sum(), productionBonuses.Sum());
    }

    /// <summary>
    /// Fractions are cut off field by field; a field without level data yields 0.
    /// </summary>
    private List<int> FieldYields() => [.. productionBuildings.Select(static field => (int)(field.currentBuildingLevelData?.effectValue ?? 0))];

    private void FillOases(OwnVillage village)
    {
        // Without waterworks the oases count with their plain bonus.
        var waterworks = BuildingEffects.Of(village, TypeId.Waterworks) ?? 0;
        var percent = 0f;
        bonusOases = [];
        foreach (var oasis in oases ?? [])
        {
            // An oasis that gives nothing for this resource is neither listed nor counted.
            var bonus = oasis.bonusAmounts.Get(type);
            if (bonus <= 0)
                continue;
            bonusOases.Add(oasis);
            percent += bonus + Yields.ForWaterworks(bonus, waterworks);
        }

        // Only the shown number is cut: of 52.5 percent it says 52, while the yields below still
        // reckon with 52.5.
        oasisBonusPercent = (int)percent;
        productionFromOases = FieldYields().Sum(yield => Yields.Part(yield, percent));
    }

    /// <summary>
    /// A row stands for a building only while it holds the same object at the same level. A field
    /// raised from 3 to 4 no longer matches its row, whose data are those of level 3, and a new one
    /// is made.
    /// </summary>
    private static void Follow(ObservableList<BuildingInfo> rows, IReadOnlyList<Building> buildings, OwnVillage village) => rows.SyncWith(
        buildings,
        static (row, building) => ReferenceEquals(row.building, building) && row.currentLevelData == building.level,
        building => new(village.tribeId, building));
}
