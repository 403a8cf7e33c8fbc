/*
 * Checks how resources are exchanged, from the bare arithmetic of Share.RoundRobin to the popup
 * that the player fills in, and at the end how an alliance is left. Most tests prepare the world
 * while the client is built, open the popup plainly or with a goal, type, lock or share amounts,
 * press the exchange button and read stock and gold from the world. Stores grow and armies eat
 * while the client runs, so many checks use ranges or rounded numbers. Where the stock shrinks
 * behind the popup, the first press has to shorten the amounts and a second one pays.
 */
using System.Globalization;
using DODezade.Scripts.UIComponents.Windows.EmbassyWindow;
using DODezade.UIComponents.Popups.ExchangeResources;
using DODezade.UIComponents.Windows;
using Velmora.Game.Session;
using Velmora.Rules;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Economy;

/// <summary>
/// Each client is built inside its test, because the preparation differs and is passed to the
/// constructor; using ends it even when an assertion throws.
/// </summary>
public sealed class ExchangeTests
{
    /// <summary>
    /// In the first row 70 is taken from three places: 23 each makes 69, and the last one comes
    /// from the first of them, leaving 976, 977, 977. A negative amount gives instead: 10 become 4,
    /// 3 and 3. In the last row the three hold 3000 of the 5000 asked for, so they end at 0 and
    /// 2000 are left.
    /// </summary>
    [Theory]
    [InlineData(70, 0, new[] { 1100, 976, 977, 977 }, 0)]
    [InlineData(-10, 2, new[] { 1104, 1003, 1000, 1003 }, 0)]
    [InlineData(5000, 0, new[] { 1100, 0, 0, 0 }, 2000)]
    public void What_one_resource_gains_the_others_give_in_turn(int toTake, int changed, int[] expected, int left)
    {
        int[] amounts = [1100, 1000, 1000, 1000];
        // The amounts are changed in place and the return value is what found no place. The
        // predicate names the place to leave alone, here the one the player has just changed.
        Assert.Equal(left, Share.RoundRobin(amounts, [1500, 1500, 1500, 1500], toTake, place => place == changed));
        Assert.Equal(expected, amounts);
    }

    [Fact]
    public void Each_resource_becomes_as_much_as_was_typed()
    {
        using var client = new HeadlessClient(static world => world.VillagesOf(world.Human).First().Stock = [4000, 4000, 4000, 4000]);
        client.Open(DetailWindows.ExchangeResources);
        // Less first: together they can't be more than there are.
        foreach (var (field, amount) in new[] { (0, "1500"), (1, "2500"), (3, "6500"), (2, "5500") })
            client.Write(field, amount);
        // Read back from the fields rather than taken from the typed texts, so that the
        // differences and the final stock are compared with what the player really saw.
        var shown = client.Shown<Input>().Select(static input => int.Parse(input.Text, CultureInfo.InvariantCulture)).ToList();
        // The popup shows each change against the 4000 at the start: 1500 reads as −2,500 and 6500
        // as +2,500. The typed amounts add up to 16,000, exactly what is there, hence a rest of 0.
        client.Reads([.. shown.Select(static amount => (amount - 4000).ToString("+#,0;−#,0", CultureInfo.InvariantCulture)), "Rest", "0"]);
        client.Tap("exchange_button");
        var stock = client.World.With(static world => world.VillagesOf(world.Human).First().Stock);
        // Whole thousands hide the little that grows meanwhile. Field 2 was given 5500 and field 3
        // 6500, although they were typed in the other order.
        Assert.Equal([1, 2, 5, 6], stock.Select(static amount => (int)(amount / 1000)));
        // The stock may exceed the shown amount by up to 5 for what grew, but nothing may be
        // missing.
        Assert.All(stock.Zip(shown), static pair => Assert.InRange(pair.First - pair.Second, 0, 5));
    }

    [Fact]
    public void An_army_that_eats_the_stores_empty_is_fed_however_long_its_lord_counts()
    {
        using var client = new HeadlessClient(static world =>
        {
            // The 60,000 men eat from the last resource, which starts lowest. The amounts wanted
            // below come to 1000 + 9000 + 9000 + 11,000 = 30,000, the whole stock, so whatever is
            // eaten during the wait leaves them short.
            var home = world.VillagesOf(world.Human).First();
            (home.Stock, home.Troops[0]) = ([9000, 9000, 9000, 3000], 60_000);
        });
        client.Open(DetailWindows.ExchangeResources);
        client.Write(0, "1000");
        client.Write(3, "11000");
        client.Run(seconds: 30);
        client.Tap("exchange_button");
        // Up to 2000 may be missing from the 11,000 typed, but the exchange must go through; a
        // refusal would leave this store below its first 3000.
        Assert.InRange(client.World.With(static world => world.VillagesOf(world.Human).First().Stock[3]), 9000, 11000);
    }

