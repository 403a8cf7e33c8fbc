/*
 * Drives a connected client against a local world and checks how requests are bundled, escaped,
 * repeated, given up and taken up again. The tests read the truth straight from the world's state
 * through World.With and compare it with what the client was told. Trouble comes from World.Faults
 * and AnswerAfter and lasts until it is cleared. Time passes only while a test calls Wait or Run,
 * so the order of faults, requests and runs decides what is tested.
 */
using System.Net;
using RADadedudev.GraphQL.BackendCommunication;
using RADadedudev.PointerExtension;
using RestAPI.Api;
using Velmora.Contract;
using Velmora.LocalWorld;
using Velmora.Screens.Shell;

namespace Velmora.Tests.Client.Backend;

public sealed class ConnectionTests : IDisposable
{
    private readonly ConnectedClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Seven_objects_go_out_as_three_requests_and_each_gets_its_own_answer()
    {
        var sent = new List<int>();
        GraphQLRequestsManager.RequestSent += request => sent.Add(request.RequestedAliases.Count);
        var known = client.World.With(world => world.State.Players.Take(7).ToDictionary(player => player.Id, player => player.Name));
        Assert.Equal(7, known.Count);

        var players = client.Wait(Promise<Player>.All(known.Keys.Select(id => Player.PromiseGet(id, Player.Query.Stub)))).Value;

        // Seven ids with at most three aliases to a request make 3 + 3 + 1.
        Assert.Equal([3, 3, 1], sent);
        Assert.Equal(known, players.ToDictionary(player => player.id, player => player.name!));
    }

    [Theory]
    [InlineData("""say "hi" \o/""")]
    [InlineData("{a}[b]<br />,\"")]
    [InlineData("\\\" } { ünï \uD83C\uDF3E")]
    public void A_text_arrives_as_it_was_sent_both_ways(string name)
    {
        var village = client.Wait(OwnPlayer.PromiseGet(OwnPlayer.Query.CurrentVillage)).Value.currentVillageId;
        client.Wait(client.Commands.VillageApi.VillageChangeNames(new([new(village, name)])));

        Assert.Equal(name, client.World.With(world => world.FindVillage(village)!.Name));
        // The world keeps the plain text but the answer carries it encoded for HTML, so it is
        // decoded before the comparison.
        Assert.Equal(name, WebUtility.HtmlDecode(client.Wait(OwnVillage.PromiseGet(village, OwnVillage.Query.Name)).Value.name));

        // This name is set in the world directly, so that the search alone has to carry it, as an
        // argument inside the query.
        client.World.With(world => world.State.Players[1].Name = name);
        var found = client.Wait(Player.PromiseCollectionGetByFindPlayers(name, Player.Query.WithProfileStub)).Value;
        Assert.Equal(name, WebUtility.HtmlDecode(Assert.Single(found).name));
    }

    [Fact]
    public void What_an_earlier_session_asked_for_is_forgotten()
    {
        client.World.Faults.LoseAnswers(int.MaxValue);
        var waiting = OwnPlayer.PromiseGet(OwnPlayer.Query.OnlyWallet);
        var command = client.Commands.DebugApi.BaseDebugCommand(new("resource --fillup"));
        client.Run(seconds: 2);
        Assert.True(client.Responses.HasFailedRequests(FailureType.NetworkIssue));

        Http.BeginSession();
        // Empties the record of arrivals, so that the check below sees only what is sent after the
        // new session began.
        client.World.ForgetReceived();
        client.Run(seconds: 5);

        Assert.False(client.Responses.HasFailedRequests(FailureType.NetworkIssue));
        Assert.Empty(client.World.Received("debug"));
        // Neither promise gets a value or an error: whoever waited in the old session hears
        // nothing more.
        Assert.True(waiting.IsPending && command.IsPending);
    }

