namespace DODezade.UIComponents.Windows;

/// <summary>Leads a player who can't pay a price to the shop, instead of letting him be refused.</summary>
public sealed class InsufficientGoldHandler : InjectableViewModel
{
    [ObservableValue, InjectableValue] public int goldPrice { get; set => Set(ref field, value); }

    /// <summary>The player has less gold than that. False as long as nobody knows how much he has.</summary>
    public static bool IsTooMuch(int price) => StageServiceProvider.Instance is not null && OwnPlayer.GetNoFetch().wallet is { } wallet && wallet.goldAmount < price;

    public static void OpenGoldShop(int price) => Opener.ShowGoldShop(price);

    [UICallable]
    public void OpenGoldShop() => OpenGoldShop(goldPrice);
}
