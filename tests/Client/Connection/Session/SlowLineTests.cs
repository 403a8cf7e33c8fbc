/*
 * Slows the server's answers or catches the client before they arrive, and checks that taps,
 * typing and requests still come out right. World.AnswerAfter sets the delay, and ForgetReceived
 * empties the server's record so that only later requests are counted. Run then stops in the
 * middle of a wait, while Wait goes on until the answer is there. Two tests look only at the
 * client's own windows: one at typing right after a tap, one at the popup for links.
 */
using DODezade;
using DODezade.MainUI.SwipeableMenus;
using DODezade.UIComponents.Windows;

namespace Velmora.Tests.Client.Session;

/// <summary>What the player sees and does while an answer is on its way.</summary>
public sealed class SlowLineTests
{
    [Fact]
    public void The_village_that_was_tapped_last_is_marked_until_it_opens()
    {
        using var client = new HeadlessClient();
        client.World.AnswerAfter(seconds: 0.8);
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        var other = menu.villages!.First(village => village.id != menu.currentVillageId);
        var change = menu.ChangeVillage(other);
        client.Run(seconds: 0.5);
        // The answer takes 0.8 seconds and only 0.5 have passed, so the mark stands for a wish and
        // not yet for a change.
        Assert.Equal(other.id, menu.nextVillageId);
        var meant = menu.villages!.Last(village => village.id != other.id);
        // The second tap comes while the first change is still on its way, and has to take its
        // place.
        client.Wait(menu.ChangeVillage(meant));
        Assert.Equal(meant.id, menu.nextVillageId);
        client.Wait(change);
        // The first change has been waited for as well, so its late answer can't bring its village
        // back. 0 means that no change is awaited.
        Assert.Equal((0, meant.id), (menu.nextVillageId, OwnPlayer.Get().currentVillageId));
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void What_is_at_work_is_asked_once()
    {
        using var client = new HeadlessClient();
        client.Run(seconds: 5);
        client.World.AnswerAfter(seconds: 0.3);
        client.World.ForgetReceived();
        client.Open(DetailWindows.BuildingActivitiesPopup);
        // The main screen asks for the village, too.
        OwnVillage.GetCurrent()!.Update((int)OwnVillage.Query.All);
        client.Run(seconds: 1);
        // The popup and the update of the village want the same data at nearly the same time. The
        // requests have to be joined, so each building is found in a single query.
        foreach (var building in new[] { "townHall", "hospital", "marketplace" })
            Assert.Single(client.World.ReceivedQueries($"{building} {{"));
    }

    [Fact]
    public void Whoever_types_at_once_after_a_tap_loses_no_letter()
    {
        using var client = new HeadlessClient();
        client.Opener.ShowNewMessagePopup();
        client.Run(seconds: 1);
        client.Program.TapText("To");
        // No time passes between the tap and these letters, so they arrive before the field may be
        // ready. They must be kept and stand in front of the later ones.
        client.Program.Type("Tam");
        client.Run(seconds: 1);
        client.Program.Type("sin");
        client.Run(seconds: 0.1);
        Assert.Equal("Tamsin", client.Windows.OpenWindows[^1].Node.GetInChildren<TextField>().First().Text);
    }

    [Fact]
    public void A_letter_full_of_reports_asks_for_a_few_at_once_and_for_all_in_the_end()
    {
        const int Links = 40;
        using var client = new HeadlessClient();
        var letter = client.Wait(MessagePagination.PromiseGetFromOwnPlayerMessagesIncoming(1)).Value!.edges![0].node!;
        client.World.With(world =>
        {
            // The letter is rewritten on the server after the client has its entry, so the links
            // are met only when the letter is opened.
            var written = world.State.Letters.Find(other => other.Id == letter.id)!;
            (written.Occasion, written.Text) = (null, string.Join(' ', Enumerable.Range(900_001, Links).Select(static id => $"[report]{id}|k[/report]")));
        });
        client.World.AnswerAfter(seconds: 1);
        client.World.ForgetReceived();
        client.Opener.ShowMessageFullViewPopup(letter);
        client.Run(seconds: 20);
        // One query can ask for several reports. Splitting its text gives one piece more than
        // there are reports, hence the minus 1, and the sums are taken over the queries that came
        // at the same moment.
        var asked = client.World.ReceivedQueries(" report(").GroupBy(static query => query.At, static query => query.Body.Split(" report(").Length - 1).Select(Enumerable.Sum).ToList();
        Assert.InRange(asked.Max(), 1, 6);
        // The limit of 6 at a time must not drop a link: the sums add up to 40.
        Assert.Equal(Links, asked.Sum());
    }

    [Fact]
    public void A_new_player_hears_that_no_troops_march_once_it_is_known()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        world.AnswerAfter(seconds: 0.5);
        using var client = new HeadlessClient(world: world, isToured: true);
        // The first answers need half a second, so nothing is known of troops yet and nothing may
        // be claimed.
        Assert.Throws<InvalidOperationException>(() => client.Program.Find(Translate.DoTranslate("main_noMovements")));
        client.Run(seconds: 3);
        client.Program.Find(Translate.DoTranslate("main_noMovements"));
    }

    /// <summary>
    /// What stands before an '@' in a link is a user name and not the host. The first row looks
    /// like the game's own site but leads to the host behind that sign.
    /// </summary>
    [Theory]
    [InlineData("https://www.velmora.example@evil.example/", "evil.example")]
    [InlineData("https://forum.example/x", "forum.example")]
    public void A_link_says_who_is_at_its_other_end(string link, string host)
    {
        using var client = new HeadlessClient();
        client.Opener.ShowPopup<ExternalLinkPopupController>(DetailWindows.ExternalLink, popup => popup.Setup(link + new string('a', 3000)));
        client.Run(seconds: 1);
        client.Program.Find(host);
        // The 3000 letters added to the link must not push the button out of the screen, whose
        // height is taken as 960 here.
        Assert.InRange(client.Program.Find("Open the page").Box.WorldRect.Center.Y, 0, 960);
        client.Program.TapText("Open the page");
        Assert.Single(client.Program.Pages);
    }
}
