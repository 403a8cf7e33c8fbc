using System.Text.Json;
using Velmora.Game.Plugins;

namespace PluginFramework.Modules.StageIAP.Code;

/// <summary>A paid purchase as the game server wants it, to book it.</summary>
public readonly record struct Payload(string receipt, string signature, decimal price, string currency, string shopId, string method)
{
    private const string ShopId = "2";
    private const string Method = "GOOGLE";

    /// <summary>The store wraps its signed data as a text in a text.</summary>
    public static Payload Of(StoreProduct product)
    {
        if (product.Receipt is null)
            throw new InvalidOperationException("There is no receipt for the product");
        using var receipt = JsonDocument.Parse(product.Receipt);
        using var parts = JsonDocument.Parse(receipt.RootElement.GetProperty("Payload").GetString()!);
        return new(Text("json"), Text("signature"), product.Metadata.Price, product.Metadata.CurrencyCode, ShopId, Method);

        string Text(string name) => parts.RootElement.GetProperty(name).GetString()!;
    }

    /// <summary>Receipt and signature are shortened: whoever holds them could book the purchase.</summary>
    public override string ToString() =>
        $"Receipt: {Secret.Shorten(receipt)}\nSignature: {Secret.Shorten(signature)}\nPrice: {price}\nCurrency: {currency}\nShop Id: {shopId}\nMethod: {method}";
}
