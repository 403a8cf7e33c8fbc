using Velmora.Screens.Windows;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>The market of a village; its head tells how many merchants are free.</summary>
public class MarketplaceWindowController : BuildingDetailWindowController
{
    private Marketplace? marketplace;

    [ObservableValue] public MerchantsInfo? merchantsInfo { get; private set => Set(ref field, value); }

    protected override void UpdateBuildingData(OwnVillage village)
    {
        marketplace = Marketplace.GetFromOwnVillageMarketplace(village.id);
        ObserveWholeOnly(marketplace, ShowMerchants);
    }

    private void ShowMerchants() => merchantsInfo = marketplace!.merchantsInfo;

    [WindowSample(DetailWindows.Marketplace)]
    private static void ShowSample(DetailWindowsShowController opener) => BuildingWindowSamples.Open(Building.TypeId.Marketplace, tab: 2);
}
