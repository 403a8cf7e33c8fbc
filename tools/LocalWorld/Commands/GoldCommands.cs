/*
 * Handles two things bought with gold: finishing a village's work at once and booking a feature.
 * Both come in two steps, so the player sees the price before World.Builders or
 * World.Subscriptions carries it out.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

internal static class GoldCommands
{
    public static void AddTo(CommandTable table)
    {
        table.InTwoSteps("premium/construct-immediately", OfferFinishing, call => call.World.Builders.FinishAtOnce(call.Village));
        table.InTwoSteps("premium/book-feature", call => new { data = new { gold = Subscriptions.PriceOf(call.Text("feature")) } },
            call => call.World.Subscriptions.Book(call.Player, call.Text("feature")));
    }

    /// <summary>
    /// A study holds only the unit's number within a tribe, so the village's tribe is needed to
    /// find the name.
    /// </summary>
    private static string NameOf(Call call, Study study) => Catalogue.Unit(call.Village.Tribe, study.Unit).Name;

    /// <summary>The unit's number among those of all tribes.</summary>
    private static int NumberOf(Call call, Study study) => (call.Village.Tribe - 1) * 10 + study.Unit;

    /// <summary>
    /// Lists what is under way in the village beside the price. Waiting orders are left out, and
    /// studies are split into research and upgrades, where only upgrades show a level. Each troopId
    /// counts ten units per tribe: unit 3 of tribe 2 is 13.
    /// </summary>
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
                canBeCompleted = BuildingTypes.CanFinishAtOnce(order.Type),
                endTimestamp = order.EndsAt,
            }),
            demolishingInProgress = Array.Empty<object>(),
            buildingExtensions = Array.Empty<object>(),
            academyResearchInProgress = call.Village.Studies.Where(study => study.IsResearch)
                .Select(study => new { name = NameOf(call, study), troopId = NumberOf(call, study), endTimestamp = study.EndsAt }),
            upgradeResearchInProgress = call.Village.Studies.Where(study => !study.IsResearch)
                .Select(study => new { name = NameOf(call, study), level = study.Level, troopId = NumberOf(call, study), endTimestamp = study.EndsAt }),
        },
    };
}
