/*
 * Checks the village overview and some related popups against a world that is changed behind the
 * client's back. Tests write stock, troops, buildings or batches directly into the simulation,
 * open the window or leave it open, let the client run, and compare rows, sums and texts with what
 * was written. Where the change concerns data the client already holds, some tests first ask it to
 * fetch its villages or player again. The tabs are reached by number: 1 for culture, 2 for troops.
 */
using DODezade.UIComponents.Windows.VillageOverview;
using Velmora.LocalWorld.Simulation.Feasts;
using Velmora.Screens.Kit;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Tests.Client.Economy;

/// <summary>The list of all villages, most of which the player has not looked at for a while.</summary>
public sealed class VillageOverviewTests : IDisposable
{
    /// <summary>
    /// An index into the human player's villages, not an id. It is used on the world's list and on
    /// the window's rows alike, so both must keep the same order.
    /// </summary>
    private const int Hollowfield = 1;

    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void It_tells_of_every_village_as_it_is_now()
    {
        client.World.With(static world =>
        {
            var village = world.VillagesOf(world.Human).ElementAt(Hollowfield);
            // Comes before the stock is written, so that whatever it books cannot alter the 5000
            // set next.
            world.Settle(village);
            (village.Stock, village.Troops[0]) = ([5000, 5000, 5000, 5000], 777);
            village.Batches.Add(new() { Slot = village.Buildings.Find(static building => building.Type == (int)TypeId.Hospital)!.Slot, Unit = 1, IsHealing = true, Amount = 3, StartsAt = world.Now, SecondsEach = 600 });
        });
        var window = (VillageOverviewMainController)client.Open(DetailWindows.VillageOverview);
        client.Run(seconds: 1);
        var row = window.ownVillages[Hollowfield];
        // The stock goes on growing while the client runs, hence the small margin above 5000.
        Assert.InRange(row.ownVillage!.resources!.growingAmounts.wood, 5000, 5010);

        window.SetWindowTab(2);
        client.Run(seconds: 1);
        // Units are counted from 1 here but from 0 in Troops, so unit 1 is the 777 written to
        // Troops[0].
        Assert.Equal(777, row.ownVillage.ownTroopsAsAmounts!.GetUnitAmount(1));
        // Three wounded at 600 seconds each take 1800 seconds; the margin covers the time the
        // client has run since.
        Assert.InRange(row.trainingUntil[TypeId.Hospital] - GameHelper.GetTimestamp(), 1700, 1800);
    }

    [Fact]
    public void The_time_left_of_a_feast_stands_whole_in_german()
    {
        client.World.With(static world =>
        {
            var village = world.VillagesOf(world.Human).ElementAt(Hollowfield);
            village.Buildings.Find(static building => Rules.BuildingTypes.IsSeat(building.Type))!.Level = 20;
            // 60,000 seconds are 16 hours and 40 minutes, so the countdown has two digits of hours
            // to fit in.
            village.Feasts.Add(new(FeastKind.Great, 10, world.Now + 60_000));
        });
        // Set before the window opens, so that its texts are laid out in German from the start.
        StageServiceProvider.Get<ILanguageService>().SetLanguage("de-DE");
        client.Open(DetailWindows.VillageOverview).SetWindowTab(1);
        client.Run(seconds: 1);
        var times = client.Shown<Countdown>().ToList();
        // Needed because Assert.All passes on an empty list.
        Assert.NotEmpty(times);
        Assert.All(times, static time => Assert.False(time.IsCut, time.Text));
    }

    [Fact]
    public void A_village_that_starves_says_how_long_its_crop_lasts()
    {
        // So many troops eat more crop than the village grows, which makes its stock shrink.
        client.World.With(static world => world.VillagesOf(world.Human).ElementAt(Hollowfield).Troops[0] = 3000);
        var window = client.Open(DetailWindows.VillageOverview);
        client.Program.TapText("Hollowfield");
        client.Run(seconds: 0.5);
        Assert.Single(window.Node.GetInChildren<Label>(), static label => label.IsRunning && label.Text.StartsWith("Empty in 0", StringComparison.Ordinal));
    }

