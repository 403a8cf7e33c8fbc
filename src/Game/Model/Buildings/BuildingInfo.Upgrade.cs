/*
 * Works out whether the next level of a building can be ordered, whether that takes the master
 * builder, and when it becomes possible. UpdateUpgradeAvailability adds the queued orders to the
 * present level, has the data for that level fetched, and asks GetLevelError whether a level is
 * left. Only then does GetCostError weigh stocks, gold and free builders, with WhenLeft allowing
 * for earlier orders of the master builder. The results stay in this object's properties, and
 * later steps read what earlier ones set, so their order matters.
 */
using DODezade.Enums;
using DODezade.Generated.GraphQL;
using DODezade.Scripts.DataManagementHelpers;
using static DODezade.Generated.GraphQL.BuildEvent;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.VillageView;

// Whether the next level can be ordered now, and if not, why.
public partial class BuildingInfo
{
    /// <summary>
    /// What stands in the way of building without the master builder: QueueFull when only a free
    /// builder is missing, otherwise what the village's resources report.
    /// </summary>
    private GeneralErrorType withoutMasterBuilder { get; set { if (Set(ref field, value)) NotifyObservers(nameof(obstacle)); } }

    /// <summary>Judges for the village in which the building stands, as if all that is ordered for it were done.</summary>
    /// <param name="countsWaiting">Also what waits for the master builder: his next order comes after it.</param>
    public void UpdateUpgradeAvailability(OwnVillage currentVillage, bool countsWaiting = false)
    {
        if (currentBuildingData is not { } definition || building is not { } own)
            return;

        var orders = currentVillage.buildEvents ?? [];
        // Level 5 with two running orders in the same slot gives reached = 7. Orders for other
        // slots don't count.
        var queued = orders.Count(order => order.slotId == own.slotId && (order.typeEnum == BuildEventType.BuildTask || (countsWaiting && order.typeEnum == BuildEventType.MasterBuilderTask)));
        isUpgrading = queued > 0;
        isPlanned = orders.Any(order => order.slotId == own.slotId && order.typeEnum == BuildEventType.MasterBuilderTask);
        var reached = own.level + queued;
        var last = definition.LastLevelIn(currentVillage);
        // The level data must fit the reached level before GetLevelError looks at them. Without
        // queued orders they are fetched only if they belong to another level.
        if (isUpgrading ? reached <= last : currentLevelData != own.level)
            TryFetchBoostrapData(own.buildingTypeId, reached);

        var player = OwnPlayer.Get();
        MasterBuilderHelper.GetMasterBuilderState(player, (TypeId)own.buildingTypeId, out var needsMasterBuilder, out var isMasterBuilderFull);
        var error = GetLevelError(queued, reached, last);
        // Only the Wonder of the World can carry a refusal from the server, and it is only asked
        // for when a level is left and one is already reached.
        refusal = error == GeneralErrorType.None && own.typeIdEnum == TypeId.WonderOfTheWorld && reached > 0 ? currentVillage.wow?.cannotBeUpgradedReason.DecodeBrowserHtmlString() ?? "" : "";
        if (refusal.Length > 0)
            error = GeneralErrorType.Forbidden;
        // The cost is only examined when a next level exists and isn't refused. Otherwise the
        // values of an earlier run are cleared.
        if (error == GeneralErrorType.None)
            error = GetCostError(currentVillage, player, ref needsMasterBuilder);
        else
            (possibleAt, buildingTime, needsMasterBuilder) = (0, 0, false);

        masterBuilderButtonActivated = needsMasterBuilder;
        // An order that could be paid but finds no free builder has no error of its own, so it
        // gets QueueFull. None therefore means that it can be built at once without the master
        // builder.
        upgradeError = needsMasterBuilder && error == GeneralErrorType.None ? GeneralErrorType.QueueFull : error;
        masterBuilderDisabled = isMasterBuilderFull || upgradeError == GeneralErrorType.None;
        beginsAt = upgradeError == GeneralErrorType.None ? MasterBuilderHelper.GetTimeOfStart(player, (TypeId)own.buildingTypeId) : 0;
        boostButtonDisabled = needsMasterBuilder || upgradeError != GeneralErrorType.None;
    }

    public void SetBuildingTime(OwnVillage ownVillage, int targetLevel)
    {
        if (currentBuildingData is not { } definition)
            return;
        // A village without a main building counts as level 0, and the flag before it tells the
        // calculation so.
        var mainBuilding = ownVillage.GetBuilding(TypeId.MainBuilding);
        buildingTime = BuildingsCalculation.GetBuildingConstructionTime(
            targetLevel,
            mainBuilding is not null,
            mainBuilding?.level ?? 0,
            definition.baseBuildingTime,
            definition.additionalBuildingTime,
            definition.buildingTimeFactor,
            BootstrapData.Get().serverConfiguration?.speed ?? 1);
        // Needs the buildingTime set just above; fractions are rounded up.
        buildingTimeWithBoost = (int)MathF.Ceiling(buildingTime * TimeBoostFactor);
    }

