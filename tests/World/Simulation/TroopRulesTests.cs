/*
 * Checks rules for troops, villages and yields in a simulated world: a test sets the state by
 * hand, calls the simulation and compares the outcome with known figures. xUnit makes a new
 * instance of the class for each case, so no test sees the changes of another. The constructor
 * picks a home village and a hostile one and strips both of troops, animals, guests and marches,
 * and the exact counts further down rely on that. Battles and scouting are settled directly
 * through Strike and Look, so no march has to travel for them; only the raid test moves the clock.
 */
using Velmora.LocalWorld.Answers;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Artefacts;
using Velmora.LocalWorld.Simulation.Military;

namespace Velmora.Tests.World.Simulation;

public sealed class TroopRulesTests
{
    private readonly GameWorld world = Founding.Found(new WorldSettings { Size = 101, IsQuiet = true }, 1_800_000_000);
    private readonly Village home;
    private readonly Village enemy;

    public TroopRulesTests()
    {
        home = world.State.Villages[0];
        // First throws if nobody is a stranger to the player. That the two are no friends matters
        // below, where helpers from this village may not be passed on until the test puts both
        // owners into one alliance.
        enemy = world.State.Villages.First(village => !world.AreFriends(world.Human, world.Owner(village)));
        // Whatever founding has placed here would disturb the exact numbers of free traps, helpers
        // and upkeep. The arrays have eleven entries, and the last one stands for the hero.
        foreach (var village in new[] { home, enemy })
        {
            village.Marches.Clear();
            village.Guests.Clear();
            village.Animals = new int[11];
            village.Troops = new int[11];
        }
    }

    /// <summary>
    /// The share is taken from the army as a whole: 0.3 of 7 + 3 is 3, and 0.3 of 100 + 50 is 45.
    /// Three men would lose 0.9, which becomes 1, and a single man 0.3, which still has to cost one
    /// life.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 1)]
    [InlineData(3, 0, 1)]
    [InlineData(7, 3, 3)]
    [InlineData(100, 50, 45)]
    public void Nobody_loses_a_fight_without_a_loss(int first, int second, int dead)
    {
        var lost = new Army(1, [first, second, 0, 0, 0, 0, 0, 0, 0, 0, 0]).LossesOfBeaten(0.3);
        Assert.Equal(dead, lost.Sum());
        // The total alone could be right while one type loses more men than it had.
        Assert.True(lost[0] <= first && lost[1] <= second);
    }

    /// <summary>
    /// Twelve men and the hero sit in 13 of 30 traps, which leaves 17. The upkeep at home rises by
    /// 12 only, as the hero eats nothing there, and the trapper's village pays nothing.
    /// </summary>
    [Fact]
    public void Captives_can_be_reached_by_the_trapper_and_given_up_by_their_owner()
    {
        world.Human.Hero.IsDead = false;
        (enemy.OnSlot(30)!.Type, enemy.OnSlot(30)!.Level, enemy.Traps) = (BuildingTypes.Trapper, 5, 30);
        // Taken before the captives are added, so that the test compares differences and does not
        // depend on what founding gave the villages.
        var (eatenAtHome, eatenThere) = (world.UpkeepOf(home), world.UpkeepOf(enemy));
        enemy.Guests.Add(new Garrison { HomeId = home.Id, IsCaptive = true, Units = [12, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1] });
        // Whoever sent them feeds them.
        Assert.Equal((eatenAtHome + 12, eatenThere), (world.UpkeepOf(home), world.UpkeepOf(enemy)));
        // They are seen there, and fight for nobody.
        var foreign = new TroopsOverviewView(world, enemy).foreignTroopsPower;
        Assert.Equal((17, 13, 0, 0), (enemy.FreeTraps, foreign.amount, foreign.attack, foreign.defence));

        var place = world.PlaceAt(world.CellOf(enemy).Id);
        int[] all = [12, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1];
        // The place is where the captives sit, and the village after it is the one they come from.
        // Without isGivenUp their owner cannot order them out.
        Assert.Throws<RefusedException>(() => world.TroopOrders.PlanLeaving(world.Human, place, home, all, next: null, isCaptive: true));
        var (troop, _) = world.TroopOrders.PlanLeaving(world.Human, place, home, all, next: null, isCaptive: true, isGivenUp: true);
        // Giving up takes the units out of the garrison without a march home, so the hero dies
        // with them. The emptied garrison is then cleared away by ForgetEmptyGarrisons.
        world.TroopOrders.GiveUp(home, troop.Units, all);
        world.ForgetEmptyGarrisons();
        Assert.Equal((30, true, 0, eatenAtHome), (enemy.FreeTraps, world.Human.Hero.IsDead, home.Marches.Count, world.UpkeepOf(home)));
        // Traps still says 30, but without a trapper none of them counts as free.
        enemy.OnSlot(30)!.Level = 0;
        Assert.Equal(0, enemy.FreeTraps);
    }

