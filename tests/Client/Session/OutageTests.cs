/*
 * Loses all answers while a window is opened, then checks that the window fills without a tap once
 * they come through again.
 */
namespace Velmora.Tests.Client.Session;

/// <summary>The connection is down for a minute, in the middle of a game.</summary>
public sealed class OutageTests
{
    [Fact]
    public void What_was_opened_meanwhile_fills_by_itself()
    {
        using var client = new HeadlessClient();
        client.World.Faults.LoseAnswers(int.MaxValue);
        client.Open(DetailWindows.Marketplace);
        client.Run(seconds: 60);
        client.Program.Find(Translate.DoTranslate("tryAgain"));

        client.World.Faults.Clear();
        client.Run(seconds: 15);
        var market = Marketplace.GetFromOwnVillageMarketplace(OwnPlayer.Get().currentVillageId);
        Assert.True(market.merchantsInfo?.total > 0);
        // Find throws when the text is not shown, so the exception proves that the offer to try
        // again has gone.
        Assert.Throws<InvalidOperationException>(() => client.Program.Find(Translate.DoTranslate("tryAgain")));
    }
}
