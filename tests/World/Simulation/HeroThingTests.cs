/*
 * Checks the hero's things: where they may lie, how piles join, what a jar of culture gives and
 * that each effect an item can have changes some result. The tests share a world and player that
 * the constructor prepares, and xUnit creates the class anew for each test, so changes do not
 * carry over. The last test leans on Effects, which puts everything that gear may influence into
 * one string and compares it with and without an item.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Heroes;
using Velmora.LocalWorld.Simulation.Military;

namespace Velmora.Tests.World.Simulation;

public sealed class HeroThingTests
{
    private const int BagPlace = -6;
    private const int Salve = 106;
    private const int Jar = 111;
    private const int Wood = 145;

    private static readonly ItemType Horse = ItemType.All.Values.First(type => type.Slot == "horse");

    private readonly GameWorld world = Founding.Found(new WorldSettings { Size = 101, IsQuiet = true }, 1_800_000_000);
    private readonly Player player;

    public HeroThingTests()
    {
        player = world.Human;
        // Starting things would spoil the check for a single pile and would mix their effects with
        // those of the item under test.
        player.Hero.Items.Clear();
    }

    [Fact]
    public void Only_what_helps_by_itself_is_kept_ready()
    {
        var (wood, salve) = (world.Bag.Give(player, Wood, 20), world.Bag.Give(player, Salve, 5));
        // The refusal must also leave the wood where it was, which the last line checks through
        // IsWorn.
        Assert.Throws<RefusedException>(() => world.HeroOrders.Move(player, wood, 20, BagPlace));
        world.HeroOrders.Move(player, salve, 5, BagPlace);
        Assert.Equal((true, false), (salve.IsWorn, wood.IsWorn));
    }

    [Fact]
    public void Things_of_one_kind_lie_in_one_pile()
    {
        var wood = world.Bag.Give(player, Wood, 20);
        // Added directly, so that two piles of one type surely exist before the move. Joined they
        // hold 20 + 30 = 50 at place 9.
        player.Hero.Items.Add(new HeroItem { Id = world.NextId(), Type = Wood, Amount = 30, Place = 9 });
        world.HeroOrders.Move(player, wood, 20, 9);
        // The pattern with var matches whatever Single returns and only gives it a name; the
        // default is there to complete the expression.
        Assert.Equal((9, 50), Assert.Single(player.Hero.Items) is var pile ? (pile.Place, pile.Amount) : default);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(20, true)]
    public void A_jar_brings_a_day_of_culture_and_never_more_than_it_holds(int level, bool isFull)
    {
        var jar = world.Bag.Give(player, Jar, 3);
        // Fields and empty slots are left out by their type. Each other building gets the wanted
        // level, or its own highest if that is lower.
        foreach (var building in world.VillagesOf(player).SelectMany(village => village.Buildings).Where(building => building.Type > BuildingTypes.Cropland))
            building.Level = Math.Min(level, Catalogue.Building(building.Type).MaxLevel);
        // Both are read before the jar is used, since using it changes the culture.
        var (before, expected) = (world.CultureOf(player), Math.Min(400, world.CultureADay(player)));
        // Three are asked for but one is used, so two remain.
        world.HeroOrders.Use(player, jar, 3, world.State.Villages[0]);
        Assert.Equal((before + expected, 2), (world.CultureOf(player), jar.Amount));
        // Makes sure that the two rows test different cases: level 1 stays below the limit of 400,
        // level 20 reaches it.
        Assert.Equal(isFull, expected == 400);
    }

    [Fact]
    public void Whatever_a_hero_wears_changes_something()
    {
        var home = world.State.Villages[0];
        // This horse is worn in every comparison. A second one therefore goes to place -99 below,
        // as its usual place is taken.
        player.Hero.Items.Add(new HeroItem { Id = world.NextId(), Type = Horse.Id, Amount = 1, Place = HeroOrders.PlaceOf(Horse) });
        (home.OnSlot(30)!.Type, home.OnSlot(30)!.Level, home.OnSlot(31)!.Type, home.OnSlot(31)!.Level) = (BuildingTypes.Barracks, 5, BuildingTypes.Stable, 5);
        var bare = Effects(home);
        // Effects fights, learns and raids, so it has to undo its own traces. If two calls in a
        // row differed, a difference below would prove nothing.
        Assert.Equal(bare, Effects(home));
        foreach (var (effect, _) in ItemType.All.Values.SelectMany(type => type.Effects).DistinctBy(effect => effect.Key))
        {
            // One item stands for each effect key. Tribe 0 fits everybody; other items have to
            // match the player's tribe.
            var type = ItemType.All.Values.Last(type => type.Effect(effect) > 0 && (type.Tribe == 0 || type.Tribe == player.Tribe));
            var thing = new HeroItem { Id = world.NextId(), Type = type.Id, Amount = 1, Place = type == Horse ? -99 : HeroOrders.PlaceOf(type) };
            player.Hero.Items.Add(thing);
            Assert.False(bare == Effects(home), $"{type.Name} does nothing: {effect}");
            // Taken off again, so that the next item is compared with the same bare hero.
            player.Hero.Items.Remove(thing);
        }
    }

    /// <summary>All that depends on what he wears.</summary>
    private string Effects(Village home)
    {
        var (own, enemy) = (world.VillagesOf(player).Last(), world.State.Villages.First(village => !world.AreFriends(player, world.Owner(village))));
        var ally = world.State.Villages.First(village => village.PlayerId != player.Id && world.AreFriends(player, world.Owner(village)));
        var (here, wild) = (world.CellOf(home), Enumerable.Range(1, 101 * 101).Select(world.PlaceAt).First(place => place.IsWild));
        int[] alone = [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1], army = [5, 5, 5, 5, 5, 5, 0, 0, 0, 0, 1];
        // A lazy query: the nine travel times are worked out when the string is joined, after the
        // fight and the raid.
        var ways = new[] { world.Terrain[here.X + 40, here.Y], world.CellOf(own), world.CellOf(ally) }
            .SelectMany(cell => new[] { world.Marches.Seconds(home, here, cell, army), world.Marches.Seconds(home, cell, here, army), world.Marches.Seconds(home, here, cell, alone) });

        world.Heroes.SetHealth(player, 100);
        // The fight comes first in the tuple, so the experience noted here already includes it.
        var (hurt, learned) = (world.Heroes.Fight(player, 0.5), player.HeroExperience);
        HeroBook.Learn(player, 100);
        world.Heroes.SetHealth(player, 100);

        // The level is set first because Hidden is read right after it. The stock then lies 200
        // above what is hidden, for each resource.
        enemy.Buildings.First(building => building.Type == BuildingTypes.Cranny).Level = 5;
        (enemy.Troops, enemy.Stock) = (new int[11], [.. Enumerable.Repeat(enemy.Hidden + 200.0, 4)]);
        enemy.Guests.Clear();
        // Without older marches, the last one after the strike is the raiders' way home, whose
        // loot is read below.
        home.Marches.Clear();
        new Assaults(world).Strike(home, new March { Kind = MarchKind.Raid, ToCell = world.CellOf(enemy).Id, Units = [3000, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1] });
        return string.Join(' ', [
            .. ways, hurt, player.HeroExperience - learned, home.Marches[^1].Loot.Sum, HeroBook.Recovery(player), world.CultureADay(player), world.Heroes.Speed(player),
            world.Training.Factor(home, home.OnSlot(30)!), world.Training.Factor(home, home.OnSlot(31)!),
            new Muster(world).Attackers(home, army, wild).Attack(), new Muster(world).Attackers(home, army, world.PlaceAt(world.CellOf(enemy).Id)).Attack(),
        ]);
    }
}