    [Fact]
    public void Helpers_are_passed_on_only_within_an_alliance()
    {
        int[] units = [5, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0];
        var (here, next) = (world.PlaceAt(world.CellOf(home).Id), world.PlaceAt(world.CellOf(world.VillagesOf(world.Human).Last()).Id));
        // The host gives the order here, for units that belong to the other village. The spread
        // makes a copy, so the garrison does not share its array with the order.
        home.Guests.Add(new Garrison { HomeId = enemy.Id, Units = [.. units] });
        Assert.Throws<RefusedException>(() => world.TroopOrders.PlanLeaving(world.Human, here, enemy, units, next, isCaptive: false));

        world.Owner(enemy).AllianceId = world.Human.AllianceId;
        var (_, march) = world.TroopOrders.PlanLeaving(world.Human, here, enemy, units, next, isCaptive: false);
        Assert.Equal((MarchKind.Forwarding, next.Cell.Id), (march.Kind, march.ToCell));
    }

    [Fact]
    public void Who_has_lost_a_village_stands_in_the_report()
    {
        var lost = world.State.Villages.First(village => village is { IsCapital: false, PlayerId: var owner } && owner != world.Human.Id);
        // Kept before the strike, because afterwards Owner(lost) gives the conqueror.
        var loser = world.Owner(lost);
        (lost.Loyalty, lost.Troops, world.Human.Culture) = (1, new int[11], 1e7);
        lost.Guests.Clear();
        // A village with a seat standing could not be the clean case wanted here, so every seat
        // goes to level 0. Together with loyalty 1, no defenders, plenty of culture and a
        // residence of level 20 at home, the conquest depends on nothing else.
        lost.Buildings.ForEach(static building => building.Level = BuildingTypes.IsSeat(building.Type) ? 0 : building.Level);
        home.Buildings.First(static building => building.Type == BuildingTypes.Residence).Level = 20;
        new Assaults(world).Strike(home, new March { Kind = MarchKind.Attack, ToCell = world.CellOf(lost).Id, Units = [0, 0, 0, 0, 100, 0, 0, 0, 3, 0, 0] });

        Assert.Equal(world.Human.Id, lost.PlayerId);
        // The newest report on this cell has the highest id. It must name the old owner, though
        // the village already belongs to the player.
        var told = world.State.Reports.Where(report => report.Battle?.Defender.CellId == world.CellOf(lost).Id).OrderByDescending(static report => report.Id).First();
        Assert.Equal((loser.Id, loser.Name), (told.Battle!.Defender.PlayerId, told.Battle.Defender.PlayerName));
    }

    [Fact]
    public void The_raid_list_of_oases_that_a_grown_world_begins_with_brings_something()
    {
        var list = world.Human.RaidLists.Single(static list => list.Name == "Near oases");
        home.Troops[0] = 1000;
        // Null means that the raid went out; anything else would be the reason why it did not.
        Assert.All(list.Targets, target => Assert.Null(world.Raids.Send(list, target)));
        // The constructor emptied the marches, so the latest arrival is that of the last raid, and
        // by then all of them have struck.
        world.AdvanceTo(home.Marches.Max(static march => march.ArrivesAt));
        var raids = world.Archive.Of(world.Human).Take(list.Targets.Count).ToList();
        Assert.All(raids, static raid => Assert.True(raid.Battle!.Loot.Sum > 0, raid.Title));
    }

    [Fact]
    public void Scouts_tell_of_all_that_cellars_hide()
    {
        // An artefact stores its type as an index into ArtefactType.All, hence FindIndex and not
        // the type itself.
        var lantern = ArtefactType.All.ToList().FindIndex(static type => type is { Kind: (int)Relics.Power.Confusion, Treasury: 10 });
        (enemy.OnSlot(30)!.Type, enemy.OnSlot(30)!.Level) = (BuildingTypes.Treasury, 10);
        world.State.Artefacts.Add(new Artefact { Id = world.NextId(), Type = lantern, VillageId = enemy.Id });
        var units = new int[11];
        units[Units.Scout(home.Tribe) - 1] = 5;
        new Scouting(world).Look(home, new March { Kind = MarchKind.Scouting, ToCell = world.CellOf(enemy).Id, Units = units });
        // Hidden is read with the artefact in place, and the report has to give four times as
        // much. The second half keeps the test from passing with 0 = 0.
        Assert.Equal((4 * enemy.Hidden, true), (world.Archive.Of(world.Human).First().Battle!.Cellar, enemy.Hidden > 0));
    }

    [Fact]
    public void Scouts_who_do_not_come_home_tell_nothing()
    {
        // Units.Scout counts from 1 and the arrays from 0.
        var scout = Units.Scout(enemy.Tribe) - 1;
        enemy.Troops[scout] = 500;
        enemy.Guests.Add(new() { HomeId = home.Id, Units = [30, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] });
        var units = new int[11];
        units[Units.Scout(home.Tribe) - 1] = 1;
        new Scouting(world).Look(home, new March { Kind = MarchKind.Scouting, ToCell = world.CellOf(enemy).Id, Units = units });
        var told = world.Archive.Of(world.Human).First().Battle!;
        // One scout against 500 does not return, so the report knows of the defender and of the
        // helper but gives no numbers, even though the helper's men are the player's own.
        Assert.Null(told.Defender.Troop.Units);
        Assert.Null(Assert.Single(told.Helpers).Units);
    }

