/*
 * Stakes the combat simulator's forecast against battles that the world really fights, with
 * armies, walls, heroes and gear drawn at random. For each draw, Prepare sets up both sides,
 * Simulate asks the simulator over HTTP, Fight sends the march, and Compare holds the losses
 * against each other. Simulate must run before Fight, because both read the same village objects
 * and the battle changes them. The draws of one test share a single world, so Prepare has to wipe
 * whatever the draw before left behind.
 */
using System.Text.Json;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Heroes;
using Velmora.LocalWorld.Simulation.Military;

namespace Velmora.Tests.World.Server;

/// <summary>Armies, villages and heroes are drawn by lot: whatever comes out, the simulator and the real battle agree.</summary>
public sealed class DrawnBattleTests : IDisposable
{
    private const int Draws = 80;

    /// <summary>
    /// A 0 in these three lists means that nothing is worn there: Equip drops it. One hero in eight
    /// thus goes without armour, one in five with an empty left hand.
    /// </summary>
    private static readonly int[] Armours = [0, 82, 85, 87, 88, 90, 91, 93];
    private static readonly int[] LeftHands = [0, 76, 78, 79, 81];
    private static readonly int[] Pouches = [0, 112, 113];

    private readonly WorldServer world = TurnedWorld.Start(settings: new WorldSettings { Size = 101, IsQuiet = true });
    private readonly Visitor visitor;
    /// <summary>
    /// The fixed seed makes each run draw the same battles. A call of Next that is added, removed
    /// or moved changes all draws after it.
    /// </summary>
    private readonly Random lot = new(8);
    private readonly Village own;
    private readonly Village foreign;
    /// <summary>
    /// It is never put into the world: it only carries an oasis's animals in the shape of a
    /// village, and Side recognises it by reference.
    /// </summary>
    private readonly Village free;

    public DrawnBattleTests()
    {
        visitor = Visitor.LoggedIn(world);
        (own, foreign) = world.With(it =>
        {
            var own = it.State.Villages[0];
            // A wall must stand already, since Prepare only changes its level.
            var foreign = it.State.Villages.Where(other => !other.IsCapital && other.OnSlot(Village.WallSlot)!.Type > 0 && !it.AreFriends(it.Human, it.Owner(other))).MinBy(other => it.Distance(own, other))!;
            foreach (var village in new[] { own, foreign })
            {
                // Guests would fight along in the real battle, but Side tells the simulator only
                // of the village's own troops.
                village.Marches.Clear();
                village.Guests.Clear();
                (village.Animals, village.Traps) = (new int[11], 0);
            }
            it.Human.ProtectedUntil = it.Owner(foreign).ProtectedUntil = 0;
            return (own, foreign);
        });
        free = new Village { Tribe = Tribes.Nature };
    }

