/*
 * Tests when objects are asked for again: at a registered time, at a polling interval, or after a
 * failed call. The constructor puts GameHelper and the updating service on a node; each test then
 * registers Asked objects and moves the clock with program.Run. Asked writes down the query type
 * and second of each Update call, and the assertions compare these lists. Deadlines are seconds
 * counted from start, which is read once the node is in the scene.
 */
using DODezade.Interfaces;
using DODezade.Utilities;
using RADadedudev.GraphQL;
using RADadedudev.GraphQL.BackendCommunication;

namespace Velmora.Tests.Client.Backend;

/// <summary>What is asked for again by itself, on a clock that is turned by hand.</summary>
public sealed class RefreshTests : IDisposable
{
    private readonly Headless program = new();
    private readonly ServerObjectUpdatingService timers;
    private readonly int start;

    public RefreshTests()
    {
        var node = new Node("Services");
        node.Add<GameHelper>();
        timers = node.Add<ServerObjectUpdatingService>();
        node.EnterScene(Scenes.Lasting);
        start = GameHelper.GetTimestamp();
    }

    public void Dispose() => program.Dispose();

    /// <summary>
    /// broken is registered first, for the same second as building, and throws in Update; building
    /// must be asked all the same. Six seconds are not yet enough for a time of start + 5, and once
    /// the query is out the time for building is int.MaxValue, so nothing more is due. A time of 0
    /// leads to no query.
    /// </summary>
    [Fact]
    public void An_object_is_refreshed_once_shortly_after_its_time()
    {
        var building = new Asked();
        var broken = new Asked { Fails = true };
        var never = new Asked();
        timers.Register(broken, start + 5, 0);
        timers.Register(building, start + 5, 3);
        timers.Register(never, 0, 0);

        program.Run(seconds: 6);
        Assert.Empty(building.Queries);
        program.Run(seconds: 20);

        Assert.Equal([3], building.Queries);
        Assert.Equal([0], broken.Queries);
        Assert.Empty(never.Queries);
        Assert.Equal(int.MaxValue, timers.GetTimeForObject(building));
    }

    /// <summary>
    /// An error without a path leaves query type 3 due, so it goes out a second time within ten
    /// seconds. After the success, twenty more seconds add nothing.
    /// </summary>
    [Fact]
    public void What_has_ended_is_asked_for_until_there_is_an_answer()
    {
        var ram = new Asked();
        timers.Register(ram, start + 1, 3);
        program.Run(seconds: 5);
        GraphQLErrorHandler.NotifyAboutError(3, ram, new("in trouble"));
        program.Run(seconds: 10);
        Assert.Equal([3, 3], ram.Queries);
        GraphQLErrorHandler.NotifyAboutSuccess(3, ram);
        program.Run(seconds: 20);
        Assert.Equal([3, 3], ram.Queries);
    }

    /// <summary>
    /// Unlike the error in the test before, this one carries the path requestedObject_1, and that
    /// alone ends the retries.
    /// </summary>
    [Fact]
    public void What_the_server_no_longer_has_is_not_asked_for_again()
    {
        var village = new Asked();
        timers.Register(village, start + 1, 3);
        program.Run(seconds: 5);
        GraphQLErrorHandler.NotifyAboutError(3, village, new("There is no such village.", ["requestedObject_1"]));
        program.Run(seconds: 20);
        Assert.Equal([3], village.Queries);
    }

    /// <summary>
    /// The list also holds a time of 0 and a null, and neither may win. With 100 registered, 50
    /// replaces it and 200 does not, unless overrides is true. A time 10 seconds in the past
    /// becomes start + 2.
    /// </summary>
    [Theory]
    [InlineData(false, 100, 50, 50)]
    [InlineData(false, 100, 200, 100)]
    [InlineData(true, 100, 200, 200)]
    [InlineData(false, 100, -10, 2)]
    public void The_earliest_of_a_list_counts(bool overrides, int before, int earliest, int after)
    {
        var village = new Asked();
        timers.Register(village, start + before, 0);
        timers.RegisterEarliest(village, [new Timed(0), null, new Timed(start + 500), new Timed(start + earliest)], 0, overrides);
        Assert.Equal(start + after, timers.GetTimeForObject(village));
    }

