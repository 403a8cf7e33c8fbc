/*
 * Checks how server objects take in answers: what changes, who is told, which variants become
 * fresh and which waiting promises are settled. The simpler tests use Fill, which reads JSON into
 * a record and copies it into the object at once. The others go the way of a real answer: an alias
 * is entered in ExpectedResponses, FillWithDTO gets the text, and Answer or the same steps by hand
 * wait for the outside work and run a frame. Objects with an id are shared through a static cache,
 * so Dispose resets it after each test.
 */
using DODezade.Generated.GraphQL;
using DODezade.GraphQL.DTO;
using RADadedudev;
using RADadedudev.GraphQL;
using RADadedudev.GraphQL.BackendCommunication;
using Velmora.Contract;
using Velmora.Engine;

namespace Velmora.Tests.Contract;

public sealed class ServerObjectTests : IDisposable
{
    private const string VillageJson = """
        {"id":7,"name":"Ash","population":120,"resources":{"lumberStock":80.5},"region":{"id":3,"name":"North"},
         "buildings":[{"id":1,"level":2},{"id":2,"level":5},{"id":3,"level":1}],"ownerVillage":{"id":8},"sortIndex":0}
        """;

    public void Dispose() => CacheService.ResetCacheService();

    [Fact]
    public void An_answer_that_says_the_same_again_touches_nothing()
    {
        var village = new OwnVillage();
        // Fill returns true when the answer changed something, which holds for the first one into
        // an empty object.
        Assert.True(Fill(village, VillageJson));
        var (building, resources, owner) = (village.buildings![1], village.resources, village.ownerVillage);
        var told = 0;
        // The observers come after the first fill and are not called at once, so told counts just
        // what the second fill sets off.
        village.ObserveWhole(() => told++, instantlyCallWhenFilled: false);
        foreach (var name in new[] { "id", "name", "resources", "region", "buildings", "ownerVillage", "sortIndex" })
            village.ObservePropertyByName(name, () => told++);

        Assert.False(Fill(village, VillageJson));

        Assert.Equal(0, told);
        Assert.Same(building, village.buildings[1]);
        Assert.Same(resources, village.resources);
        // An object that is merely referred to comes from the cache: the owner with id 8 is the
        // very instance that GetNoFetch returns.
        Assert.Same(OwnVillage.GetNoFetch(8), owner);
    }

    [Fact]
    public void What_an_answer_leaves_out_is_kept_or_cleared_as_the_schema_says()
    {
        var village = new OwnVillage();
        Fill(village, VillageJson);

        Assert.True(Fill(village, """{"id":7}"""));

        Assert.NotNull(village.resources);
        // The answer is taken as one to the whole query, so a missing field counts as empty:
        // region, buildings and sortIndex become null and population, which cannot be null, falls
        // to 0. The resources are the exception and stay.
        Assert.Equal((null, null, null, 0), (village.region, village.buildings, village.sortIndex, village.population));
    }

    [Fact]
    public void Lists_change_by_place_and_say_what_came_and_went()
    {
        var village = new OwnVillage();
        Fill(village, VillageJson);
        var (first, second) = (village.buildings![0], village.buildings[1]);
        var told = 0;
        village.ObservePropertyByName("buildings", () => told++);

        // Building 1 is unchanged and keeps its object. Building 2 has a new level and is
        // replaced, and building 3 is gone. That makes two removed (the old 2 and 3), one added
        // (the new 2) and a single call of the observer.
        Fill(village, """{"id":7,"buildings":[{"id":1,"level":2},{"id":2,"level":6}]}""", OwnVillage.Query.FinishedImmediately);

        Assert.Equal((1, 2, 2, 1), (told, village.buildings.Count, village.buildings.RemovedElements.Count, village.buildings.AddedElements.Count));
        Assert.Same(first, village.buildings[0]);
        Assert.NotSame(second, village.buildings[1]);
    }

    /// <summary>
    /// The numbers are the values of the Query members whose update time was set. A narrow fill can
    /// cover other variants as well: IncomingAttacks is 3 or 1, and both become fresh.
    /// </summary>
    [Theory]
    [InlineData(OwnVillage.Query.TroopOverviewAndResources, "1 4 7 8")]
    [InlineData(OwnVillage.Query.FinishedImmediately, "1 4 5 9")]
    [InlineData(OwnVillage.Query.IncomingAttacks, "1 3")]
    [InlineData(OwnVillage.Query.All, "0 1 2 3 4 5 6 7 8 9 10 11")]
    public void A_fill_makes_every_variant_fresh_that_it_covers(OwnVillage.Query filled, string fresh)
    {
        var village = new OwnVillage();
        // An empty answer is enough, because freshness follows from the variant that was asked for
        // and not from the fields that arrived.
        Fill(village, "{}", filled);
        Assert.Equal(fresh, string.Join(' ', Enum.GetValues<OwnVillage.Query>().Cast<int>().Where(variant => village.GraphQlObjectInfos.GetLastUpdateTime(variant) > 0)));
    }

