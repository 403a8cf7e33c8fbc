using DODezade.Interfaces;
using DODezade.UIComponents;
using DODezade.UIComponents.ListDragAndDrop;
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using RADadedudev.GraphQL;
using RestAPI.Model;
using Velmora.Game.Session;
using Velmora.Screens.Main;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.MainUI.SwipeableMenus;

/// <summary>The right side panel: the player's villages, to go to one, to put them in order and to name them.</summary>
public class VillageOverviewMenuController : ViewModelWithPolling
{
    private OwnVillage? currentVillage;
    private OwnPlayer? ownPlayer;
    private Dictionary<int, string> names = [];

    [ObservableValue, PollForUpdates(15, (int)OwnVillage.Query.IncomingAttacks)]
    public GraphQLFetchableList<OwnVillage>? villages { get; private set => Set(ref field, value); }

    [ObservableValue] public int currentVillageId { get; private set => Set(ref field, value); }

    /// <summary>The one that the player has chosen and the server hasn't opened yet; 0 for none.</summary>
    [ObservableValue] public int nextVillageId { get; private set => Set(ref field, value); }

    [ObservableValue] public bool renamingActive { get; set => Set(ref field, value); }

    [ObservableValue] public string currentVillageName { get; set => Set(ref field, value); } = "";

    /// <summary>The first building of each kind that has a short cut here; none where there is none.</summary>
    [ObservableValue]
    public ObservableDictionary<TypeId, Building?> buildingAvailable { get; } = new()
    {
        { TypeId.Barracks, null },
        { TypeId.Stable, null },
        { TypeId.Workshop, null },
        { TypeId.Marketplace, null },
    };

    [ObservableValue] public bool anyVillageUnderAttack { get; private set => Set(ref field, value); }

    /// <summary>Another village than the one on the screen, which shows its own attacks.</summary>
    [ObservableValue] public OwnVillage? attackedVillage { get; private set => Set(ref field, value); }

    /// <summary>How many villages there are, how many there may be, and when there may be one more.</summary>
    [ObservableValue] public string places { get; private set => Set(ref field, value); } = "";

    /// <summary>Of the current village, the only one whose arrivals are known to the second.</summary>
    [ObservableValue] public TroopsMovementOverview? movements { get; private set => Set(ref field, value); }

    [Stored] public ListDragAndDropController? dragAndDropController { get; set; }

    [Stored] public SwipeablePanel? swipeablePanel { get; set; }

    /// <summary>The server leaves a hole for a village that it can't tell of.</summary>
    private IEnumerable<OwnVillage> Known => villages!.OfType<OwnVillage>();

    private bool HasPlus => ownPlayer?.goldFeatures?.velmoraPlus?.isActive == true;

    [UICallable]
    public async Promise ChangeVillage(OwnVillage village)
    {
        if (village is null)
            throw new ArgumentNullException("village parameter can't be null.");
        AnalyticsHelper.Log(AnalyticsHelper.ChangedVillage);
        LogsHelper.Log($"Switch to Village:{village.name}", nameof(VillageOverviewMenuController));
        // Who taps another one on the way means that one.
        var isOnTheWay = nextVillageId > 0;
        nextVillageId = village.id;
        if (isOnTheWay)
            return;
        try
        {
            for (var reached = 0; reached != nextVillageId;)
            {
                reached = nextVillageId;
                await StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(reached);
            }
        }
        finally
        {
            nextVillageId = 0;
        }

        Collapse();
    }

    [UICallable]
    public void SwitchRenaming()
    {
        currentVillageName = currentVillage?.nameDecoded ?? "";
        renamingActive = !renamingActive;
    }

    [UICallable]
    public async Promise RenameVillage()
    {
        var (village, name) = (currentVillage!, currentVillageName);
        await StageServiceProvider.Get<IRestApiService>().VillageApi.VillageChangeNames(new([new VillageChangeNamesRequestBodyData(village.id, name)]));
        // He may have thought of a better one since.
        if (currentVillageName == name)
            renamingActive = false;
        village.Update((int)OwnVillage.Query.Name);
    }

    [UICallable]
    public void OpenBuilding(Building building)
    {
        ArgumentNullException.ThrowIfNull(building);
        Collapse();
        if (HasPlus)
            BuildingDetailWindowController.Show(building);
        else
            Opener.ShowPopup(DetailWindows.GoldShopAdvantagesPopup);
    }

    public void InitVillages()
    {
        if (dragAndDropController is null)
            throw new NullReferenceException("The dragAndDropController reference is missing! Drag the correct object to VillageOverviewMenuController");
        ownPlayer = OwnPlayer.Get();
        villages = OwnVillage.CollectionGetFromOwnPlayerVillages();
        movements = TroopsMovementOverview.Get();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
        dragAndDropController.OnElementDropped = (id, place) => Sort(id, place).Done();
        swipeablePanel?.PanelExpandedStatusChanged -= LookAgain;
        swipeablePanel?.PanelExpandedStatusChanged += LookAgain;
        ObserveWhole(villages, CheckAllVillagesForAttacks, deepObserve: true, instantlyCallWhenFilled: true);
        ObserveWhole(ownPlayer, CountPlaces, deepObserve: true, instantlyCallWhenFilled: false);
    }

