/*
 * Checks how guests from the player's other villages are merged into the troops of this one, for
 * resources or for gold. Each test that merges opens the list of foreign troops, takes its line
 * and hands it to Details.MergeTroops, after which Details.mergeTroopsController holds the choice,
 * the prices and the limit. The client is run before that controller is used. What was really paid
 * and gained is then read from the world and not from the page.
 */
using DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;
using Velmora.Screens.Kit;
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewDetailsItem;
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewItem;

namespace Velmora.Tests.Client.Military;

// Guests who become troops of the village.
public sealed partial class TroopsOverviewTests
{
    [Fact]
    public void Troops_of_another_own_village_are_incorporated()
    {
        Open(Category.ForeignTroopsInVillage);
        var guests = Line(TroopsEntityType.TroopDetailForeignTroopsInVillage);
        Assert.True(guests.possibleActions.HasFlag(PossibleAction.Merge));
        Details.MergeTroops(guests);
        client.Run(seconds: 0.5);
        var merging = Details.mergeTroopsController!;
        // Catapults stay what they are.
        Assert.Equal((4, true), (merging.selectableAmounts!.GetTotalSelectedUnits(), merging.enoughResources));
        // Read before merging, since only the growth by the four guests counts and not the number
        // itself.
        var before = client.World.With(static world => world.VillagesOf(world.Human).First().Troops[0]);
        merging.MergeTroopsWithResources();
        client.Run(seconds: 1);
        Assert.Equal(before + 4, client.World.With(static world => world.VillagesOf(world.Human).First().Troops[0]));
        // When the merging is done, the player is taken back to the details.
        Assert.Equal(TroopsOverviewPageState.TroopsDetail, page.currentState);
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>
    /// A late answer must not pull the player back to a page that he has left.
    /// </summary>
    [Fact]
    public void Whoever_has_gone_back_when_they_are_incorporated_stays_where_he_is()
    {
        Open(Category.ForeignTroopsInVillage);
        Details.MergeTroops(Line(TroopsEntityType.TroopDetailForeignTroopsInVillage));
        client.Run(seconds: 0.5);
        // The answer takes one second, so the steps back below happen while it is still on its
        // way.
        client.World.AnswerAfter(seconds: 1);
        client.Program.TapText("Pay with resources");
        // Makes sure that the order really went out. Without it there would be no late answer to
        // test.
        Assert.NotEmpty(client.World.Received("premium/troop/merge"));
        page.GoToPage(TroopsOverviewPageState.TroopsDetail);
        page.GoToPage(TroopsOverviewPageState.MainPage);
        client.Run(seconds: 4);
        Assert.Equal(TroopsOverviewPageState.MainPage, page.currentState);
    }

    [Fact]
    public void Only_as_many_guests_are_incorporated_as_were_typed()
    {
        // Forty guests, so that the five typed below are clearly a part and not all of them.
        client.World.With(static world => world.VillagesOf(world.Human).First().Guests[^1].Units[0] = 40);
        Open(Category.ForeignTroopsInVillage);
        Details.MergeTroops(Line(TroopsEntityType.TroopDetailForeignTroopsInVillage));
        client.Run(seconds: 0.5);
        client.Tap("rallyPoint_farmList_editTroopsButton");
        client.Program.Tap(Details.mergeTroopsController!.Node.GetInChildren<Tile>().First(static tile => tile.IsRunning).Box.WorldRect.Center);
        client.Program.Type("5");
        client.Run(seconds: 0.1);
        client.Program.Find("5 / 40");
        client.Tap("troops_done");
        var before = client.World.With(static world => world.VillagesOf(world.Human).First().Troops[0]);
        client.Tap("troops_mergeForResources");
        // Only the five typed may arrive. The other 35 stay guests.
        Assert.Equal(before + 5, client.World.With(static world => world.VillagesOf(world.Human).First().Troops[0]));
    }

    [Fact]
    public void Incorporating_takes_the_gold_that_the_page_names()
    {
        client.World.With(static world =>
        {
            world.Human.Gold = 100;
            // Picks the one group that isn't captive and comes from a village of the same player.
            // Three hundred men make the price high enough to be worth checking.
            world.VillagesOf(world.Human).First().Guests.Single(guest => !guest.IsCaptive && world.FindVillage(guest.HomeId)!.PlayerId == world.Human.Id).Units[0] = 300;
        });
        Open(Category.ForeignTroopsInVillage);
        Details.MergeTroops(Line(TroopsEntityType.TroopDetailForeignTroopsInVillage));
        client.Run(seconds: 0.5);
        var price = Details.mergeTroopsController!.mergeGoldCost;
        // The price has to stay below the 100 gold set above, or the merging could not be paid.
        Assert.InRange(price, 10, 60);
        Details.mergeTroopsController.MergeTroopsWithGold();
        client.Run(seconds: 1);
        Assert.Equal(100 - price, client.World.With(static world => world.Human.Gold));
    }

    [Fact]
    public void Who_has_spent_most_of_his_gold_for_today_reads_how_much_is_left()
    {
        var limit = BootstrapData.Get().serverSupportedFeatures!.mergingTroops!.goldLimit ?? 0;
        // All but 9 of the daily limit is spent: with a limit of 100, 91 are gone. MergeDay is set
        // to today so that they count for this day, and 500 gold keep the purse from being the
        // reason.
        client.World.With(world =>
        {
            (world.Human.Gold, world.Human.MergeGold, world.Human.MergeDay) = (500, limit - 9, world.Today);
            world.VillagesOf(world.Human).First().Guests.Single(guest => !guest.IsCaptive && world.FindVillage(guest.HomeId)!.PlayerId == world.Human.Id).Units[0] = 300;
        });
        // The client learns only from this answer how much of the limit is left.
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        Open(Category.ForeignTroopsInVillage);
        Details.MergeTroops(Line(TroopsEntityType.TroopDetailForeignTroopsInVillage));
        client.Run(seconds: 0.5);
        var reason = client.Shown<Button>().Last(static button => button.Kind == ButtonKind.Gold).Reason;
        Assert.StartsWith($"Only 9 of {Details.mergeTroopsController!.mergeGoldCost} gold can be spent on this today.", reason, StringComparison.Ordinal);
    }

    /// <summary>
    /// A limit of 0 stands for none, so no text about gold left may appear. It is set before the
    /// page is opened.
    /// </summary>
    [Theory]
    [InlineData(100, true)]
    [InlineData(0, false)]
    public void Only_a_world_with_a_limit_tells_how_much_of_it_is_left(int limit, bool tells)
    {
        BootstrapData.Get().serverSupportedFeatures!.mergingTroops!.goldLimit = limit;
        Open(Category.ForeignTroopsInVillage);
        Details.MergeTroops(Line(TroopsEntityType.TroopDetailForeignTroopsInVillage));
        client.Run(seconds: 0.5);
        Assert.Equal(tells, page.Node.GetInChildren<Label>().Any(static label => label.Text.Contains("gold left", StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Merging_costs_what_the_page_says(bool withGold)
    {
        client.World.With(static world => world.VillagesOf(world.Human).First().Guests[0].Units[0] = 60);
        Open(Category.ForeignTroopsInVillage);
        Details.MergeTroops(Line(TroopsEntityType.TroopDetailForeignTroopsInVillage));
        client.Run(seconds: 0.5);
        var merging = Details.mergeTroopsController!;
        // A price of zero would let the check of the gold pass with nothing paid.
        Assert.True(merging.mergeGoldCost > 3);
        var (gold, wood) = Purse();
        client.Wait(withGold ? merging.MergeTroopsWithGold() : merging.MergeTroopsWithResources());
        var (goldLeft, woodLeft) = Purse();
        Assert.Equal(withGold ? merging.mergeGoldCost : 0, gold - goldLeft);
        // The fields go on growing wood between the two readings, so up to 3 less may seem to be
        // gone: for a price of 500, between 497 and 500. Paid with gold, the stock may only have
        // grown.
        Assert.InRange(wood - woodLeft, (withGold ? 0 : merging.mergeCosts.wood) - 3, withGold ? 0 : merging.mergeCosts.wood);

        // Whoever goes on merging reads what is left.
        client.Run(seconds: 0.5);
        var village = OwnVillage.GetCurrent()!;
        // The limit shrinks by what was paid: with 50 allowed and 7 spent, 43 are left. Paid with
        // resources, it stays as it was.
        Assert.Equal((goldLeft, merging.maxAllowedGold - gold + goldLeft), (merging.wallet!.goldAmount, village.goldLeftToMergeTroops));
        Assert.InRange(village.resources!.resourceAmounts.wood, woodLeft - 3, woodLeft + 3);

        (int Gold, double Wood) Purse() => client.World.With(static world =>
        {
            var village = world.VillagesOf(world.Human).First();
            // The stock is settled before it is read, and in the same way both times, so that the
            // two readings can be compared.
            world.Settle(village);
            return (world.Human.Gold, village.Stock[0]);
        });
    }
}
