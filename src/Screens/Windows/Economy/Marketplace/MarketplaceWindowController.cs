using Velmora.Screens.Windows;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>The market of a village; its head tells how many merchants are free.</summary>
public class MarketplaceWindowController : BuildingDetailWindowController
{
    private Marketplace? marketplace;
    private (int Village, int Level, int UnderWay) counted;

    [ObservableValue] public MerchantsInfo? merchantsInfo { get; private set => Set(ref field, value); }

    protected override void UpdateBuildingData(OwnVillage village)
    {
        marketplace = Marketplace.GetFromOwnVillageMarketplace(village.id);
        ObserveWholeOnly(marketplace, ShowMerchants);
    }

    private void ShowMerchants()
    {
        merchantsInfo = marketplace!.merchantsInfo;
        // A trip that ends and a new level say nothing about who is free.
        var now = (currentVillage!.id, building!.level, marketplace.ownMerchantsMovements?.Sum(static trip => trip.merchantsAmount) ?? 0);
        if (now == counted)
            return;
        counted = now;
        marketplace.Update((int)Marketplace.Query.OnlyInfos);
    }

    [WindowSample(DetailWindows.Marketplace)]
    private static void ShowSample() => BuildingWindowSamples.Open(Building.TypeId.Marketplace, tab: 2);
}
