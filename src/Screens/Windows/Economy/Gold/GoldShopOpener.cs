using DODezade.UIComponents.Windows.GoldShop;

namespace DODezade.UIComponents.Windows;

public static class GoldShopOpener
{
    private const int PurchaseTab = 1;

    /// <summary>
    /// Opens the shop where gold is sold, over whatever the player was about to pay for; with a price, the package that covers
    /// what is missing is chosen.
    /// </summary>
    public static void ShowGoldShop(this DetailWindowsShowController opener, int? price = null)
    {
        if (opener.ShowPopup(DetailWindows.GoldShop) is not { } window || window.SetWindowTab(PurchaseTab) is not BuyGoldController shop)
            return;
        shop.Setup(price is { } needed ? Math.Max(0, needed - (OwnPlayer.Get().wallet?.goldAmount ?? 0)) : null);
        // Whoever comes next lacks nothing.
        window.OnHide += shop.ClearPreselection;
    }
}
