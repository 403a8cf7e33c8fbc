/*
 * Lets villages attack each other and checks what changes hands: villages, artefacts and all that
 * hangs on them. The constructor picks one village of the player and one of a stranger and strips
 * both of whatever could disturb a fight. Attack then sends a march, makes it arrive at once and
 * returns the notes of its report; Conquer builds on it for tests that need a village taken. Both
 * villages are live objects of the world's state, so tests change and read them directly.
 */
using Velmora.LocalWorld;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Artefacts;
using Velmora.LocalWorld.Simulation.Heroes;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.LocalWorld.Simulation.RaidLists;
using Velmora.LocalWorld.Simulation.Trade;

namespace Velmora.Tests.World.Server;

/// <summary>What chieftains and heroes take from others, and what keeps them from it.</summary>
public sealed class ConquestTests : IDisposable
{
    private readonly WorldServer world = TurnedWorld.Start(settings: new WorldSettings { Size = 101, IsQuiet = true });
    private readonly Visitor visitor;
    private readonly Village own;
    private readonly Village foreign;

    public ConquestTests()
    {
        visitor = Visitor.LoggedIn(world);
        (own, foreign) = world.With(it =>
        {
            // The owner must have a second village, because nobody loses his last one, and must be
            // no friend of the player.
            var foreign = it.State.Villages.First(village => !village.IsCapital && !it.AreFriends(it.Human, it.Owner(village)) && it.VillagesOf(it.Owner(village)).Count() > 1);
            var own = it.VillagesOf(it.Human).First(village => !village.IsCapital);
            // Empty garrisons, no guests and no marches make the outcome depend on what the test
            // sends. Residences and the like drop to level 0, since a standing one keeps a village
            // from being taken.
            foreach (var village in new[] { own, foreign })
            {
                (village.Troops, village.Animals) = (new int[11], new int[11]);
                village.Guests.Clear();
                village.Marches.Clear();
                village.Buildings.ForEach(building => building.Level = BuildingTypes.IsSeat(building.Type) ? 0 : building.Level);
            }
            (it.Human.Culture, it.Human.ProtectedUntil, it.Owner(foreign).ProtectedUntil) = (1e7, 0, 0);
            return (own, foreign);
        });
    }

