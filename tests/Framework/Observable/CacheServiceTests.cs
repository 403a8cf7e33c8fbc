/*
 * Exercises CacheService: batching of server requests, the choice whether to fetch a known object,
 * finding classes by name, debug output and the reset for another game. The constructor points the
 * framework at the test classes and replaces the sending delegate with a recorder. Tests ask for
 * objects, let frames pass and compare what was recorded in requests. The service is static, so
 * Dispose has to take the recorder out again.
 */
using RADadedudev;

namespace Velmora.Tests.Framework.Observable;

public sealed class CacheServiceTests : TestFrames
{
    private const string Village = "TestVillage";
    private readonly List<string> requests = [];

    public CacheServiceTests()
    {
        Scheduler.frameworkConfig!.gameNamespace = typeof(TestVillage).Namespace!;
        Config.GameAssemblyType = typeof(TestVillage);
        // One call of the delegate becomes one string, so "a b" means a single batch of two, while
        // two batches would give two entries.
        CacheService.RequestObjectsFromServer = due => requests.Add(string.Join(" ", due.Select(static request => request.uniqueId)));
    }

    public override void Dispose()
    {
        // The recorder holds on to this instance's list and would otherwise stay in the static
        // field after the test.
        CacheService.RequestObjectsFromServer = null;
        base.Dispose();
    }

    [Fact]
    public void Objects_asked_for_in_one_frame_are_handed_over_together_each_once()
    {
        var village = new TestVillage();
        CacheService.AddToServerRequest("a", village);
        CacheService.AddToServerRequest("b", village);
        // The repeated id is dropped, and the second of the two frames shows that a batch is not
        // sent twice.
        CacheService.AddToServerRequest("a", village);
        Frame(count: 2);
        Assert.Equal(["a b"], requests);
    }

    [Fact]
    public void Requests_wait_until_somebody_can_send_them()
    {
        var send = CacheService.RequestObjectsFromServer;
        // With no delegate the frame leaves "a" waiting. It then goes out together with "b" once
        // the delegate is back.
        CacheService.RequestObjectsFromServer = null;
        CacheService.AddToServerRequest("a", new TestVillage());
        Frame();
        CacheService.AddToServerRequest("b", new TestVillage());
        CacheService.RequestObjectsFromServer = send;
        Frame();
        Assert.Equal(["a b"], requests);
    }

    /// <summary>
    /// The rows show the order of the rules. Without fetchIfMissing nothing is sent, even for a
    /// deleted object with a forced refresh (first and last row). With it, a forced refresh or a
    /// deleted object is fetched although filled, and an unfilled one only if it was never
    /// requested.
    /// </summary>
    [Theory]
    [InlineData(false, false, false, true, false, false)]
    [InlineData(false, false, true, true, true, false)]
    [InlineData(false, false, true, false, true, true)]
    [InlineData(false, false, true, false, false, false)]
    [InlineData(false, true, true, true, false, true)]
    [InlineData(true, false, true, true, false, true)]
    [InlineData(true, true, false, false, true, false)]
    public void A_known_object_is_fetched_again_when_it_must(
        bool isDeleted, bool forceRefresh, bool fetchIfMissing, bool isFilled, bool isNeverRequested, bool isFetched)
    {
        Frame();
        // The state is written by hand: a last request time of 0 means never requested, and 5 is
        // some earlier request.
        var known = CacheService.Get(Village, "v", fetchIfMissing: false)!;
        (known.isFilled, known.objectInfos.isDeleted, known.objectInfos.lastRequestedTime) = (isFilled, isDeleted, isNeverRequested ? 0 : 5);

        Assert.Same(known, CacheService.Get(Village, "v", fetchIfMissing, forceRefresh: forceRefresh));
        Frame();

        Assert.Equal(isFetched ? ["v"] : [], requests);
    }

    /// <summary>
    /// A bare name, a qualified name and a collection of either are found. The base class itself, a
    /// record and classes from elsewhere give null, also when wrapped in a collection.
    /// </summary>
    [Theory]
    [InlineData("TestVillage", typeof(TestVillage))]
    [InlineData("Velmora.Tests.Framework.Observable.TestVillage, someModule", typeof(TestVillage))]
    [InlineData("Collection:TestVillage", typeof(Collection<TestVillage>))]
    [InlineData("RADadedudev.Collection`1, someModule:TestVillage", typeof(Collection<TestVillage>))]
    [InlineData("VXError", typeof(VXError))]
    [InlineData("ServerObject", null)]
    [InlineData("TestVillageDTO", null)]
    [InlineData("System.Diagnostics.Process", null)]
    [InlineData("Collection`1[[System.Diagnostics.Process, System.Diagnostics.Process]]", null)]
    [InlineData("Collection:Nobody", null)]
    public void Only_classes_of_server_objects_are_found_by_name(string name, Type? type)
    {
        Assert.Equal(type, CacheService.GetClassFromString(name));
        // Get must agree with the lookup: a refused name gives no object at all, hence the
        // null-conditional call.
        Assert.Equal(type, CacheService.Get(name, "key", fetchIfMissing: false)?.GetType());
    }

    [Fact]
    public void The_log_can_tell_what_the_cache_holds_and_who_is_observed_most()
    {
        foreach (var id in new[] { "a", "b" })
            CacheService.Get<TestVillage>(id, fetchIfMissing: false).ObserveWhole(static () => { });
        // This second observer puts "b" ahead of "a", which has one, and leads to the line "b: 2"
        // below.
        CacheService.Get<TestVillage>("b", fetchIfMissing: false).ObservePropertyByName("name", static () => { });

        CacheService.DoDebugCallbackAnalyzation();

        Assert.Equal("a\nb", CacheService.TotalDebugOutput());
        Assert.Equal(["Total objects in cache: 2", $"- {typeof(TestVillage).FullName}: 2"], Lines.Take(2));
        Assert.Contains("b: 2", Lines);
    }

    [Fact]
    public void Another_game_begins_with_an_empty_cache()
    {
        CacheService.Get<TestVillage>("v");
        // Assigning the same type again is enough to empty the cache, and the frame after it sends
        // no request for "v".
        Config.GameAssemblyType = typeof(TestVillage);
        Frame();
        Assert.Empty(CacheService.Cache);
        Assert.Empty(requests);
    }
}
