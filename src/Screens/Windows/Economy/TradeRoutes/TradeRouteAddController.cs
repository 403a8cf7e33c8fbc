/*
 * Creates a repeated delivery from the target and goods chosen in the inherited form and the times
 * in tradeRouteInfo. OnEnabled starts with a fresh, observed model, whose changes recompute the
 * first arrival, as does the choice of a target. ConfirmCreate sends it all, then either shows the
 * refusal or refreshes the marketplace and closes.
 */
using RestAPI.Client;
using RestAPI.Model;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>A new trade route: like a single delivery, and when it is repeated.</summary>
public class TradeRouteAddController : SendResourcesController
{
    [ObservableValue] public TradeRouteInfoModel tradeRouteInfo { get; private set => Set(ref field, value); } = new();

    [UICallable]
    public void SelectTradeRouteTarget(Village village)
    {
        SelectTarget(village);
        // Needed here because the duration isn't part of the observed model, so a new target alone
        // would not set off the calculation.
        UpdateFirstArrival();
    }

    [UICallable]
    public async Promise ConfirmCreate()
    {
        // Read before the wait: home is needed again afterwards, and begun tells whether the
        // window is still at the same use.
        var (goods, when, home, begun) = (selectedResources, tradeRouteInfo, village!.id, Begun);
        try
        {
            await StageServiceProvider.Get<IRestApiService>().TradeRoutesApi.TradeRoutesCreate(new(
                home,
                new(targetVillage!.x, targetVillage.y),
                new(goods.wood, goods.clay, goods.iron, goods.crop),
                when.timeIsStartTime ? TradeRoutesCreateRequestBody.ModeEnum.Send : TradeRoutesCreateRequestBody.ModeEnum.Deliver,
                when.hours,
                when.minutes,
                (TradeRoutesCreateRequestBody.DeliveriesEnum)repeatAmount,
                (TradeRoutesCreateRequestBody.RepeatEveryEnum)when.repeatEvery,
                enabled: true,
                TradeRoutesCreateRequestBody.ActionEnum.Traderoute,
                useTradeShips: false));
        }
        catch (ApiException refusal) when (IsStill(begun))
        {
            errorMessage = Failures.Sentence(refusal);
            return;
        }

        MarketTradeRoutesController.Tell("market_tradeRoutes_created");
        Marketplace.GetFromOwnVillageMarketplace(forceRefresh: true, home);
        HideIfStill(begun);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Lets go of the old model before it is replaced; otherwise it would still call
        // UpdateFirstArrival.
        StopObserving(tradeRouteInfo);
        (tradeRouteInfo, errorMessage) = (new(), "");
        ObserveWhole(tradeRouteInfo, UpdateFirstArrival);
    }

    private void UpdateFirstArrival() => tradeRouteInfo.UpdateFirstArrival(duration);

    [WindowSample(DetailWindows.TradeRouteAddPopup)]
    private static void ShowSample() => Opener.ShowPopup(DetailWindows.TradeRouteAddPopup);
}