    [Fact]
    public void An_object_changes_its_class_with_the_kind_that_the_server_names()
    {
        var edge = new ReportInterfaceEdge();
        Fill(edge, new ReportInterfaceEdgeDTO(), """{"node":{"id":1,"__typename":"SettlingReport","mapId":5},"cursor":"a"}""");
        var settling = Assert.IsType<SettlingReport>(edge.node);

        // Same id and same kind: the object is kept and just its mapId changes, so references to
        // it stay valid. The next answer names another kind, which an existing object cannot take
        // on, so the edge gets a new one.
        Fill(edge, new ReportInterfaceEdgeDTO(), """{"node":{"id":1,"__typename":"SettlingReport","mapId":6},"cursor":"a"}""");
        Assert.Same(settling, edge.node);
        Assert.Equal(6, settling.mapId);

        Fill(edge, new ReportInterfaceEdgeDTO(), """{"node":{"id":2,"__typename":"GreetingReport"},"cursor":"a"}""");
        Assert.IsType<GreetingReport>(edge.node);
    }

    [Fact]
    public void A_list_arrives_and_answers_who_waits_for_it()
    {
        using var host = new Host(new ManualTime(DateTimeOffset.UnixEpoch.AddYears(60)), dataFolder: null);
        // Quotes, a backslash and braces in the search text must come out escaped and must not be
        // mistaken for the structure of the path; GetNamesInNestedResponse stays null in spite of
        // them.
        var asked = Village.PromiseCollectionGetByFindNearbyVillages(out var list, "a { \"b\" \\ {");
        Assert.Equal("""|Village|findNearbyVillages( name: "a { \"b\" \\ {") { """, list.GetServerId());
        Assert.Null(list.GetNamesInNestedResponse());

        // The entry links the alias with the variant that was asked for, so it must be there
        // before the answer is handed in.
        list.GraphQlObjectInfos.ExpectedResponses.Add(new("alias", (int)Village.Query.All));
        list.FillWithDTO(new GraphQLResponse("alias", """[{"id":1,"name":"Ash"},{"id":2}]"""));
        Assert.True(Outside.Wait(TimeSpan.FromSeconds(10)));
        host.Frame();

        Assert.Same(list, asked.Value);
        // The elements are the cached objects, so a village known from elsewhere and the one in
        // this list are the same instance.
        Assert.Same(Village.GetNoFetch(1), list[0]);
        Assert.Equal("Ash", list[0].name);
    }

    [Fact]
    public void An_answer_that_is_no_json_fails_those_who_wait()
    {
        using var host = new Host(new ManualTime(DateTimeOffset.UnixEpoch.AddYears(60)), dataFolder: null);
        var asked = OwnPlayer.PromiseGet(out var player);
        player.GraphQlObjectInfos.ExpectedResponses.Add(new("alias", (int)OwnPlayer.Query.All));

        // The text breaks off in the middle. The promise must fail, and the expected entry must go
        // as well, or the object would go on waiting for this alias.
        player.FillWithDTO(new GraphQLResponse("alias", """{"id":1,"""));
        Assert.True(Outside.Wait(TimeSpan.FromSeconds(10)));
        host.Frame();

        Assert.IsType<GraphQLException>(asked.Error);
        Assert.Empty(player.GraphQlObjectInfos.ExpectedResponses);
    }

    [Fact]
    public void Gold_that_was_spent_does_not_come_back_with_an_older_answer()
    {
        using var host = new Host(new ManualTime(DateTimeOffset.UnixEpoch.AddYears(60)), dataFolder: null);
        var first = OwnPlayer.PromiseGet(out var player, OwnPlayer.Query.OnlyWallet);
        var infos = player.GraphQlObjectInfos;
        // The order of the entries is the order of asking: whole, older, newer. The answers then
        // arrive in reverse.
        foreach (var (alias, query) in new[] { ("whole", OwnPlayer.Query.All), ("older", OwnPlayer.Query.OnlyWallet), ("newer", OwnPlayer.Query.OnlyWallet) })
            infos.ExpectedResponses.Add(new(alias, (int)query));

        Answer(host, player, "newer", """{"wallet":{"goldAmount":10}}""");
        Assert.Equal((10, false), (player.wallet!.goldAmount, first.IsPending));

        var second = OwnPlayer.PromiseGet(OwnPlayer.Query.OnlyWallet);
        // The older answer says 120 but was asked for before the one that said 10, so its gold is
        // dropped. Even so it settles the second promise, since fresher data is already there.
        Answer(host, player, "older", """{"wallet":{"goldAmount":120}}""");
        Assert.Equal((10, false), (player.wallet.goldAmount, second.IsPending));

        // What else it brings is news.
        var all = OwnPlayer.PromiseGet(OwnPlayer.Query.All);
        Answer(host, player, "whole", """{"name":"Ulvi","wallet":{"goldAmount":120}}""");
        Assert.Equal((10, "Ulvi", false), (player.wallet.goldAmount, player.name, all.IsPending));
    }

