/*
 * Checks that the client learns of finished work soon after its time has come. Both tests plant an
 * event some seconds ahead while the world is being set up, let the client run past it, and then
 * read the village or player as the client knows them.
 */
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Military;
using Village = Velmora.LocalWorld.Simulation.Village;

namespace Velmora.Tests.Client.Main;

public sealed class FinishedOrdersTests
{
    /// <summary>The server says nothing of itself; who looks on must not wait for the next regular question.</summary>
    [Fact]
    public void When_an_order_ends_its_people_have_come_the_next_one_has_begun_and_is_paid()
    {
        using var client = new HeadlessClient(static world =>
        {
            world.Human.PlusUntil = 0;
            var village = VillageOf(world);
            village.Orders.Clear();
            village.Stock = [5000, 5000, 5000, 5000];
            world.Builders.Order(village, slot: 1, village.OnSlot(1)!.Type, masterBuilder: false).EndsAt = world.Now + 12;
            // Waits behind the first order, and costs one gold when it begins.
            world.Builders.Order(village, slot: 2, village.OnSlot(2)!.Type, masterBuilder: true);
        });
        var (people, gold) = (OwnVillage.GetCurrent()!.population, OwnPlayer.Get().wallet!.goldAmount);
        // Asks the world, not the client, when the second order has begun; the client then has
        // three seconds to find out.
        client.RunUntil(() => client.World.With(static world => VillageOf(world).Orders.TrueForAll(static order => !order.IsWaiting)));
        client.Run(seconds: 3);

        Assert.True(OwnVillage.GetCurrent()!.population > people, "nobody has moved in");
        Assert.Equal(gold - 1, OwnPlayer.Get().wallet!.goldAmount);
        Assert.Equal(BuildEvent.BuildEventType.BuildTask, Assert.Single(OwnVillage.GetCurrent()!.buildEvents!).typeEnum);
    }

    [Fact]
    public void Loot_lies_in_the_stores_as_soon_as_the_raiders_are_home()
    {
        var home = 0L;
        using var client = new HeadlessClient(world =>
        {
            var village = VillageOf(world);
            // Set while the client is being built, so the time is known to the wait below.
            home = world.Now + 13;
            village.Stock = [1000, 1000, 1000, 1000];
            var march = village.Marches.First(static march => march.Kind == MarchKind.Return);
            (march.ArrivesAt, march.Loot) = (home, new(500, 500, 500, 500));
        });
        client.RunUntil(() => GameHelper.GetTimestamp() >= home + 4);
        // 1000 in store and 500 of loot make 1500; the rest is room for production.
        Assert.InRange(OwnVillage.GetCurrent()!.resources!.resourceAmounts.wood, 1500, 1600);
    }

    private static Village VillageOf(GameWorld world) => world.VillagesOf(world.Human).First();
}
