using DODezade.Generated.GraphQL;
using Velmora.Rules;

namespace DODezade.Utilities;

/// <summary>The master builder takes orders, for gold, once the village's own builders take no more.</summary>
public static class MasterBuilderHelper
{
    public const int MaxTasksForMasterBuilder = Construction.MasterBuilderOrders;

    /// <param name="masterBuilderVisible">The current village has no builder free for such a building.</param>
    /// <param name="masterBuilderFull">The master builder takes no more orders either.</param>
    public static void GetMasterBuilderState(
        OwnPlayer ownPlayer, Building.TypeId currentBuildingType, out bool masterBuilderVisible, out bool masterBuilderFull)
    {
        SanityCheckUtil.CheckForNull<ArgumentNullException>(ownPlayer, "ownPlayer parameter can't be null.");
        SanityCheckUtil.CheckForNull<ArgumentNullException>(ownPlayer.goldFeatures, "goldFeatures parameter can't be null.");
        SanityCheckUtil.CheckForNull<ArgumentNullException>(ownPlayer.goldFeatures.velmoraPlus, "velmoraPlus parameter can't be null.");

        var orders = OwnVillage.Get(ownPlayer.currentVillageId).buildEvents ?? [];
        masterBuilderVisible = IsQueueFull(ownPlayer, orders, currentBuildingType);
        masterBuilderFull = orders.Count(static order => order.typeEnum == BuildEvent.BuildEventType.MasterBuilderTask) >= MaxTasksForMasterBuilder;
    }

    /// <summary>
    /// Server time at which the current village's own builders take an order for such a building again; 0 while they do, and when
    /// the master builder has one for them as soon as they are free.
    /// </summary>
    public static int GetTimeOfFreeBuilder(OwnPlayer ownPlayer, Building.TypeId currentBuildingType)
    {
        var orders = OwnVillage.Get(ownPlayer.currentVillageId).buildEvents ?? [];
        if (orders.Any(order => order.typeEnum == BuildEvent.BuildEventType.MasterBuilderTask && SharesQueue(ownPlayer, order, currentBuildingType)))
            return 0;
        var left = orders.Where(static order => order.typeEnum == BuildEvent.BuildEventType.BuildTask).OrderBy(static order => order.timestamp).ToList();
        var time = 0;
        for (; left.Count > 0 && IsQueueFull(ownPlayer, left, currentBuildingType); left.RemoveAt(0))
            time = left[0].timestamp;
        return time;
    }

    /// <summary>Server time at which a further order for such a building begins; 0 if that is at once.</summary>
    public static int GetTimeOfStart(OwnPlayer ownPlayer, Building.TypeId currentBuildingType) =>
        (OwnVillage.Get(ownPlayer.currentVillageId).buildEvents ?? [])
            .Where(order => order.typeEnum == BuildEvent.BuildEventType.BuildTask && SharesQueue(ownPlayer, order, currentBuildingType))
            .Select(static order => order.timestamp).DefaultIfEmpty().Max();

    private static bool SharesQueue(OwnPlayer ownPlayer, BuildEvent order, Building.TypeId buildingType) =>
        Construction.SharesQueue(ownPlayer.tribeId, Building.IsResourceField(buildingType), Building.IsResourceField(order.buildingTypeIdEnum));

    private static bool IsQueueFull(OwnPlayer ownPlayer, IReadOnlyCollection<BuildEvent> orders, Building.TypeId currentBuildingType)
    {
        var fields = orders.Count(static order => order.typeEnum == BuildEvent.BuildEventType.BuildTask && Building.IsResourceField(order.buildingTypeIdEnum));
        var buildings = orders.Count(static order => order.typeEnum == BuildEvent.BuildEventType.BuildTask) - fields;
        return Construction.IsQueueFull(ownPlayer.tribeId, ownPlayer.goldFeatures?.velmoraPlus?.isActive == true, fields, buildings, Building.IsResourceField(currentBuildingType));
    }
}
