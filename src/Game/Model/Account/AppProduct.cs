namespace DODezade.Generated.GraphQL;

public partial class AppProduct
{
    /// <summary>As the store writes it for this player.</summary>
    [ObservableValue] public string? storePrice { get; set => Set(ref field, value); }

    [ObservableValue] public decimal storePriceValue { get; set => Set(ref field, value); }

    /// <summary>Its place in the gold shop.</summary>
    [ObservableValue] public int appProductIndex { get; set => Set(ref field, value); }
}
