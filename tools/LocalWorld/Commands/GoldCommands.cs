using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

internal static class GoldCommands
{
    public static void AddTo(CommandTable table) =>
        table.InTwoSteps("premium/construct-immediately", OfferFinishing, call => call.World.Builders.FinishAtOnce(call.Village));

    private static object OfferFinishing(Call call) => new
    {
        data = new
        {
            gold = GoldPrices.FinishAtOnce,
            constructionInProgress = call.Village.Orders.Where(order => !order.IsWaiting).Select(order => new
            {
                buildingTypeId = order.Type,
                name = Catalogue.Building(order.Type).Name,
                level = order.Level,
                canBeCompleted = BuildingIds.CanFinishAtOnce(order.Type),
                endTimestamp = order.EndsAt,
            }),
            demolishingInProgress = Array.Empty<object>(),
            buildingExtensions = Array.Empty<object>(),
            academyResearchInProgress = Array.Empty<object>(),
            upgradeResearchInProgress = Array.Empty<object>(),
        },
    };
}
