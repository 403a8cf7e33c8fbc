/*
 * Shows the player's raid lists grouped by village and lets him start, make, change, open and
 * reorder them. OnEnabled asks for fresh lists and observes them; a change runs RaidListObserver,
 * which goes through Init to GroupRaidListsByVillage and builds the rows anew. Troop movements
 * only cause another request, so the rows follow by the same path. A dropped row leads to Sort,
 * which sends the new place to the server and then asks for the lists again. OnDisabled ends both
 * observations.
 */
using DODezade.UIComponents.ListDragAndDrop;
using DODezade.Utilities;
using RADadedudev.GraphQL;
using RestAPI.Model;
using Velmora.Game.Session;

namespace DODezade.UIComponents.Windows.RallyPoint.RaidListWindow;

/// <summary>All raid lists of the player, village by village: to start, to put in order and to open.</summary>
public class RallyPointRaidListsMainController : DetailWindowTabController
{
    /// <summary>
    /// Kept so that OnDisabled lets go of the same collection that OnEnabled began to observe.
    /// </summary>
    private GraphQLFetchableList<FarmList>? lists;
    /// <summary>
    /// The list that the player asked to open last; ExpandRaidList drops the answer for any other.
    /// </summary>
    private FarmList? expected;
    /// <summary>
    /// A wish that waits: OnEnabled sets it before the lists have arrived, and the next grouping
    /// fulfils and clears it.
    /// </summary>
    private bool resetErrorState;
    private TroopsMovementOverview? movements;

    /// <summary>By village; of the others only the current one is open.</summary>
    private readonly Dictionary<int, bool> unfolded = [];

    [Stored] public ListDragAndDropController? dragAndDropController { get; set; }

    [Stored] public RaidListDetailViewController? detailViewController { get; set; }

    [ObservableValue] public ObservableList<VillageRaidLists> raidListsGroupedByVillage { get; private set => Set(ref field, value); } = [];

    /// <summary>
    /// Sum of the targets in all lists handed over, not of the raids under way.
    /// </summary>
    [ObservableValue] public int totalRaidsAmount { get; private set => Set(ref field, value); }

    [ObservableValue] public OwnPlayer? currentPlayer { get; private set => Set(ref field, value); }

    /// <summary>
    /// Runs at each change of the lists, not just once. The drop handler is therefore assigned and
    /// not added, or one drop would be sent several times.
    /// </summary>
    public void Init(IEnumerable<FarmList> raidLists)
    {
        ArgumentNullException.ThrowIfNull(raidLists);
        if (dragAndDropController is null)
            throw new NullReferenceException("The dragAndDropController reference is missing! Drag the correct object to RallyPointRaidListsMainController");
        ArgumentNullException.ThrowIfNull(detailViewController);
        // Must precede the grouping, which takes the current village from here to decide which
        // group is open.
        currentPlayer = OwnPlayer.Get();
        GroupRaidListsByVillage(raidLists, shouldResetErrorState: false);
        dragAndDropController.OnElementDropped = (id, place) => Sort(id, place).Done();
    }

    public void GroupRaidListsByVillage(IEnumerable<FarmList> raidLists, bool shouldResetErrorState)
    {
        ArgumentNullException.ThrowIfNull(raidLists);
        // A false doesn't cancel a wish that is waiting: after OnEnabled, true combined with the
        // false from Init stays true.
        resetErrorState |= shouldResetErrorState;
        var current = currentPlayer?.currentVillageId ?? 0;
        // Lists without an owner village share the key 0. What the player folded himself wins over
        // the rule for the current village: if that is 7 and unfolded holds false for 7, it stays
        // closed.
        List<VillageRaidLists> groups = [.. raidLists.GroupBy(static list => list.ownerVillage?.id ?? 0).Select(group => new VillageRaidLists
        {
            village = OwnVillage.Get(group.Key),
            raidLists = [.. group],
            expanded = unfolded.TryGetValue(group.Key, out var isOpen) ? isOpen : group.Key == current,
        })];
        // The current village gets a group even when it has no lists.
        if (!groups.Exists(group => group.village?.id == current))
            groups.Insert(0, new() { village = OwnVillage.CollectionGetFromOwnPlayerVillages().FirstOrDefault(village => village.id == current) });
        if (resetErrorState)
        {
            foreach (var list in raidLists)
                list.ResetErrorState();
        }

        // Observers are held back between clearing and refilling, so that they aren't shown an
        // empty screen at each change.
        raidListsGroupedByVillage.StopNotifying();
        raidListsGroupedByVillage.Clear();
        raidListsGroupedByVillage.AddRange(groups.OrderBy(static group => group.village?.sortIndex ?? 0));
        raidListsGroupedByVillage.ResumeNotifying();
        totalRaidsAmount = raidLists.Sum(static list => list.targetsAmount);
        resetErrorState = false;
    }

    [UICallable]
    public void CreateNewRaidList() => EditRaidList(null);

    [UICallable]
    public void EditRaidList(FarmList? raidListToEdit) => Opener.ShowEditRaidPopup(raidListToEdit);

    [UICallable]
    public Promise StartRaidList(FarmList raidListToStart)
    {
        ArgumentNullException.ThrowIfNull(raidListToStart);
        return RaidStart.Send([new(raidListToStart.id)]);
    }

