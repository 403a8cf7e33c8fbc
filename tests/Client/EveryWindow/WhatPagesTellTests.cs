/*
 * Opens windows of a headless client and compares their texts with figures taken from the
 * simulated world behind it. Prepare gives that world known values before the client starts; other
 * expectations are worked out in the test through World, from the same rules and rankings the
 * simulation offers. Open and Choose bring up a window, page or view and let time run before
 * anything is read. Expected texts stand in runs, label beside value, so that a figure from a
 * neighbouring column or village does not match.
 */
using System.Globalization;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.LocalWorld.Simulation.Statistics;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client;

/// <summary>Numbers, names and signs beside their words are those of the world, and not of the next column, village or man.</summary>
public sealed class WhatPagesTellTests : IDisposable
{
    /// <summary>
    /// Not readonly, because the German test puts another client in its place; Dispose closes
    /// whichever is held last.
    /// </summary>
    private HeadlessClient client = new(Prepare);

    public void Dispose() => client.Dispose();

    [Fact]
    public void Of_the_village_on_the_screen()
    {
        var home = World(static world => world.VillagesOf(world.Human).First());
        client.Program.Find($"(−12|48) · {home.People} people");
        // Cells are gathered from every canvas, and those not running are dropped, which must
        // leave four in the order wood, clay, iron, crop for the indexes below.
        var cells = Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<StockCell>()).Where(static cell => cell.IsRunning).ToList();
        client.Program.Tap(cells[0].Sibling<Box>().WorldRect.Center);
        client.Run(seconds: 1);
        var (stock, yields) = World(world =>
        {
            // Settling comes before reading, and both happen in one call, so stock and yields
            // belong to the same moment.
            world.Settle(home);
            var amounts = world.Production(home).Amounts;
            // Crop is compared net: what the village eats is taken off, while the other three
            // yields stand as produced.
            return (home.Stock, new[] { amounts[0], amounts[1], amounts[2], amounts[3] - world.UpkeepOf(home) });
        });
        int[] most = [home.StorageCapacity, home.StorageCapacity, home.StorageCapacity, home.CropCapacity];
        Assert.Equal(["wood", "clay", "iron", "crop"], cells.Select(static cell => cell.Type));
        Assert.Equal(most.Zip(yields), cells.Select(static cell => ((int)cell.Capacity, (int)cell.Production)));
        var full = Canvas.All.SelectMany(static canvas => canvas.Node.Says()).Where(static text => text.StartsWith("Full in ", StringComparison.Ordinal)).ToList();
        for (var type = 0; type < 4; type++)
        {
            Assert.InRange(cells[type].Value - stock[type], -2, 2);
            // Skips the eight characters of "Full in " and folds the clock into seconds: 01:02:03
            // gives ((1 × 60) + 2) × 60 + 3 = 3723.
            var seconds = full[type][8..].Split(':').Aggregate(0, static (sum, part) => (sum * 60) + int.Parse(part, CultureInfo.InvariantCulture));
            // Yields are per hour, so 500 missing at 250 an hour take 500 × 3600 / 250 = 7200
            // seconds. The margin of 20 allows for time passing between the two readings.
            Assert.InRange(seconds - ((most[type] - stock[type]) * 3600 / yields[type]), -20, 20);
        }
    }

    [Fact]
    public void Of_villages()
    {
        Open(DetailWindows.VillageOverview);
        // Hollowfield is the second village, whose stock Prepare sets to four different amounts,
        // so swapped columns would show.
        client.Reads("Hollowfield", "7/7", "wood 1,111", "clay 2,222", "iron 3,333", "crop 4,444");
        var home = World(static world => world.VillagesOf(world.Human).First());
        var (upkeep, yields) = World(world => (world.TroopUpkeepOf(home), world.Production(home)));
        Open(DetailWindows.ResourceOverview, page: 4);
        client.Reads("People and new buildings", $"−{home.People}", "Free for new buildings");
        client.Reads("Your troops", $"−{upkeep}", "Troops from elsewhere", "0");
        Open(DetailWindows.ResourceOverview, page: 1);
        // Index 1 is clay in each of the three arrays.
        var (fields, hero, clay) = (yields.Fields[1], yields.Hero[1], yields.Amounts[1]);
        // The share of the oases is what remains of the total after fields and hero, which holds
        // because mills and works add 0 here. With 100 from fields, 20 from the hero and 145 in
        // all, 25 would be expected.
        client.Reads("Your fields", $"{fields}", "Mills and works: +0%", "0", "Oases: +25%", $"{clay - fields - hero}", "Your hero", $"{hero}", "All together", $"{clay:N0}/h");
    }

    [Fact]
    public void Of_costs_and_durations()
    {
        // Building times depend on the level of the main building, so it is read from the world
        // and passed to both calculations below.
        var main = World(static world => world.VillagesOf(world.Human).First().LevelOf(Rules.BuildingTypes.MainBuilding));
        var (smithy, foundry) = (Catalogue.Building(Rules.BuildingTypes.Smithy), Catalogue.Building(Rules.BuildingTypes.IronFoundry));
        Open(DetailWindows.Smithy);
        // The smithy stands at level 6, so time and costs are those of level 7; the spread adds
        // one expected text for each resource.
        client.Reads(["Upgrade to level 7", Written(smithy.Time(7, main, speed: 1)), "Highest level of units", "6", "Level 7", "7", "(+1)", .. smithy.Cost(7).Amounts.Select(static amount => $"{amount:N0}"), "upkeep +4 upkeep"]);
        Open(DetailWindows.NewBuildingConstruction);
        client.Reads("Iron foundry", Written(foundry.Time(1, main, speed: 1)), "The furnace wins more iron from the same ore.", "wood 340", "clay 515", "iron 115", "crop 170");

        Open(DetailWindows.Barracks, page: 1);
        client.Program.TapText("Swordsman");
        client.Program.Type("3");
        client.Tap("Train 3");
        // The number is typed again after the order, so that the page shows the costs of three
        // more while the first three are already a batch.
        client.Program.Type("3");
        client.Run(seconds: 0.5);
        // The last batch is the one just ordered, and its seconds for one unit give the expected
        // duration.
        var (there, each) = World(static world => (world.VillagesOf(world.Human).First().Troops[1], world.VillagesOf(world.Human).First().Batches[^1].SecondsEach));
        client.Reads("Swordsman", $"at home {there}");
        // The time is rounded up after multiplying: at 10.4 seconds each, three take 31.2 and show
        // as 32, where rounding each first would give 33.
        client.Reads("All together", "wood 105", "clay 135", "iron 300", "crop 135", "upkeep +3 upkeep", Written((int)Math.Ceiling(3 * each)));
    }

    [Fact]
    public void Of_trade()
    {
        var (seller, seconds) = World(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            // The nearest village of another player is the seller; own villages are excepted
            // first, or the nearest would be home itself at distance zero.
            var near = world.State.Villages.Except(world.VillagesOf(world.Human)).MinBy(village => world.Distance(village, home))!;
            near.Offers = [new() { Id = world.NextId(), Offered = 3, OfferedAmount = 900, Wanted = 0, WantedAmount = 1500, Merchants = 2, Since = world.Now }];
            return (world.Owner(near).Name, world.Market.Seconds(near, home));
        });
        Open(DetailWindows.Marketplace, page: 2);
        // Seen by the buyer, the offered crop comes in and the wanted wood goes out. The ratio is
        // what he gets for one he gives: 900 / 1500 = 0.6.
        client.Reads("crop +900", "wood −1,500", "1 : 0.6", seller, "3", Written(seconds));
        Open(DetailWindows.MyOffersPopup);
        // For an own offer the signs turn round: the 700 clay offered go out and 350 iron come in,
        // again 350 / 700 = 0.5.
        client.Reads("clay −700", "iron +350", "Merchants: 3", "1 : 0.5");
        Open(DetailWindows.Marketplace, page: 1);
        var merchants = World(static world => world.Market.Merchants(world.VillagesOf(world.Human).First()));
        client.Reads($"{merchants.Free}/{merchants.Total}", "merchants free", $"{merchants.Load:N0}", "resources each", $"{merchants.Free * merchants.Load:N0}", "together");
        client.Program.TapText("Outgoing · 1");
        client.Run(seconds: 1);
        // These are the goods and merchants that Prepare gave to the first shipment.
        client.Reads("To Ashford (Maren)", "wood 110", "clay 220", "iron 330", "crop 440", "Merchants: 2");
    }

    [Fact]
    public void Of_troops()
    {
        Open(DetailWindows.UnitInfoPopup);
        client.Reads("Light rider", "The fastest raider on the map.", "Attack", "112", "Eats an hour", "2", "Against foot", "16", "Against riders", "64", "Fields an hour", "20", "Can carry", "78", "120", "75", "145", "145");
        Open(DetailWindows.VillageOverview, page: 2);
        // Spearmen and swordsmen: 21 and 4 of them defend better than they attack.
        client.Reads("Ashford", "21", "4", "0", "0", "0", "0", "0", "0", "0", "0", "Stationed here: 42 · attack 736 · defence 1.4k");
        Open(DetailWindows.RallyPoint, page: 1);
        client.Reads("Own troops in this village and its oases", "51 troops", "Own troops in other villages or oases", "17 troops");
        // Single also demands that the village has exactly one raid under way; a second one in the
        // prepared world would break this test.
        var raid = World(static world => world.VillagesOf(world.Human).First().Marches.Single(static march => march.Kind == MarchKind.Raid));
        Choose("Your attacks, raids, adventures");
        // Only the first ten unit counts are expected, leaving out the slot at index 10. The
        // arrival is formatted in UTC, since FromUnixTimeSeconds gives an offset of zero.
        client.Reads([$"at {DateTimeOffset.FromUnixTimeSeconds(raid.ArrivesAt):HH:mm:ss}", .. raid.Units[..10].Select(static amount => $"{amount}")]);
        Open(DetailWindows.RallyPoint, page: 3);
        Choose("Neighbours");
        var (second, distance) = World(static world =>
        {
            // The second target is taken, so a page that repeats the first target's details in
            // each row fails.
            var village = world.VillageAt(world.Human.RaidLists[0].Targets[1].CellId)!;
            return (village, world.Distance(world.VillagesOf(world.Human).First(), village));
        });
        client.Reads(second.Name, $"({Amount.Write(second.X)}|{Amount.Write(second.Y)})", $"{second.People} people", "20");
        client.Reads($"{distance:0.#} fields");
    }

    [Fact]
    public void Of_battles()
    {
        // Picks the latest battle: reports without one count as time 0, so a battle at 500 wins
        // over a trade report at 900.
        var fight = World(static world => world.State.Reports.Where(report => report.OwnerId == world.Human.Id).MaxBy(static report => report.Battle is null ? 0 : report.Time)!);
        var (won, lost) = (fight.Battle!.Attacker, fight.Battle.Defender);
        client.Windows.HideAll();
        Open(DetailWindows.ReportDetail);
        client.Reads("Attacker", "Maren [EMBR]", "Oakwater (−12|48)", "Won", $"{won.Troop.Units![0]}", $"{won.Troop.Units[1]}");
        client.Reads("Defender", $"{lost.PlayerName} [THYM]");
        client.Reads($"{won.Strength:N0}", "Strength", $"{lost.Strength:N0}");
        client.Reads($"{won.SupplyLost}", "Upkeep of the fallen", $"{lost.SupplyLost}", $"{won.ResourcesLost}", "Resources lost", $"{lost.ResourcesLost}");
    }

    [Fact]
    public void Of_people()
    {
        Open(DetailWindows.PlayerDetailsPopup);
        // The place comes from Rankings, worked out afresh from the world, and not from a fixed
        // number.
        client.Reads($"{World(static world => world.PeopleOf(world.Human))}", $"people, place {World(static world => new Rankings(world).PlaceOf(world.Human))}", "3", "villages");
        client.Reads("44,100", "as attacker, place 1");
        client.Reads("31,170", "as defender, place 1");
        Open(DetailWindows.AllianceInfo, page: 1);
        var people = World(static world => world.PeopleOf(world.State.Players.Single(static player => player.Name == "Nalva")));
        client.Reads("4", "Nalva", "Diplomat · since 3/24", $"{people}", "2 villages");
        Open(DetailWindows.Statistics);
        // Both rankings lead to the same player, so only the points tell whether the chosen view
        // was really switched.
        foreach (var (ranking, points) in new[] { ("Attack", "44,100"), ("Defence", "31,170") })
        {
            Choose(ranking);
            client.Reads("Maren", "[EMBR]", points);
        }
    }

    [Fact]
    public void Of_rankings()
    {
        var ranks = World(static world => new Rankings(world));
        // Places count from one and the list from zero, so index 6 is place 7.
        var village = ranks.Villages[6];
        Open(DetailWindows.Statistics, page: 2);
        client.Reads("7", village.Name, World(world => world.Owner(village).Name), $"{village.People}");
        Choose("Heroes");
        client.Reads($"{Rankings.PlaceIn(ranks.Heroes, World(static world => world.Human))}", "Maren", "Level 6", "1,350");

        Open(DetailWindows.Statistics, page: 1);
        foreach (var ranking in new[] { "Attack", "Defence", "People" })
        {
            Choose(ranking);
            // Sums the chosen figure over each alliance and takes the fifth highest. Names other
            // than Attack and Defence fall to the number of people.
            var (fifth, sum) = World(world => world.State.Alliances.Select(alliance => (alliance, ranks.SumOf(alliance, player => ranking switch
            {
                "Attack" => player.Deeds.Attack,
                "Defence" => player.Deeds.Defence,
                _ => ranks.PeopleOf(player),
            }))).OrderByDescending(static entry => entry.Item2).ElementAt(4));
            var members = ranks.CountOf(fifth);
            // The cast keeps the fraction until N0 rounds it: 200 points among 3 members show as
            // 67, where whole division would give 66.
            client.Reads("5", fifth.Name, $"[{fifth.Tag}] · {members} members · {(double)sum / members:N0} each", $"{sum:N0}");
        }
    }

    [Fact]
    public void Of_distances()
    {
        Open(DetailWindows.MyOtherVillagesPopup);
        client.Reads("Hollowfield", "3.6 fields away", "Ashford", "4.2 fields away");
        Open(DetailWindows.MapCellInfo);
        var (people, distance) = World(world =>
        {
            // The village is recognised by the first text of the window on top, so its name must
            // come first there and be unique in the world.
            var there = world.State.Villages.Single(village => village.Name == client.Windows.OpenWindows[^1].Node.Says().First());
            return (there.People, world.Distance(world.VillagesOf(world.Human).First(), there));
        });
        client.Reads($"{people}", "people", $"{distance:0.#} fields", "from Oakwater");
    }

    [Fact]
    public void Of_the_hero()
    {
        Open(DetailWindows.HeroWindow);
        // Level and threshold follow from the 1,350 experience set in Prepare, and 64% is the
        // health set there.
        client.Reads("Level 6", "1,350 · level 7 at 1,610", "64%");
        client.Reads("Fighting strength", "3,550", "9", "Attack bonus", "0.0%", "0");
        Open(DetailWindows.HeroWindow, page: 1);
        var (x, y, distance, seconds) = World(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            // Takes the second nearest adventure, measured from home, since the nearest alone
            // would not show whether rows are mixed up.
            var there = world.Human.Adventures.Select(spot => world.Terrain.ById(spot.CellId)).OrderBy(cell => world.Distance(world.CellOf(home), cell)).ElementAt(1);
            // The hero travels alone: eleven slots, with a one only in the last.
            return (there.X, there.Y, world.Distance(world.CellOf(home), there), world.Marches.Seconds(home, world.CellOf(home), there, [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1]));
        });
        client.Reads($"({Amount.Write(x)}|{Amount.Write(y)}) · {distance:0.#} fields away", "Little danger", $"there in {Written(seconds)}");
    }

    [Fact]
    public void Of_oases_in_German()
    {
        // The client made with the test is closed before the German one starts, and the same
        // preparation is run on the new world.
        client.Dispose();
        client = new(Prepare, language: "de-DE");
        Open(DetailWindows.HeroMansion, page: 1);
        // Only the form of the number changes with the language here: a space stands before the
        // percent sign, while "clay" stays as it is.
        client.Reads("(−13|45)", "clay +25 %");
    }

    /// <summary>
    /// Closes other windows, opens this one and turns to a page counted from zero. Windows without
    /// tabs skip that step, so page has no effect on them.
    /// </summary>
    private void Open(DetailWindows window, int page = 0)
    {
        client.Windows.HideAll();
        var opened = client.Open(window);
        if (opened.availableTabs.Count > 0)
            opened.SetWindowTab(page);
        client.Run(seconds: 1.5);
    }

    private void Choose(string view)
    {
        client.Program.TapText(view);
        client.Run(seconds: 1.5);
    }

    /// <summary>
    /// Writes a duration of less than a day as a clock: 3723 seconds become 01:02:03.
    /// </summary>
    private static string Written(int seconds) => $"{TimeSpan.FromSeconds(seconds):hh\\:mm\\:ss}";

    private T World<T>(Func<GameWorld, T> look) => client.World.With(look);

    /// <summary>
    /// Runs on the world before the client shows it. Resource numbers follow the order wood 0, clay
    /// 1, iron 2, crop 3, and the tests above repeat these amounts as literals, so both must be
    /// changed together.
    /// </summary>
    private static void Prepare(GameWorld world)
    {
        var villages = world.VillagesOf(world.Human).ToList();
        villages[0].Offers = [new() { Id = world.NextId(), Offered = 1, OfferedAmount = 700, Wanted = 2, WantedAmount = 350, Merchants = 3, Since = world.Now }];
        (villages[0].Shipments[0].Goods, villages[0].Shipments[0].Merchants) = (new(110, 220, 330, 440), 2);
        villages[1].Stock = [1111, 2222, 3333, 4444];
        (world.Human.HeroExperience, world.Human.Hero.Health, world.Human.Hero.HealthAt) = (1350, 64, world.Now);
        (world.Human.Deeds.Attack, world.Human.Deeds.Defence) = (44_100, 31_170);
    }
}
