using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Heroes;

namespace Velmora.Tests.World.Simulation;

public sealed class HeroThingTests
{
    private const int BagPlace = -6;
    private const int Salve = 106;
    private const int Jar = 111;
    private const int Wood = 145;

    private readonly GameWorld world = Founding.Found(new WorldSettings { Size = 101, IsQuiet = true }, 1_800_000_000);
    private readonly Player player;

    public HeroThingTests()
    {
        player = world.Human;
        player.Hero.Items.Clear();
    }

    [Fact]
    public void Only_what_helps_by_itself_is_kept_ready()
    {
        var (wood, salve) = (world.Bag.Give(player, Wood, 20), world.Bag.Give(player, Salve, 5));
        Assert.Throws<RefusedException>(() => world.HeroOrders.Move(player, wood, 20, BagPlace));
        world.HeroOrders.Move(player, salve, 5, BagPlace);
        Assert.Equal((true, false), (salve.IsWorn, wood.IsWorn));
    }

    [Fact]
    public void Things_of_one_kind_lie_in_one_pile()
    {
        var wood = world.Bag.Give(player, Wood, 20);
        player.Hero.Items.Add(new HeroItem { Id = world.NextId(), Type = Wood, Amount = 30, Place = 9 });
        world.HeroOrders.Move(player, wood, 20, 9);
        Assert.Equal((9, 50), Assert.Single(player.Hero.Items) is var pile ? (pile.Place, pile.Amount) : default);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(20, true)]
    public void A_jar_brings_a_day_of_culture_and_never_more_than_it_holds(int level, bool isFull)
    {
        var jar = world.Bag.Give(player, Jar, 3);
        foreach (var building in world.VillagesOf(player).SelectMany(village => village.Buildings).Where(building => building.Type > BuildingTypes.Cropland))
            building.Level = Math.Min(level, LocalWorld.Data.Catalogue.Building(building.Type).MaxLevel);
        var (before, expected) = (world.CultureOf(player), Math.Min(400, world.CultureADay(player)));
        world.HeroOrders.Use(player, jar, 3, world.State.Villages[0]);
        Assert.Equal((before + expected, 2), (world.CultureOf(player), jar.Amount));
        Assert.Equal(isFull, expected == 400);
    }
}