    [Fact]
    public void Prisoners_are_not_stationed_where_they_are_held()
    {
        client.World.With(static world =>
        {
            var village = world.VillagesOf(world.Human).ElementAt(Hollowfield);
            (village.OnSlot(34)!.Type, village.OnSlot(34)!.Level, village.Traps, village.Troops) = ((int)TypeId.Trapper, 5, 30, [40, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0]);
            village.Guests.Clear();
            village.Guests.Add(new() { HomeId = world.State.Villages.First(other => other.PlayerId != world.Human.Id).Id, IsCaptive = true, Units = [13, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] });
            // Guests in the village's oases are cleared too, so that the 40 own troops are the
            // only ones that can count as stationed.
            world.State.Oases.Where(taken => taken.VillageId == village.Id).ToList().ForEach(static taken => taken.Guests.Clear());
        });
        // The client already knows its villages from before the change, so they are fetched again
        // before the window is opened.
        client.Wait(OwnVillage.PromiseCollectionGetFromOwnPlayerVillages());
        var window = (VillageOverviewMainController)client.Open(DetailWindows.VillageOverview);
        window.SetWindowTab(2);
        client.Run(seconds: 2);
        var village = window.ownVillages[Hollowfield];
        // The 13 captives appear only as occupied traps; counted as stationed they would make 53.
        Assert.Equal((40, 13), (village.stationaryTroopsPower.amount, village.trapper!.occupied));

        // Nor are those who are caught while the list is open.
        client.World.With(static world => world.VillagesOf(world.Human).ElementAt(Hollowfield).Guests[0].Units[0] = 22);
        // Nothing is reopened or fetched by hand here, so the list has to pick up the new number
        // by itself within this time.
        client.Run(seconds: 70);
        Assert.Equal((40, 22), (village.stationaryTroopsPower.amount, village.trapper!.occupied));
    }

    [Fact]
    public void Traps_in_the_making_are_told_among_the_troops()
    {
        client.World.With(static world =>
        {
            var village = world.VillagesOf(world.Human).ElementAt(Hollowfield);
            // Uses the trapper if the village has one and otherwise turns the stable into one,
            // since the batch must sit in the slot of a trapper.
            var slot = village.Buildings.Find(static building => building.Type == (int)TypeId.Trapper)?.Slot ?? village.Buildings.Find(static building => building.Type == (int)TypeId.Stable)!.Slot;
            (village.OnSlot(slot)!.Type, village.OnSlot(slot)!.Level) = ((int)TypeId.Trapper, 5);
            village.Batches.Add(new() { Slot = slot, Unit = LocalWorld.Data.UnitType.Trap, Amount = 7, StartsAt = world.Now, SecondsEach = 600 });
        });
        client.Wait(OwnVillage.PromiseCollectionGetFromOwnPlayerVillages());
        var troops = (VillageOverviewTroopsController)client.Open(DetailWindows.VillageOverview).SetWindowTab(2)!;
        troops.SetSubTab(VillageOverviewTroopsController.SubTab.Training);
        client.Run(seconds: 1);
        client.Program.Find("7 traps");
    }

    [Fact]
    public void Sums_are_those_of_the_villages_that_are_left()
    {
        // The first visit makes the client hold sums that still include the village about to be
        // lost; without it stale sums could not show up.
        VisitAll();
        client.World.With(static world =>
        {
            // The last village is given away, so Hollowfield keeps its index.
            var (lost, enemy) = (world.VillagesOf(world.Human).Last(), world.State.Players.Last(player => world.VillagesOf(player).Any()));
            world.HandOver(lost, enemy, world.VillagesOf(enemy).First());
            world.VillagesOf(world.Human).ElementAt(Hollowfield).Troops[0] = 777;
        });
        client.Run(seconds: 40);
        var (culture, troops) = VisitAll();
        Assert.Equal((1, 2), (culture.slotsUsedSum, culture.slotsTotalSum));
        // The expected sum is taken from the world after the loss, so troops of the lost village
        // would make the two differ.
        Assert.Equal(client.World.With(static world => world.VillagesOf(world.Human).Sum(static village => village.Troops[0])), troops.troopsSum!.GetUnitAmount(1));
    }

