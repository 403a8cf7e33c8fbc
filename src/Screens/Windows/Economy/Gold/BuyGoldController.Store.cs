using System.Globalization;
using System.Net;
using System.Net.Sockets;
using DODezade.Interfaces;
using DODezade.Utilities;
using PluginFramework.Modules.StageIAP.Code;
using RADadedudev.GraphQL;
using RestAPI.Model;
using Velmora.Game.Session;

namespace DODezade.UIComponents.Windows.GoldShop;

// The packages of the store, and the way of a purchase from the store to the game server.
public partial class BuyGoldController
{
    private const string DeviceKey = "deviceId";
    private const float PauseInTrouble = 5;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (StageServiceProvider.Instance is not { } services)
            return;
        (currentPlayer, isAndroid) = (OwnPlayer.Get(), IfAndroid);
        isPretended = !isAndroid && OwnWorlds.IsPlayed;
        // Elsewhere there is no store; while developing and in a world of one's own, a pretended one takes its place.
        if (isAndroid || isPretended || services.GetService<IBuildSettingsService>()?.BuildSettings.isDevelopBuild == true)
            LoadProducts().Done();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (InAppPurchaseService.Instance is not { } store)
            return;
        store.IapReady -= ShowPrices;
        store.BookProduct -= OnBookProduct;
        store.BookProductFailed -= OnBookProductFailed;
    }

    private async Promise LoadProducts()
    {
        isOpening = true;
        try
        {
            // A server in trouble is asked until it answers.
            appProducts = await PromiseHelper.RetryNTimes(
                () => AppProduct.PromiseCollectionGetByAppProducts(isAndroid ? StoreType.google : StoreType.apple, CultureInfo.CurrentCulture.Name.Replace('-', '_')),
                failure => !IsDestroyed && failure is GraphQLException { IsAnswer: false }, int.MaxValue, PauseInTrouble);
        }
        finally
        {
            isOpening = false;
        }

        // The next one listens to the store, too, and what is paid for is booked once.
        if (IsDestroyed)
            return;
        SetupProducts();
        if (InAppPurchaseService.Instance is { } store && appProducts.Count > 0)
        {
            // Purchases that an earlier run could not book come back as soon as the store is open.
            store.IapReady += ShowPrices;
            store.BookProduct += OnBookProduct;
            store.BookProductFailed += OnBookProductFailed;
            store.Init([.. appProducts.Select(static product => product.code!)], dispatchUnfinishedTransactions: true);
        }

        PreselectProduct();
    }

    private void SetupProducts()
    {
        var sorted = appProducts!.OrderBy(static product => product.code, StringComparer.Ordinal).ToArray();
        for (var i = 0; i < sorted.Length; i++)
            sorted[i].appProductIndex = i;
        if (isPretended)
        {
            // Where nothing costs anything, none is recommended: they stand in their order.
            remainingAppProducts.SyncWith(sorted.OrderBy(static product => product.creditAmount).ToArray(), static _ => true);
            return;
        }

        bestSellerAppProduct = Array.Find(sorted, product => product.code == bestSellerAppProductCode);
        bestValueAppProduct = Array.Find(sorted, product => product.code == bestValueAppProductCode);
        remainingAppProducts.SyncWith(sorted, product => product != bestSellerAppProduct && product != bestValueAppProduct);
        if (bestSellerAppProduct is null || bestValueAppProduct is null)
        {
            var all = string.Join(",", sorted.Select(static product => string.Create(
                CultureInfo.InvariantCulture,
                $"[{product.appProductIndex}, Name:{product.name}, Code:{product.code}, Price:{product.storePrice}, Amount:{product.creditAmount}]")));
            LogsHelper.LogError($"BestSellerAppProduct({bestSellerAppProductCode}) Or BestValueAppProduct({bestValueAppProductCode}) not found: {all}", nameof(BuyGoldController));
        }
    }

    private void ShowPrices()
    {
        var known = InAppPurchaseService.Instance!.GetAllProductMetadata();
        foreach (var product in appProducts ?? [])
        {
            if (known.TryGetValue(product.code ?? "", out var price))
                (product.storePrice, product.storePriceValue) = (price.PriceText, price.Price);
        }
    }

    private void OnBookProduct(string code, Payload payload) => Book(code, payload).Done();

    private async Promise Book(string code, Payload payload)
    {
        var product = appProducts?.FirstOrDefault(product => product.code == code) ?? throw new InvalidOperationException("Product was not found!");
        // One from an earlier run is booked before the store has told its prices.
        var price = product.storePriceValue > 0 ? product.storePriceValue : payload.price;
        try
        {
            await StageServiceProvider.Get<IRestApiService>().CoinvaultApi.AppPaymentCreate(new(
                isAndroid ? CreateAppPaymentRequestBody.MethodEnum.GOOGLE : CreateAppPaymentRequestBody.MethodEnum.APPLE,
                price.ToString(CultureInfo.InvariantCulture), payload.currency, product.id, payload.receipt, DeviceId(), Address()));
        }
        catch (Exception)
        {
            // The store keeps the purchase and offers it again at the next start.
            Finish(code)?.SetFail(timeoutError: false);
            return;
        }

        InAppPurchaseService.Instance!.FinishTransaction(code, blockTracking: true);
        if (Finish(code) is { } popup)
        {
            popup.SetSuccess();
            // Where nobody pays, the message is enough.
            if (isPretended)
                popup.Hide();
        }

        if (neededGold is { } lacking)
            Setup(lacking > product.creditAmount ? lacking - product.creditAmount : null);
        Say("goldShop_purchaseSuccess", ToastMessageType.Success);
        OwnPlayer.Get(forceRefresh: true, OwnPlayer.Query.OnlyWallet);
    }

    private void OnBookProductFailed() => Fail(isTimeout: false);

    private void TimeOut() => Fail(isTimeout: true);

    private void Fail(bool isTimeout)
    {
        Finish(openPurchase)?.SetFail(isTimeout);
        Say("goldShop_purchaseFailed", ToastMessageType.Error);
    }

    /// <summary>The popup of this purchase, if it is the one that the player waits for.</summary>
    private BuyGoldInProgressPopup? Finish(string? code)
    {
        if (code is null || code != openPurchase)
            return null;
        openPurchase = null;
        RepeatedCallHelper.StopRepeatedCalling(TimeOut);
        return buyGoldInProgressPopup;
    }

    private static void Say(string key, ToastMessageType type) =>
        Toasts.Show(Translate.DoTranslate(key), type);

    private static string DeviceId()
    {
        if (!Preferences.Plain.Has(DeviceKey))
            Preferences.Plain.SetText(DeviceKey, Guid.NewGuid().ToString("N"));
        return Preferences.Plain.GetText(DeviceKey);
    }

    private static string? Address()
    {
        try
        {
            return Array.Find(Dns.GetHostAddresses(Dns.GetHostName()), static address => address.AddressFamily == AddressFamily.InterNetwork)?.ToString();
        }
        catch (SocketException)
        {
            return null;
        }
    }
}
