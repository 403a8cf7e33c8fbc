using DODezade.UIComponents.Windows.AllianceInfo;
using DODezade.UIComponents.Windows.Statistics;

namespace Velmora.Tests.Client.Social;

public sealed class AllianceTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_gift_never_exceeds_what_a_day_allows_and_arrives()
    {
        var popup = (AllianceBonusContributePopup)client.Open(DetailWindows.AllianceBonusContributePopup);
        var limit = popup.maxContributionLimit;
        Assert.True(limit > 900);

        (popup.wood, popup.clay) = (300, limit);
        Assert.Equal((300, limit - 300, limit), (popup.wood, popup.clay, popup.resultResourceSum));
        popup.use3X = true;
        Assert.InRange(popup.resultResourceSum, limit - 2, limit);

        popup.use3X = false;
        (popup.wood, popup.clay) = (100, 0);
        client.Wait(popup.Contribute());
        client.Run(seconds: 1);
        popup.Setup(OwnAllianceBonus.Type.CPProduction);
        client.Run(seconds: 1);

        Assert.Equal(limit - 100, popup.maxContributionLimit);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(6, 1)]
    [InlineData(7, 2)]
    [InlineData(30, 25)]
    public void A_ranking_begins_a_little_above_the_player(int own, int first) => Assert.Equal(first, StatisticsWindowMainController.StartRank(own));
}
