/*
 * Raids free oases with the requests a client sends and checks loot, animals, capture by the hero
 * and what reports say later. The constructor picks one village and gives it known troops, a hero
 * at home in full health and a hero's mansion of level 10. It also lists the free oases, so that
 * the first one can be taken if the village has one in reach. Raid sends the order, moves the
 * world on to the arrival and returns the battle from the archive; the tests compare that battle
 * with the state of the world.
 */
using System.Text.Json;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.LocalWorld.Simulation.Quests;

namespace Velmora.Tests.World.Server;

public sealed class OasisTests : IDisposable
{
    private const int Cages = 114;
    private const int Pouch = -6;

    /// <summary>
    /// Free walks the cell ids of a world of this size, so the 101 there has to change together
    /// with this one.
    /// </summary>
    private readonly WorldServer world = TurnedWorld.Start(settings: new WorldSettings { Size = 101, IsQuiet = true });
    private readonly Visitor visitor;
    private readonly Village home;

    /// <summary>The nearest free ones, those in the village's reach first.</summary>
    private readonly List<Oasis> oases;

    public OasisTests()
    {
        visitor = Visitor.LoggedIn(world);
        (home, oases) = world.With(it =>
        {
            // The village with the most free oases in reach is taken, because the capture tests
            // rely on oases[0] being close enough.
            var home = it.VillagesOf(it.Human).OrderByDescending(village => Free(it).Count(oasis => IsInReach(village, oasis))).First();
            // Places count from zero while requests count from one: the 3000 men at index 1 are
            // t2, and the single one at index 10 is the hero, t11.
            home.Troops = [0, 3000, 0, 0, 0, 0, 0, 0, 0, 0, 1];
            // The cage test later reads the march home with Single, which would throw if an older
            // march were still under way.
            home.Marches.Clear();
            it.State.Wild.Clear();
            // Other mansions go first, so that the one written to slot 30 is the only one and its
            // level alone decides about free places.
            home.Buildings.RemoveAll(building => building.Type == BuildingTypes.HeroMansion);
            (home.OnSlot(30)!.Type, home.OnSlot(30)!.Level) = (BuildingTypes.HeroMansion, 10);
            (it.Human.Hero.HomeId, it.Human.Hero.Health, it.Human.Hero.HealthAt) = (home.Id, 100, it.Now);
            it.Human.Hero.Items.Clear();
            return (home, Free(it).OrderByDescending(oasis => IsInReach(home, oasis)).ThenBy(oasis => it.Distance(it.CellOf(home), oasis.Cell)).ToList());
        });
    }

    [Fact]
    public void Whoever_beats_the_animals_carries_away_what_grew_there_and_finds_little_the_next_time()
    {
        var oasis = oases[0];
        // The full stock is 500 for each point of richness, and a thousand men can carry it whole:
        // a richness of 2 gives 1000.
        Assert.Equal(500 * oasis.Richness, Raid(oasis, new { t2 = 1000 }).Loot.Sum);
        Assert.Equal(0, world.With(it => it.Wilderness.Animals(oasis).Sum()));
        // In nine hours only about a fifth grows back. At richness 1 the second raid finds 90 to
        // 110 instead of 500, a range that leaves room for growth during the journey.
        world.With(it => it.AdvanceTo(it.Now + 9 * 3600));
        world.With(_ => home.Troops[1] = 1000);
        Assert.InRange(Raid(oasis, new { t2 = 1000 }).Loot.Sum, 90 * oasis.Richness, 110 * oasis.Richness);

        // What one man can't carry stays, and whoever is beaten takes nothing from the others.
        var other = oases[1];
        world.With(it =>
        {
            home.Troops[1] = 1;
            // Ten zeroes stand for no animals, so a single man wins here and his small load is the
            // only limit on the loot.
            it.Wilderness.Disturb(other, new int[10]);
        });
        var carried = Raid(other, new { t2 = 1 }).Loot.Sum;
        Assert.InRange(carried, 1, 100);
        // The stock must have shrunk by no more than the load. If he carried 40 out of 500,
        // between 460 and 500 may be there, as some may have grown back since.
        Assert.InRange(world.With(it => it.Wilderness.Stock(other).Sum), 500 * other.Richness - carried, 500 * other.Richness);
    }

