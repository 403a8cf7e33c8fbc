/*
 * A test page that walks through a purchase in the store. Init subscribes to the store and opens
 * it; once it is ready, the packages can be listed, and each becomes a toggle that sets the one
 * chosen product. Purchase and FinishTransaction work on that product, and a booking reported by
 * the store is written out and sent to the testing endpoint.
 */
using System.Globalization;
using System.Text.Json;
using PluginFramework.Config.Settings;
using PluginFramework.Core.Code;
using Velmora.Game.Plugins;

namespace PluginFramework.Modules.StageIAP.Code;

public sealed class InAppPurchaseTestController : PluginTestController
{
    /// <summary>
    /// Kept apart from the other buttons because AllowList changes its reason later.
    /// </summary>
    private readonly TestButton list;
    /// <summary>
    /// Shared with the toggles, which read and set it; null while nothing is chosen, and then
    /// buying and finishing do nothing.
    /// </summary>
    private StoreProduct? chosen;

    public InAppPurchaseTestController()
    {
        list = new("List packages", ListPackages) { reason = "The store has to be open: press Init first." };
        buttons =
        [
            new("Init", Init),
            list,
            new("Purchase", Purchase),
            new("Finish Transaction", FinishTransaction),
            new("State", ShowState),
        ];
    }

    [ObservableValue] public IReadOnlyList<PackageToggle> packages { get; private set => Set(ref field, value); } = [];

    private static InAppPurchaseService? Store => InAppPurchaseService.Instance;

    protected override void RemoveEventListeners()
    {
        if (InAppPurchaseService.Current is not { } store)
            return;
        store.IapReady -= AllowList;
        store.BookProduct -= Book;
    }

    private static void Book(string id, Payload payload)
    {
        Write($"Book product: {id}");
        Write($"Payload: {payload}");
        // The names of these members become the keys of the JSON, so renaming one changes what is
        // sent. The price is a text in invariant form, so 4.99 keeps its point in every language.
        ServiceTestingEndpoint.SendAside("iap", JsonSerializer.Serialize(new
        {
            payload.receipt,
            payload.signature,
            payload.currency,
            price = payload.price.ToString(CultureInfo.InvariantCulture),
            payload.shopId,
        }));
    }

    private static void ShowState()
    {
        // Products are asked for only once the store is initialized; before that the list is empty
        // and the state alone is written. Only products with a receipt count as paid.
        var paid = Store is { State: InAppPurchaseService.IapState.Initialized } store ? store.GetAllProducts().Where(static product => product.Receipt is not null) : [];
        Write($"State:\n{Store?.State}{string.Concat(paid.Select(static product => $"\nFound receipt for package: {product.Id}\nPayload: {InAppPurchaseService.ParseReceiptToPayload(product)}"))}");
    }

    private void Init()
    {
        if (Store is not { } store)
            return;
        // Pressing Init again would otherwise add the listeners a second time, and each booking
        // would be sent twice.
        RemoveEventListeners();
        store.IapReady += AllowList;
        store.BookProduct += Book;
        // The listeners must be on by now, since unfinished transactions are to be dispatched. The
        // ids are one text parted by commas, so "a,b" gives two; without settings the list is
        // empty.
        store.Init(PluginFrameworkSettings.Get<StageIAPSettings>()?.ProductIds?.Split(',') ?? [], dispatchUnfinishedTransactions: true);
    }

    private void AllowList()
    {
        Write("IAP ready");
        // Takes back the reason set in the constructor, now that the store is open.
        list.reason = "";
    }

    private void ListPackages()
    {
        var products = Store?.GetAllProducts() ?? [];
        Write(string.Concat(products.Select(static product => string.Create(CultureInfo.CurrentCulture,
            $"{product.Id}: {{{product.Metadata.Title} / {product.Metadata.Description} / {product.Metadata.PriceText} / {product.Metadata.CurrencyCode} / {product.Metadata.Price} / }}\n"))));
        // Each listing builds new toggles, but the choice lives in the page and isn't reset by it.
        packages = [.. products.Select(product => new PackageToggle(this, product))];
    }

    private void Purchase()
    {
        if (chosen is null)
            return;
        Write($"Purchase product: {chosen.Id}");
        Store?.PurchaseProduct(chosen.Id);
    }

    private void FinishTransaction()
    {
        if (chosen is null)
            return;
        Write($"Finish transaction for product: {chosen.Id}");
        Store?.FinishTransaction(chosen.Id, blockTracking: false);
    }

    /// <summary>One product at most is chosen.</summary>
    public sealed class PackageToggle(InAppPurchaseTestController page, StoreProduct product) : ObservableModel
    {
        /// <summary>
        /// Only the part after the last dot is shown: "shop.gold.small" becomes "small" with the
        /// price behind it. An id without a dot is shown whole.
        /// </summary>
        [ObservableValue] public string label { get; } = $"{product.Id.Split('.')[^1]} ({product.Metadata.PriceText})";

        [ObservableValue]
        public bool isOn
        {
            // Worked out from the page's one choice, so choosing a product makes the toggles of
            // the others read as off.
            get => page.chosen == product;
            set => page.chosen = value ? product : null;
        }
    }
}
