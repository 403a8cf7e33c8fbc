/*
 * Checks troops on the move, standing in a village, healing in a hospital and read from a
 * connected test world. Several tests fill a model a second time with a thinner answer, because
 * some missing fields keep their value and others are cleared. Movements also have to notice when
 * an answer with times alone no longer matches what is known. Models share a cache, so it is reset
 * after each case.
 */
using DODezade.GraphQL.DTO;

namespace Velmora.Tests.Client.Model;

public sealed class TroopTests : IDisposable
{
    /// <summary>
    /// Fill and GetLastUpdateTime take the query as a number, hence the cast.
    /// </summary>
    private const int OnlyTime = (int)MovingTroopConnection.Query.OnlyTime;

    public void Dispose() => CacheService.ResetCacheService();

    /// <summary>
    /// Cancelling is possible until 60 seconds after the start, 1000 + 60 = 1060, and the load is
    /// the sum of the four resources. An arrival of 0 or a missing event gives int.MaxValue, so no
    /// update falls due.
    /// </summary>
    [Theory]
    [InlineData("""{"time":1000,"lumber":100,"clay":200,"iron":300,"crop":400,"tribeId":3,"troopEvent":{"arrivalTime":1500,"type":4}}""", 1060, 1000, 3, 1500)]
    [InlineData("""{"tribeId":9,"troopEvent":{"arrivalTime":0}}""", 60, 0, 9, int.MaxValue)]
    [InlineData("""{"troopEvent":null}""", 60, 0, 0, int.MaxValue)]
    public void A_movement_knows_its_load_and_its_moments(string answer, int cancelUntil, int load, int tribe, int nextUpdate)
    {
        var movement = Answers.Filled<MovingTroop, MovingTroopDTO>(answer);
        Assert.Equal((cancelUntil, load, tribe, nextUpdate),
            (movement.cancelUntil, movement.totalResources, (int)movement.tribeIdEnum, movement.GetRequiredUpdateTime()));

        movement.Fill<MovingTroopDTO>("""{"tribeId":null}""");
        // A null tribe in a later answer does not wipe out the one already known.
        Assert.Equal(tribe, (int)movement.tribeIdEnum);
    }

    [Fact]
    public void Movements_that_came_with_their_time_alone_are_asked_for_again()
    {
        var page = new MovingTroopConnection();
        page.Fill<MovingTroopConnectionDTO>("""{"edges":[{"node":{"id":1,"troopEvent":{"arrivalTime":50}}},{"node":{"id":2,"troopEvent":{"arrivalTime":60}}}],"totalCount":2}""");
        var first = page.edges![0];

        page.Fill<MovingTroopConnectionDTO>("""{"edges":[{"node":{"troopEvent":{"arrivalTime":50}}},{"node":{"troopEvent":{"arrivalTime":60}}}]}""", OnlyTime);
        // The times are the same as before, so the full data still counts as fresh.
        Assert.True(page.GraphQlObjectInfos.GetLastUpdateTime((int)MovingTroopConnection.Query.All) > 0);

        page.Fill<MovingTroopConnectionDTO>("""{"edges":[{"node":{"troopEvent":{"arrivalTime":50}}},{"node":{"troopEvent":{"arrivalTime":70}}}]}""", OnlyTime);
        // The second arrival moved from 60 to 70, so this may be another movement. The stamp of
        // the full query drops to 0, which makes it due again, while the time query keeps its own.
        Assert.Equal(0, page.GraphQlObjectInfos.GetLastUpdateTime((int)MovingTroopConnection.Query.All));
        Assert.True(page.GraphQlObjectInfos.GetLastUpdateTime(OnlyTime) > 0);
        Assert.Same(first, page.edges[0]);
        // The unchanged edge keeps its object and id. The changed one has no id, since the short
        // answer brought none, and the count from the full answer remains.
        Assert.Equal((1, null, 2), (page.edges[0].node!.id, page.edges[1].node!.id, page.totalCount));
    }

