/*
 * Compares the client's cached player and villages with the simulated world they were loaded from,
 * while that world's clock moves on. The constructor loads the bootstrap data, the player and the
 * villages, and the tests build on the objects it keeps. Changes are made through commands or
 * directly in the world with With, and Wait or Run lets the client catch up before anything is
 * compared.
 */
using DODezade.Utilities;
using RestAPI.Model;

namespace Velmora.Tests.Client.Model;

/// <summary>What the main screen reads, from a world that goes on by itself.</summary>
public sealed class LivingWorldTests : IDisposable
{
    /// <summary>
    /// The village tests look up IVillageChangeService through StageServiceProvider, so the service
    /// has to be part of the client from the start.
    /// </summary>
    private readonly ConnectedClient client = new(node =>
    {
        node.Add<VillageChangeService>();
        node.Add<ArtefactService>();
    });

    private readonly OwnPlayer player;
    private readonly OwnVillage village;

    /// <summary>
    /// The order matters: GetCurrent does not wait for an answer and can only pick from the player
    /// and villages loaded before it.
    /// </summary>
    public LivingWorldTests()
    {
        client.Wait(BootstrapData.PromiseGet());
        player = client.Wait(OwnPlayer.PromiseGet()).Value;
        client.Wait(OwnVillage.PromiseCollectionGetFromOwnPlayerVillages());
        village = OwnVillage.GetCurrent()!;
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_state_says_what_the_world_says()
    {
        // Values are copied out while the world is held, so the stock compared is a snapshot.
        // Fractions are cut off, as the client shows whole amounts.
        var (name, stock, troops) = client.World.With(world =>
        {
            var current = world.FindVillage(player.currentVillageId)!;
            return (current.Name, current.Stock.Select(amount => (int)amount).ToArray(), current.Troops);
        });

        Assert.Equal(name, village.nameDecoded);
        Assert.Equal(stock, village.resources!.resourceAmounts.GetAsArray());
        Assert.Equal(troops[0], village.ownTroopsAsAmounts!.GetUnitAmount(1));
        Assert.Equal(village.mapId, MapIdUtility.CoordinatesToId((village.x, village.y)));
        Assert.Equal((village.x, village.y), MapIdUtility.IdToCoordinates(village.mapId));
        Assert.True(player.culturalPointsOverview!.diffPercent is > 0 and < 1);
        Assert.All(BootstrapData.Get().buildingsRaw!, building => Assert.Equal(building.maxLevel > 0, building.levels![0].buildCostObject!.sum > 0));
        // No village may be asked for under id 0, which would mean a query went out before the id
        // was known.
        Assert.Empty(client.World.ReceivedQueries("village(id:0)"));
    }

    [Fact]
    public void A_building_grows_by_itself_when_its_time_has_come()
    {
        var slot = village.buildings!.First(building => building.typeIdEnum == Building.TypeId.MainBuilding).slotId;
        var level = village.buildings!.First(building => building.slotId == slot).level;
        // Filling the stores first keeps the build order from failing for want of resources.
        client.Wait(client.Commands.DebugApi.BaseDebugCommand(new("resource --fillup")));
        client.Wait(client.Commands.BuildingApi.BuildingBuild(slot, new(BuildingBuildRequestBody.ActionEnum.Build, (int)Building.TypeId.MainBuilding)));
        client.Wait(OwnVillage.PromiseGet(village.id, OwnVillage.Query.BuildingUpgrade));

        var order = Assert.Single(village.buildEvents!);
        Assert.Equal((Building.TypeId.MainBuilding, level + 1), (order.buildingTypeIdEnum, order.aspiredLevel));
        // The sprite depends on the tribe as well as the building: for tribe 2 the main building
        // has index 2015.
        Assert.Equal(village.tribeId * 1000 + 15, order.buildingSpriteIndex);

        // Runs 4 seconds past the end of the order. Nothing is fetched by hand afterwards, so the
        // new level must arrive through the client's own request.
        client.Run(order.timestamp - GameHelper.GetTimestamp() + 4);
        Assert.Equal(level + 1, village.buildings!.First(building => building.slotId == slot).level);
        Assert.Empty(village.buildEvents!);
    }

    [Fact]
    public void A_village_seen_before_comes_with_new_data()
    {
        var heard = new List<int>();
        var other = OwnVillage.CollectionGetFromOwnPlayerVillages().First(known => known.id != village.id);
        var changes = StageServiceProvider.Get<IVillageChangeService>();
        changes.InitAfterLogin();
        // The listener hears the current village first, without any change having been ordered,
        // and then each village changed to.
        changes.CallWithNewVillageData(current => heard.Add(current.id));

        // This changes the world behind the client's back, so 17 can only appear if the change of
        // village fetches new data. Production may add a little meanwhile, hence the range up to
        // 20.
        client.World.With(world => world.FindVillage(other.id)!.Stock[0] = 17);
        client.Wait(changes.VillageChangeCurrent(other.id));
        client.Run(seconds: 1);

        Assert.Equal([village.id, other.id], heard);
        Assert.InRange(OwnVillage.GetCurrent()!.resources!.resourceAmounts.wood, 17, 20);
        Assert.Same(other, OwnVillage.GetCurrent());
    }

    [Fact]
    public void Nobody_gives_orders_in_a_village_that_has_been_left()
    {
        var other = OwnVillage.CollectionGetFromOwnPlayerVillages().First(known => known.id != village.id);
        // With answers held back for half a second, the player must already point to the other
        // village once the change resolves, or orders given then would go to the old one.
        client.World.AnswerAfter(seconds: 0.5);
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(other.id));
        Assert.Equal(other.id, OwnPlayer.GetNoFetch().currentVillageId);
    }
}