    [Fact]
    public void A_hero_takes_an_oasis_on_a_raid_and_its_animals_count_for_the_day()
    {
        var list = world.With(it => it.Human.RaidLists[0]);
        // The oasis goes on a raid list beforehand, so that its disappearance from there can be
        // put down to the capture.
        world.With(_ => list.Targets.Add(new() { CellId = oases[0].Cell.Id }));
        var battle = Raid(oases[0], new { t2 = 2000, t11 = 1 });
        Assert.Contains($"The oasis now belongs to {home.Name}.", battle.Attacker.Notes);
        Assert.DoesNotContain(list.Targets, target => target.CellId == oases[0].Cell.Id);
        Assert.Equal(home.Id, visitor.Ask($"mapCell(coordinates: {{x:{oases[0].Cell.X},y:{oases[0].Cell.Y},}}) {{ oasis {{ ... on OccupiedOasis {{ belongsTo {{ id }} }} }} }}")
            .GetProperty("oasis").GetProperty("belongsTo").GetProperty("id").GetInt32());
        Assert.Equal(1, world.With(it => it.Quests.Today(it.Human).Counts.GetValueOrDefault(QuestBook.ClearOasis)));
    }

    /// <summary>Whoever has it now: another village of his, nobody, or a neighbour.</summary>
    [Theory]
    [InlineData("himself")]
    [InlineData("nobody")]
    [InlineData("a neighbour")]
    public void An_old_report_names_an_oasis_as_it_was_then(string lordNow)
    {
        // This raid happens while nobody holds the oasis, so its report has to go on calling it
        // free whatever happens afterwards.
        var wild = Raid(oases[0], new { t2 = 1000 });
        world.With(it =>
        {
            var cell = oases[0].Cell;
            it.State.Oases.Add(new(cell.Id, home.Id, it.Now));
            var helper = it.VillagesOf(it.Human).First(village => village != home);
            helper.Troops[0] = 10;
            // The computed arrival is overwritten with the next second. The helpers then arrive,
            // and their report is written, while the oasis still belongs to home; only after that
            // does it change hands.
            it.Marches.Start(helper, helper.Troops, new() { Kind = MarchKind.Reinforcement, FromCell = it.CellOf(helper).Id, ToCell = cell.Id, Units = [4, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] }).ArrivesAt = it.Now + 1;
            it.AdvanceTo(it.Now + 1);
            it.State.Oases.RemoveAll(taken => taken.CellId == cell.Id);
            var neighbour = it.State.Villages.First(village => village.PlayerId != it.Human.Id);
            if (lordNow != "nobody")
                it.State.Oases.Add(new(cell.Id, lordNow == "himself" ? home.Id : neighbour.Id, it.Now) { Loyalty = 41 });
        });

        var reports = visitor.Ask("""
            ownPlayer { id reports(first: 9) { edges { node { __typename
                ... on ReinforcementReport { defender { freeOasis { x } occupiedOasis { x loyalty belongsTo { player { id } } } } }
                ... on RaidReport { defender { freeOasis { x } occupiedOasis { x } } } } } } }
            """);
        var help = Defender("ReinforcementReport");
        var taken = help.GetProperty("occupiedOasis");
        Assert.Equal(JsonValueKind.Null, help.GetProperty("freeOasis").ValueKind);
        Assert.Equal((oases[0].Cell.X, reports.GetProperty("id").GetInt32()), (taken.GetProperty("x").GetInt32(), taken.GetProperty("belongsTo").GetProperty("player").GetProperty("id").GetInt32()));
        // The owner comes from the time of the report, but the loyalty from the present: 41
        // appears only if the oasis is his again, and with nobody or a neighbour as lord there is
        // no value.
        Assert.Equal(lordNow == "himself" ? "41" : "", taken.GetProperty("loyalty").ToString());
        Assert.Null(wild.Defender.PlayerId);
        Assert.Equal((oases[0].Cell.X, JsonValueKind.Null), (Defender("RaidReport").GetProperty("freeOasis").GetProperty("x").GetInt32(), Defender("RaidReport").GetProperty("occupiedOasis").ValueKind));

        // First throws if none of the nine reports asked for is of this kind, so a missing report
        // fails the test here.
        JsonElement Defender(string kind) => reports.GetProperty("reports").GetProperty("edges").EnumerateArray().Select(static edge => edge.GetProperty("node"))
            .First(node => node.GetProperty("__typename").GetString() == kind).GetProperty("defender");
    }