    [Theory]
    [InlineData(false, 100)]
    [InlineData(true, 25)]
    public void Chieftains_are_only_heard_where_the_owner_lets_others_take_over(bool isAllowed, int loyalty)
    {
        Assert.Equal(200, visitor.Post("allowLoyaltyDecrease", new { villageId = own.Id, state = isAllowed }).Status);
        // Here the stranger attacks the player. Three chieftains bring loyalty from 100 down to 25
        // if they are heard, and leave it at 100 if not. The comparison cuts off fractions.
        var notes = Attack(foreign, own, chiefs: 3);
        Assert.Equal((loyalty, isAllowed), ((int)own.Loyalty, notes.Contains($"The loyalty of {own.Name} fell to 25%.")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_village_changes_hands_when_no_lord_has_a_house_there(bool hasHouse)
    {
        (own.OnSlot(30)!.Type, own.OnSlot(30)!.Level, foreign.Loyalty) = (BuildingTypes.Residence, 20, 10);
        // Loyalty of 10 is little enough for one chieftain. A residence of level 1 is all that
        // differs between the two rows, so it alone decides.
        if (hasHouse)
            (foreign.OnSlot(30)!.Type, foreign.OnSlot(30)!.Level) = (BuildingTypes.Residence, 1);
        var notes = Attack(own, foreign, chiefs: 1);
        Assert.Equal(hasHouse, foreign.PlayerId != own.PlayerId);
        Assert.Equal(hasHouse, notes.Exists(note => note.StartsWith($"{foreign.Name} follows its lord", StringComparison.Ordinal)));
        Assert.Equal(!hasHouse, notes.Contains($"One chieftain stays in {foreign.Name} for good."));
    }

    [Fact]
    public void Catapults_that_miss_their_aim_say_so()
    {
        // At level 0 a treasury does not count as standing, so catapults sent against it find
        // nothing.
        foreign.Buildings.ForEach(static building => building.Level = building.Type == BuildingTypes.Treasury ? 0 : building.Level);
        const string Missed = "Not found: Treasury. The catapults hit something else.";
        var notes = Attack(own, foreign, chiefs: 0, aims: [BuildingTypes.Treasury, BuildingTypes.Treasury]);
        // Both aims miss, yet the sentence may appear only once.
        Assert.Single(notes, Missed);
        Assert.True(notes.Count > 1);
        // The croplands are there to be hit, and AnyBuilding names no aim that could be missed.
        Assert.DoesNotContain(Attack(own, foreign, chiefs: 0, aims: [BuildingTypes.Cropland, Battle.AnyBuilding]), static note => note.StartsWith("Not found", StringComparison.Ordinal));
    }

    /// <summary>
    /// The rows mark the limits: below level 10 a treasury has no place, at 10 it has one, at 15 at
    /// least two and at 20 three. The last row has room at home, but the treasury under attack is
    /// still standing.
    /// </summary>
    [Theory]
    [InlineData(20, 2, 0, null)]
    [InlineData(20, 3, 0, "The hero's treasury is full.")]
    [InlineData(15, 1, 0, null)]
    [InlineData(10, 1, 0, "The hero's treasury is full.")]
    [InlineData(9, 0, 0, "The hero has no treasury for it.")]
    [InlineData(20, 0, 1, "The treasury around it still stands.")]
    public void A_treasury_has_as_many_places_as_it_says_and_keeps_its_artefact_while_it_stands(int level, int held, int standing, string? obstacle)
    {
        var found = world.With(it =>
        {
            // An artefact stores its type as an index into ArtefactType.All. The first one that
            // asks for a treasury of level 10 will do.
            var small = ArtefactType.All.ToList().FindIndex(type => type.Treasury == 10);
            for (var i = 0; i < held; i++)
                it.State.Artefacts.Add(new Artefact { Id = it.NextId(), Type = small, VillageId = own.Id });
            // With the others gone, the artefact added next is the only one that the hero can find
            // there.
            it.State.Artefacts.RemoveAll(artefact => artefact.VillageId == foreign.Id);
            var found = new Artefact { Id = it.NextId(), Type = small, VillageId = foreign.Id };
            it.State.Artefacts.Add(found);
            (own.OnSlot(30)!.Type, own.OnSlot(30)!.Level) = (BuildingTypes.Treasury, level);
            (foreign.OnSlot(30)!.Type, foreign.OnSlot(30)!.Level) = (BuildingTypes.Treasury, standing);
            it.Heroes.SetHealth(it.Human, 100);
            return found;
        });
        var notes = Attack(own, foreign, chiefs: 0, hero: 1);
        Assert.Equal(obstacle is null ? own.Id : foreign.Id, found.VillageId);
        var name = Relics.TypeOf(found).Name.English;
        Assert.Contains(obstacle is null ? $"The hero took {name} home." : $"Not taken: {name}. {obstacle}", notes);
    }

    [Fact]
    public void A_report_names_the_salve_that_healed_the_hero()
    {
        const int Salve = 106;
        world.With(it =>
        {
            it.Human.Hero.Items.Clear();
            it.Heroes.SetHealth(it.Human, 60);
            // Give returns what Move needs to put the salves into the place on the hero where this
            // kind of item belongs. Lying in the bag alone they would not be worn.
            it.HeroOrders.Move(it.Human, it.Bag.Give(it.Human, Salve, 25), 25, HeroOrders.PlaceOf(ItemType.All[Salve]));
        });
        Attack(own, foreign, chiefs: 0, hero: 1);
        // Attack returns the defender's notes, but this sentence is for the hero's owner, so the
        // report is looked up again for the attacker's side.
        Assert.Contains(world.With(static it => it.Archive.Of(it.Human).First(static report => report.Battle is not null).Battle!.Attacker.Notes),
            note => note == $"Herb salves used: 25. They gave {world.With(static it => it.Human.Name)}'s hero 25% health back.");
    }

    [Fact]
    public void Whoever_loses_the_village_that_he_is_in_gives_no_orders_until_he_knows_where_he_is()
    {
        // Ties the village to others by routes both ways, a raid list and an offer, then hands it
        // over while the player is in it. All of these have to end with his ownership.
        var next = world.With(it =>
        {
            it.Human.CurrentVillageId = own.Id;
            var next = it.VillagesOf(it.Human).First(village => village != own);
            own.Routes.Add(new TradeRoute { ToId = next.Id });
            next.Routes.Add(new TradeRoute { ToId = own.Id });
            it.Human.RaidLists.Add(new RaidList { Id = it.NextId(), VillageId = own.Id });
            own.Offers.Add(new() { Offered = 1, OfferedAmount = 100 });
            it.HandOver(own, it.Owner(foreign), foreign);
            Assert.Empty(own.Offers);
            // Full stocks and idle builders leave the lost village as the only reason for the
            // refusal below.
            next.Stock = [9000, 9000, 9000, 9000];
            next.Orders.Clear();
            Assert.DoesNotContain(it.Human.RaidLists, list => list.VillageId == own.Id);
            Assert.Empty(own.Routes.Concat(next.Routes));
            return next;
        });
        var field = next.Buildings.First(building => building.Type == BuildingTypes.Cropland);
        var (path, order) = ($"building/build/{field.Slot}", new { buildingId = field.Type });
        // The order names only a slot, which exists in the next village as well. Without the
        // refusal it would be carried out in a place the player did not mean.
        Assert.Equal($"{own.Name} is no longer yours.", visitor.Post(path, order).Message);
        Assert.Empty(next.Orders);
        // Asking for the current village is what tells him where he is now. From then on the same
        // request is obeyed.
        Assert.Equal(next.Id, visitor.Ask("ownPlayer { currentVillageId }").GetProperty("currentVillageId").GetInt32());
        Assert.Equal(200, visitor.Post(path, order).Status);
        Assert.Single(next.Orders);
    }

    [Theory]
    [InlineData(30, BuildingTypes.TownHall, BuildingTypes.Cranny)]
    [InlineData(Village.RallySlot, BuildingTypes.RallyPoint, BuildingTypes.RallyPoint)]
    public void What_the_loser_had_only_begun_leaves_its_place_free(int slot, int type, int wanted)
    {
        world.With(it =>
        {
            // A cranny elsewhere in the village could get in the way of the new one, so none is
            // left.
            foreign.Buildings.ForEach(static building => building.Type = building.Type == BuildingTypes.Cranny ? 0 : building.Type);
            var site = foreign.OnSlot(slot)!;
            (site.Type, site.Level) = (type, 0);
            // A site of level 0 with an order under way is the state in which a first level is
            // being built.
            foreign.Orders.Add(new() { Id = it.NextId(), Slot = slot, Type = type, Level = 1, StartsAt = it.Now, EndsAt = it.Now + 3600 });
        });
        Conquer();
        Assert.Empty(foreign.Orders);
        // Requests that follow go to the conquered village instead of the one he was in.
        visitor.Village = foreign.Id;
        Assert.Equal(200, visitor.Post("debug", new { command = "resource --fillup" }).Status);
        Assert.Equal(200, visitor.Post($"building/build/{slot}", new { buildingId = wanted }).Status);
    }

    /// <summary>The statistics name the first who took one, whoever has it later.</summary>
    [Fact]
    public void An_artefact_goes_with_its_village_and_counts_as_taken()
    {
        var (artefact, loser) = world.With(it =>
        {
            // With no former owners anywhere, no artefact counts as taken yet and the stage below
            // can still be open.
            it.State.Artefacts.ForEach(static artefact => artefact.Former.Clear());
            var artefact = it.State.Artefacts.Find(static artefact => Relics.TypeOf(artefact).Kind != Relics.WonderPlan)!;
            (artefact.VillageId, artefact.TakenAt) = (foreign.Id, it.Now - 5000);
            return (artefact, it.Owner(foreign));
        });
        Assert.Equal("UNLOCKED", Stage().Status);
        Conquer();
        // The entry for the former owner keeps the time since which he had it, 5000 seconds ago,
        // while TakenAt starts anew for the conqueror.
        Assert.Equal((new FormerOwner(loser.Id, foreign.Id, world.With(static it => it.Now) - 5000), world.With(static it => it.Now)), (artefact.Former.Single(), artefact.TakenAt));
        Assert.Equal(("ACHIEVED", world.PlayerName), Stage());

        world.Clock.Advance(3600);
        // Goes back to the loser an hour later. The stage must keep the name of the first taker,
        // not that of the present owner.
        world.With(it => it.HandOver(foreign, loser, it.VillagesOf(loser).First()));
        Assert.Equal(("ACHIEVED", world.PlayerName), Stage());

        (string? Status, string? Name) Stage()
        {
            var stage = visitor.Ask("statistics { gameWorldProgress { stages { id status playerName } } }").GetProperty("gameWorldProgress").GetProperty("stages").EnumerateArray()
                .Single(static stage => stage.GetProperty("id").GetString() == "artifacts");
            return (stage.GetProperty("status").GetString(), stage.GetProperty("playerName").GetString());
        }
    }

    [Fact]
    public void Nobody_loses_his_last_village()
    {
        // Looks for an owner with exactly one village, the opposite of what the constructor looks
        // for.
        var last = world.With(it => it.State.Villages.First(village => village.PlayerId != it.Human.Id && it.VillagesOf(it.Owner(village)).Count() == 1));
        Assert.Equal("Nobody loses his last village.", visitor.Post("debug", new { command = $"village --conquer {last.Id}" }).Message);
        Assert.NotEqual(own.PlayerId, last.PlayerId);
    }

    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }

    /// <summary>
    /// Sets up the case that succeeds above: a residence of level 20 at home and loyalty of 10 in a
    /// village without a seat.
    /// </summary>
    private void Conquer()
    {
        (own.OnSlot(30)!.Type, own.OnSlot(30)!.Level, foreign.Loyalty) = (BuildingTypes.Residence, 20, 10);
        Attack(own, foreign, chiefs: 1);
        Assert.Equal(own.PlayerId, foreign.PlayerId);
    }

    /// <returns>What both sides read of it.</returns>
    private List<string> Attack(Village home, Village target, int chiefs, int hero = 0, int[]? aims = null) => world.With(it =>
    {
        // Units stand at fixed places in the array: catapults at 7, only if aims are given,
        // chieftains at 8 and the hero at 10. The 500 at place 1 win the fight.
        home.Troops = [0, 500, 0, 0, 0, 0, 0, aims is null ? 0 : 20, chiefs, 0, hero];
        // The plan gets its own copy of the array, so what happens to the troops at home cannot
        // alter it.
        var march = it.Marches.Start(home, home.Troops, it.TroopOrders.Plan(home, MarchKind.Attack, it.PlaceAt(it.CellOf(target).Id), (int[])home.Troops.Clone()));
        march.Targets = [.. aims ?? []];
        // Moves the arrival to the present and lets the world work it off, so the battle is fought
        // without the clock moving on.
        it.AdvanceTo(march.ArrivesAt = it.Now);
        // Takes the first report with a battle. This relies on the newest coming first, since some
        // tests attack twice.
        return it.Archive.Of(it.Human).First(report => report.Battle is not null).Battle!.Defender.Notes;
    });
}
