/*
 * Checks the trade models and the buildings that have to be asked again when something ends.
 * Offers, merchants and routes are filled from JSON, and the tests read ratios, loads and times
 * worked out from it. Times are written relative to GameHelper.GetTimestamp, since the models
 * compare them with the same clock. For marketplace, town hall and brewery, state.WaitUntilAsked
 * reports which queries followed and after how many seconds.
 */
using DODezade.GraphQL.DTO;

namespace Velmora.Tests.Client.Model;

public sealed class TradeTests : IDisposable
{
    private readonly GameState state = new();

    public void Dispose() => state.Dispose();

    /// <summary>
    /// The text is rounded, but the colour is taken from the exact ratio: 1.29 and 1.3 both read
    /// "1.3" and yet get 3 and 4. Colour 1 still includes 0.7, and 3 already includes 1. When
    /// smaller is better the scale is mirrored, 5 minus the colour.
    /// </summary>
    [Theory]
    [InlineData(0.49f, "<0.5", 1)]
    [InlineData(0.7f, "0.7", 1)]
    [InlineData(0.71f, "0.7", 2)]
    [InlineData(1, "1.0", 3)]
    [InlineData(1.29f, "1.3", 3)]
    [InlineData(1.3f, "1.3", 4)]
    [InlineData(2.01f, ">2", 4)]
    [InlineData(float.PositiveInfinity, ">2", 4)]
    public void A_bargain_reads(float ratio, string text, int color)
    {
        Assert.Equal(text, MarketplaceOffer.GetRatioText(ratio));
        Assert.Equal((color, 5 - color), (MarketplaceOffer.GetRatioColor(ratio, biggerIsBetter: true), MarketplaceOffer.GetRatioColor(ratio, biggerIsBetter: false)));
    }

    [Fact]
    public void An_offer_is_measured_by_its_amounts_and_not_by_what_the_server_says()
    {
        var offer = Answers.Filled<MarketplaceOffer, MarketplaceOfferDTO>("""{"ratio":9,"offering":{"amount":100},"searching":{"amount":200}}""");
        // The ratio is 100 / 200, and the 9 in the answer is ignored.
        Assert.Equal(0.5f, offer.ratio);
    }

    [Fact]
    public void Merchants_carry_whole_pieces()
    {
        var merchants = Answers.Filled<MerchantsInfo, MerchantsInfoDTO>("""{"total":5,"available":3,"capacity":750.9}""");
        // The capacity is cut to 750 before it is multiplied: 3 times 750 is 2250, where 750.9
        // would have led to 2252.
        Assert.Equal((2250, 3750), (merchants.capacityAvailable, merchants.capacityTotal));
    }

    /// <summary>
    /// A past departure moves ahead by whole days until it is no longer past: -216000 plus three
    /// days of 86400 is 43200. Arrival moves by the same amount, and the return adds the 600
    /// seconds of travel once more.
    /// </summary>
    [Theory]
    [InlineData(-216000, 43200)] // two days and a half ago
    [InlineData(-86400, 0)]
    [InlineData(0, 0)]
    [InlineData(500, 500)]
    public void A_route_of_an_earlier_day_leaves_again_at_the_same_time(int departsIn, int next)
    {
        var now = GameHelper.GetTimestamp();
        var route = Answers.Filled<TradeRoute, TradeRouteDTO>($$$"""
            {"departureAt":{{{now + departsIn}}},"arrivalAt":{{{now + departsIn + 600}}},"carriedResources":{"lumber":10.9}}
            """);
        Assert.Equal((next, next + 600, next + 1200, 10), (route.departureAt - now, route.arrivalAt - now, route.returnAt - now, route.resourceAmounts!.wood));
    }

    [Theory]
    [InlineData(1, 1200)]
    [InlineData(3, 3600)]
    public void Merchants_are_home_again_after_the_last_of_their_runs(int runs, int back)
    {
        // The departure lies a little ahead, so that it is not moved to another day.
        var now = GameHelper.GetTimestamp() + 100;
        var route = Answers.Filled<TradeRoute, TradeRouteDTO>($$$"""{"departureAt":{{{now}}},"arrivalAt":{{{now + 600}}},"repeat":{{{runs}}}}""");
        // A run is 600 seconds out and 600 back, so three runs end 3600 seconds after the
        // departure.
        Assert.Equal(now + back, route.returnAt);
    }

