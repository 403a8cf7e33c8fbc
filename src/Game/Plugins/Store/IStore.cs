namespace Velmora.Game.Plugins;

/// <summary>An outside store that sells for real money. A purchase stays open until it is confirmed, over any number of starts.</summary>
public interface IStore
{
    /// <summary>A purchase was paid.</summary>
    event Action<StoreProduct> Paid;

    event Action PurchaseFailed;

    /// <summary>Fetches the products; when the promise resolves they can be bought.</summary>
    Engine.Promise<IReadOnlyList<StoreProduct>> Open(IReadOnlyList<string> productIds);

    void Purchase(StoreProduct product);

    void Confirm(StoreProduct product);
}

public sealed class StoreProduct(string id, StoreMetadata metadata)
{
    public string Id { get; } = id;

    public StoreMetadata Metadata { get; } = metadata;

    /// <summary>Of a purchase that was paid and not yet confirmed.</summary>
    public string? Receipt { get; set; }

    public string TransactionId { get; set; } = "";
}

/// <summary>What the store says of a product, in the player's language and currency.</summary>
public sealed record StoreMetadata(string PriceText, string Title, string Description, string CurrencyCode, decimal Price);
