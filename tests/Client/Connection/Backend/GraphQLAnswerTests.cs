/*
 * Checks the text of a GraphQL request and the sharing out of its answer, with no connection in
 * between. Ask forms a request from Thing objects, a test then sets the response or reports an
 * error by hand, and the things write down what reaches them. Real aliases differ from the written
 * ones, so the tests use #1, #2 and so on and swap them for the real ones, or back. The
 * constructor sets the tokens first, because a request takes its cookie from them.
 */
using System.Text;
using System.Text.Json;
using RADadedudev.GraphQL;
using RADadedudev.GraphQL.BackendCommunication;

namespace Velmora.Tests.Client.Backend;

/// <summary>Questions and answers as texts, without a server.</summary>
public sealed class GraphQLAnswerTests : IDisposable
{
    private readonly List<string> log = [];

    public GraphQLAnswerTests()
    {
        GraphQLRequest.SetTokens("http://localhost/api/", "secret-cookie");
        Log.Written += Listen;
    }

    public void Dispose()
    {
        // The event is static and would otherwise go on writing into the list of a finished test.
        Log.Written -= Listen;
        Stage.Clear();
    }

    [Fact]
    public void A_question_has_an_alias_for_each_variant_and_keeps_every_character()
    {
        // Two bodies make two variants, which become #1 and #2. The name between the bars does not
        // reach the query; the rest opens the object, and the request closes it.
        var player = new Thing("|OwnPlayer|ownPlayer { ", "currentVillageId,", "wallet{goldAmount,silverAmount,},");
        var found = new Thing("""|Player|findPlayers( name: "\"}\\") { """, "id,");
        // With a depth of 1 there are two braces to close, as #4 in the expected text shows.
        var villages = new Thing("|Village|ownPlayer { deactivatedFarmListTargets { ", "id,name,") { NestedDepth = 1 };

        var request = Ask(player, found, villages);

        var query = JsonDocument.Parse(request.HttpRequest.Body!).RootElement.GetProperty("query").GetString();
        var numbered = request.RequestedAliases.Keys.Select((alias, index) => (alias, Name: $"#{index + 1}"));
        Assert.Equal(
            """ query {#1: ownPlayer { currentVillageId,},#2: ownPlayer { wallet{goldAmount,silverAmount,},},#3: findPlayers( name: "\"}\\") { id,},#4: ownPlayer { deactivatedFarmListTargets { id,name,}},}""",
            numbered.Aggregate(query, (text, alias) => text!.Replace(alias.alias, alias.Name)));
        Assert.Equal("JWT=secret-cookie", request.HttpRequest.Headers["Cookie"]);
        // Forming the request takes the queries off the outstanding ones, so they are not asked
        // for twice.
        Assert.Empty(player.GraphQlObjectInfos.OutstandingQueryTypes);
        Assert.DoesNotContain(log, line => line.Contains("secret-cookie") || line.Contains("\"}"));
    }

