/*
 * Lets the player choose amounts of four resources and gives them to an alliance bonus. The
 * amounts are held within two bounds: Choose and TakeStock keep them within the stock of the
 * village, Limit keeps their sum, times three if use3X is on, within what is left for the day.
 * Setup brings the bonus and the limit, Begin the village. Changes end in Tell, which works out
 * the sum and notifies the view.
 */
using DODezade.Scripts.DataManagementHelpers;
using RestAPI.Model;
using Velmora.Game.Backend.Rest;
using Velmora.Screens.Social.Alliances;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>Gives resources of the current village for a bonus, three times as many for gold, and never more than a day allows.</summary>
public sealed class AllianceBonusContributePopup : DetailWindowController
{
    /// <summary>
    /// In the order wood, clay, iron, crop, counted from 0, whereas ResourceAmounts.Get counts from
    /// 1.
    /// </summary>
    private readonly int[] amounts = new int[4];
    private OwnVillage? village;
    private OwnAllianceBonuses? bonuses;

    [ObservableValue]
    public OwnAllianceBonus.Type selectedBonus
    {
        get;
        private set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(chosenBonus));
            // Runs even if the bonus stays the same, as the data about it may have changed since.
            JudgeBonus();
        }
    }

    /// <summary>The same as a number, for a row of choices.</summary>
    [ObservableValue] public int chosenBonus { get => (int)selectedBonus; set => selectedBonus = (OwnAllianceBonus.Type)value; }

    /// <summary>Gifts can't raise the chosen one any more.</summary>
    [ObservableValue] public bool isAtMost { get; private set => Set(ref field, value); }

    [ObservableValue] public ResourceAmounts maxResources { get; private set => Set(ref field, value); } = new();

    [ObservableValue] public int wood { get => amounts[0]; set => Choose(0, value); }

    [ObservableValue] public int clay { get => amounts[1]; set => Choose(1, value); }

    [ObservableValue] public int iron { get => amounts[2]; set => Choose(2, value); }

    [ObservableValue] public int crop { get => amounts[3]; set => Choose(3, value); }

    /// <summary>As it counts for the bonus.</summary>
    [ObservableValue] public int resultResourceSum { get; private set => Set(ref field, value); }

    [ObservableValue] public int maxContributionLimit { get; private set => Set(ref field, value); }

    [ObservableValue]
    public bool use3X
    {
        get;
        set
        {
            // Touching the switch ends the notice of the last gift, even when its value stays the
            // same.
            hasTripled = false;
            if (Set(ref field, value))
                Limit(changed: -1);
        }
    }

    /// <summary>For counting three times.</summary>
    [ObservableValue] public int goldPrice { get; private set => Set(ref field, value); }

    /// <summary>He has just given three times as much as he gave.</summary>
    [ObservableValue] public bool hasTripled { get; private set => Set(ref field, value); }

    private int Factor => use3X ? 3 : 1;

    public void Setup(OwnAllianceBonus.Type bonusType)
    {
        (use3X, selectedBonus, maxContributionLimit, hasTripled) = (false, bonusType, 0, false);
        // Stays 0 as long as no price is known.
        goldPrice = BootstrapData.Get().goldActionPrices?.allianceBonusDonation ?? 0;
        TakeLimit();
    }

    [UICallable]
    public async Promise Contribute()
    {
        var begun = Begun;
        // He can switch it while the answer is on its way, and go to another village.
        var (bonus, isTripled, giver) = ((int)selectedBonus, use3X, village!.id);
        // Built before the wait, so later changes to the amounts don't alter the gift.
        var resources = new ContributeResourcesRequestBodyResources(wood, clay, iron, crop);
        var api = StageServiceProvider.Get<IRestApiService>().AllianceApi;
        if (isTripled)
        {
            var body = new ContributeResourcesX3RequestBody(ContributeResourcesX3RequestBody.ActionEnum.PremiumFeature, (ContributeResourcesX3RequestBody.BonusEnum)bonus, resources);
            // Spending gold takes two calls: the first brings a token, the second confirms the
            // same body with it. The wallet is fetched afterwards, as the gold has changed.
            await TwoStepCommand.Send(api.ContributeResourcesX3GetOneTimeToken(body), nonce => api.ContributeResourcesX3ConfirmAction(nonce, body));
            OwnPlayer.Get(forceRefresh: true, OwnPlayer.Query.OnlyWallet);
        }
        else
        {
            await api.AllianceContributeResources(new((ContributeResourcesRequestBody.BonusEnum)bonus, resources));
        }

        // The gift has used up part of the day's limit.
        TakeLimit();
        var stocks = OwnVillage.PromiseGet(giver, OwnVillage.Query.Resources);
        // After a tripled gift the popup stays open and shows hasTripled instead of a toast. If it
        // was closed or opened anew meanwhile, the toast tells of the success.
        if (isTripled && IsStill(begun))
        {
            hasTripled = true;
            // Empties the amounts at once with the stock known so far. The fresh stock comes later
            // through TakeStock, which keeps what was chosen in between and only cuts it down.
            Begin(village);
            stocks.Then(TakeStock).Done();
            return;
        }

        Toasts.Success("allianz.allianceBonus_contributionResponse_success");
        HideIfStill(begun);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(Begin);
    }

    private void Begin(OwnVillage current)
    {
        // Without resources the former village and its amounts stay as they are.
        if (current.resources is null)
            return;
        village = current;
        Array.Clear(amounts);
        TakeStock(current);
    }

    private void TakeStock(OwnVillage current)
    {
        // Drops a stock that arrives after the player has gone to another village.
        if (current != village || current.resources is not { } stocks)
            return;
        maxResources = new(stocks, takeProductionInsteadOfStock: false);
        // The stock may have shrunk below what was chosen: 500 chosen with 300 left becomes 300.
        for (var resource = 0; resource < amounts.Length; resource++)
            amounts[resource] = Math.Min(amounts[resource], maxResources.Get(resource + 1));
        Tell();
    }

    // What is known already will do until the answer is there: midnight may have passed.
    private void TakeLimit()
    {
        if (OwnPlayer.Get().alliance is not { } own)
            return;
        ShowLimit(OwnAllianceBonuses.GetNoFetchFromOwnAllianceBonuses(own.id));
        OwnAllianceBonuses.PromiseGetFromOwnAllianceBonuses(own.id).Then(ShowLimit).Done();
    }

    private void ShowLimit(OwnAllianceBonuses known)
    {
        bonuses = known;
        JudgeBonus();
        // What was given already counts against the limit, and the result never falls below 0:
        // 1000 allowed and 400 given leave 600. An unknown limit counts as 0, and Limit then takes
        // the amounts down to 0.
        maxContributionLimit = known.dailyContributionLimit is { } limit ? Math.Max(0, limit.max - limit.donated) : 0;
        Limit(changed: -1);
    }

    /// <summary>
    /// As long as the bonus or its progress is unknown, this is false.
    /// </summary>
    private void JudgeBonus() => isAtMost = bonuses?.overview.Get(selectedBonus)?.progress?.isAtMost == true;

    private void Choose(int resource, int amount)
    {
        if (amounts[resource] == amount)
            return;
        // Bounded by the stock first, by the day's limit after that. Limit ends in Tell even if
        // the amount came out unchanged, so a view that asked for too much is set back.
        amounts[resource] = Math.Clamp(amount, 0, maxResources.Get(resource + 1));
        Limit(resource);
    }

    /// <summary>What was changed last gives way first, then the others in their order.</summary>
    private void Limit(int changed)
    {
        // With -1 nothing was changed by hand, and the order is wood, clay, iron, crop.
        foreach (var resource in Enumerable.Range(0, 4).OrderBy(resource => resource == changed ? -1 : resource))
        {
            // Worked out anew for each resource, so one that can't give way far enough leaves the
            // rest to the next.
            var excess = (amounts.Sum() * Factor) - maxContributionLimit;
            // Rounded up, or a rest would stay above the limit. With 100 wood and 50 clay,
            // tripled, and a limit of 400 the excess is 50; (50 + 2) / 3 takes 17 wood, and 133 *
            // 3 = 399 fits.
            if (excess > 0)
                amounts[resource] = Math.Max(0, amounts[resource] - ((excess + Factor - 1) / Factor));
        }

        Tell();
    }

    private void Tell()
    {
        resultResourceSum = amounts.Sum() * Factor;
        // All four are told, because limiting one choice can lower the others too.
        foreach (var name in new[] { nameof(wood), nameof(clay), nameof(iron), nameof(crop) })
            RequestLateNotifyObservers(name);
    }

    [WindowSample(DetailWindows.AllianceBonusContributePopup)]
    private static void ShowSample() => Opener.ShowPopup<AllianceBonusContributePopup>(
        DetailWindows.AllianceBonusContributePopup, static popup => popup.Setup(OwnAllianceBonus.Type.CPProduction));
}
