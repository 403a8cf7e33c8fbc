using System.Text.Json;
using PluginFramework.Core.Code;
using Velmora.Game.Plugins;

namespace PluginFramework.Modules.StageIAP.Code;

/// <summary>
/// Sells products for real money. A paid purchase is handed to the game to be booked with its server, again at each start
/// until <see cref="FinishTransaction"/> says that it was.
/// </summary>
public sealed class InAppPurchaseService : Singleton<InAppPurchaseService>
{
    public const string ShopId = "2";
    public const string Method = "GOOGLE";

    private IReadOnlyList<StoreProduct>? products;
    private bool listens;
    private bool dispatchesUnfinished;

    public enum IapState
    {
        None = 0,
        Init = 1,
        Initialized = 2,
    }

    public event Action? IapReady;

    public event Action<string, Payload>? BookProduct;

    public event Action? BookProductFailed;

    public IapState State { get; private set; }

    private IReadOnlyList<StoreProduct> Products => products ?? throw new InvalidOperationException("IAP service needs to be initialized first!");

    /// <param name="productIds">What can be bought.</param>
    /// <param name="dispatchUnfinishedTransactions">Whether purchases of earlier starts are to be booked now. The latest call decides, also while the store still opens.</param>
    public void Init(IReadOnlyList<string> productIds, bool dispatchUnfinishedTransactions)
    {
        dispatchesUnfinished = dispatchUnfinishedTransactions;
        if (State == IapState.Init)
            return;
        State = IapState.Init;
        if (!listens)
        {
            OutsideServices.Store.Paid += Book;
            OutsideServices.Store.PurchaseFailed += () => BookProductFailed?.Invoke();
            listens = true;
        }
        OutsideServices.Store.Open(productIds).Then(found =>
        {
            products = found;
            State = IapState.Initialized;
            IapReady?.Invoke();
            // One that can't be read keeps none of the others waiting.
            foreach (var product in dispatchesUnfinished ? found.Where(static product => product.Receipt is not null).ToArray() : [])
                Guard.Run(Book, product, this);
        }).Catch(error =>
        {
            // The next window that sells something may try again.
            State = products is null ? IapState.None : IapState.Initialized;
            Log.Warning($"The store cannot be reached: {error.Message}", nameof(InAppPurchaseService));
        });
    }

    /// <summary>The store wraps its signed data as a text in a text.</summary>
    public static Payload ParseReceiptToPayload(StoreProduct product)
    {
        if (product.Receipt is null)
            throw new InvalidOperationException("There is no receipt for the product");
        using var receipt = JsonDocument.Parse(product.Receipt);
        using var parts = JsonDocument.Parse(receipt.RootElement.GetProperty("Payload").GetString()!);
        return new(Text("json"), Text("signature"), product.Metadata.Price, product.Metadata.CurrencyCode, ShopId, Method);

        string Text(string name) => parts.RootElement.GetProperty(name).GetString()!;
    }

    public void PurchaseProduct(string id) => OutsideServices.Store.Purchase(GetProductById(id));

    /// <summary>The game server has booked the purchase.</summary>
    public void FinishTransaction(string id, bool blockTracking)
    {
        var product = GetPaid(id);
        OutsideServices.Store.Confirm(product);
        if (!blockTracking)
            TrackingService.Instance?.PurchaseProduct(id, product.Metadata.Price, product.Metadata.CurrencyCode, product.TransactionId);
    }

    public StoreMetadata GetProductMetaData(string id) => GetProductById(id).Metadata;

    public IReadOnlyDictionary<string, StoreMetadata> GetAllProductMetadata() => Products.ToDictionary(product => product.Id, product => product.Metadata);

    public IReadOnlyList<StoreProduct> GetAllProducts() => Products;

    public Payload GetPayloadByProductId(string id) => ParseReceiptToPayload(GetPaid(id));

    public StoreProduct GetProductById(string id) =>
        Products.FirstOrDefault(product => product.Id == id) ?? throw new InvalidOperationException($"There is no product with that id: {id}");

    private StoreProduct GetPaid(string id) => GetProductById(id) is { Receipt: not null } product
        ? product
        : throw new InvalidOperationException($"There is no pending transaction for the product with the id: {id}");

    private void Book(StoreProduct product) => BookProduct?.Invoke(product.Id, ParseReceiptToPayload(product));
}