    [Theory]
    [InlineData("attack")]
    [InlineData("defence")]
    [InlineData("oasis")]
    [InlineData("scouts")]
    public void The_simulator_foretells_what_really_happens(string kind)
    {
        var fights = 0;
        for (var draw = 0; draw < Draws; draw++)
        {
            // Scouts go the same way as an attack, from own to foreign; Prepare makes the
            // difference between the two.
            var (home, target) = kind switch { "defence" => (foreign, own), "oasis" => (own, free), _ => (own, foreign) };
            // An oasis is always raided, and then no lot is drawn for it.
            var isRaid = kind == "oasis" || lot.Next(2) == 0;
            var oasis = world.With(it => Prepare(it, home, target, kind));
            // Copied now, because Fight hands the village's own array to the march.
            var sent = (int[])home.Troops.Clone();
            var forecast = Simulate(home, target, isRaid);
            var (attackers, defenders) = world.With(it => Fight(it, home, target, oasis, isRaid));

            var told = $"{kind} {draw}: {string.Join(' ', sent)} against {string.Join(' ', target.Troops)}";
            Compare(told, forecast.GetProperty("attackers")[0], attackers);
            Compare(told, forecast.GetProperty("defenders")[0], defenders);
            // Only battles in which the attackers lose some but not all of their troops count.
            // Nobody or everybody falling would agree too easily, so at least 17 of the 80 draws
            // must be of the telling sort.
            fights += attackers.Fallen.Sum() > 0 && attackers.Fallen.Sum() < sent.Sum() ? 1 : 0;
        }
        Assert.True(fights > Draws / 5, $"Only {fights} battles had something to tell.");
    }

    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }

    private static void Compare(string told, JsonElement forecast, Outcome real)
    {
        // The simulator gives losses as negative numbers under t1 to t11, so the sign is turned:
        // -37 becomes 37.
        var casualties = Enumerable.Range(1, 11).Select(unit => -forecast.GetProperty("casualties").GetProperty($"t{unit}").GetInt32());
        // Compared as text, so that a failure shows the draw, the armies and both rows of losses
        // at once.
        Assert.Equal($"{told}: {string.Join(' ', real.Fallen)}", $"{told}: {string.Join(' ', casualties)}");
        // Where the forecast has null for the hero, only the troops are compared.
        if (forecast.GetProperty("hero") is { ValueKind: JsonValueKind.Object } hero)
            Assert.Equal((told, real.Lost, real.Learned), (told, hero.GetProperty("healthLoss").GetInt32(), hero.GetProperty("xpPoints").GetInt32()));
    }

    /// <returns>The oasis that is fought for, if it is one.</returns>
    private Oasis? Prepare(GameWorld it, Village home, Village target, string kind)
    {
        // Both villages are drawn anew whatever the kind, as either may be home or target.
        foreach (var village in new[] { own, foreign })
        {
            // Fight expects at most one march afterwards, so the one that came back from the last
            // draw has to go.
            village.Marches.Clear();
            village.Wounded = new int[6];
            (village.OnSlot(Village.WallSlot)!.Level, village.UnitLevels) = (lot.Next(12), [.. Enumerable.Range(0, 10).Select(_ => lot.Next(15))]);
            Equip(it, it.Owner(village));
        }
        // At least one scout is sent, while an army's kinds may each be 0. Two armies in three
        // have a hero.
        home.Troops = kind == "scouts" ? Scouts(home.Tribe, 1 + lot.Next(60)) : Army(kind == "oasis" ? 300 : 200, hero: lot.Next(3) > 0);
        if (kind != "oasis")
        {
            target.Troops = Army(150, hero: lot.Next(3) > 0);
            // Overwrites what Army drew for this kind, so the target has 0 to 39 scouts.
            target.Troops[Units.Scout(target.Tribe) - 1] = lot.Next(40);
            return null;
        }
        // Cells are numbered from 1, and 101 has to match the Size given to the world.
        var oasis = it.OasisAt(it.Terrain.ById(Enumerable.Range(1, 101 * 101).First(cell => it.PlaceAt(cell).IsWild)))!;
        target.Troops = [.. Enumerable.Range(0, 10).Select(_ => lot.Next(40)), 0];
        // The oasis gets the same animals that the simulator is told of through target.Troops.
        it.Wilderness.Disturb(oasis, target.Troops);
        return oasis;
    }

    /// <summary>No chiefs, engines or settlers: what those do isn't a question of losses.</summary>
    private int[] Army(int most, bool hero) => [.. Enumerable.Range(0, 6).Select(_ => lot.Next(most)), 0, 0, 0, 0, hero ? 1 : 0];

    private static int[] Scouts(int tribe, int amount)
    {
        // Ten kinds and the hero in the last place; unit numbers start at 1, hence the index one
        // lower.
        var units = new int[11];
        units[Units.Scout(tribe) - 1] = amount;
        return units;
    }

    private void Equip(GameWorld it, Player player)
    {
        // The tribe needs at least one such weapon, or the draw from the list below throws.
        var weapons = ItemType.All.Values.Where(item => item.Tribe == player.Tribe && item.Unit > 0).ToList();
        var hero = player.Hero;
        (hero.IsDead, hero.Hides, hero.Points, hero.Health, hero.HealthAt) = (false, false, [lot.Next(40), lot.Next(60), lot.Next(60), 0], 20 + lot.Next(80), it.Now);
        // Force keys the items by slot, and a leftover in the same slot would be a duplicate key.
        hero.Items.Clear();
        foreach (var type in new[] { Draw(Armours), Draw(LeftHands), weapons[lot.Next(weapons.Count)].Id, Draw(Pouches) }.Where(type => type > 0))
            hero.Items.Add(new HeroItem { Id = it.NextId(), Type = type, Amount = ItemType.All[type].IsConsumable ? 1 + lot.Next(40) : 1, Place = HeroOrders.PlaceOf(ItemType.All[type]) });
    }

    private int Draw(int[] things) => things[lot.Next(things.Length)];

    private (Outcome Attackers, Outcome Defenders) Fight(GameWorld it, Village home, Village target, Oasis? oasis, bool isRaid)
    {
        // Nobody owns the oasis village, so the attacker fills the defender's place. Those hero
        // figures matter only if the forecast names a defending hero.
        Player attacker = it.Owner(home), defender = oasis is null ? it.Owner(target) : attacker;
        var (sent, there) = ((int[])home.Troops.Clone(), (int[])target.Troops.Clone());
        var before = (attacker.Hero.Health, attacker.HeroExperience, defender.Hero.Health, defender.HeroExperience);
        var place = it.PlaceAt(oasis?.Cell.Id ?? it.CellOf(target).Id);
        var march = it.Marches.Start(home, home.Troops, it.TroopOrders.Plan(home, isRaid ? MarchKind.Raid : MarchKind.Attack, place, (int[])home.Troops.Clone()));
        // Arrival is set to the present moment, so no time passes in which health or troops could
        // change by other means than the battle.
        it.AdvanceTo(march.ArrivesAt = it.Now);

        // No march home means that nobody survived, and the zeros then make all that were sent
        // count as fallen. With 100 sent and 63 back, 37 have fallen.
        var back = home.Marches.SingleOrDefault()?.Units ?? new int[11];
        // Animals come without a hero, so a 0 is added to reach the eleven places of the copy
        // taken before.
        var left = oasis is null ? target.Troops : [.. it.Wilderness.Animals(oasis), 0];
        return (
            new([.. sent.Zip(back, (all, some) => all - some)], (int)(before.Item1 - attacker.Hero.Health), attacker.HeroExperience - before.Item2),
            new([.. there.Zip(left, (all, some) => all - some)], (int)(before.Item3 - defender.Hero.Health), defender.HeroExperience - before.Item4));
    }

    private JsonElement Simulate(Village home, Village target, bool isRaid)
    {
        var answer = visitor.Post("combatSimulator", new { type = isRaid ? "raid" : "attack", attack = Side(home), defence = Side(target) });
        Assert.Equal(200, answer.Status);
        return answer.Json;
    }

    /// <summary>
    /// The oasis has neither owner nor wall, so it gets a fixed population and the rest is left
    /// out.
    /// </summary>
    private object Side(Village village) => village == free ? new { forces = new[] { Force(village, owner: null) }, population = 500 } : world.With(it => (object)new
    {
        forces = new[] { Force(village, it.Owner(village)) },
        population = village.People,
        allyBonus = it.SmithyBonus(it.Owner(village)) / 100.0,
        wall = village.OnSlot(Village.WallSlot)!.Level,
        palace = village.LordsHouse,
    });

    /// <summary>
    /// The hero is no troop here: the eleventh place only decides whether he is enabled. His gear's
    /// strength is taken off his power because the items are sent as well and would otherwise count
    /// twice.
    /// </summary>
    private static object Force(Village village, Player? owner) => new
    {
        tribe = village.Tribe,
        troops = new { amounts = Name(village.Troops[..10]), levels = Name([.. village.UnitLevels.Select(level => Math.Max(0, level))]) },
        hero = owner is null ? null : new
        {
            enabled = village.Troops[^1] > 0,
            health = (int)owner.Hero.Health,
            power = HeroBook.Power(owner) - HeroBook.Worn(owner, "MORE_FIGHTING_STRENGTH"),
            offPoints = owner.Hero.Points[1],
            defPoints = owner.Hero.Points[2],
            horse = false,
            selectedItems = owner.Hero.Items.ToDictionary(item => ItemType.All[item.Type].Slot, item => new { itemTypeId = item.Type, amount = item.Amount }),
        },
    };

    /// <summary>
    /// Index 0 becomes t1, index 9 becomes t10.
    /// </summary>
    private static Dictionary<string, int> Name(int[] units) => units.Select((amount, i) => (amount, i)).ToDictionary(unit => "t" + (unit.i + 1), unit => unit.amount);

    /// <param name="Fallen">Dead, wounded and trapped ones of each kind.</param>
    /// <param name="Lost">The hero's health.</param>
    private sealed record Outcome(int[] Fallen, int Lost, int Learned);
}