    /// <summary>
    /// All lists go out together in a single call, one request entry for each.
    /// </summary>
    [UICallable]
    public Promise StartAllLists() => RaidStart.Send([.. FarmList.CollectionGetFromOwnPlayerFarmLists().Select(static list => new FarmListRequest(list.id))]);

    [UICallable]
    public async Promise ExpandRaidList(FarmList raidListToExpand)
    {
        ArgumentNullException.ThrowIfNull(raidListToExpand);
        // Set before the wait, so that a later call overwrites it: if A and then B is asked for,
        // the answer for A finds B here and is dropped.
        expected = raidListToExpand;
        var raids = await Target.PromiseCollectionGetFromFarmListTargetsByFarmList(raidListToExpand.id);
        // An answer that was lost comes again, and by then the player may have opened another list.
        if (ReferenceEquals(expected, raidListToExpand))
            detailViewController!.Setup(raidListToExpand, raids);
    }

    /// <summary>
    /// Regrouping makes new group objects, so the choice is also kept in unfolded. Closing an open
    /// group stores false, and the next grouping reads it. A group without a village uses the key
    /// 0, as the grouping does.
    /// </summary>
    [UICallable]
    public void ExpandVillageRaidList(VillageRaidLists villageRaidLists) =>
        unfolded[villageRaidLists.village?.id ?? 0] = villageRaidLists.expanded = !villageRaidLists.expanded;

    /// <summary>Why raids of the last start have not left.</summary>
    [UICallable]
    public async Promise OpenErrorsPopup(FarmList raidList)
    {
        ArgumentNullException.ThrowIfNull(raidList);
        // Opens at once without raids; the second Init below fills it when the targets are there.
        var popup = Opener.ShowPopup<RaidsNotStartedPopupController>(DetailWindows.RaidsNotStartedPopup, popup => popup.Init(raidList, [], OpenList));
        var raids = await Target.PromiseCollectionGetFromFarmListTargetsByFarmList(raidList.id, forceFetch: false);
        // By then the player may have asked about another list.
        if (ReferenceEquals(popup?.CurrentRaidList, raidList))
            popup.Init(raidList, [.. raids], OpenList);

        void OpenList() => ExpandRaidList(raidList).Done();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // This and the clearing of unfolded come before ObserveWhole, which may group the lists at
        // once and would then use the state of the last visit.
        resetErrorState = true;
        unfolded.Clear();
        lists = FarmList.CollectionGetFromOwnPlayerFarmLists(forceRefresh: true);
        detailViewController?.Refresh();
        ObserveWhole(lists, RaidListObserver, deepObserve: true, instantlyCallWhenFilled: true);
        movements = TroopsMovementOverview.Get();
        movements.ObservePropertyByName(nameof(TroopsMovementOverview.changes), RaidersMoved);
    }

    protected override void OnDisabled()
    {
        StopObserving(lists);
        // Takes the same method that was registered; a lambda written here would be a different
        // delegate.
        movements?.StopObserving(nameof(TroopsMovementOverview.changes), RaidersMoved);
        base.OnDisabled();
    }

    /// <summary>
    /// Builds the rows from the lists now known. Sort calls it too, to put a row back after a drop
    /// that doesn't count.
    /// </summary>
    private void RaidListObserver()
    {
        // The open one may have been deleted elsewhere.
        if (detailViewController?.selectedRaidList is { } open && !lists!.Any(list => list.id == open.id))
            detailViewController.CloseRaidList();
        // New rows would take the one that the player holds out of his hand; he is asked again when he lets go.
        if (dragAndDropController?.isCurrentlySorting != true)
            Init(FarmList.CollectionGetFromOwnPlayerFarmLists());
    }

    /// <summary>
    /// Builds no rows itself: when the fresh lists arrive, RaidListObserver does.
    /// </summary>
    private void RaidersMoved()
    {
        FarmList.CollectionGetFromOwnPlayerFarmLists(forceRefresh: true);
        detailViewController?.Refresh();
    }

    /// <param name="place">Among the lists of the same village, from 0; the server counts those of all villages.</param>
    private async Promise Sort(int listId, int place)
    {
        var group = raidListsGroupedByVillage.FirstOrDefault(group => group.raidLists.Exists(list => list.id == listId));
        // With three lists the places 0 to 2 count. Place 3 is past the last row, so nothing is
        // sent and the rows are rebuilt.
        if (group is null || place >= group.raidLists.Count)
        {
            RaidListObserver();
            return;
        }

        try
        {
            // The place within the village is turned into the server's index by taking that of the
            // list standing there. If the lists of the village have the indexes 4, 7 and 9, a drop
            // on place 1 sends 7.
            await StageServiceProvider.Get<IRestApiService>().RaidListApi.FarmListChangeSortIndex(listId, new(group.raidLists[place].sortIndex));
        }
        catch (Exception failure) when (!LoginAttempts.IsSilence(failure))
        {
            // Failures that LoginAttempts counts as silence pass the filter and go on to the
            // caller without this message; the lists are asked for again even then.
            Toasts.Error("rallyPoint_farmList_sortingFailed");
        }
        finally
        {
            // After a refusal too: what is shown is the order that the server has.
            FarmList.CollectionGetFromOwnPlayerFarmLists(forceRefresh: true);
        }
    }
}