    /// <summary>
    /// The number of men sets how fast food disappears, and entered how many fields the player has
    /// typed himself. Only the largest army with four typed fields brings the notice.
    /// </summary>
    [Theory]
    [InlineData(600, 1, false)]
    [InlineData(3_000, 1, false)]
    [InlineData(3_000, 4, false)]
    [InlineData(60_000, 4, true)]
    public void An_army_that_eats_is_no_news_until_much_of_what_was_entered_is_gone(int men, int entered, bool isTold)
    {
        using var client = new HeadlessClient(world =>
        {
            var home = world.VillagesOf(world.Human).First();
            (home.Stock, home.Troops[0]) = ([9000, 9000, 9000, 9000], men);
        });
        client.Open(DetailWindows.ExchangeResources);
        for (var field = 0; field < entered; field++)
            client.Write(field, "5000");
        client.Run(seconds: 60);
        Assert.Equal(isTold, client.Windows.OpenWindows[^1].Node.Says().Contains(Translate.DoTranslate("exchange_shortened")));
        // The rest must stay 0 in each row: what is eaten is taken off the wanted amounts, whether
        // or not the player is told.
        client.Reads("Rest", "0");
        // With a single typed field the other three can bear the loss, so the player's own number
        // must stay as it was.
        if (entered == 1)
            Assert.Equal("5000", client.Shown<Input>().First().Text);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(600, false)]
    [InlineData(0, true)]
    [InlineData(600, true)]
    public void What_was_too_little_is_enough_once_it_has_grown(int men, bool isShared)
    {
        using var client = new HeadlessClient(world =>
        {
            // These add up to 2390, while 600 of each need 2400. Ten are missing, few enough to
            // grow within the minute below, even with 600 men eating.
            var home = world.VillagesOf(world.Human).First();
            (home.Stock, home.Troops[0]) = ([500, 600, 600, 690], men);
        });
        client.Opener.ShowExchangeResourcesForCelebration(new(600));
        client.Run(seconds: 0.5);
        if (isShared)
            client.Tap("exchange_share");
        client.Program.Find("Celebration not possible");
        client.Run(seconds: 60);
        // Sharing placed just what was there at the time, so it is pressed again to place what has
        // grown since.
        if (isShared)
            client.Tap("exchange_share");
        client.Program.Find("Celebration possible");
    }

