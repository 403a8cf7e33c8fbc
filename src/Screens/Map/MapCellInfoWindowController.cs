using DODezade.Scripts.DataManagementHelpers;
using DODezade.Utilities;
using RADadedudev.GraphQL;
using Velmora.Rules;
using Velmora.Screens.Texts;
using Velmora.Screens.Windows;

namespace DODezade.UIComponents.Windows;

/// <summary>What there is on a cell of the map, and what the player can do there from the village he is in.</summary>
public partial class MapCellInfoWindowController : DetailWindowController, ILinkTarget<MapCell>
{
    private const int SettlersNeededToFoundVillage = Settling.Settlers;
    private const int ReportsShown = 5;

    private OwnVillage? ownVillage;
    private OwnPlayer? ownPlayer;
    private GraphQLFetchableList<Adventure>? adventures;
    private Expansion? expansion;
    private TroopAmounts troopAmountsAtVillage = new();

    public enum Tab
    {
        Infos = 0,
        Reports = 1,
        Surrounding = 2,
    }

    [ObservableValue] public MapCell? mapCellData { get; private set => Set(ref field, value); }

    /// <summary>Of the village, or of the village that the oasis belongs to.</summary>
    [ObservableValue] public Player? ownerPlayer { get; private set => Set(ref field, value); }

    [ObservableValue] public Alliance? ownerAlliance { get; private set => Set(ref field, value); }

    /// <summary>The village that an oasis belongs to.</summary>
    [ObservableValue] public Village? belongsToVillage { get; private set => Set(ref field, value); }

    [ObservableValue] public float distance { get; private set => Set(ref field, value); }

    [ObservableValue] public bool showVillageInfos { get; private set => Set(ref field, value); }

    [ObservableValue] public bool showLandDistribution { get; private set => Set(ref field, value); }

    [ObservableValue] public bool foundVillagePossible { get; private set => Set(ref field, value); }

    /// <summary>At home in the current village, with nothing to do.</summary>
    [ObservableValue] public bool heroIsAvailable { get; private set => Set(ref field, value); }

    [ObservableValue] public bool sendMerchantsPossible { get; private set => Set(ref field, value); }

    /// <summary>At home, with the hero.</summary>
    [ObservableValue] public int troopsAvailable { get; private set => Set(ref field, value); }

    [ObservableValue] public bool addRaidlistPossible { get; private set => Set(ref field, value); }

    [ObservableValue] public Adventure? adventureHere { get; private set => Set(ref field, value); }

    /// <summary>Server time at which the player's hero comes here; 0 if he goes elsewhere.</summary>
    [ObservableValue] public int heroArrivesAt { get; private set => Set(ref field, value); }

    /// <summary>The animals of a free oasis.</summary>
    [ObservableValue] public TroopAmounts? freeOasisTroopAmounts { get; private set => Set(ref field, value); }

    [ObservableValue] public Tab currentTab { get; set => Set(ref field, value); }

    /// <summary>The raid lists that hold this place already.</summary>
    [ObservableValue] public GraphQLFetchableList<FarmList>? existingRaidLists { get; private set => Set(ref field, value); }

    /// <summary>The longer way along the two axes; the edge of the world counts as an edge here.</summary>
    [ObservableValue] public int maxCellDistance { get; private set => Set(ref field, value); }

    /// <summary>Of the village or the oasis; 0 where nothing is.</summary>
    [ObservableValue] public int villageId { get; private set => Set(ref field, value); }

    [ObservableValue] public MapReports? mapReports { get; private set => Set(ref field, value); }

    [ObservableValue] public float maxCurrentVillageOasesSlots { get; private set => Set(ref field, value); }

    /// <summary>An oasis that is near enough and not yet the player's own.</summary>
    [ObservableValue] public bool isOasisOccupiable { get; private set => Set(ref field, value); }

    /// <summary>There is room for one more, and the hero could go.</summary>
    [ObservableValue] public bool canOccupyOasis { get; private set => Set(ref field, value); }

    [ObservableValue] public LandDistribution? landDistributionObject { get; private set => Set(ref field, value); }

