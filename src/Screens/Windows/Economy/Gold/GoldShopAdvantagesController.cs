/*
 * Sells what gold adds for a limited time: plus, a production bonus for each of four resources,
 * and the wave builder for the current village. OnCreated builds the GoldAdvantage items from the
 * prices and the player's subscriptions; OnEnabled clears the chosen plus feature and takes the
 * current village. Ask and AskFromPopup send an item through ConfirmAdvantagePopup to
 * GoldFeatures.Book, while the wave builder has its own two-step command here. The class serves as
 * the plus popup, too, which ShowInfoPopup and GoldAdvantagesOpener open with the feature to put
 * first.
 */
using RestAPI.Model;
using Velmora.Game.Backend.Rest;
using Velmora.Game.Session;
using Velmora.Rules;
using Velmora.Screens.Windows;
using Feature = RestAPI.Model.SetAutoProlongationRequestBody.FeatureEnum;

namespace DODezade.UIComponents.Windows.GoldShop;

/// <summary>What gold adds to the account for some days: plus, and more of each resource.</summary>
public class GoldShopAdvantagesController : DetailWindowController
{
    /// <summary>
    /// The member names are also the strings in plusFeatures, so renaming one changes what
    /// selectedFeatureString holds. None stands for no choice and is left out of that dictionary.
    /// </summary>
    public enum PlusFeature
    {
        None,
        AttackWarning,
        BuildingQueue,
        LinkList,
        VillageStatistics,
        FullScreen,
        DirectLinks,
        TradeTwoTimes,
    }

    [ObservableValue] public ObservableList<GoldAdvantage> advantages { get; } = [];

    [ObservableValue] public ObservableDictionary<PlusFeature, string> plusFeatures { get; } = [];

    /// <summary>The same in the order in which they are shown: what led the player here comes first.</summary>
    [ObservableValue] public ObservableList<PlusFeature> shownFeatures { get; } = [];

    [ObservableValue] public PlusFeature selectedFeature { get; private set => Set(ref field, value); }

    [ObservableValue] public string? selectedFeatureString { get; private set => Set(ref field, value); }

    [ObservableValue] public GoldAdvantage? plusAdvantage { get; private set => Set(ref field, value); }

    [ObservableValue] public int goldClubPrice { get; private set => Set(ref field, value); }

    [ObservableValue] public int featureDuration { get; private set => Set(ref field, value); }

    [ObservableValue] public GoldActionPrices? prices { get; private set => Set(ref field, value); }

    [ObservableValue] public Wallet? wallet { get; private set => Set(ref field, value); }

    [ObservableValue] public OwnPlayer? player { get; private set => Set(ref field, value); }

    /// <summary>The current one; the wave builder belongs to it alone.</summary>
    [ObservableValue] public OwnVillage? village { get; private set => Set(ref field, value); }

    /// <summary>
    /// Needs plusFeatures to be filled. None is not among its keys, so it gives a null string and
    /// leaves the features in their usual order.
    /// </summary>
    public void Setup(PlusFeature selectedFeature)
    {
        this.selectedFeature = selectedFeature;
        selectedFeatureString = plusFeatures.GetValueOrDefault(selectedFeature);
        // The sort key is false for the selected feature alone, and false sorts before true. The
        // sort is stable, so the others keep the order of plusFeatures: with LinkList chosen and
        // nothing filtered out, LinkList moves ahead of AttackWarning and BuildingQueue. The pause
        // keeps observers from seeing the list while it is empty.
        shownFeatures.WhileNotificationPaused(() =>
        {
            shownFeatures.Clear();
            // A world on this device has no page in the browser.
            shownFeatures.AddRange(plusFeatures.Keys.Where(static feature => !OwnWorlds.IsPlayed || !VelmoraPlusBrowserOnlyChecker.Is(feature)).OrderBy(feature => feature != selectedFeature));
        });
    }

    /// <summary>
    /// The booking is handed over as a function and runs only when the player confirms.
    /// </summary>
    [UICallable]
    public void Ask(GoldAdvantage item) => ConfirmAdvantagePopup.Ask(item, () => Activate(item.type));

    /// <summary>
    /// Unlike Ask, this goes on to ActivateFromPopup, which also closes the popup after the
    /// booking.
    /// </summary>
    [UICallable]
    public void AskFromPopup(GoldAdvantage item) => ConfirmAdvantagePopup.Ask(item, () => ActivateFromPopup(item.type));

    // The two enumerations name the same features by the same numbers.
    [UICallable]
    public Promise Activate(Feature feature) => GoldFeatures.Book((BookFeatureRequestBody.FeatureEnum)(int)feature);

    [UICallable]
    public async Promise ActivateFromPopup(Feature feature)
    {
        var begun = Begun;
        // If the booking fails, the exception leaves the method here and the popup stays open.
        await Activate(feature);
        HideIfStill(begun);
    }

    [UICallable]
    public Promise ToggleAutoExtension(GoldAdvantage item) => GoldFeatures.ToggleAutoExtension(item.type, item.info);

    /// <summary>What it is good for.</summary>
    [UICallable]
    public void ShowInfoPopup(GoldAdvantage item)
    {
        // Only plus has a list of features to show; the production bonuses share one popup, which
        // is not told the item.
        if (item.type == Feature.Plus)
            Opener.ShowPopup<GoldShopAdvantagesController>(DetailWindows.GoldShopAdvantagesPopup, static popup => popup.Setup(PlusFeature.None));
        else
            Opener.ShowPopup(DetailWindows.ProductionBonusInfoPopup);
    }

