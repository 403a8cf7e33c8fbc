namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>How many merchants a load takes.</summary>
public static class Merchants
{
    /// <summary>None while nobody knows what one of them carries.</summary>
    public static int? NeededFor(float amount, MerchantsInfo? info) => info is { capacity: > 0 and var load } ? (int)MathF.Ceiling(amount / load) : null;
}