    [Theory]
    [InlineData("distance", "asc")]
    [InlineData("distance", "desc")]
    [InlineData("troops", "desc")]
    public void A_raid_list_is_in_the_order_that_it_claims(string field, string direction)
    {
        var list = world.Human.RaidLists.MaxBy(list => list.Targets.Count)!;
        // Gives 0, 2, 4, 1, 3 and then the same again, so the list starts out unsorted and has
        // ties once it is longer than five.
        for (var i = 0; i < list.Targets.Count; i++)
            list.Targets[i].Units = [i * 7 % 5, 0, 0, 0, 0, 0, 0, 0, 0, 0];
        (list.SortField, list.SortDirection) = (field, direction);
        var from = world.CellOf(world.FindVillage(list.VillageId)!);
        var values = world.Raids.Sorted(world.Human, list).Select(target => field == "troops" ? target.Units.Sum() : world.Distance(from, world.Terrain.ById(target.CellId))).ToList();
        Assert.True(values.Count > 2);
        // Only the values are compared, so targets with equal values may stand in any order.
        Assert.Equal(direction == "asc" ? values.Order() : values.OrderDescending(), values);
    }

    [Fact]
    public void A_capital_that_is_none_any_more_loses_what_only_a_capital_has()
    {
        // The old capital gets a field above the common limit and a lodge that only a capital may
        // have, the new one a great barracks that no capital may have. The move has to cut the
        // field to MaxLevel and clear both sites.
        var next = world.VillagesOf(world.Human).ElementAt(1);
        var (field, brewery) = (home.Buildings.First(building => building.Type == BuildingTypes.Woodcutter), home.OnSlot(34)!);
        field.Level = 15;
        (brewery.Type, brewery.Level) = (BuildingTypes.StonemasonsLodge, 9);
        (next.OnSlot(34)!.Type, next.OnSlot(34)!.Level) = (BuildingTypes.GreatBarracks, 4);

        Capital.Move(world, next);
        Assert.Equal([next.Id], world.VillagesOf(world.Human).Where(village => village.IsCapital).Select(village => village.Id));
        Assert.Equal((Catalogue.Building(field.Type).MaxLevel, 0, 0), (field.Level, brewery.Type, next.OnSlot(34)!.Type));
    }

    [Fact]
    public void A_village_yields_what_its_fields_helpers_oases_hero_and_gold_add_up_to()
    {
        (home.OnSlot(34)!.Type, home.OnSlot(34)!.Level) = (BuildingTypes.Waterworks, 10);
        world.State.Oases.RemoveAll(taken => taken.VillageId == home.Id);
        // Cell ids run from 1 to 101 * 101, the whole map. Other oases of the village and any
        // other holder of this one are removed, so that exactly one oasis adds to the yield.
        var oasis = Enumerable.Range(1, 101 * 101).Select(world.Terrain.ById).Select(world.OasisAt).OfType<Oasis>().First(oasis => oasis is { Resource: 4, Richness: 1 });
        world.State.Oases.RemoveAll(taken => taken.CellId == oasis.Cell.Id);
        world.State.Oases.Add(new TakenOasis(oasis.Cell.Id, home.Id, world.Now));
        world.Human.Hero.Points = [0, 0, 0, 10];
        world.Human.BonusUntil = [0, 0, 0, world.Now + 10];

        // 25% of the oasis, and 60% of that from the waterworks.
        var fields = home.Buildings.Where(building => building.Type == BuildingTypes.Cropland).Select(building => (int)Catalogue.Building(4).Effect(building.Level)).ToList();
        var mills = Catalogue.Building(BuildingTypes.GrainMill).Effect(home.LevelOf(BuildingTypes.GrainMill)) + Catalogue.Building(BuildingTypes.Bakery).Effect(home.LevelOf(BuildingTypes.Bakery));
        // Both bonuses are taken from the bare field and not from one another; 40 is 25 and 60% of
        // 25, which is 15. The hero's crop is added once at the end, so mills and oasis do not
        // raise it, but the gold bonus does.
        var plain = fields.Sum(field => field + Yields.Part(field, mills) + Yields.Part(field, 40)) + HeroBook(world.Human);
        Assert.Equal(plain + Yields.ForGold(plain), world.Production(home).Amounts[3]);

        var balance = new ProductionOverviewBalanceView(world, home);
        // The view splits the yield into four parts, which must add up to what the simulation
        // really produces.
        Assert.Equal(world.Production(home).Amounts[3], balance.totalProductionPerHour + balance.totalProductionPerHourBonus + balance.heroProduction + balance.productionBoost);
        home.Troops[0] = 300;
        Assert.Equal(world.TroopUpkeepOf(home), balance.ownTroopsConsumption.total + balance.foreignTroopsConsumption.total);

        static int HeroBook(Player player) => LocalWorld.Simulation.Heroes.HeroBook.Production(player).Crop;
    }
}