    [Fact]
    public void Standing_troops_are_a_set_of_all_ten_units()
    {
        const string Answer = """{"tribeId":1,"type":8,"units":{"t1":5,"t3":0,"t11":1},"currentVillage":{"id":4},"originVillage":{"id":5}}""";
        var troops = Answers.Filled<StandingTroop, StandingTroopDTO>(Answer);
        // The set has ten entries even where the answer gives 0 or nothing. The hero sent as t11
        // is neither among them nor in the total.
        Assert.Equal((10, 5, 5, StandingTroop.Type.TroopsWounded),
            (troops.amounts.infos.Count, troops.amounts.GetUnitAmount(1), troops.amounts.totalAmount, troops.typeEnum));

        var told = 0;
        troops.ObservePropertyByName(nameof(troops.amounts), () => told++);
        troops.Fill<StandingTroopDTO>("""{"tribeId":1}""");

        Assert.Equal(0, told);
        // After the thin answer the current village and the type stay, but the village of origin
        // is cleared.
        Assert.Equal((4, null, StandingTroop.Type.TroopsWounded), (troops.currentVillage!.id, troops.originVillage, troops.typeEnum));
    }

    /// <summary>
    /// The plain set has ten entries, zeros included, and no hero. The set with the hero holds just
    /// the units present, t1 and t11 for tribe 3; with tribe 0 one entry is left, while the plain
    /// set is unaffected.
    /// </summary>
    [Theory]
    [InlineData(3, 2)]
    [InlineData(0, 1)]
    public void Troops_in_a_village_count_with_and_without_their_hero(int tribe, int present)
    {
        var troops = Answers.Filled<TroopsInVillage, TroopsInVillageDTO>($$"""{"tribeId":{{tribe}},"units":{"t1":5,"t2":0,"t11":1} }""");
        Assert.Equal((10, 5, present), (troops.amounts.infos.Count, troops.amounts.totalAmount, troops.amountsWithHero.infos.Count));
    }

    [Fact]
    public void Whoever_is_healing_is_asked_for_again_when_the_next_one_is_well()
    {
        using var game = new GameState();
        var hospital = Hospital.GetNoFetchFromOwnVillageHospital(1);
        // The nearest time, 5 seconds ahead, sets the next question, and an entry without a time
        // is passed over.
        hospital.Fill<HospitalDTO>($$"""{"healingTroops":[{"nextUnitReadyAt":{{GameHelper.GetTimestamp() + 9}}},{"nextUnitReadyAt":{{GameHelper.GetTimestamp() + 5}}},{}]}""");

        Assert.InRange(game.WaitUntilAsked(hospital).Seconds, 5, 8);
    }

    [Fact]
    public void The_troops_at_home_are_those_of_the_world()
    {
        using var client = new ConnectedClient();
        // The village id comes from the player first. The world is changed before the village is
        // fetched, so that the answer already contains these troops.
        var village = client.Wait(OwnPlayer.PromiseGet(OwnPlayer.Query.CurrentVillage)).Value.currentVillageId;
        client.World.With(world => world.FindVillage(village)!.Troops = [7, 0, 3, 0, 0, 0, 0, 0, 0, 1, 1]);

        var troops = client.Wait(OwnVillage.PromiseGet(village)).Value.troops!.ownTroopsAtTown!;

        // Position 11 of the array is the hero: amounts gives 7 + 3 + 1 = 11 without him, and the
        // raw units give 12.
        Assert.Equal((7, 3, 11, 12), (troops.amounts.GetUnitAmount(1), troops.amounts.GetUnitAmount(3), troops.amounts.totalAmount, troops.units!.totalAmount));
        // The troops must point to the cached village and not to a copy, so that changes to it
        // reach both.
        Assert.Same(Village.GetNoFetch(village), troops.currentVillage);
    }

    /// <summary>
    /// Without a tribe there are no unit kinds to list, so the ten empty entries are missing too.
    /// </summary>
    [Fact]
    public void Troops_of_nobody_are_an_empty_set() => Assert.Empty(Answers.Filled<StandingTroop, StandingTroopDTO>("{}").amounts.infos);
}