    /// <summary>Its numbers from wood to crop, in the order in which the player reads.</summary>
    [ObservableValue] public string landWritten { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public bool sendTroopsValid { get; private set => Set(ref field, value); }

    [ObservableValue] public TargetRelation relation { get; private set => Set(ref field, value); }

    [ObservableValue] public OwnVillage? currentVillage { get; private set => Set(ref field, value); }

    public void SetMapCell(MapCell mapCell)
    {
        SanityCheckUtil.CheckForNull<ArgumentNullException>(mapCell, "mapCell argument in SetMapCell method can't be null.");
        var isNew = !ReferenceEquals(mapCellData, mapCell);
        (mapCellData, isUnderClouds) = (mapCell, false);
        var village = mapCell.village;
        ownPlayer = OwnPlayer.Get();
        currentVillage = ownVillage = OwnVillage.Get(ownPlayer.currentVillageId);
        SetOwner(village?.player?.id, forceRefresh: isNew);
        // The map looks at its villages every two minutes; whoever opens one wants to know how it is now.
        if (village is { id: > 0 and var id })
            ObserveWholeOnly(Village.Get(forceRefresh: isNew, id), TakeVillage, deepObserve: false);
        landDistributionObject = new(mapCell.landDistribution);
        showLandDistribution = landDistributionObject.wood > 0;
        int[] fields = [landDistributionObject.wood, landDistributionObject.clay, landDistributionObject.iron, landDistributionObject.crop];
        landWritten = string.Join(" · ", Screen.IsRightToLeft ? fields.Reverse() : fields);
        showVillageInfos = mapCell.typeEnum is MapCell.Type.Village or MapCell.Type.Valley or MapCell.Type.OccupiedOasis;
        if (mapCell.typeEnum is MapCell.Type.Wilderness or MapCell.Type.Valley)
            currentTab = Tab.Infos;
        villageId = village?.id ?? mapCell.oasis?.id ?? 0;

        distance = StageServiceProvider.Get<IMapPositionService>().GetDistance((ownVillage.x, ownVillage.y), (mapCell.x, mapCell.y), BootstrapData.Get());
        maxCellDistance = Math.Max(Math.Abs(ownVillage.x - mapCell.x), Math.Abs(ownVillage.y - mapCell.y));
        adventures = Adventure.CollectionGetFromOwnPlayerHeroAdventures();
        ObserveWholeOnly(adventures, TakeAdventure);
        TakeAdventure();
        if (isNew)
            mapReports = MapReports.Get(forceRefresh: true, new() { x = mapCell.x, y = mapCell.y }, ReportsShown);

        if (villageId > 0)
            RefreshRaidLists();
        freeOasisTroopAmounts = mapCell.typeEnum == MapCell.Type.FreeOasis ? GetFreeOasisTroopInfos() : null;
        ObserveWholeOnly(OwnHero.GetFromOwnPlayerHero(), TakeHero);
        TakeHero();
        belongsToVillage = mapCell.oasis is OccupiedOasis { belongsTo.id: var lord } && mapCell.typeEnum == MapCell.Type.OccupiedOasis ? Village.Get(forceRefresh: isNew, lord) : null;
        ObserveWholeOnly(belongsToVillage, TakeVillage, deepObserve: false);
        if (mapCell.typeEnum == MapCell.Type.Valley)
            ObserveWholeOnly(expansion = Expansion.GetFromOwnVillageExpansion(forceRefresh: isNew, ownVillage.id), JudgeOwner);
        JudgeHome();
        MarkCell();
    }

    void ILinkTarget<MapCell>.Setup(MapCell thing) => SetMapCell(thing);

    [UICallable]
    public void SwitchToTab(Tab tab) => currentTab = tab;

    public bool EnoughResourcesForSettling() => ownVillage?.resources?.resourceAmounts is
    {
        wood: >= Settling.Baggage, clay: >= Settling.Baggage, iron: >= Settling.Baggage, crop: >= Settling.Baggage,
    };

    public bool MaxVillagesNotReached() => ownPlayer?.culturalPointsOverview?.AllowsVillage == true;

    /// <summary>How many oases the current village may hold; waterworks make them better, not more.</summary>
    public void CheckOwnVillageForUnoccupiedOasesSlots() =>
        maxCurrentVillageOasesSlots = BuildingEffects.Of(ownVillage, Building.TypeId.HeroMansion) ?? 0;

    public void CheckAnnexOasisButton()
    {
        isOasisOccupiable = mapCellData is { typeEnum: MapCell.Type.FreeOasis or MapCell.Type.OccupiedOasis } cell && ownVillage is { } home
            && !IsOwn(ownerPlayer) && Oases.IsInReach((home.x, home.y), (cell.x, cell.y));
        canOccupyOasis = maxCurrentVillageOasesSlots > (ownVillage?.oasesCount ?? 0) && heroIsAvailable;
    }

    public TroopAmounts? GetFreeOasisTroopInfos() => (mapCellData?.oasis as FreeOasis)?.GetFreeOasisTroopInfos();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    private void CurrentVillageChanged(OwnVillage newVillage)
    {
        currentVillage = ownVillage = newVillage;
        if (mapCellData is not null)
            SetMapCell(mapCellData);
        ObserveWholeOnly(newVillage, JudgeHome);
    }

    /// <summary>What depends on the current village: its troops, stocks and buildings change while the sheet is open.</summary>
    private void JudgeHome()
    {
        if (mapCellData is not { } cell || ownVillage is null)
            return;
        TakeTroopsAtHome();
        foundVillagePossible = HasSettlers
            && cell.typeEnum == MapCell.Type.Valley && EnoughResourcesForSettling() && MaxVillagesNotReached();
        CheckOwnVillageForUnoccupiedOasesSlots();
        JudgeOwner();
    }

    /// <summary>What depends on whose the place is: his alliance may come later than he does.</summary>
    private void JudgeOwner()
    {
        if (mapCellData is not { } cell || ownPlayer is not { } player)
            return;
        relation = player.GetRelationToPlayer(ownerPlayer is { isFilled: true } ? ownerPlayer : cell.village?.player ?? ownerPlayer);
        addRaidlistPossible = villageId > 0 && !IsOwn(ownerPlayer);
        sendMerchantsPossible = HasMarketplace() && cell is { typeEnum: MapCell.Type.Village, village.player: not null }
            && relation >= TargetRelation.Friendly && cell.village.id != ownVillage?.id
            && (relation == TargetRelation.Own || (player.permissions & OwnPlayer.PermissionMask.SendResources) != 0);
        sendTroopsValid = player.IsValidTargetToSendTroops(relation, cell.village);
        CheckAnnexOasisButton();
        UpdateReasons();
        UpdateHead();
    }

    private void TakeAdventure() =>
        adventureHere = adventures?.FirstOrDefault(adventure => (adventure.x, adventure.y) == (mapCellData?.x, mapCellData?.y));

    private void TakeHero()
    {
        var hero = OwnHero.GetFromOwnPlayerHero();
        adventureReason = WhyNoAdventure(hero) is { } why ? Say(why) : "";
        heroArrivesAt = mapCellData is { } cell && hero.status is { arrivalAt: > 0 and var arrival } status
            && status.shownMapCellId == MapIdUtility.CoordinatesToId((cell.x, cell.y)) ? arrival : 0;
    }

    private void TakeTroopsAtHome()
    {
        troopAmountsAtVillage = new(ownVillage!.troops?.ownTroopsAtTown?.units, ownVillage.tribeId, filterZero: true, includeHero: true, allowUnknown: false);
        troopsAvailable = troopAmountsAtVillage.GetTotalAmount();
        heroIsAvailable = troopAmountsAtVillage.GetUnitAmount(UnitType.Hero) >= 1
            && OwnHero.GetFromOwnPlayerHero().status?.statusEnum == HeroStatus.Status.Idle;
    }

    /// <summary>Somebody may have conquered it since the map last looked. An oasis is known by the village that it belongs to.</summary>
    private void TakeVillage(ServerObject fresh)
    {
        // The one before may still be heard of.
        if (fresh is not Village { player.id: var owner } village || village.id != (belongsToVillage ?? mapCellData?.village)?.id)
            return;
        if (owner != ownerPlayer?.id)
            SetOwner(owner);
        JudgeOwner();
    }

    private void SetOwner(int? playerId, bool forceRefresh = false)
    {
        ownerAlliance = null;
        ownerPlayer = playerId is { } id ? Player.Get(forceRefresh, id) : null;
        if (ownerPlayer is not { } player)
            return;
        player.id = playerId!.Value;
        // By the time he is known, the player may have gone on to another cell.
        player.ObserveOnce((int)Player.Query.All, () =>
        {
            if (!ReferenceEquals(ownerPlayer, player))
                return;
            ownerAlliance = player.alliance is { } alliance ? Alliance.Get(alliance.id) : null;
            ownerAlliance?.ObserveOnce((int)Alliance.Query.All, UpdateHead, onlyReactOnServerData: false);
            JudgeOwner();
        }, onlyReactOnServerData: false);
    }

    private void RefreshRaidLists() => existingRaidLists = FarmList.CollectionGetByFarmListsWithTarget(forceRefresh: true, villageId);

    private bool IsOwn(Player? player) => player is not null && player.id == ownPlayer?.id;

    private bool HasMarketplace() => ownVillage?.buildings?.Exists(static building => building.typeIdEnum == Building.TypeId.Marketplace) == true;
}
