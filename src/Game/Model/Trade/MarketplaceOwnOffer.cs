/*
 * Derives the text and the colour step of an own offer's ratio from the rules that
 * MarketplaceOffer holds.
 */
namespace DODezade.Generated.GraphQL;

public partial class MarketplaceOwnOffer
{
    [ObservableValue] public string ratioToShow { get; set => Set(ref field, value); } = "";

    /// <inheritdoc cref="MarketplaceOffer.GetRatioColor"/>
    [ObservableValue] public int ratioColor { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        ratioToShow = MarketplaceOffer.GetRatioText(ratio);
        // Not turned round here: a ratio of 0.6 gives 1 and one of 1.3 gives 4.
        ratioColor = MarketplaceOffer.GetRatioColor(ratio, biggerIsBetter: true);
    }
}