    /// <summary>An army eats while its lord goes back to give his order.</summary>
    [Theory]
    [InlineData(0, "")]
    [InlineData(600, "")]
    [InlineData(600, "exchange_share")]
    [InlineData(600, "exchangeResources_distributeAuto")]
    public void What_a_goal_needs_is_there_until_it_is_ordered(int men, string choice)
    {
        using var client = new HeadlessClient(world =>
        {
            // The stock is 8590 and the goal 8600, so the test starts just short. It goes on as
            // soon as the goal can be met, when there is hardly anything to spare for the army.
            var home = world.VillagesOf(world.Human).First();
            (home.Stock, home.Troops[0]) = ([4000, 600, 3980, 10], men);
        });
        client.Opener.ShowExchangeResourcesForCelebration(new([2900, 2000, 1500, 2200]));
        // The limit is wide because growth has to make up the missing ten while the army eats part
        // of it.
        client.RunUntil(() => client.Windows.OpenWindows[^1].Node.Says().Contains("Celebration possible"), atMost: 600);
        if (choice == "exchange_share")
        {
            client.Tap(choice);
        }
        else if (choice.Length > 0)
        {
            client.Tick(Translate.DoTranslate(choice));
            // Chooses where the surplus goes, and by that whether any of it lies where the army
            // eats.
            client.Tap(client.Shown<Segment>().ElementAt(1));
        }

        client.Tap("exchange_button");
        // Ten more seconds pass before the stock is read, so the goal has to hold for a while
        // after the exchange and not just at the moment of the press.
        client.Run(seconds: 10);
        var stock = client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            world.Settle(home);
            return home.Stock;
        });
        // Each resource is compared with its own part of the goal; the message lists the whole
        // stock, so a failure shows which one fell short.
        Assert.True(stock is [>= 2900, >= 2000, >= 1500, >= 2200], string.Join(", ", stock));
    }

    [Fact]
    public void A_rest_goes_where_nothing_is_locked_or_costs_no_gold()
    {
        using var client = new HeadlessClient(static world => world.VillagesOf(world.Human).First().Stock = [4000, 4000, 4000, 4000]);
        var gold = client.World.With(static world => world.Human.Gold);
        client.Opener.ShowExchangeResourcesForCelebration(new(600));
        client.Run(seconds: 0.5);
        // The goal takes 2400 of the 16,000, and the remaining 13,600 shared evenly add 3400 to
        // each 600. That is the 4000 already there, so nothing changes hands and no gold may be
        // taken.
        client.Tick(Translate.DoTranslate("exchangeResources_distributeAuto"));
        client.Tap("exchange_button");
        Assert.Equal(gold, client.World.With(static world => world.Human.Gold));
        client.Windows.OpenWindows[^1].Hide();

        client.Opener.ShowExchangeResourcesForCelebration(new(600));
        client.Run(seconds: 0.5);
        // The option is not ticked again: the popup has to remember it from the first time.
        client.Program.Find("What is left over is shared out, too.");
        client.Tap("exchangeResources_lockAmount", which: 0);
        client.Tap("exchangeResources_lockAmount", which: 2);
        client.Tap("exchange_button");
        // Locks hold the first and third at 600, so the 13,600 left go to the other two: 600 +
        // 6800 = 7400. Cutting to tens hides what grows during the test.
        Assert.Equal([600, 7400, 600, 7400], client.World.With(static world => world.VillagesOf(world.Human).First().Stock.Select(static amount => (int)amount / 10 * 10)));

        client.Open(DetailWindows.ExchangeResources);
        // With the other three locked, the 500 taken from the first have nowhere to go.
        for (var other = 1; other < 4; other++)
            client.Tap("exchangeResources_lockAmount", other);
        client.Write(0, "100");
        client.Tap("exchange_button");
        // Two gold in all is the price of the exchange with two locks; neither the even sharing
        // before it nor this last press may cost anything.
        Assert.Equal(gold - 2, client.World.With(static world => world.Human.Gold));
    }

    /// <summary>The same player is building in another window.</summary>
    [Theory]
    [InlineData(true, 9000)]
    [InlineData(false, 9000)]
    [InlineData(false, 1000)]
    public void Whoever_has_spent_some_meanwhile_hears_of_it_before_he_pays(bool isTold, int amount)
    {
        using var client = new HeadlessClient(static world => world.VillagesOf(world.Human).First().Stock = [4000, 4000, 4000, 4000]);
        client.Open(DetailWindows.ExchangeResources);
        client.Write(1, amount.ToString(CultureInfo.InvariantCulture));
        var gold = client.World.With(static world =>
        {
            // The stock drops from 16,000 to 13,000 while the popup still plans with the old sum,
            // so the wanted amounts can no longer be paid for.
            world.VillagesOf(world.Human).First().Stock = [2000, 3000, 4000, 4000];
            return world.Human.Gold;
        });
        // The client learns of the loss either by fetching the village or by the press itself.
        // Both ways must end in the same notice with the gold untouched.
        if (isTold)
            client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        else
            client.Tap("exchange_button");
        client.Run(seconds: 1);
        client.Program.Find(Translate.DoTranslate("exchange_shortened"));
        Assert.Equal(gold, client.World.With(static world => world.Human.Gold));

        client.Tap("exchange_button");
        // The second press pays 2 gold, and the typed amount arrives in full, be it 9000 or 1000:
        // the 3000 lost come off the other resources.
        Assert.Equal([amount, gold - 2], client.World.With(static world => new[] { (int)world.VillagesOf(world.Human).First().Stock[1], world.Human.Gold }));
    }

    [Fact]
    public void What_was_refused_is_taken_back_once_it_is_shared_out_anew()
    {
        using var client = new HeadlessClient(static world => world.VillagesOf(world.Human).First().Stock = [4000, 4000, 4000, 4000]);
        client.Opener.ShowExchangeResourcesForCelebration(new([2000, 100, 100, 100]));
        client.Run(seconds: 0.5);
        client.Tick(Translate.DoTranslate("exchangeResources_distributeAuto"));
        // The segment at index 3 sends the surplus to the resource at index 2, as the last check
        // shows.
        client.Tap(client.Shown<Segment>().ElementAt(3));
        // Takes 3000 away without telling the client, so the next press is refused and the popup
        // has to share out anew.
        client.World.With(static world => world.VillagesOf(world.Human).First().Stock = [4000, 4000, 4000, 1000]);
        client.Tap("exchange_button");
        client.Program.Find(Translate.DoTranslate("exchange_shortened"));
        // The refusal belonged to the old amounts; left standing, it would contradict the new
        // ones.
        Assert.DoesNotContain("You do not have so many resources.", client.Windows.OpenWindows[^1].Node.Says());
        client.Tap("exchange_button");
        // Of the 13,000 now there the goal needs 2300; the other 10,700 join the 100 that the
        // third resource needs itself, which makes about 10,800.
        Assert.True(client.World.With(static world => world.VillagesOf(world.Human).First().Stock[2]) > 10_000);
    }

    /// <summary>He says it himself, or places the resources and reads how many they are enough for.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whom_the_player_exchanged_for_is_chosen_for_training(bool isAutomatic)
    {
        // The third store is empty, so units that need this resource can't be trained without an
        // exchange first.
        using var client = new HeadlessClient(static world => world.VillagesOf(world.Human).First().Stock = [9000, 9000, 0, 9000]);
        client.Open(DetailWindows.Barracks).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Tap(client.Shown<Tile>().ElementAt(1));
        client.Tap("exchange_title");
        if (isAutomatic)
        {
            // With a goal in units, field 0 takes their number, and the popup works out the
            // resources.
            client.Write(0, "14");
        }
        else
        {
            client.Tick(Translate.DoTranslate("exchangeResources_distributeAuto"));
            var cost = ((ExchangeResourcesController)client.Windows.OpenWindows[^1]).targetResources.GetAsArray();
            // The resource fields follow the one for the number, hence type + 1. Three more than
            // fourteen units cost must still read as fourteen: at a price of 100 that is 1403,
            // short of the 1500 for fifteen.
            for (var type = 0; type < 4; type++)
                client.Write(type + 1, ((cost[type] * 14) + 3).ToString(CultureInfo.InvariantCulture));
        }

        client.Tap("exchange_button");
        // The button carries the number over from the popup, so finding it with 14 shows that the
        // choice reached the barracks.
        client.Tap("Train 14");
        Assert.Equal((2, 14), client.World.With(static world => world.VillagesOf(world.Human).First().Batches.Select(static batch => (batch.Unit, batch.Amount)).Last()));
    }

    [Fact]
    public void What_was_spent_meanwhile_comes_off_what_a_goal_does_not_need()
    {
        var wood = 0;
        using var client = new HeadlessClient(world =>
        {
            var home = world.VillagesOf(world.Human).First();
            // Only 10 below what the store can hold, so the surplus has hardly any room here. The
            // variable is set while the client is built, and the goal below uses it.
            wood = home.StorageCapacity - 10;
            home.Stock = [wood - 1000, 3600, 600, 2600];
        });
        client.Opener.ShowExchangeResourcesForCelebration(new([wood, 600, 600, 600]));
        client.Run(seconds: 0.5);
        // Before this the stock exceeds the goal by 3000 + 2000 - 1000 = 4000. Spending 500 leaves
        // 3500, so the goal can still be met if the loss comes off the surplus.
        client.World.With(static world => world.VillagesOf(world.Human).First().Stock[1] -= 500);
        client.Tap("exchange_button");
        client.Program.Find(Translate.DoTranslate("exchange_shortened"));
        client.Program.Find("Celebration possible");
        client.Tap("exchange_button");
        Assert.True(client.World.With(static world => world.VillagesOf(world.Human).First().Stock[0]) >= wood);
    }

    [Fact]
    public void Resources_are_exchanged_for_gold()
    {
        using var client = new HeadlessClient();
        var popup = (ExchangeResourcesController)client.Open(DetailWindows.ExchangeResources);
        var (before, gold) = (popup.originalResources, OwnPlayer.Get().wallet!.goldAmount);
        // The input counts resources from 1, so 1 is wood here, unlike the fields that
        // client.Write numbers from 0.
        popup.resourcesInput.Set(1, before.wood + 300, updateAmountArray: true);
        client.Run(seconds: 0.2);
        // The others give the 300 at once: the sum stays the same and nothing is left to place.
        Assert.Equal((0, before.wood + 300, before.sum), (popup.rest, popup.resourcesWanted.wood, popup.resourcesWanted.sum));

        client.Wait(popup.Exchange());
        // The wallet is watched separately, as the new gold may reach the client later than the
        // answer to the exchange.
        client.RunUntil(() => OwnPlayer.Get().wallet!.goldAmount < gold);
        client.Run(seconds: 0.5);
        Assert.True(OwnVillage.GetCurrent()!.resources!.resourceAmounts.wood >= before.wood + 300);
        Assert.Equal("", popup.errorMessage);
        Assert.False(popup.IsRunning);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void A_feast_is_paid_once_however_many_were_to_be_trained_before()
    {
        using var client = new HeadlessClient();
        client.Run(seconds: 1);
        client.Opener.ShowExchangeResourcesForTroops(new(OwnPlayer.Get().tribeId, 1, 1));
        var popup = (ExchangeResourcesController)client.Windows.InstantiatedWindows[DetailWindows.ExchangeResources];
        // The test needs more than one here. If this number survived into the feast, its price
        // would be multiplied: three would ask for 7200 instead of 2400.
        Assert.True(popup.desiredBuildableAmount > 1);
        popup.Hide();
        // This must reuse the popup that was just hidden, since the checks below read the same
        // instance.
        client.Opener.ShowExchangeResourcesForCelebration(new(600));
        popup.isAutomatic = true;
        Assert.Equal((600, 2400, true), (popup.resourcesWanted.crop, popup.resourcesWanted.sum, popup.isGoalReached));
    }

    [Fact]
    public void Whoever_has_just_joined_an_alliance_reads_when_he_can_leave()
    {
        // Joining at this very moment starts the waiting time, so the first click must not open
        // the popup.
        using var client = new HeadlessClient(static world => world.AllianceOf(world.Human)!.MemberOf(world.Human).JoinedAt = world.Now);
        var page = client.Open(DetailWindows.Embassy).SetWindowTab(1)!;
        client.Run(seconds: 1);
        var leave = page.Node.GetInChildren<TextButton>().Single(static button => button.Text == Translate.DoTranslate("embassy_ConfirmLeaveAlliance"));
        leave.Click();
        client.Run(seconds: 0.5);
        Assert.DoesNotContain(client.Windows.OpenWindows, static window => window is LeaveAlliancePopup);

        // Moves the entry back by 24 * 3600 = 86,400 seconds, one full day, after which leaving is
        // allowed.
        client.World.With(static world => world.AllianceOf(world.Human)!.MemberOf(world.Human).JoinedAt -= 24 * 3600);
        // The page decides from the client's copy of the alliance, so the new entry time has to be
        // fetched before the same button is clicked again.
        client.Wait(OwnAlliance.PromiseGet(OwnPlayer.Get().alliance!.id));
        leave.Click();
        client.Run(seconds: 0.5);
        Assert.Contains(client.Windows.OpenWindows, static window => window is LeaveAlliancePopup);
    }

    [Fact]
    public void A_wrong_password_keeps_the_player_in_his_alliance_and_is_forgotten()
    {
        using var client = new HeadlessClient();
        var popup = client.Opener.ShowPopup<LeaveAlliancePopup>(DetailWindows.LeaveAlliance)!;
        popup.password = "not this one";
        client.Wait(popup.LeaveAlliance(popup.password));
        Assert.True(popup is { apiError: true, IsRunning: true });
        // Typing anew takes the error back, so it never stands beside a password that was not
        // tried yet.
        popup.password = "another";
        Assert.False(popup.apiError);
        popup.Hide();
        // The popup can be shown again later, so hiding it has to empty the field.
        Assert.Equal("", popup.password);
    }

    [Fact]
    public void Nobody_is_asked_for_a_password_that_he_never_chose()
    {
        // An entry at time 0 lies far enough back that the waiting time can't stand in the way.
        using var client = new HeadlessClient(static world => world.AllianceOf(world.Human)!.MemberOf(world.Human).JoinedAt = 0);
        try
        {
            // Makes the login known to the client beforehand, so that the alliance can be left
            // without typing a password.
            OwnWorlds.Know(client.World.Address.Authority, client.World.PlayerName, client.World.Password);
            client.Open(DetailWindows.LeaveAlliance);
            client.Run(seconds: 0.5);
            client.Program.TapText("Leave the alliance");
            client.RunUntil(static () => OwnPlayer.Get().alliance is null);
        }
        finally
        {
            // What OwnWorlds knows is static and outlives this client; forgetting it in finally
            // keeps it from later tests even when this one fails.
            OwnWorlds.Forget();
        }
    }
}