    [Theory]
    [InlineData(DetailWindows.VillageSearchPopup)]
    [InlineData(DetailWindows.VillageTargetSearchPopup)]
    [InlineData(DetailWindows.MapPositionPopup)]
    public void Where_own_villages_are_offered_the_newest_is_among_them(DetailWindows window)
    {
        // Opened and closed once before the village is founded, so that a popup which kept its old
        // list would be caught.
        client.Open(window).Hide();
        client.Wait(StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new("village -c")));
        client.Open(window);
        client.Program.Find("New village");
    }

    [Fact]
    public void It_says_what_a_village_lacks_instead_of_opening_nothing()
    {
        var window = client.Open(DetailWindows.VillageOverview);
        window.SetWindowTab(1);
        client.Run(seconds: 1);
        client.Program.TapText("Ashford");
        client.Run(seconds: 1);
        client.Program.Find("This village has none yet: Town hall");
        Assert.True(window.IsRunning);
    }

    [Fact]
    public void The_village_that_starves_most_comes_first()
    {
        client.World.With(static world => world.VillagesOf(world.Human).ElementAt(Hollowfield).Troops[0] = 3000);
        client.Open(DetailWindows.VillageOverview);
        // The order by starvation is the last entry of the only dropdown: End goes to it and Enter
        // takes it.
        client.Tap(client.Shown<Dropdown>().Single());
        client.Program.Press(Key.End);
        client.Program.Press(Key.Enter);
        client.Run(seconds: 0.5);
        // Y grows upwards, so the larger value stands higher in the list.
        Assert.True(client.Program.Find("Hollowfield").Box.WorldRect.Y > client.Program.Find("Ashford").Box.WorldRect.Y);
    }

    [Fact]
    public void Among_those_in_training_stands_how_many_are_being_healed()
    {
        client.World.With(static world =>
        {
            var village = world.VillagesOf(world.Human).ElementAt(Hollowfield);
            var hospital = village.Buildings.Find(static building => building.Type == (int)TypeId.Hospital)!.Slot;
            // Other batches of the hospital would add to the number, so they go first. What
            // remains is 1200 + 34 = 1234, shown with a thousands separator.
            village.Batches.RemoveAll(batch => batch.Slot == hospital);
            foreach (var (unit, amount) in new[] { (1, 1200), (3, 34) })
                village.Batches.Add(new() { Slot = hospital, Unit = unit, IsHealing = true, Amount = amount, StartsAt = world.Now, SecondsEach = 600 });
        });
        var troops = (VillageOverviewTroopsController)client.Open(DetailWindows.VillageOverview).SetWindowTab(2)!;
        troops.SetSubTab(VillageOverviewTroopsController.SubTab.Training);
        client.Run(seconds: 1);
        client.Program.Find("1,234 being healed");
    }

    [Fact]
    public void Who_lives_in_tents_hears_of_his_own_seat()
    {
        client.World.With(static world =>
        {
            world.Human.Tribe = Rules.Tribes.Huns;
            // The tribe belongs to the player and to each village, so both are changed. The old
            // seats are removed so that none stands in place of the missing command centre, and
            // 1500 in each of three villages add up to the 4,500 looked for below.
            foreach (var village in world.VillagesOf(world.Human))
            {
                LocalWorld.Simulation.Settlement.Adopt(village, Rules.Tribes.Huns);
                village.Buildings.RemoveAll(static building => Rules.BuildingTypes.IsSeat(building.Type));
                village.Troops[^2] = 1500;
            }
        });
        // The tribe is part of the player's own data, which the client read before the change.
        client.Wait(OwnPlayer.PromiseGet());
        client.Open(DetailWindows.VillageOverview).SetWindowTab(1);
        client.Run(seconds: 2);
        client.Program.Find("Command centre level 10 makes room for a new village");
        client.Program.Find("4,500");
    }

    [Fact]
    public void A_tap_anywhere_on_a_village_among_the_culture_opens_its_town_hall()
    {
        // Gives Hollowfield a town hall, without which the tap would have nothing to open.
        client.World.With(static world => world.VillagesOf(world.Human).ElementAt(Hollowfield).OnSlot(34)!.Type = (int)TypeId.TownHall);
        client.Open(DetailWindows.VillageOverview).SetWindowTab(1);
        client.Run(seconds: 1);
        var row = client.Shown<ListRow>().ElementAt(Hollowfield);
        // Taps the middle of a plain text in the row, to show that the whole row reacts and not
        // just a button.
        client.Program.Tap(row.Node.GetInChildren<Label>().Last(static label => label.IsRunning && label.Text.EndsWith("founded from here", StringComparison.Ordinal)).Box.WorldRect.Center);
        client.Run(seconds: 2);
        // The window opened last stands at the end of the list.
        Assert.Equal(DetailWindows.TownHall, client.Windows.OpenWindows[^1].WindowID);
    }

    /// <summary>
    /// Shows the culture and troops tabs for a second each, so that both load, then hides the
    /// window. The controllers are returned after that, and their sums are read from a window
    /// already closed.
    /// </summary>
    private (VillageOverviewCultureController Culture, VillageOverviewTroopsController Troops) VisitAll()
    {
        var window = client.Open(DetailWindows.VillageOverview);
        var culture = (VillageOverviewCultureController)window.SetWindowTab(1)!;
        client.Run(seconds: 1);
        var troops = (VillageOverviewTroopsController)window.SetWindowTab(2)!;
        client.Run(seconds: 1);
        window.Hide();
        return (culture, troops);
    }
}
