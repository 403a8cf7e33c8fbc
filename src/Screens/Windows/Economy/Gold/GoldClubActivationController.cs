/*
 * Offers the gold club with its advantages and its price, and books it for gold. OnCreated fills
 * price and items through Init, and OnEnabled clears the highlighted feature. ShowGoldClubPopup
 * then names the one that led the player here by calling Setup, which looks it up among the items,
 * so Init has to run first. Features, texts and symbols are tied together by number alone.
 */
using RestAPI.Model;
using Velmora.Screens.Windows;

namespace DODezade.UIComponents.Windows.GoldClub;

/// <summary>
/// From 0 on, the numbers are positions in the name list of Init and in GoldClubPopupItem.Symbols,
/// so all three have to keep the same order. None lies outside them and has no item.
/// </summary>
public enum GoldClubFeature
{
    None = -1,
    EvasionInCapital = 0,
    RaidList = 1,
    MerchantsCanRunThreeTimes = 2,
    AutomaticTradeRoutes = 3,
    CropFinderOnTheMap = 4,
    MessageAndReportArchive = 5,
}

/// <summary>What the gold club offers; the player buys it once.</summary>
public class GoldClubActivationController : DetailWindowController
{
    [ObservableValue] public ObservableDictionary<GoldClubFeature, GoldClubPopupItem> goldClubPopupItems { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public int goldClubActivationPrice { get; private set => Set(ref field, value); }

    /// <summary>What led the player here.</summary>
    [ObservableValue] public GoldClubPopupItem? currentFeature { get; private set => Set(ref field, value); }

    [ObservableValue] public OwnPlayer? player { get; private set => Set(ref field, value); }

    public virtual void Init(GoldActionPrices? actionPrices)
    {
        ArgumentNullException.ThrowIfNull(actionPrices);
        goldClubActivationPrice = actionPrices.goldClub;
        // The position decides the feature: index 1, "Farmlist", belongs to RaidList, gets the
        // title key "plus.goldclubFarmlistTitle" and shows the symbol "horse-head".
        string[] names = ["TroopEscape", "Farmlist", "TradeThreeTimes", "AutoTradeRoutes", "CropFinder", "Archive"];
        ObservableDictionary<GoldClubFeature, GoldClubPopupItem> items = [];
        for (var i = 0; i < names.Length; i++)
            items.Add((GoldClubFeature)i, new() { spriteIndex = i, titleTranslateKey = $"plus.goldclub{names[i]}Title", descriptionTranslateKey = $"plus.goldclub{names[i]}Text" });
        // Assigned only when it is full, so observers get one change with all the items instead of
        // one for each.
        goldClubPopupItems = items;
    }

    /// <summary>
    /// None has no item, so it sets currentFeature to null.
    /// </summary>
    public virtual void Setup(GoldClubFeature topFeature) => currentFeature = goldClubPopupItems.GetValueOrDefault(topFeature);

    [UICallable]
    public async Promise ActivateGoldClub()
    {
        var begun = Begun;
        // A booking that fails throws here, so the popup stays open.
        await GoldFeatures.Book(BookFeatureRequestBody.FeatureEnum.Goldclub, "goldclubpopup_activated_toastMessage");
        HideIfStill(begun);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (StageServiceProvider.Instance is null)
            return;
        Init(BootstrapData.Get().goldActionPrices);
        player = OwnPlayer.Get();
    }

    // Not every opener names a feature, and that of the time before would answer another question.
    protected override void OnEnabled()
    {
        base.OnEnabled();
        Setup(GoldClubFeature.None);
    }
}

/// <summary>One advantage of the gold club.</summary>
public class GoldClubPopupItem : ObservableModel
{
    private static readonly string[] Symbols = ["run", "horse-head", "donkey", "trade", "wheat", "wooden-crate"];

    /// <summary>
    /// The symbol is computed from the index and has no setter, so its observers learn of a change
    /// only through this extra notification.
    /// </summary>
    [ObservableValue] public int spriteIndex { get; set { if (Set(ref field, value)) NotifyObservers(nameof(symbol)); } }

    /// <summary>
    /// An index outside the list, such as 6 or -1, yields null from ElementAtOrDefault and so falls
    /// back to "run".
    /// </summary>
    [ObservableValue] public string symbol => Symbols.ElementAtOrDefault(spriteIndex) ?? Symbols[0];

    [ObservableValue] public string titleTranslateKey { get; set => Set(ref field, value); } = "";

    [ObservableValue] public string descriptionTranslateKey { get; set => Set(ref field, value); } = "";
}

public class InjectableGoldClubPopupItem : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public GoldClubPopupItem? goldClubPopupItem { get; set => SetObject(ref field, value); }
}

public static class GoldClubOpener
{
    /// <summary>Offers the gold club; sitters who may not spend gold are told so.</summary>
    public static void ShowGoldClubPopup(this DetailWindowsShowController opener, GoldClubFeature selectedFeature)
    {
        if (OwnPlayer.Get().permissions.HasFlag(OwnPlayer.PermissionMask.BuySpendGold))
            opener.ShowPopup<GoldClubActivationController>(DetailWindows.GoldActivationPopup, popup => popup.Setup(selectedFeature));
        else
            Toasts.Warning("block_sitter_warning");
    }

    [WindowSample(DetailWindows.GoldActivationPopup)]
    private static void ShowSample() => Opener.ShowGoldClubPopup(GoldClubFeature.RaidList);
}