    [UICallable]
    public async Promise ActivateWaveBuilder()
    {
        var begun = Begun;
        // The one that the popup names.
        var home = village!.id;
        var premium = StageServiceProvider.Get<IRestApiService>().PremiumApi;
        // Both steps send this same body; the second adds the one-time token that the first
        // returned.
        var body = new WaveBuilderRequestBody(WaveBuilderRequestBody.ActionEnum.PremiumFeature, home);
        await TwoStepCommand.Send(premium.WaveBuilderGetOneTimeToken(body), nonce => premium.WaveBuilderConfirmAction(nonce, body));
        // Reached only when both steps have succeeded. A failure throws before this, so there is
        // neither a success message nor a refresh.
        HideIfStill(begun);
        Toasts.Success("goldShop_feature_activated");
        OwnPlayer.Get(forceRefresh: true, OwnPlayer.Query.OnlyWallet);
        // Uses the id from before the wait, because OnEnabled may have put another village into
        // the property since.
        OwnVillage.Get(forceRefresh: true, home, OwnVillage.Query.WaveBuilder);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Done before the check for the services, so that Setup finds the features even where
        // there are none and the prices stay unset.
        foreach (var feature in Enum.GetValues<PlusFeature>().Where(static feature => feature != PlusFeature.None))
            plusFeatures.Add(feature, feature.ToString());
        if (StageServiceProvider.Instance is null)
            return;
        var rules = BootstrapData.Get();
        player = OwnPlayer.Get();
        var features = player.goldFeatures;
        // Without a server configuration a speed of 2 is assumed. The duration and the prices have
        // to be set before the calls of Make, which copy them into each item.
        featureDuration = GoldLimits.Days(rules.serverConfiguration?.speed ?? 2);
        (prices, wallet, goldClubPrice) = (rules.goldActionPrices, player.wallet, rules.goldActionPrices?.goldClub ?? 0);
        plusAdvantage = Make(Feature.Plus, features?.velmoraPlus, prices?.plus);
        // Only the four production bonuses go into this list; plus is kept apart in plusAdvantage.
        advantages.Add(Make(Feature.ProductionboostLumber, features?.lumberProductionBonus, prices?.resourceBonusLumber));
        advantages.Add(Make(Feature.ProductionboostClay, features?.clayProductionBonus, prices?.resourceBonusClay));
        advantages.Add(Make(Feature.ProductionboostIron, features?.ironProductionBonus, prices?.resourceBonusIron));
        advantages.Add(Make(Feature.ProductionboostCrop, features?.cropProductionBonus, prices?.resourceBonusCrop));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Setup(PlusFeature.None);
        village = OwnVillage.GetCurrent();
    }

    /// <summary>
    /// A price that is missing becomes a cost of 0, and a missing subscription stays null in info.
    /// </summary>
    private GoldAdvantage Make(Feature type, SubscriptionFeature? info, int? price) =>
        new() { type = type, info = info, goldCost = price ?? 0, extensionDuration = featureDuration };
}

/// <summary>One thing that gold buys for some days.</summary>
public class GoldAdvantage : ObservableModel
{
    /// <summary>The resource of which there is more.</summary>
    [ObservableValue] public string sign => $"signs/{(int)type switch { 1 => "clay", 2 => "iron", 3 => "crop", _ => "wood" }}";

    /// <summary>
    /// The sign is chosen by the number of this value: 3 gives "signs/crop", and a number other
    /// than 1, 2 or 3 gives "signs/wood".
    /// </summary>
    [ObservableValue] public Feature type { get; set => Set(ref field, value); }

    /// <summary>
    /// Null counts as not extending itself, so ToggleAutoExtension then asks the server to switch
    /// the extension on.
    /// </summary>
    [ObservableValue] public SubscriptionFeature? info { get; set => Set(ref field, value); }

    /// <summary>How many days one booking adds.</summary>
    [ObservableValue] public int extensionDuration { get; set => Set(ref field, value); } = 7;

    [ObservableValue] public int goldCost { get; set => Set(ref field, value); }

    [ObservableValue] public string? backendName { get; set => Set(ref field, value); }
}

public class InjectableGoldAdvantage : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public GoldAdvantage? goldAdvantage { get; set => SetObject(ref field, value); }
}

public static class GoldAdvantagesOpener
{
    /// <summary>
    /// The permission is read from the player at each call, before the popup opens. Passing None
    /// opens it without a chosen feature.
    /// </summary>
    public static void ShowGoldShopAdvantagesController(this DetailWindowsShowController opener, GoldShopAdvantagesController.PlusFeature selectedFeature)
    {
        if (OwnPlayer.Get().permissions.HasFlag(OwnPlayer.PermissionMask.BuySpendGold))
            opener.ShowPopup<GoldShopAdvantagesController>(DetailWindows.GoldShopAdvantagesPopup, popup => popup.Setup(selectedFeature));
        else
            Toasts.Warning("block_sitter_warning");
    }

    /// <summary>More waves in one send from the current village.</summary>
    public static void ShowWaveBuilder(this DetailWindowsShowController opener) => opener.ShowPopup(DetailWindows.WaveBuilderActivationPopup);

    [WindowSample(DetailWindows.GoldShopAdvantagesPopup)]
    private static void ShowSample() => Opener.ShowGoldShopAdvantagesController(GoldShopAdvantagesController.PlusFeature.BuildingQueue);
}
