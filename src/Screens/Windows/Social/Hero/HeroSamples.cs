/*
 * Opens three popups about hero items with real data, as samples. Each sample goes through
 * WithThing, which shows the hero window on its inventory tab, loads the inventory, and hands the
 * tab and the first item that passes the sample's filter to the sample's action. When no item
 * passes, the window stays open without a popup.
 */
using Category = DODezade.Generated.GraphQL.HeroInventoryItem.HeroItemCategory;
using Kind = DODezade.Generated.GraphQL.HeroInventoryItem.TypeIdEnum;

namespace DODezade.Scripts.UIComponents.Windows.Hero;

/// <summary>Opens the popups of the hero's things as a tap on one of them does.</summary>
internal static class HeroSamples
{
    [WindowSample(DetailWindows.EquipmentTooltipPopup)]
    private static void ShowThing() =>
        WithThing(static item => item.heroItemCategory != Category.Consumable, static (tab, item) => tab.SelectItem(item));

    [WindowSample(DetailWindows.EquipmentBenefitsPopup)]
    private static void ShowBenefits() =>
        WithThing(static _ => true, static (tab, _) => tab.OpenEquipmentBenefits());

    /// <summary>
    /// The kind must lie before Lumber in the enum and be none of the five listed, so an inventory
    /// holding only scrolls shows no popup.
    /// </summary>
    [WindowSample(DetailWindows.HeroConsumableItemPopup)]
    private static void ShowConsumable() =>
        WithThing(static item => item.heroItemCategory == Category.Consumable && item.typeIdEnum is < Kind.Lumber and not (Kind.Scroll or Kind.LawTablets or Kind.BookOfWisdom or Kind.ArtWork or Kind.BucketOfWater), (_, item) =>
            Opener.ShowPopup<HeroConsumableItemPopupController>(DetailWindows.HeroConsumableItemPopup, popup => popup.Setup(item, Purpose.Equip)));

    private static void WithThing(Func<HeroInventoryItem, bool> isWanted, Action<HeroInventoryTabController, HeroInventoryItem> show)
    {
        var tab = Opener.ShowWindow(DetailWindows.HeroWindow)?.SetWindowTab<HeroInventoryTabController>();
        HeroInventoryItem.PromiseCollectionGetFromOwnPlayerHeroInventory().Then(things =>
        {
            // The inventory arrives later; by then the tab may no longer run, or may never have
            // opened.
            if (tab is not { IsRunning: true } || things.FirstOrDefault(isWanted) is not { } item)
                return;
            // Clears an earlier selection, so that each action starts with nothing selected.
            tab.UnSelectItem();
            show(tab, item);
        }).Done();
    }
}
