using PluginFramework.Modules.StageIAP.Code;
using RADadedudev.GraphQL;

namespace DODezade.UIComponents.Windows.GoldShop;

/// <summary>
/// Sells gold through the store of the device. A purchase is booked with the game server first, and only then confirmed to the
/// store, so one that was paid for is never lost.
/// </summary>
public partial class BuyGoldController : DetailWindowTabController
{
    private const double PurchaseTimeout = 60;

    private GraphQLFetchableList<AppProduct>? appProducts;
    private BuyGoldInProgressPopup? buyGoldInProgressPopup;
    private string? openPurchase;
    private double purchasedAt = double.NegativeInfinity;

    [ObservableValue] public AppProduct? bestSellerAppProduct { get; private set => Set(ref field, value); }

    [ObservableValue] public AppProduct? bestValueAppProduct { get; private set => Set(ref field, value); }

    [ObservableValue] public ObservableList<AppProduct> remainingAppProducts { get; } = [];

    [ObservableValue] public bool isAndroid { get; private set => Set(ref field, value); }

    /// <summary>The packages are still on their way.</summary>
    [ObservableValue] public bool isOpening { get; private set => Set(ref field, value); }

    /// <summary>Nobody pays here.</summary>
    [ObservableValue] public bool isPretended { get; private set => Set(ref field, value); }

    /// <summary>What the player lacked when he came here.</summary>
    [ObservableValue] public int? neededGold { get; private set => Set(ref field, value); }

    /// <summary>Empty when nobody needs a certain amount, none when no package is large enough.</summary>
    [ObservableValue] public string? selectedProductId { get; private set => Set(ref field, value); } = "";

    /// <summary>The wallet follows a purchase.</summary>
    [ObservableValue, PollForUpdates(2, (int)OwnPlayer.Query.OnlyWallet)]
    public OwnPlayer? currentPlayer { get; private set => Set(ref field, value); }

    /// <summary>The store's codes of the packages that are recommended.</summary>
    [Stored] public string bestSellerAppProductCode { get; set; } = "";

    [Stored] public string bestValueAppProductCode { get; set; } = "";

    public static bool IfAndroid => OperatingSystem.IsAndroid();

    public void Setup(int? neededGold)
    {
        this.neededGold = neededGold;
        PreselectProduct();
    }

    [UICallable]
    public void ClearPreselection() => (neededGold, selectedProductId) = (null, "");

    public void PreselectProduct() => selectedProductId = neededGold is null ? ""
        : appProducts?.OrderBy(static product => product.creditAmount).FirstOrDefault(product => product.creditAmount >= neededGold)?.id;

    /// <param name="storeProductId">The store's code of a package.</param>
    [UICallable]
    public void Purchase(string storeProductId)
    {
        // Where nobody pays, a purchase is over before a hand that taps twice is.
        if (Interaction.IsSecondClick(purchasedAt))
            return;
        purchasedAt = Clock.GameTime;
        openPurchase = storeProductId;
        buyGoldInProgressPopup = Opener.ShowPopup<BuyGoldInProgressPopup>(DetailWindows.BuyGoldInProgressPopup);
        // An earlier one may have been left waiting.
        RepeatedCallHelper.StopRepeatedCalling(TimeOut);
        RepeatedCallHelper.CallDelayed(TimeOut, PurchaseTimeout, Node);
        try
        {
            InAppPurchaseService.Instance?.PurchaseProduct(storeProductId);
        }
        catch (InvalidOperationException exception)
        {
            Log.Warning($"The store sells nothing: {exception.Message}", nameof(BuyGoldController));
            Fail(isTimeout: false);
        }
    }
}
