/*
 * Keeps load equal to the resources among the hero's things: each enabling fetches the inventory
 * anew, and Weigh sums it once it is filled and again after each observed change.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Utilities;
using RADadedudev.GraphQL;

namespace DODezade.Scripts.UIComponents.Windows.Hero;

/// <summary>The resources that the hero carries, for every page on which they are won or missing.</summary>
public sealed class HeroLoadController : VDMViewModel
{
    private GraphQLFetchableList<HeroInventoryItem>? inventory;

    [ObservableValue] public ResourceAmounts load { get; } = new();

    [UICallable]
    public void Unpack() => Opener.ShowPopup(DetailWindows.HeroResourceTransferPopup);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Let go before the field is overwritten; afterwards the earlier list could no longer be
        // reached to stop it.
        StopObserving(inventory);
        inventory = HeroInventoryItem.CollectionGetFromOwnPlayerHeroInventory(forceRefresh: true);
        ObserveWhole(inventory, Weigh, deepObserve: true, instantlyCallWhenFilled: true);
    }

    private void Weigh() => load.Set(HeroInventoryItem.ResourcesAmong(inventory!));
}
