/*
 * Checks what the alliance windows, the embassy and the contribution popup show and do when the
 * world changes around them. Tests set up the simulated world through client.World.With, drive the
 * windows by taps or by setting fields of their controllers, and compare the controllers, the
 * visible texts and the world afterwards. Time passes only as the client is run or made to wait,
 * so a delayed answer can be overtaken on purpose. A text that must be absent is checked by
 * expecting Find to throw InvalidOperationException.
 */
using DODezade.Scripts.UIComponents.Windows.EmbassyWindow;
using DODezade.UIComponents.Windows.AllianceInfo;
using DODezade.UIComponents.Windows.Statistics;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Social;

public sealed class AllianceTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_gift_never_exceeds_what_a_day_allows_and_arrives()
    {
        var popup = (AllianceBonusContributePopup)client.Open(DetailWindows.AllianceBonusContributePopup);
        // Noted before giving, since the popup's limit shrinks with each gift.
        var limit = popup.maxContributionLimit;
        // With a limit this high, 300 and half of the limit fit together, and what remains is less
        // than the iron asked for.
        Assert.True(limit > 900);

        (popup.wood, popup.clay, popup.iron) = (300, limit / 2, limit);
        // Only the last resource is cut. With a limit of 1000, wood keeps 300, clay 500, and iron
        // gets the remaining 200, so the sum is exactly the limit.
        Assert.Equal((300, limit / 2, limit), (popup.wood, popup.clay, popup.resultResourceSum));
        popup.use3X = true;
        // Tripled amounts must still fit the limit. It need not be divisible by three, so up to
        // two may be lost: 1000 allows 333 × 3 = 999.
        Assert.InRange(popup.resultResourceSum, limit - 2, limit);

        // Tripling is switched off first, so that the 100 count once and the limit falls by
        // exactly 100.
        popup.use3X = false;
        (popup.wood, popup.clay, popup.iron) = (100, 0, 0);
        client.Wait(popup.Contribute());
        client.Run(seconds: 1);
        // The popup is set up again for a bonus, and the remaining limit is compared only after
        // that.
        popup.Setup(OwnAllianceBonus.Type.CPProduction);
        client.Run(seconds: 1);

        Assert.Equal(limit - 100, popup.maxContributionLimit);
    }

    [Fact]
    public void Members_stand_below_the_beginning_of_a_long_description()
    {
        client.World.With(static world =>
        {
            // Forty lines are enough to push the list of members out of sight once the whole text
            // is shown.
            var texts = world.AllianceOf(world.Human)!.Texts;
            (texts[0], texts[1]) = (string.Join('\n', Enumerable.Repeat("We plough, they dig.", 40)), "All of it");
        });
        client.Open(DetailWindows.AllianceInfo).SetWindowTab(1);
        client.Run(seconds: 1);
        Assert.True(IsInSight());
        client.Tap("kit_showAll");
        Assert.False(IsInSight());

        // What is short needs no button.
        client.World.With(static world => world.AllianceOf(world.Human)!.Texts[0] = "We plough.");
        // The text was changed in the world only, so the window is opened again to show the short
        // one.
        client.Open(DetailWindows.AllianceInfo).SetWindowTab(1);
        client.Run(seconds: 1);
        Assert.True(IsInSight());
        Assert.DoesNotContain(client.Shown<TextButton>(), static button => button.Text == Translate.DoTranslate("kit_showAll"));

        // Compares one edge only: the title counts as in sight while its box has a greater Y than
        // the box of the scroll view around it. Showing the whole text moves the title down and
        // turns this false, so Y grows upwards.
        bool IsInSight()
        {
            var title = client.Shown<Label>().First(static label => label.Text == Translate.DoTranslate("alliance_members"));
            return title.Sibling<Box>().WorldRect.Y > title.Node.GetInParents<ScrollView>()!.Sibling<Box>().WorldRect.Y;
        }
    }

    [Theory]
    [InlineData(DetailWindows.AllianceInfo)]
    [InlineData(DetailWindows.Embassy)]
    public void Who_has_joined_since_the_last_visit_is_counted(DetailWindows window)
    {
        // The first visit leaves an older count of members behind, which the second visit must not
        // show.
        client.Open(window).Hide();
        // The newcomer is written straight into the state, so nothing tells the client of him.
        // First throws if everybody already has an alliance.
        client.World.With(static world => world.State.Players.First(static player => player.AllianceId is null).AllianceId = world.Human.AllianceId);
        // Counted after he has joined, so the number includes him.
        var members = client.World.With(static world => world.MembersOf(world.AllianceOf(world.Human)!).Count());
        client.Open(window);
        Assert.Equal(members, OwnAlliance.Get(OwnPlayer.Get().alliance!.id).membersCount);
    }

    [Fact]
    public void Who_gives_for_gold_sees_that_it_counted_three_times()
    {
        // A known sum of gold, from which the price can be subtracted below.
        client.World.With(world => world.Human.Gold = 500);
        var popup = (AllianceBonusContributePopup)client.Open(DetailWindows.AllianceBonusContributePopup);
        (popup.use3X, popup.wood) = (true, 100);
        Assert.Equal(300, popup.resultResourceSum);
        client.Wait(popup.Contribute());
        client.Run(seconds: 1);

        client.Program.Find("You have tripled your contribution!");
        client.World.With(world => Assert.Equal(500 - popup.goldPrice, world.Human.Gold));
        // Without this, a price of zero would let the comparison of the gold pass although nothing
        // was paid.
        Assert.True(popup.goldPrice > 0);
    }

    [Fact]
    public void Who_thinks_of_gold_only_after_giving_has_not_given_three_times()
    {
        var popup = (AllianceBonusContributePopup)client.Open(DetailWindows.AllianceBonusContributePopup);
        popup.wood = 100;
        // The answer is held back for a second, so the switch below is set while the gift is still
        // on its way.
        client.World.AnswerAfter(seconds: 1);
        var answer = popup.Contribute();
        popup.use3X = true;
        client.Wait(answer);
        // What counts is how the gift was sent, not how the switch stands when the answer arrives.
        // The popup also has to close, as after any plain gift.
        Assert.Equal((false, false), (popup.hasTripled, popup.IsRunning));
    }

    [Fact]
    public void What_is_chosen_after_a_tripled_gift_stays_chosen()
    {
        var popup = (AllianceBonusContributePopup)client.Open(DetailWindows.AllianceBonusContributePopup);
        (popup.wood, popup.use3X) = (100, true);
        client.World.AnswerAfter(seconds: 1);
        client.Wait(popup.Contribute());
        // Chosen after the answer has come, while the popup still shows the tripled gift.
        popup.clay = 50;
        client.Run(seconds: 3);
        // The given wood is back at zero, but the new clay outlives the three seconds. A late
        // reset of the popup would clear both.
        Assert.Equal((true, 0, 50), (popup.hasTripled, popup.wood, popup.clay));
    }

    [Fact]
    public void On_a_slow_line_a_gift_is_chosen_at_once_and_stays_when_the_one_before_has_arrived()
    {
        var popup = (AllianceBonusContributePopup)client.Open(DetailWindows.AllianceBonusContributePopup);
        (popup.wood, popup.use3X) = (100, true);
        client.World.AnswerAfter(seconds: 1);
        // Nobody waits for this gift: the popup is hidden while its answer is still outstanding.
        popup.Contribute().Done();
        popup.Hide();
        // The same popup object opens again for another bonus, which is why the variable from
        // above can still be used.
        client.Opener.ShowPopup<AllianceBonusContributePopup>(DetailWindows.AllianceBonusContributePopup, static popup => popup.Setup(OwnAllianceBonus.Type.SmithyPower));
        // Half a second is less than the delay of the answer, so the first gift is still under way
        // when clay is chosen.
        client.Run(seconds: 0.5);
        popup.clay = 50;
        Assert.Equal(50, popup.clay);
        // Long enough for the old answer to arrive. It must neither mark the new choice as tripled
        // nor empty it.
        client.Run(seconds: 4);
        Assert.Equal((false, 50), (popup.hasTripled, popup.clay));
    }

    [Fact]
    public void A_gift_goes_to_the_chosen_bonus_and_to_none_that_is_as_high_as_it_goes()
    {
        var before = client.World.With(static world =>
        {
            // Far more than the bonus at index 1 can use, so it stands at its highest level.
            world.AllianceOf(world.Human)!.Donated[1] = 10_000_000;
            return world.AllianceOf(world.Human)!.Donated[3];
        });
        client.Open(DetailWindows.AllianceInfo);
        client.Run(seconds: 1);
        client.Tap("alliance_give");
        var popup = (AllianceBonusContributePopup)client.Windows.OpenWindows[^1];
        popup.wood = 100;
        // The segments stand in the order of Donated, so index 1 is the full bonus and index 3 the
        // one that receives the gift.
        client.Tap(client.Shown<Segment>().ElementAt(1));
        Assert.Equal("Bonus maximized", client.Shown<Button>().Last().Reason);
        client.Tap(client.Shown<Segment>().ElementAt(3));
        client.Tap("alliance_giveNow");
        client.Run(seconds: 1);
        // The wood chosen at the start has survived both changes of the bonus.
        Assert.Equal(before + 100, client.World.With(static world => world.AllianceOf(world.Human)!.Donated[3]));
    }

    [Fact]
    public void A_bonus_at_its_highest_level_has_a_full_bar()
    {
        client.World.With(world => world.AllianceOf(world.Human)!.Donated[0] = 10_000_000);
        // Other bars may be on the page, so only those of the reward kind are taken. They too
        // follow the order of Donated.
        var bars = client.Open(DetailWindows.AllianceInfo).Node.GetInChildren<Progress>().Where(bar => bar.Kind == ProgressKind.Reward).ToList();
        Assert.Equal(1, bars[0].Value);
        // The second bar has to stay visibly below full, or a page that fills each bar would pass
        // as well.
        Assert.InRange(bars[1].Value, 0, 0.999f);
    }

    [Fact]
    public void A_gift_goes_to_the_first_bonus_that_can_still_grow()
    {
        client.World.With(world => world.AllianceOf(world.Human)!.Donated[0] = 10_000_000);
        client.Open(DetailWindows.AllianceInfo);
        client.Program.TapText("Training speed");
        client.Run(seconds: 1);
        // This client has not opened the popup before, so a missing key proves that the tap did
        // not open it.
        Assert.False(client.Windows.InstantiatedWindows.ContainsKey(DetailWindows.AllianceBonusContributePopup));
        client.Program.TapText("Give resources");
        client.Run(seconds: 1);
        var popup = (AllianceBonusContributePopup)client.Windows.InstantiatedWindows[DetailWindows.AllianceBonusContributePopup];
        // Index 0 is full, so the choice moves on to the next bonus that can grow.
        Assert.Equal(OwnAllianceBonus.Type.CPProduction, popup.selectedBonus);
        popup.Hide();

        client.World.With(world => Array.Fill(world.AllianceOf(world.Human)!.Donated, 10_000_000));
        // The open window knows nothing of the change in the world until the bonuses are fetched
        // again.
        client.Wait(OwnAllianceBonuses.PromiseGetFromOwnAllianceBonuses(OwnPlayer.Get().alliance!.id));
        client.Run(seconds: 1);
        client.Program.TapText("Give resources");
        client.Run(seconds: 1);
        // The popup exists by now and stays among the instantiated windows. Whether it opened can
        // only be told by whether it is running.
        Assert.False(popup.IsRunning);
        client.Program.Find("All bonuses are as high as they go.");
    }

    [Fact]
    public void Whoever_was_removed_is_gone_from_the_open_list()
    {
        var page = (OwnAllianceProfileTabController)client.Open(DetailWindows.AllianceInfo).SetWindowTab(1)!;
        client.Run(seconds: 1);
        // A number and not the list, because the list is expected to change.
        var before = page.allianceMembers!.Count;
        var kick = client.Opener.ShowAllianceKickMember(page.allianceMembers.First(member => member!.player!.id != OwnPlayer.Get().id)!.player!)!;
        kick.password = client.World.Password;
        client.Wait(kick.KickPlayer());
        client.Run(seconds: 1);
        // Read from the same page without opening it again: the open list has to follow by itself.
        Assert.Equal(before - 1, page.allianceMembers.Count);
    }

    [Fact]
    public void Without_an_alliance_the_window_only_tells_how_to_join_one()
    {
        client.World.With(world => world.Leagues.Leave(world.Human));
        client.Wait(OwnPlayer.PromiseGet());
        var window = client.Open(DetailWindows.AllianceInfo);
        window.SetWindowTab(2);
        client.Run(seconds: 1);
        // Tab 2 was asked for, but without an alliance the window stays on its first tab.
        Assert.Equal(0, window.currentWindowTab);
        client.Program.Find("You have no alliance");
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("Pacts"));
    }

    /// <summary>The window was open before, when there was nothing to show yet.</summary>
    [Fact]
    public void Whoever_has_founded_an_alliance_finds_it_in_its_window()
    {
        client.World.With(world => world.Leagues.Leave(world.Human));
        client.Wait(OwnPlayer.PromiseGet());
        client.Open(DetailWindows.AllianceInfo);
        client.Program.TapText("To the embassy");
        client.Run(seconds: 1);
        client.Program.TapText("Found an alliance");
        client.Run(seconds: 1);
        // No field is tapped first, so the name field has to be ready for typing as soon as the
        // form opens.
        client.Program.Type("Oak and Water");
        // Something is still missing: on to that.
        client.Program.Press(Key.Enter);
        client.Program.Type("WATER");
        client.Program.Press(Key.Enter);
        client.Run(seconds: 1);
        var embassy = ViewModel.GetInstanceOf<EmbassyMainTabController>()!;
        // The new alliance must be the current one and also appear in the embassy's list of those
        // nearby.
        Assert.Contains(embassy.currentAlliance!.id, embassy.embassy!.nearbyAlliances!.Select(static near => near!.alliance!.id));
        client.Program.TapText("Go to the alliance");
        client.Run(seconds: 1);

        client.Program.Find("Give resources");
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("You have no alliance"));
    }

    [Fact]
    public void The_last_member_learns_that_the_alliance_ends_with_him_and_then_what_he_can_do()
    {
        client.World.With(static world =>
        {
            // ToArray comes before the loop because leaving changes the membership that the query
            // reads.
            foreach (var other in world.MembersOf(world.AllianceOf(world.Human)!).Where(member => member != world.Human).ToArray())
                world.Leagues.Leave(other);
        });
        var page = client.Open(DetailWindows.Embassy).SetWindowTab(1)!;
        client.Run(seconds: 1);
        var scroll = page.Node.GetInChildren<ScrollView>().First();
        // Far beyond the end of the page, so that the view starts out scrolled down.
        scroll.Scrolled = 10_000;
        client.Run(seconds: 0.5);
        client.Program.TapText("Leave the alliance");
        client.Run(seconds: 1);
        client.Program.Find("You are its last member: the alliance ends with you.");

        // He leaves through the world and not through the popup, which is therefore hidden by
        // hand.
        client.World.With(static world => world.Leagues.Leave(world.Human));
        client.Windows.InstantiatedWindows[DetailWindows.LeaveAlliance].Hide();
        client.Wait(OwnPlayer.PromiseGet());
        client.Run(seconds: 1);
        // The page now shows something else, and it has to begin at its top instead of where the
        // old one was scrolled to.
        Assert.Equal(0, scroll.Scrolled);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Whoever_is_put_out_sees_no_more_of_the_alliance(int page)
    {
        client.Open(DetailWindows.AllianceInfo).SetWindowTab(page);
        client.Run(seconds: 1);
        // The window stays open. Only the fetch of the player below tells the client that he is
        // out.
        client.World.With(world => world.Leagues.Leave(world.Human));
        client.Wait(OwnPlayer.PromiseGet());
        client.Run(seconds: 1);
        client.Program.Find("You have no alliance");
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("Pacts"));
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("Give resources"));
        // Parts of the page that still expect an alliance must not fail while it disappears.
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>
    /// The cases fit five ranks above the player, but no less than one: 30 gives 25, 7 gives 2, 6
    /// gives 1, and 1 stays at 1 instead of falling to -4.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(6, 1)]
    [InlineData(7, 2)]
    [InlineData(30, 25)]
    public void A_ranking_begins_a_little_above_the_player(int own, int first) => Assert.Equal(first, StatisticsWindowMainController.StartRank(own));
}