    [Theory]
    [InlineData("weak", "there are animals left")]
    [InlineData("far", "is more than 3 fields away from")]
    [InlineData("full", "has no free place for an oasis")]
    public void A_hero_who_takes_no_oasis_tells_why(string how, string reason)
    {
        // With the mansion at level 0 there is no place for an oasis, while the distance and the
        // strength of the raid stay sufficient.
        if (how == "full")
            world.With(_ => home.Buildings.ForEach(building => building.Level = building.Type == BuildingTypes.HeroMansion ? 0 : building.Level));
        // Each case fails for one reason only: three men leave animals alive, the far oasis is
        // attacked in full strength, and the full village attacks a near one in full strength.
        var battle = Raid(how == "far" ? oases.First(oasis => !IsInReach(home, oasis)) : oases[0], new { t2 = how == "weak" ? 3 : 2000, t11 = 1 });
        Assert.Contains(battle.Attacker.Notes, note => note.Contains(reason, StringComparison.Ordinal));
        Assert.DoesNotContain(battle.Attacker.Notes, note => note.Contains("belongs to", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(5, 2000)]
    [InlineData(5, 0)]
    [InlineData(500, 0)]
    public void Cages_take_as_many_animals_as_there_are_cages_and_the_others_are_fought(int cages, int men)
    {
        var animals = world.With(it =>
        {
            // The cages go into the bag and from there into the pouch before the hero leaves. The
            // animals are counted now because the raid changes their number.
            it.HeroOrders.Move(it.Human, it.Bag.Give(it.Human, Cages, cages), cages, Pouch);
            return it.Wilderness.Animals(oases[0]).Sum();
        });
        var battle = Raid(oases[0], new { t2 = men, t11 = 1 });
        // With 20 animals, 5 cages catch 5 and leave 15 to fight, while 500 cages catch all 20 and
        // leave none.
        var caught = Math.Min(cages, animals);
        // The report lists as defenders only the animals that were fought; the caught ones travel
        // with the march home.
        Assert.Equal((animals - caught, caught), (battle.Defender.Troop.Units!.Sum(), home.Marches.Single().Animals!.Sum()));
        // The oasis falls if no animal is left: either 2000 men deal with the rest, or the cages
        // took them all. A hero alone with too few cages is expected to fail.
        Assert.Equal(men > 0 || caught == animals, battle.Attacker.Notes.Contains($"The oasis now belongs to {home.Name}."));
    }

    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }

    private static bool IsInReach(Village village, Oasis oasis) => Oases.IsInReach((village.X, village.Y), (oasis.Cell.X, oasis.Cell.Y));

    /// <summary>
    /// Ids start at 1, and OfType drops the cells without an oasis. The sequence is lazy, so the
    /// constructor walks the whole map again for each village it compares.
    /// </summary>
    private static IEnumerable<Oasis> Free(GameWorld it) => Enumerable.Range(1, 101 * 101).Select(it.Terrain.ById).Select(it.OasisAt).OfType<Oasis>().Where(oasis => oasis.VillageId is null);

    /// <summary>Sends troops as clients do, and waits for the battle.</summary>
    private LocalWorld.Simulation.Reports.ReportedBattle Raid(Oasis oasis, object units)
    {
        // The same body is sent twice: Put answers with a nonce, and Post carries the order out
        // with it.
        var body = new { action = "troopsSend", villageId = home.Id, troopType = 1, target = new { mapId = oasis.Cell.Id }, eventType = (int)MarchKind.Raid, troops = new[] { units } };
        var sent = visitor.Post("troop/send", body, visitor.Put("troop/send", body).Nonce);
        Assert.Equal(200, sent.Status);
        return world.With(it =>
        {
            // Moving on exactly to the arrival time from the answer fights the battle but leaves
            // the survivors on their way home, where the cage test looks for them.
            it.AdvanceTo(sent.Json.GetProperty("troops")[0].GetProperty("timeArrive").GetInt64());
            return it.Archive.Of(it.Human).First(report => report.Battle is { Attacker.Troop.Units: not null }).Battle!;
        });
    }
}
