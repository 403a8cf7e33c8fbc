/*
 * Checks what a banned player sees: the reason, the offered punishment and the way back into the
 * game. Each test starts a client with its own simulated world and, except for the last, replaces
 * "null" in an answer with a ban before the client asks for it. The popup's texts are then read
 * from its controller, and buttons are tapped by their words.
 */
using DODezade;
using DODezade.MainUI.SwipeableMenus;

namespace Velmora.Tests.Client.Session;

public sealed class BanTests
{
    [Fact]
    public void A_banned_player_reads_why_and_accepts_the_punishment()
    {
        using var client = new HeadlessClient();
        // No test code opens the popup here; the refused change of village has to bring it up.
        client.World.Faults.AnswerWith(463, to: "village");
        client.World.Faults.ChangeAnswers(static answer => answer.Replace(
            "null", """{"type":3,"offeredPunishment":{"removeTroops":true,"messagesBan":-1,"profileBan":86400,"warning":true}}""", StringComparison.Ordinal), to: "");
        StageServiceProvider.Get<IRestApiService>().VillageApi.VillageChangeCurrent(new(1)).Done();
        client.Run(seconds: 1);

        var popup = client.Windows.GetWindow<BannedPopupController>(DetailWindows.BannedPopup)!;
        Assert.StartsWith("Maren, your account is banned, because a program seems to play for you.", popup.banDescription, StringComparison.Ordinal);
        var lines = popup.punishmentList.Split(Environment.NewLine);
        // The troops make the first line. A ban of -1 has no end and reads as "no longer", while a
        // positive number gives the moment until which it lasts.
        Assert.Equal(["You lose your troops.", "You can no longer write messages."], lines[..2]);
        Assert.Matches(@"^You can't change your profile until .*0?5.*\.$", lines[2]);

        // The answer must be prepared before the tap, which sends the request. Afterwards exactly
        // one request has arrived and the popup is hidden.
        client.World.Faults.AnswerWith(200, to: "player/accept-punishment", body: "{}");
        client.Program.TapText("Accept and play on");
        client.Run(seconds: 1);
        Assert.Single(client.World.Received("player/accept-punishment"));
        Assert.False(popup.Node.Active);
    }

    /// <summary>
    /// Type 14 has words of its own, while the unknown 99 falls back to a general sentence.
    /// </summary>
    [Theory]
    [InlineData(14, "Maren, your account is banned because of what you wrote.")]
    [InlineData(99, "Maren, your account is banned for the moment.")]
    public void Every_kind_of_ban_has_its_words(int type, string words)
    {
        using var client = new HeadlessClient();
        // Doubled braces stand for single ones in an interpolated string, so type 14 gives
        // {"type":14}.
        client.World.Faults.ChangeAnswers(answer => answer.Replace("null", $"{{\"type\":{type}}}", StringComparison.Ordinal), to: "");
        client.Open(DetailWindows.BannedPopup);
        Assert.StartsWith(words, client.Windows.GetWindow<BannedPopupController>(DetailWindows.BannedPopup)!.banDescription, StringComparison.Ordinal);
    }

    [Fact]
    public void The_line_among_the_news_leads_to_the_reason()
    {
        using var client = new HeadlessClient();
        client.World.Faults.ChangeAnswers(static answer => answer.Replace("null", """{"type":3}""", StringComparison.Ordinal), int.MaxValue, to: "");
        // The menu has to be open before the line about the ban can be tapped.
        ViewModel.GetInstanceOf<LeftMenuController>()!.swipeablePanel!.ToggleExpanded();
        client.Run(seconds: 1);
        client.Program.TapText(Translate.DoTranslate("main_banned"));
        client.Run(seconds: 1);
        // The tap must open the popup and no other window beside it.
        Assert.Equal([DetailWindows.BannedPopup], client.Windows.OpenWindows.Select(static window => window.WindowID));
    }

    [Fact]
    public void Without_a_reason_it_says_at_least_that_the_account_is_banned()
    {
        // The answers are left unchanged, so the popup opens without a ban to describe and still
        // needs a text.
        using var client = new HeadlessClient();
        client.Open(DetailWindows.BannedPopup);
        Assert.NotEmpty(client.Windows.GetWindow<BannedPopupController>(DetailWindows.BannedPopup)!.banDescription);
    }
}