    /// <summary>
    /// With 10 as the last level, level 9 and one order gives MaxWillBeReached, and level 10
    /// without orders gives MaxReached. Missing data for the next level also counts as MaxReached.
    /// </summary>
    private GeneralErrorType GetLevelError(int queued, int reached, int last)
    {
        if (queued > 0 && reached == last)
            return GeneralErrorType.MaxWillBeReached;
        return reached >= last || nextBuildingLevelData is null ? GeneralErrorType.MaxReached : GeneralErrorType.None;
    }

    /// <summary>
    /// Only to be called after GetLevelError returned None, which ensures that the next level's
    /// data exist. needsMasterBuilder comes in as "no builder is free" and goes out as "this order
    /// has to go to the master builder".
    /// </summary>
    private GeneralErrorType GetCostError(OwnVillage village, OwnPlayer player, ref bool needsMasterBuilder)
    {
        var next = nextBuildingLevelData!;
        var cost = new ResourceAmounts(next.buildingCost);
        var error = village.resources?.GetErrorType(cost, next.cropUsage) ?? GeneralErrorType.None;
        if (error == GeneralErrorType.NotEnoughResources)
            enoughResourcesTime = village.resources!.AwaitEnough(cost);
        (withoutMasterBuilder, possibleAt) = error == GeneralErrorType.None && needsMasterBuilder
            ? (GeneralErrorType.QueueFull, MasterBuilderHelper.GetTimeOfFreeBuilder(player, (TypeId)building!.buildingTypeId))
            : village.resources?.GetObstacle(cost, next.cropUsage) ?? (GeneralErrorType.None, 0);
        // needsMasterBuilder must be read before the switch below changes it: here it still says
        // whether all builders are busy.
        if (withoutMasterBuilder == GeneralErrorType.NotEnoughResources)
            possibleAt = WhenLeft(village, cost, needsMasterBuilder);

        var waiting = (village.buildEvents ?? []).Count(static order => order.typeEnum == BuildEventType.MasterBuilderTask);
        // Without a known price or wallet the comparison is false, and the master builder counts
        // as too expensive.
        enoughGoldToQueueMasterBuilderTasks = waiting * BootstrapData.Get().goldActionPrices?.masterBuilder < player.wallet?.goldAmount;
        // Missing resources can be waited for, so the master builder may take the order. Too
        // little storage or free crop calls for another building first, so he can't.
        needsMasterBuilder = error switch
        {
            GeneralErrorType.NotEnoughResources or GeneralErrorType.NegativeCropProduction => true,
            GeneralErrorType.FreeCrop or GeneralErrorType.ExtendWarehouse or GeneralErrorType.ExtendGranary or GeneralErrorType.ExtendWarehouseAndGranary => false,
            _ => needsMasterBuilder,
        };
        SetBuildingTime(village, next.level);
        // Too little gold for the master builder is reported as NotEnoughResources too, even if
        // the only obstacle was a full queue.
        return needsMasterBuilder && !enoughGoldToQueueMasterBuilderTasks ? GeneralErrorType.NotEnoughResources : error;
    }

    /// <summary>Server time at which the stocks cover a cost after the master builder has taken what his earlier orders need.</summary>
    /// <param name="isAfterAll">No builder is free for this one before those are under way; otherwise it only waits for what can be paid first.</param>
    private static long WhenLeft(OwnVillage village, ResourceAmounts cost, bool isAfterAll)
    {
        // The resources can't be null here, since only they can have reported NotEnoughResources
        // to the caller. taken adds up the earlier orders that are paid before this one.
        var (stock, taken) = (village.resources!, new ResourceAmounts());
        var time = stock.AwaitEnough(cost);
        foreach (var order in village.buildEvents ?? [])
        {
            // The list of levels begins with level 1, hence the index one lower. Orders whose
            // building or level is unknown are left out.
            if (order.typeEnum != BuildEventType.MasterBuilderTask || BootstrapData.Get().GetBuilding(order.buildingTypeId)?.levels?.ElementAtOrDefault(order.aspiredLevel - 1) is not { } level)
                continue;
            var first = new ResourceAmounts(level.buildingCost);
            first.Add(taken);
            // With empty stocks, an income of 10 an hour and a cost of 100, the wait is 10 hours.
            // An earlier order for 50 can be paid after 5, so it goes first and the wait becomes
            // 15. A further one for 200 would need 25 and is passed over, unless all must go
            // first.
            if (!isAfterAll && stock.AwaitEnough(first) > time)
                continue;
            taken = first;
            // Add changes the object it is called on, so the sum is made in a new one.
            var all = new ResourceAmounts(cost);
            all.Add(taken);
            // What it never can pay, it doesn't take.
            if (stock.AwaitEnough(all) is < int.MaxValue and var later)
                time = later;
        }

        return time;
    }
}
