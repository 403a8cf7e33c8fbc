/*
 * Opens the three route popups with made-up data, so that they can be seen without a real route.
 * Each sample method hands Setup two invented routes or a load, and an empty callback, so
 * confirming changes nothing. The destination is taken from the player's real villages.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>The popups of trade routes, with two that carry the same to the player's next village.</summary>
internal static class TradeRouteSamples
{
    private static Destination Target
    {
        get
        {
            // First throws if the player has no village besides the current one, so these samples
            // need an account with two.
            var other = OwnVillage.CollectionGetFromOwnPlayerVillages().First(static village => village != OwnVillage.GetCurrent());
            var target = new Destination { id = other.id, name = other.name, x = other.x, y = other.y };
            // The object is built by hand rather than filled from an answer, so the step that
            // follows server data is called here.
            target.AfterServerDataCallback();
            return target;
        }
    }

    /// <summary>
    /// Built anew at each access, with ids 1 and 2, so changes made in one popup don't reach the
    /// next.
    /// </summary>
    private static List<TradeRoute> Routes => [.. Enumerable.Range(1, 2).Select(static id => new TradeRoute { id = id, enabled = true, repeat = 2, resourceAmounts = Load })];

    private static ResourceAmounts Load => new(new ResourcesAmount { lumber = 600, clay = 600, iron = 400, crop = 300 });

    [WindowSample(DetailWindows.TradeRouteEditPopup)]
    private static void ShowEdit() =>
        Opener.ShowPopup<TradeRouteEditController>(DetailWindows.TradeRouteEditPopup, static popup => popup.Setup(Routes, Target, static () => { }));

    [WindowSample(DetailWindows.TradeRouteEditResourcesPopup)]
    private static void ShowLoad() =>
        Opener.ShowPopup<TradeRouteEditResourcesController>(DetailWindows.TradeRouteEditResourcesPopup, static popup => popup.Setup(Load, static () => { }));

    [WindowSample(DetailWindows.TradeRouteEditDeletePopup)]
    private static void ShowDeletion() =>
        Opener.ShowPopup<TradeRouteEditDeleteController>(DetailWindows.TradeRouteEditDeletePopup, static popup => popup.Setup(Routes, Target, static () => { }));
}