    /// <summary>
    /// The first two rows hide braces and an alias inside a string, turn the order round and put a
    /// web page's text after the JSON. An error whose path ends at the requested object replaces
    /// its value, while one from deeper inside leaves the value as it is. If there is no data at
    /// all, both objects hear the first error.
    /// </summary>
    [Theory]
    [InlineData("""{"data":{"#1":{"a":"} <br /> \"#2\":["},"#2":{"inner":[{"b":2}]}}}""", """{"a":"} <br /> \"#2\":["}""", """[{"b":2}]""")]
    [InlineData("""{"errors":[],"data":{"#2":{"inner":[]},"#1":[1]}} <br /> <b>Warning</b>: {"a":1}""", "[1]", "[]")]
    [InlineData("""{"data":{"#1":null,"#2":{"other":1}}}""", "! Response for #1 was null", "! Response for #2 was null")]
    [InlineData("""{"data":{"#1":{}}}""", "{}", "! Couldn't find #2 in the server response!")]
    [InlineData("""{"data":{"#1":{},"#2":{"inner":null}},"errors":[{"message":"no right","path":["#2","inner"]}]}""", "{}", "! no right")]
    [InlineData("""{"data":{"#1":{},"#2":{"inner":[]}},"errors":[{"message":"deep inside","path":["#2","inner",0,"b"]}]}""", "{}", "[]")]
    [InlineData("""{"data":null,"errors":[{"message":"a"},{"message":"b"}]}""", "! a", "! a")]
    [InlineData("""{"data":{"#1":{"a":1""", "! Failed to parse server response!", "! Failed to parse server response!")]
    [InlineData("<br />Fatal", "! Failed to parse server response!", "! Failed to parse server response!")]
    [InlineData("", "! Failed to parse server response!", "! Failed to parse server response!")]
    public void Every_object_gets_its_own_value_or_hears_why_not(string answer, string first, string second)
    {
        var one = new Thing("|One|one { ", "a,");
        var two = new Thing("|Two|two { inner { ", "b,") { NestedDepth = 1 };
        var request = Ask(one, two);
        var aliases = request.RequestedAliases.Keys.ToArray();

        request.HttpResponse = new(200, new Dictionary<string, List<string>>(), Encoding.UTF8.GetBytes(Named(answer)));
        GraphQLRequestsManager.ProcessResponse(request);
        // The answer is not delivered within ProcessResponse: the work outside has to end, and
        // Later.Run then hands over the results, before Heard can be read.
        Assert.True(Outside.Wait(TimeSpan.FromSeconds(10)));
        Later.Run();

        Assert.Equal([Named(first)], one.Heard);
        Assert.Equal([Named(second)], two.Heard);

        string Named(string text) => text.Replace("#1", aliases[0]).Replace("#2", aliases[1]);
    }

    [Fact]
    public void A_failed_request_fails_only_what_it_asked_for()
    {
        var thing = new Thing("|One|one { ", "a,", "b,");
        // The constructor marks both queries as outstanding. With 1 removed, the first request
        // asks only for 0, and the second, after Update, only for 1.
        thing.GraphQlObjectInfos.OutstandingQueryTypes.Remove(1);
        var first = Ask(thing);
        thing.Update(1);
        Ask(thing);

        GraphQLRequestsManager.ProcessRequestError(first, "gone");

        Assert.Equal(["! gone"], thing.Heard);
        // Query 1 belongs to the second request and must still be expected after the first has
        // failed.
        Assert.Equal(1, Assert.Single(thing.GraphQlObjectInfos.ExpectedResponses).Query);
    }

    private static GraphQLRequest Ask(params Thing[] things) =>
        new([.. things.Select(thing => new CacheService.ObjectRequestInfo(thing.GetServerId(), thing))], timeout: 10);

    private void Listen(LogEntry entry) => log.Add(entry.Text);

    /// <summary>Something to fetch that writes down what it hears.</summary>
    private sealed class Thing : ServerObject, IGraphQLFetchable
    {
        private readonly string path;
        private readonly string[] bodies;

        /// <summary>
        /// The index of a body is its query type. Each is marked as outstanding and gets a listener
        /// for its error, whose message is written with "! " in front to tell it from data.
        /// </summary>
        public Thing(string path, params string[] bodies)
        {
            (this.path, this.bodies) = (path, bodies);
            for (var query = 0; query < bodies.Length; query++)
            {
                Update(query);
                GraphQLErrorHandler.HandleNext(query, this, error => Heard.Add($"! {error.message}"));
            }
        }

        public List<string> Heard { get; } = [];

        public int NestedDepth { get; init; }

        public ServerObjectInfos ObjectInfos => objectInfos;

        public GraphQLObjectInfos GraphQlObjectInfos { get; } = new();

        /// <summary>
        /// Names the way from the aliased object to the value: {"inner":[1]} is heard as [1] when
        /// the depth is above 0.
        /// </summary>
        public string[]? GetNamesInNestedResponse() => NestedDepth > 0 ? ["inner"] : null;

        public string GetServerId() => path;

        public string GetGraphQLBody(int queryType) => bodies[queryType];

        public void Update(int queryType) => GraphQlObjectInfos.OutstandingQueryTypes.Add(queryType);

        /// <summary>
        /// Data is the JSON text of the value, so the tests compare it letter by letter.
        /// </summary>
        public override void Fill(object? someData) => Heard.Add(((GraphQLResponse)someData!).Data);
    }
}
