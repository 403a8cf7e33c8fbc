/*
 * Plays a shop that grants each purchase by itself and writes its own receipt. The ids of paid
 * products stay in one comma-separated preference text until Confirm takes them out, so a purchase
 * outlasts a restart in between. Opening the store gives such products a new receipt.
 */
using System.Globalization;
using System.Text.Json;

namespace Velmora.Game.Plugins;

/// <summary>Sells everything at once and takes no money. What was not confirmed is remembered with the preferences.</summary>
public sealed class TestStore : IStore
{
    private const string OpenPurchases = "testStoreOpenPurchases";

    public event Action<StoreProduct>? Paid;

    public event Action PurchaseFailed { add { } remove { } }

    private static string[] Open => Preferences.Plain.GetLatestText(OpenPurchases).Split(',', StringSplitOptions.RemoveEmptyEntries);

    Promise<IReadOnlyList<StoreProduct>> IStore.Open(IReadOnlyList<string> productIds)
    {
        var products = productIds.Select(static id => new StoreProduct(id, new(string.Create(CultureInfo.CurrentCulture, $"{0:0.00} €"), id, "", "EUR", 0))).ToArray();
        var open = Open;
        // These products come back with a receipt, but Paid is not raised for them.
        foreach (var product in products.Where(product => open.Contains(product.Id)))
            Pay(product);
        return Promise<IReadOnlyList<StoreProduct>>.Resolved(products);
    }

    public void Purchase(StoreProduct product)
    {
        // Remembered before anything is paid; Distinct keeps an id once if it is bought again
        // unconfirmed.
        Preferences.Plain.SetText(OpenPurchases, string.Join(',', Open.Append(product.Id).Distinct()));
        Pay(product);
        // Purchase returns first, and listeners hear of the payment a frame later.
        Later.NextFrame(() => Paid?.Invoke(product));
    }

    public void Confirm(StoreProduct product)
    {
        Preferences.Plain.SetText(OpenPurchases, string.Join(',', Open.Where(id => id != product.Id)));
        product.Receipt = null;
    }

    private static void Pay(StoreProduct product)
    {
        product.TransactionId = string.Create(CultureInfo.InvariantCulture, $"test-{product.Id}-{Clock.UtcNow:yyyyMMddHHmmss}");
        // JSON within JSON: a reader parses the receipt, then its Payload, then the json text in
        // that.
        var payload = JsonSerializer.Serialize(new { json = JsonSerializer.Serialize(new { productId = product.Id, orderId = product.TransactionId }), signature = "test" });
        product.Receipt = JsonSerializer.Serialize(new { Store = "TestStore", TransactionID = product.TransactionId, Payload = payload });
    }
}
