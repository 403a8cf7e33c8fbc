using DODezade.UIComponents.Windows.GoldClub;
using DODezade.UIComponents.Windows.GoldShop;
using Velmora.Rules;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>How often merchants go for one order: once, twice with Plus, three times in the gold club.</summary>
public static class MerchantRuns
{
    public static int Most => OwnPlayer.Get().goldFeatures is { } gold ? GoldLimits.MostRuns(gold.velmoraPlus?.isActive == true, gold.goldClub) : 1;

    public static void OfferMore(int wanted)
    {
        if (wanted == 2)
            Opener.ShowGoldShopAdvantagesController(GoldShopAdvantagesController.PlusFeature.TradeTwoTimes);
        else
            Opener.ShowGoldClubPopup(GoldClubFeature.MerchantsCanRunThreeTimes);
    }
}