    [Fact]
    public void A_list_asks_again_for_what_a_later_but_shorter_answer_left_out()
    {
        using var host = new Host(new ManualTime(DateTimeOffset.UnixEpoch.AddYears(60)), dataFolder: null);
        var counted = Player.PromiseCollectionGetByFindPlayers(out var players, "ul", Player.Query.StubWithPopulation);
        var infos = players.GraphQlObjectInfos;
        // Empties what the request above left behind, so that the check at the end sees just what
        // is asked for again.
        infos.OutstandingQueryTypes.Clear();
        infos.ExpectedResponses.Add(new("older", (int)Player.Query.StubWithPopulation));
        infos.ExpectedResponses.Add(new("newer", (int)Player.Query.Stub));

        Answer(host, players, "newer", """[{"id":1,"name":"Ulvi"}]""");
        // The newer answer holds names alone, the older one also the count of villages. Taking the
        // older would bring back the name "Ulva", and dropping it leaves the count unknown. So the
        // name stays "Ulvi", the promise stays pending and the larger variant is outstanding
        // again.
        Answer(host, players, "older", """[{"id":1,"name":"Ulva","villagesCount":2}]""");
        Assert.Equal(("Ulvi", true, (int)Player.Query.StubWithPopulation), (Assert.Single(players)!.name, counted.IsPending, Assert.Single(infos.OutstandingQueryTypes)));
    }

    [Fact]
    public void Objects_and_arguments_write_themselves()
    {
        var wallet = new Wallet();
        Fill(wallet, new WalletDTO(), """{"goldAmount":120,"silverAmount":40}""");
        Assert.Equal("{goldAmount:120,silverAmount:40,}", wallet.ToString());
        Assert.Equal("""{hasNextPage:false,hasPreviousPage:false,startCursor:"null",endCursor:"null",}""", new PageInfo().ToString());
        // The path starts with the type between pipes and leaves its three braces open for the
        // body to follow. Enums are written by name, and an argument or filter field without a
        // value as a bare null, whereas the missing cursors of PageInfo above appear as the quoted
        // text "null".
        Assert.Equal(
            "|MarketplaceOfferPagination|ownVillage( id: 12) { marketplace { offers( first: 20,  after: null,  filter: {ratio:ONE_TO_ONE,offered:null,wanted:CLAY,ownAlliance:false,},  sortBy: DURATION,  sortOrder: ASC) { ",
            MarketplaceOfferPagination.GetRequestBodyPartFromOwnVillageMarketplaceOffers(12, 20, null,
                new() { ratio = OfferRation.ONE_TO_ONE, wanted = ResourceEnum.CLAY, ownAlliance = false }, MarketplaceOffersSortBy.DURATION, SortOrder.ASC));
        Assert.Equal("{type:[REINFORCEMENT,ANIMALS_IN_CAGE],hideAttacks:false,}",
            new AllianceReportsFilter { type = [ReportIcon.REINFORCEMENT, ReportIcon.ANIMALS_IN_CAGE] }.ToString());
    }

    /// <summary>
    /// Hands in one answer the way the network would: the text is worked on outside the frame loop,
    /// so its effect shows after the wait and one frame.
    /// </summary>
    private static void Answer(Host host, ServerObject asked, string alias, string text)
    {
        asked.FillWithDTO(new GraphQLResponse(alias, text));
        Assert.True(Outside.Wait(TimeSpan.FromSeconds(10)));
        host.Frame();
    }

    private static bool Fill(OwnVillage village, string json, OwnVillage.Query query = OwnVillage.Query.All) => Fill(village, new OwnVillageDTO(), json, (int)query);

    /// <summary>
    /// Returns whether the object changed. Observers are told, as beSilent is false. The variant 0
    /// serves objects for which the test does not care about it.
    /// </summary>
    private static bool Fill(GraphQLServerObject into, ServerRecord record, string json, int query = 0)
    {
        record.Read(json);
        return into.CopyValuesFromDTO(record, query, beSilent: false);
    }
}