    /// <summary>Villages that aren't on the screen grow and get names on other devices, too.</summary>
    private static void LookAgain(bool isExpanded)
    {
        if (isExpanded)
            OwnVillage.CollectionGetFromOwnPlayerVillages(forceRefresh: true);
    }

    public void CurrentVillageChanged(OwnVillage village)
    {
        (currentVillage, currentVillageId) = (village, village.id);
        (currentVillageName, renamingActive) = (village.nameDecoded, false);
        if (villages is not null)
            CheckAllVillagesForAttacks();
        ObserveWholeOnly(village, FindBuildings);
    }

    public void CheckAllVillagesForAttacks()
    {
        // When Plus or the world ends, an old warning must not stay.
        var isWarned = HasPlus && GetInstanceOf<WorldEndController>() is not { hasEnded: true };
        var attacked = Known.Where(village => isWarned && village.troopOverview?.incomingAttacksRaidsPower?.amount > 0).ToList();
        anyVillageUnderAttack = attacked.Count > 0;
        // The next after the one that he is in, so that he comes to all of them.
        var place = Known.FirstOrDefault(village => village.id == currentVillageId)?.sortIndex ?? 0;
        attackedVillage = attacked.Where(village => village.id != currentVillageId)
            .OrderBy(village => village.sortIndex <= place).ThenBy(static village => village.sortIndex).FirstOrDefault();
        CountPlaces();
        TellOfLost();
        foreach (var village in Known)
        {
            if (!village.isKnown)
                village.Update((int)OwnVillage.Query.All);
        }
    }

    /// <summary>They are built, raised and torn down while the player stays in the village.</summary>
    private void FindBuildings()
    {
        foreach (var type in buildingAvailable.Keys.ToArray())
            buildingAvailable[type] = currentVillage!.buildings?.Find(building => building.buildingTypeId == (int)type);
    }

    /// <summary>Wherever the player is when one of them is taken from him, he hears of it.</summary>
    private void TellOfLost()
    {
        if (villages!.Count == 0 || Known.Count() < villages.Count)
            return;
        var now = Known.ToDictionary(static village => village.id, static village => village.nameDecoded);
        foreach (var lost in names.Where(village => !now.ContainsKey(village.Key)))
            TellOfLost(lost.Value);
        names = now;
        // The server says where he is now.
        if (currentVillageId > 0 && !now.ContainsKey(currentVillageId))
            OwnPlayer.Get(forceRefresh: true);
    }

    /// <summary>The message is short, so it waits until somebody may be looking.</summary>
    private void TellOfLost(string village)
    {
        if (Device.IsWatched)
            Toasts.Show(Translate.DoTranslate("villageLost", "village", village), ToastMessageType.Warning);
        else
            RepeatedCallHelper.CallDelayed(() => TellOfLost(village), 1.0, Node);
    }

    private void CountPlaces()
    {
        if (ownPlayer?.culturalPointsOverview is not { } culture)
            return;
        var next = culture.WhenNextVillage(Known.Sum(static village => village.cpProduction) + OwnHero.GetFromOwnPlayerHero().cpProduction + (culture.cpProductionBonus?.value ?? 0));
        // "Next in 3 days" would be untrue while one more is allowed already.
        var mayFound = Known.Count() < culture.maxControllableVillages;
        places = Translate.DoTranslate(next > 0 && !mayFound ? "main_villagePlacesLater" : "main_villagePlaces", new Dictionary<string, string?>
        {
            ["used"] = $"{Known.Count()}",
            ["all"] = $"{culture.maxControllableVillages}",
            ["next"] = $"{next}",
        });
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        OwnPlayer.PromiseGet(forceFetch: false).Then(_ => InitVillages()).Done();
    }

    private async Promise Sort(int villageId, int place)
    {
        Move(villageId, place);
        try
        {
            await StageServiceProvider.Get<IRestApiService>().VillageApi.VillageUpdateSortIndex(villageId, new(place + 1));
        }
        catch (Exception failure) when (!LoginAttempts.IsSilence(failure))
        {
            Toasts.Error("error");
        }
        finally
        {
            // After a refusal too: the list goes back to the order that the server has.
            villages?.Update((int)OwnVillage.Query.IncomingAttacks);
        }
    }

    /// <summary>The row stays where it was dropped until the server has answered.</summary>
    private void Move(int villageId, int place)
    {
        var order = Known.OrderBy(static village => village.sortIndex).ToList();
        var numbers = order.ConvertAll(static village => village.sortIndex);
        var moved = order.FindIndex(village => village.id == villageId);
        if (moved < 0 || place >= order.Count)
            return;
        var village = order[moved];
        order.RemoveAt(moved);
        order.Insert(place, village);
        for (var i = 0; i < order.Count; i++)
            order[i].sortIndex = numbers[i];
    }

    private void Collapse()
    {
        if (!IsMissing(swipeablePanel))
            swipeablePanel.SetExpandedStatus(false);
    }
}