    /// <summary>
    /// Four fields at 16 fields an hour take 4 * 3600 / 16 = 900 seconds. A tribe missing from the
    /// rules is reckoned at one field an hour, which gives 14400.
    /// </summary>
    [Theory]
    [InlineData(1, 16, 900)]
    [InlineData(9, 16, 14400)] // nobody knows this tribe
    public void A_set_of_routes_knows_how_long_its_merchants_travel(int tribe, int speed, int seconds)
    {
        GameState.Rules($$"""
            {"tribes":[{"id":1,"merchantSpeed":{{speed}}}],"mapConfiguration":{"width":101,"height":101},"serverSupportedFeatures":{} }
            """);
        GameState.Village($$"""{"id":5,"tribeId":{{tribe}},"x":1,"y":2}""");
        // The answer names the starting village by its id alone. Its tribe and place come from the
        // village stored just before, so that step has to come first.
        var set = Answers.Filled<TradeRoutesSet, TradeRoutesSetDTO>("""{"from":{"id":5},"to":{"x":1,"y":6}}""");
        Assert.Equal((4, seconds), (set.distance, set.travelDuration));
    }

    [Fact]
    public void A_marketplace_is_asked_again_when_the_first_merchants_arrive()
    {
        var now = GameHelper.GetTimestamp();
        var marketplace = Marketplace.GetNoFetchFromOwnVillageMarketplace(5);
        // The earliest arrival still ahead sets the time, here 30 seconds; an arrivalAt of 0 is no
        // arrival.
        marketplace.Fill<MarketplaceDTO>($$$"""{"ownMerchantsMovements":[{"arrivalAt":{{{now + 60}}}},{"arrivalAt":{{{now + 30}}}},{"arrivalAt":0}]}""");

        var (queries, seconds) = state.WaitUntilAsked(marketplace);

        Assert.Equal([(int)Marketplace.Query.OwnMerchants], queries);
        // The question follows at least a second after the arrival, not at the same moment.
        Assert.InRange(seconds, 31, 33);
    }

    [Fact]
    public void Town_hall_and_brewery_are_asked_again_when_a_celebration_ends()
    {
        var now = GameHelper.GetTimestamp();
        var townHall = TownHall.GetNoFetchFromOwnVillageTownHall(5);
        townHall.Fill<TownHallDTO>($$$"""{"ongoingCelebrations":[{"finishedAt":{{{now + 60}}}},{"finishedAt":{{{now + 20}}}},{"finishedAt":-5}]}""");
        // The list serves two purposes: the latest end is the one shown, while the earliest, after
        // 20 seconds, decides when to ask again. The end of -5 affects neither.
        Assert.Equal(now + 60, townHall.lastCelebrationTimestamp);
        Assert.InRange(state.WaitUntilAsked(townHall).Seconds, 21, 23);

        // The clock is read again because the wait above may have moved it on.
        now = GameHelper.GetTimestamp();
        var brewery = Brewery.GetNoFetchFromOwnVillageBrewery(5);
        brewery.Fill<BreweryDTO>($$$"""{"ongoingCelebration":{"finishedAt":{{{now + 20}}}}}""");
        Assert.Equal(now + 20, brewery.lastCelebrationTimestamp);
        Assert.InRange(state.WaitUntilAsked(brewery).Seconds, 21, 23);

        townHall.Fill<TownHallDTO>("{}");
        brewery.Fill<BreweryDTO>("{}");
        // With no celebration left, -1 takes the place of the old time.
        Assert.Equal((-1, -1), (townHall.lastCelebrationTimestamp, brewery.lastCelebrationTimestamp));
    }

    /// <summary>
    /// Levels are taken in order, and counting stops at the first one not reached. With [10,5,20]
    /// level 9 opens nothing, although 5 is lower, and level 12 opens two. A missing list opens
    /// none.
    /// </summary>
    [Theory]
    [InlineData("[10,20]", 9, 0)]
    [InlineData("[10,20]", 19, 1)]
    [InlineData("[10,5,20]", 9, 0)]
    [InlineData("[10,5,20]", 12, 2)]
    [InlineData("null", 20, 0)]
    public void The_residence_opens_slots_for_villages(string levels, int level, int slots)
    {
        var expansion = Answers.Filled<Expansion, ExpansionDTO>($$"""{"levels":{{levels}}}""");
        expansion.UpdateAvailableSlots(level);
        Assert.Equal(slots, expansion.availableSlots);
    }
}