    /// <summary>
    /// With intervals of 30 and 4.5 the shorter one rules: two queries fit into 13 seconds, since a
    /// third would need 13.5. Without the 4.5 only one more comes in the next 20 seconds, and
    /// without the 30 none. The object added first throws on each Update and must not hold up
    /// messages.
    /// </summary>
    [Fact]
    public void The_shortest_interval_of_all_viewers_counts()
    {
        var messages = new Asked();
        var polling = GraphQLDataPollingManagerForLocalPolling.Instance;
        polling.AddToPolling(new Asked { Fails = true }, 2, 0);
        polling.AddToPolling(messages, 30, 0);
        polling.AddToPolling(messages, 4.5f, 0);

        program.Run(seconds: 13);
        Assert.Equal(2, messages.Queries.Count);

        polling.RemoveFromPolling(messages, 4.5f, 0);
        program.Run(seconds: 20);
        Assert.Equal(3, messages.Queries.Count);

        polling.RemoveFromPolling(messages, 30, 0);
        program.Run(seconds: 60);
        Assert.Equal(3, messages.Queries.Count);
        Assert.Throws<ArgumentOutOfRangeException>(() => polling.AddToPolling(messages, 0.5f, 0));
    }

    /// <summary>On a phone each request wakes the radio.</summary>
    [Fact]
    public void What_is_seldom_looked_at_waits_for_a_request_with_room()
    {
        // Over 600 seconds these intervals ask for about 390 updates (120 + 120 + 60 + 40 + 20 +
        // 20 + 10).
        int[] intervals = [5, 5, 10, 15, 30, 30, 60];
        var all = intervals.Select(static interval => new Asked()).ToArray();
        for (var i = 0; i < all.Length; i++)
            GraphQLDataPollingManagerForLocalPolling.Instance.AddToPolling(all[i], intervals[i], 0);

        program.Run(seconds: 600);
        // Updates of the same second can share a request, up to RequestLimit, so each second
        // counts its updates divided by that limit, rounded up.
        var requests = all.SelectMany(static asked => asked.Times).CountBy(static time => time)
            .Sum(static moment => (moment.Value + GraphQLRequestsManager.RequestLimit - 1) / GraphQLRequestsManager.RequestLimit);
        // The two objects with an interval of 5 alone need about 120 requests, so the others have
        // to ride along with them.
        Assert.InRange(requests, 90, 130);
        // Sharing may shift an update, but within bounds: for an interval of 60 the gap must lie
        // between 30 and 92 seconds.
        for (var i = 0; i < all.Length; i++)
            Assert.All(all[i].Times.Zip(all[i].Times.Skip(1)), times => Assert.InRange(times.Second - times.First, intervals[i] * 0.5, intervals[i] * 1.5 + 2));
    }

    /// <summary>
    /// retries does not count the first try: 2 retries give 3 tries and the error of the last one,
    /// 0 retries give a single try.
    /// </summary>
    [Theory]
    [InlineData(5, 3, "worked", 3)]
    [InlineData(2, 9, "failure 3", 3)]
    [InlineData(0, 9, "failure 1", 1)]
    public void A_call_is_tried_again_as_often_as_allowed(int retries, int worksAt, string outcome, int tries)
    {
        var tried = 0;
        var result = PromiseHelper.RetryNTimes(
            () => ++tried == worksAt ? Promise<string>.Resolved("worked") : Promise<string>.Rejected(new TimeoutException($"failure {tried}")),
            error => error is TimeoutException, retries, delayBetweenRetries: 1);
        result.Catch(_ => { });
        // The first try runs at once, before the clock moves; the later ones wait for program.Run.
        Assert.Equal(1, tried);

        program.Run(seconds: 10);
        Assert.Equal((outcome, tries), (result.Error?.Message ?? result.Value, tried));
    }

    private sealed record Timed(int Time) : ITimedUpdater
    {
        public int GetRequiredUpdateTime() => Time;
    }

    private sealed class Asked : ServerObject, IBackendUpdateable, IGraphQLFetchable
    {
        public List<int> Queries { get; } = [];

        public List<int> Times { get; } = [];

        public bool Fails { get; init; }

        public int NestedDepth => 0;

        public ServerObjectInfos ObjectInfos => objectInfos;

        public GraphQLObjectInfos GraphQlObjectInfos { get; } = new();

        public string[]? GetNamesInNestedResponse() => null;

        public string GetServerId() => "";

        public string GetGraphQLBody(int queryType) => "";

        public void Update(int queryType)
        {
            // Written down before the throw, so that a failing object still shows it was asked.
            Queries.Add(queryType);
            Times.Add(GameHelper.GetTimestamp());
            if (Fails)
                throw new InvalidOperationException("no");
        }
    }
}
