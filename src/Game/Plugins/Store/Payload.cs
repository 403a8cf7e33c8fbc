using Velmora.Game.Plugins;

namespace PluginFramework.Modules.StageIAP.Code;

/// <summary>A paid purchase as the game server wants it, to book it.</summary>
public readonly record struct Payload(string receipt, string signature, decimal price, string currency, string shopId, string method)
{
    /// <summary>Receipt and signature are shortened: whoever holds them could book the purchase.</summary>
    public override string ToString() =>
        $"Receipt: {Secret.Shorten(receipt)}\nSignature: {Secret.Shorten(signature)}\nPrice: {price}\nCurrency: {currency}\nShop Id: {shopId}\nMethod: {method}";
}
