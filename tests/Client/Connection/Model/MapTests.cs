/*
 * Checks what the map is made of: oases, cells, blocks, artefacts, croplands and the hero mansion.
 * Most tests fill an object from JSON once, fill it again with a smaller answer and check which
 * values are kept, cleared or replaced. One test loads a real block from the simulated world and
 * compares it with the terrain and villages there. Objects with ids are shared through the cache,
 * which Dispose clears.
 */
using DODezade.GraphQL.DTO;

namespace Velmora.Tests.Client.Model;

public sealed class MapTests : IDisposable
{
    public void Dispose() => CacheService.ResetCacheService();

    [Fact]
    public void An_oasis_tells_what_it_adds_and_who_lives_there()
    {
        var free = Answers.Filled<FreeOasis, FreeOasisDTO>(
            """{"type":3,"x":2,"y":1,"bonus":[{"resourceType":{"id":1},"amount":25},{"resourceType":{"id":4},"amount":25.5}],"troops":{"t3":5,"t11":1}}""");
        Assert.Equal((ResourceTypes.Wood, ResourceTypes.Crop, 1, OasisInterface.OasisStatus.FreeOasis),
            (free.mainBonusResourceType, free.secondaryBonusResourceType, free.translatedType, free.oasisStatus));
        // Amounts are ordered wood, clay, iron, crop. The 25.5 for crop is cut to 25, and
        // resources without a bonus are 0.
        Assert.Equal([25, 0, 0, 25], free.bonusAmounts.GetAsArray());
        Assert.Equal([(4, 3, 5), (4, 11, 1)], free.GetFreeOasisTroopInfos().infos.Values.Select(unit => (unit.tribeId, unit.tid, unit.amount)));

        // A left-out bonus is cleared, but left-out troops are kept: 5 and 1 from the first answer
        // still make 6.
        free.Fill<FreeOasisDTO>("""{"type":3}""");
        Assert.Equal((0, 6), (free.bonusAmounts.sum, free.GetFreeOasisTroopInfos().totalAmount));
        Assert.Empty(new FreeOasis().GetFreeOasisTroopInfos().infos);

        // A finishedAt of null gives an update time of 0, so there is no moment at which to ask
        // again.
        var taken = Answers.Filled<OccupiedOasis, OccupiedOasisDTO>("""{"type":6,"finishedAt":null}""");
        Assert.Equal((OasisInterface.OasisStatus.OccupiedOasis, 0), (taken.oasisStatus, taken.GetRequiredUpdateTime()));
    }

    [Fact]
    public void The_map_shows_the_oases_and_villages_of_the_world()
    {
        using var client = new ConnectedClient();
        client.Wait(BootstrapData.PromiseGet());

        // Both ends belong to the block, so -20 to 19 covers 40 cells each way. That is why the
        // world's villages are filtered with a bound below 20.
        var block = client.Wait(MapBlock.PromiseGet(-20, -20, 19, 19)).Value;

        // The terrain ids are read in the order of the block's oases, because they are paired by
        // position further down. Villages have no such order and are sorted by id before the
        // comparison.
        var (cells, villages) = client.World.With(world => (
            block.oases!.Select(oasis => world.Terrain[oasis.x, oasis.y].Id).ToArray(),
            world.State.Villages.Where(village => village.X is >= -20 and < 20 && village.Y is >= -20 and < 20).Select(village => village.Id).ToArray()));
        Assert.Equal(villages.Order(), block.villages!.Select(village => village.id).Order());
        var free = block.oases!.Zip(cells).Where(pair => pair.First is FreeOasis).ToArray();
        Assert.NotEmpty(free);
        Assert.All(free, pair => Assert.Equal(pair.Second, ((FreeOasis)pair.First).mapId));
        Assert.All(free, pair => Assert.True(((FreeOasis)pair.First).GetFreeOasisTroopInfos().totalAmount > 0));
        Assert.All(block.oases!, oasis => Assert.True(oasis.bonusAmounts.Get(oasis.mainBonusResourceType) >= 25));
    }

    [Fact]
    public void A_cell_changes_with_what_stands_on_it()
    {
        // Filled as a stub, the cell has a village but no type yet, and its type name is empty
        // instead of failing.
        var cell = Answers.Filled<MapCell, MapCellDTO>("""{"id":5,"village":{"id":9}}""", (int)MapCell.Query.Stub);
        Assert.Equal("", cell.MapCellTypeName());

        // The village is missing from this answer and becomes null, so a cell never shows its old
        // village beside the new oasis.
        cell.Fill<MapCellDTO>("""{"id":5,"type":3,"groundType":5,"oasis":{"__typename":"FreeOasis","id":1,"type":2}}""");
        var free = Assert.IsType<FreeOasis>(cell.oasis);
        Assert.Equal((null, MapCell.Type.FreeOasis, MapCell.GroundType.Clay), (cell.village, cell.typeEnum, cell.groundTypeEnum));
        Assert.Contains("karte.freie_oase", cell.MapCellTypeName());

        // The oasis keeps id 1 but changes its kind, so the cell gets a new object of the other
        // class. The FreeOasis held from before is not altered.
        cell.Fill<MapCellDTO>("""{"id":5,"type":4,"oasis":{"__typename":"OccupiedOasis","id":1,"type":2,"belongsTo":{"id":9}}}""");
        Assert.Equal(9, Assert.IsType<OccupiedOasis>(cell.oasis).belongsTo!.id);
        Assert.Equal(OasisInterface.OasisStatus.FreeOasis, free.oasisStatus);
    }

