/*
 * Opens the popup that exchanges resources, set up for the purpose at hand. Goals with a fixed
 * price go through ExchangeResourcesControllerWithIntention, which hands amounts and intention to
 * the controller's Setup. Troops take the other Setup, since there the price depends on how many
 * the player wants.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Popups.ExchangeResources;
using DODezade.VillageView;
using static DODezade.UIComponents.Popups.ExchangeResources.ExchangeResourcesController;

namespace DODezade.UIComponents.Windows;

/// <summary>Offers to exchange resources, wherever they don't suffice.</summary>
public static class ExchangeOpener
{
    public static void ShowExchangeResources(this DetailWindowsShowController opener, BuildingInfo info)
    {
        // Checked here because info is read for its cost before the shared method can check
        // anything.
        ArgumentNullException.ThrowIfNull(info);
        opener.ExchangeResourcesControllerWithIntention(new ResourceAmounts(info.nextBuildingLevelData?.buildingCost), Intention.Upgrade);
    }

    /// <summary>
    /// The intention does more than choose a text: with any but None, the controller also asks for
    /// the crop an army eats in a minute.
    /// </summary>
    public static void ShowExchangeResourcesForMerge(this DetailWindowsShowController opener, ResourceAmounts amounts) =>
        opener.ExchangeResourcesControllerWithIntention(amounts, Intention.Merge);

    public static void ShowExchangeResourcesForResearch(this DetailWindowsShowController opener, ResourceAmounts amounts) =>
        opener.ExchangeResourcesControllerWithIntention(amounts, Intention.Research);

    public static void ShowExchangeResourcesForCelebration(this DetailWindowsShowController opener, ResourceAmounts amounts) =>
        opener.ExchangeResourcesControllerWithIntention(amounts, Intention.Celebration);

    public static void ShowExchangeResourcesForReviveHero(this DetailWindowsShowController opener, ResourceAmounts amounts) =>
        opener.ExchangeResourcesControllerWithIntention(amounts, Intention.ReviveHero);

    /// <summary>
    /// The stock itself is the target, so the popup starts with nothing changed. There must be a
    /// current village with its resources loaded.
    /// </summary>
    public static void ShowExchangeResourcesWithoutGoal(this DetailWindowsShowController opener) =>
        opener.ExchangeResourcesControllerWithIntention(new ResourceAmounts(OwnVillage.GetCurrent()!.resources!, takeProductionInsteadOfStock: false), Intention.None);

    /// <param name="whenExchanged">Hears how many the player exchanged for, once the new stock is known.</param>
    public static void ShowExchangeResourcesForTroops(this DetailWindowsShowController opener, TroopInfo info, Action<int>? whenExchanged = null)
    {
        // The callback gets the number as it stood when the exchange began, and hears nothing if
        // no resource changed or the order failed.
        ArgumentNullException.ThrowIfNull(info);
        opener.ShowPopup<ExchangeResourcesController>(DetailWindows.ExchangeResources, popup => popup.Setup(info, whenExchanged));
    }

    [WindowSample(DetailWindows.ExchangeResources)]
    private static void ShowSample() => Opener.ShowExchangeResourcesWithoutGoal();

    private static void ExchangeResourcesControllerWithIntention(this DetailWindowsShowController opener, ResourceAmounts amounts, Intention intention)
    {
        ArgumentNullException.ThrowIfNull(amounts);
        // Setup runs in the callback because it needs the popup's own controller.
        opener.ShowPopup<ExchangeResourcesController>(DetailWindows.ExchangeResources, popup => popup.Setup(amounts, intention));
    }
}
