using DODezade.Scripts.DataManagementHelpers;
using Task = DODezade.Generated.GraphQL.Task;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.Scripts.UIComponents.Windows.PlayerTasks;

/// <summary>Of all that the builders could begin now, what helps a village most.</summary>
internal static class BestTask
{
    private const int Crop = (int)ResourceTypes.Crop;
    private const int Soon = 60 * 60;

    /// <summary>
    /// Room for what the stores cannot take; then the lowest steps, fields before houses. Of several that are as good it is the
    /// one that stands highest in the list.
    /// </summary>
    public static Task? Of(OwnVillage village, IEnumerable<Task> tasks) => tasks
        .Where(task => task.currentLevelInfo is { readyToBeCollected: false, wasCollected: false, wasTakenOver: false } && IsPossible(task, village))
        .OrderBy(task => !GivesRoom(task, village))
        .ThenBy(static task => task.nextLevelValue)
        .ThenBy(static task => task.type != TaskWay.AllFields && task.metadata?.buildingId is not (> 0 and <= (int)TypeId.Cropland))
        .ThenBy(static task => task.nameDecoded, StringComparer.CurrentCulture)
        .FirstOrDefault();

    private static bool IsPossible(Task task, OwnVillage village) => TaskWay.NextOrder(task, village) is { upgradeError: GeneralErrorType.None, isUpgrading: false };

    private static bool GivesRoom(Task task, OwnVillage village)
    {
        var stocks = village.resources?.additionalInfo ?? [];
        return (TypeId?)task.metadata?.buildingId switch
        {
            TypeId.Warehouse => stocks.Any(static stock => stock.resourceIndex != Crop && IsFullSoon(stock)),
            TypeId.Granary => stocks.Any(static stock => stock.resourceIndex == Crop && IsFullSoon(stock)),
            _ => false,
        };
    }

    private static bool IsFullSoon(AdditionalResourceInfo stock) => stock.fillPercent >= 1 || (stock.production > 0 && stock.timeWhenFull < GameHelper.GetTimestamp() + Soon);
}
