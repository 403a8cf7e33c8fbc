using System.Globalization;

namespace DODezade.Generated.GraphQL;

public partial class MarketplaceOffer
{
    /// <summary>How much is given for one piece; beyond half and double nobody needs to know exactly.</summary>
    public static string GetRatioText(float ratio) => ratio switch
    {
        < 0.5f => "<0.5",
        > 2 => ">2",
        _ => ratio.ToString("n1", CultureInfo.InvariantCulture),
    };

    /// <summary>From 1, a bad bargain, to 4, a good one.</summary>
    /// <param name="ratio">What is given for one piece.</param>
    /// <param name="biggerIsBetter">For whoever gets it; false for whoever gives it.</param>
    public static int GetRatioColor(float ratio, bool biggerIsBetter)
    {
        var color = ratio switch
        {
            <= 0.7f => 1,
            < 1 => 2,
            < 1.3f => 3,
            _ => 4,
        };
        return biggerIsBetter ? color : 5 - color;
    }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (offering is { } given && searching is { } wanted)
            ratio = given.amount / wanted.amount;
    }
}