    [Fact]
    public void A_block_takes_over_only_what_was_asked_for()
    {
        // A null flag is read as 0, and an oasis kind the client does not know becomes a plain
        // OasisInterface rather than being dropped. The village is the very object that the cache
        // holds for id 9.
        var block = Answers.Filled<MapBlock, MapBlockDTO>(
            """{"xMax":9,"yMax":9,"hash":"a","playerData":[{"cellId":3,"flags":[3,null],"movementTypes":["raid"]}],"villages":[{"id":9,"name":"Ash"}],"oases":[{"__typename":"Reef","id":1},{"__typename":"FreeOasis","id":2}]}""");
        var (villages, oases) = (block.villages, block.oases);
        Assert.Equal([3, 0], block.playerData![0].flags!);
        Assert.Same(Village.GetNoFetch(9), villages![0]);
        Assert.Equal([typeof(OasisInterface), typeof(FreeOasis)], oases!.Select(oasis => oasis.GetType()));

        // The query argument limits what is taken over. The first fill changes only the hash. The
        // second empties the player data and leaves the hash at b, although its answer has none.
        // Villages and oases stay the same instances throughout.
        block.Fill<MapBlockDTO>("""{"xMax":9,"yMax":9,"hash":"b"}""", (int)MapBlock.Query.Hash);
        block.Fill<MapBlockDTO>("""{"xMax":9,"yMax":9,"playerData":[]}""", (int)MapBlock.Query.PlayerData);

        Assert.Equal(("b", 0), (block.hash, block.playerData.Count));
        Assert.Same(villages, block.villages);
        Assert.Same(oases, block.oases);
    }

    /// <summary>
    /// The bonus is rounded to two places with halves going to the even digit: 0.125 gives 0.12 and
    /// 0.375 gives 0.38. A fool keeps its type but shows the Fool icon, and a missing type reads as
    /// Fool. Being unique outranks the required level, since 20 alone would give Large.
    /// </summary>
    [Theory]
    [InlineData("""{"artefactBonus":0.125,"type":4,"requiredLevel":10}""", 0.12f, Artefact.Type.TitanBoots, Artefact.Type.TitanBoots, Artefact.ArtefactLevel.Small)]
    [InlineData("""{"artefactBonus":33.333,"type":5,"isFool":true,"requiredLevel":20}""", 33.33f, Artefact.Type.EagleEyes, Artefact.Type.Fool, Artefact.ArtefactLevel.Large)]
    [InlineData("""{"artefactBonus":0.375,"isUnique":true,"requiredLevel":20}""", 0.38f, Artefact.Type.Fool, Artefact.Type.Fool, Artefact.ArtefactLevel.Unique)]
    public void An_artefact_stays_the_same_until_it_changes(string answer, float bonus, Artefact.Type type, Artefact.Type icon, Artefact.ArtefactLevel level)
    {
        var artefact = Answers.Filled<Artefact, ArtefactDTO>(answer);
        Assert.Equal((bonus, type, icon, level), (artefact.artefactBonus, artefact.typeEnum, artefact.iconType, artefact.artefactLevel));

        var same = new ArtefactDTO();
        same.Read(answer);
        // The stored bonus is rounded and the one in the answer is not, so the comparison has to
        // allow for that. Otherwise 0.12 against 0.125 would count as a change each time, and Fill
        // would return true.
        Assert.True(artefact.EqualToDTOAll(same));
        Assert.False(artefact.Fill<ArtefactDTO>(answer));
    }

    [Fact]
    public void A_cropland_is_told_in_numbers()
    {
        GameState.Rules("""{"mapConfiguration":{"width":3,"height":3}}""");
        var cropland = Answers.Filled<Cropland, CroplandDTO>("""{"x":1,"y":-1,"type":"TYPE_18","bonus":"BONUS_75"}""");
        Assert.Equal((18, 75, 9, "{x:1,y:-1,}"), (cropland.croplandTypeInt, cropland.croplandBonusInt, cropland.mapId, $"{cropland.coordinate}"));

        // Within a fill, a left-out type falls back to 9 and a null bonus to 0. The static
        // conversion differs and turns null into -1.
        cropland.Fill<CroplandDTO>("""{"bonus":null}""");
        Assert.Equal((9, 0), (cropland.croplandTypeInt, cropland.croplandBonusInt));
        Assert.Equal((6, -1), (Cropland.CropLandBonusCount, Cropland.CropLandTypeToInt(null)));
    }

    [Fact]
    public void A_mansion_is_asked_for_again_when_an_oasis_is_given_up()
    {
        using var game = new GameState();
        var mansion = HeroMansion.GetNoFetchFromOwnVillageHeroMansion(1);
        // Three oases: one without an end, one ending in 9 seconds and one in 5. The earliest end
        // decides although it is listed last, and the upper bound of 8 would catch a wait for the
        // later one.
        mansion.Fill<HeroMansionDTO>($$"""{"annexedOases":[{"id":1},{"id":2,"finishedAt":{{GameHelper.GetTimestamp() + 9}}},{"id":3,"finishedAt":{{GameHelper.GetTimestamp() + 5}}}]}""");

        Assert.InRange(game.WaitUntilAsked(mansion).Seconds, 5, 8);
    }
}