    [Fact]
    public void Of_one_silence_the_player_hears_once_and_of_each_lost_order_again()
    {
        var told = 0;
        client.Responses.GivenUp += _ => told++;
        client.World.Faults.LoseAnswers(int.MaxValue);
        for (var i = 0; i < 3; i++)
            client.Wait(OwnPlayer.PromiseGet(OwnPlayer.Query.OnlyWallet));
        client.Run(seconds: 2);
        // Three queries are lost in the same silence, yet GivenUp is raised once. The lost command
        // adds one of its own, which makes 2.
        Assert.Equal(1, told);
        client.Wait(client.Commands.DebugApi.BaseDebugCommand(new("resource --fillup")));
        client.Run(seconds: 2);
        Assert.Equal(2, told);

        client.World.Faults.Clear();
        // An answered query ends the silence, so the next lost one counts as new and brings the
        // total to 3.
        client.Wait(OwnPlayer.PromiseGet(OwnPlayer.Query.OnlyWallet));
        client.Run(seconds: 1);
        client.World.Faults.LoseAnswers(int.MaxValue);
        client.Wait(OwnPlayer.PromiseGet(OwnPlayer.Query.OnlyWallet));
        client.Run(seconds: 2);
        Assert.Equal(3, told);
    }

    [Fact]
    public void What_was_opened_while_nobody_answered_fills_when_the_server_is_back()
    {
        var known = client.World.With(static world => world.State.Players[3]);
        client.World.Faults.LoseAnswers(int.MaxValue);
        var player = Player.Get(known.Id);
        client.Run(seconds: 60);
        Assert.False(player.isFilled);
        // After a minute the query is no longer counted as failing, though the player is still
        // empty.
        Assert.False(client.Responses.HasFailedRequests(FailureType.NetworkIssue));

        client.World.Faults.Clear();
        // Only the wallet is asked for here. Its answer shows that the server is back, and the
        // player must then be filled without another call for him.
        client.Wait(OwnPlayer.PromiseGet(OwnPlayer.Query.OnlyWallet));
        client.Run(seconds: 1);
        Assert.Equal(known.Name, player.name);
    }

    [Fact]
    public void Answers_are_read_beside_the_main_thread_and_a_bad_value_costs_only_itself()
    {
        // Starts as the test's own thread, so the check below also fails if Unreadable is never
        // called.
        var readBy = Environment.CurrentManagedThreadId;
        ServerRecord.Unreadable = (_, _) => readBy = Environment.CurrentManagedThreadId;
        // Turns "goldAmount":5 into "goldAmount":[],"x":5, which is still valid JSON but has a
        // list where a number belongs. The gold then stays 0 while the silver beside it is read.
        client.World.Faults.ChangeAnswers(text => text.Replace("\"goldAmount\":", "\"goldAmount\":[],\"x\":"));

        var wallet = client.Wait(OwnPlayer.PromiseGet(OwnPlayer.Query.OnlyWallet)).Value.wallet!;

        Assert.NotEqual(Environment.CurrentManagedThreadId, readBy);
        Assert.Equal((0, client.World.With(world => world.State.Players[0].Silver)), (wallet.goldAmount, wallet.silverAmount));
    }

    [Fact]
    public void Another_worlds_cookie_does_not_end_the_session()
    {
        using var other = WorldServer.Start(new() { Clock = client.World.Clock, Settings = new() { Size = 101 } });
        var cookie = client.Session.CurrentCookie;
        var elsewhere = new AuthenticationApi(new(new Dictionary<string, string>(), $"{other.Address}api/"));
        var code = client.Wait(elsewhere.AuthLogin(new(other.PlayerName, other.Password))).Value.ResponseBody!.Code;

        var answer = client.Wait(elsewhere.AuthAuth(code!, code!, new object())).Value;

        // Makes sure that a cookie really came, as otherwise an unchanged session would prove
        // nothing.
        Assert.Contains("set-cookie", answer.Headers.Keys);
        Assert.Equal(cookie, client.Session.CurrentCookie);
    }

    [Fact]
    public void A_button_that_was_pressed_rests_until_the_server_has_answered()
    {
        var node = new Node("button");
        var button = node.Add<ToggledButton>();
        node.Add<DisableButtonsOnApiRequest>();
        node.EnterScene(Scenes.Lasting);
        Press();
        Assert.False(button.isDisabled);

        // The delay keeps the command unanswered while Press runs its 0.1 seconds. The press
        // before it, with no request under way, had to leave the button enabled.
        client.World.AnswerAfter(seconds: 2);
        var command = client.Commands.DebugApi.BaseDebugCommand(new("resource --fillup"));
        Press();
        Assert.True(button.isDisabled);

        client.Wait(command);
        client.Run(seconds: 0.1);
        Assert.False(button.isDisabled);

        void Press()
        {
            PointerDatabinding.globalClickCallback!(node);
            client.Run(seconds: 0.1);
        }
    }
}
