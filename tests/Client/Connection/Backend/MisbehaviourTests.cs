/*
 * Runs each kind of trouble from a table against a query, a command of one step and the
 * confirmation of one of two steps. The test picks a row by name, and Run sends the three
 * requests, each through Meet, which starts the trouble, waits for the outcome, ends the trouble
 * and proves that the next query works. Told turns the outcome into the short words of the table.
 * Afterwards the test compares what the player was told and searches the log for secrets.
 */
using System.Text.RegularExpressions;
using RADadedudev.GraphQL;
using RestAPI.Client;
using RestAPI.Model;

namespace Velmora.Tests.Client.Backend;

/// <summary>Everything that a server and a connection can do wrong, against a query, a command of one step and one of two.</summary>
public sealed class MisbehaviourTests
{
    private const string Done = "done";
    private const string NoAnswer = "no answer";
    private const string NewName = "a name of my own";

    /// <summary>
    /// Arrivals tells repeats from refusals. A command whose answer is lost once arrives twice, and
    /// one that is never answered 11 times, the first attempt and ten repeats. With nobody
    /// listening the first attempts reach no server, so one arrival is left; the confirmation then
    /// ends in 400, its code having been given before the restart.
    /// </summary>
    private static readonly Case[] Cases =
    [
        new("no answer once", client => client.World.Faults.LoseAnswers(), Done, Done, Done, Arrivals: 2, Warns: true),
        new("no answer at all", client => client.World.Faults.LoseAnswers(int.MaxValue), "failed", NoAnswer, NoAnswer, Arrivals: 11, Warns: true, Tells: "given up"),
        new("a late answer", client => client.World.AnswerAfter(12), Done, Done, Done, Arrivals: 2, Warns: true) { EndsAfter = 5 },
        new("nobody listens", client => client.StopWorld(), Done, Done, "400", Arrivals: 1, Warns: true) { EndsAfter = 3, End = client => client.RestartWorld() },
        new("401 once", client => client.World.Faults.AnswerWith(401), Done, Done, Done, Arrivals: 2),
        new("401 for ever", client => Refuse(client, 401), "failed", "401", "401", Arrivals: 11, Tells: "given up"),
        new("403 for ever", client => Refuse(client, 403), "failed", "403", "403", Arrivals: 11, Tells: "given up"),
        new("the session cannot be renewed", client => client.World.Faults.AnswerWith(401, int.MaxValue), "failed", "401", "401", Tells: "session"),
        new("446", client => client.World.Faults.AnswerWith(446), "failed", "446", "446"),
        new("463", client => client.World.Faults.AnswerWith(463), "failed", "463", "463"),
        new("470", client => client.World.Faults.AnswerWith(470), "failed", "470", "470", Tells: "version"),
        new("500", client => client.World.Faults.AnswerWith(500), "failed", "500", "500"),
        new("500 without a word", client => client.World.Faults.AnswerWith(500, body: ""), "failed", "500", "500"),
        new("500 with a web page", client => client.World.Faults.AnswerWith(500, body: "<html>"), "failed", "unreadable", "unreadable"),
        new("broken JSON", client => client.World.Faults.BreakAnswers(), "failed", "unreadable", "unreadable"),
        new("a missing alias", client => client.World.Faults.ChangeAnswers(text => text.Replace("requestedObject", "x")), "failed", Done, Done),
        new("null", client => client.World.Faults.ChangeAnswers(text => Regex.Replace(text, @"(""requestedObject_\d+"":).*", "$1null}}")), "failed", Done, Done),
        new("a mark before the text", client => client.World.Faults.ChangeAnswers(text => "\uFEFF" + text), Done, Done, Done),
        new("a cut connection", client => client.World.Faults.CutAnswers(), Done, Done, Done, Arrivals: 2, Warns: true),
    ];

    /// <summary>
    /// The theory passes only the name, and the test looks its row up with Single, so two rows must
    /// not share one.
    /// </summary>
    public static TheoryData<string> Names => [.. Cases.Select(row => row.Name)];

    [Theory]
    [MemberData(nameof(Names))]
    public void Nobody_waits_for_ever_and_all_is_well_afterwards(string name)
    {
        var row = Cases.Single(row => row.Name == name);
        var log = new List<string>();
        void Listen(LogEntry entry) => log.Add(entry.ToString());
        // Listening starts before the client is made, so that what it logs while connecting is
        // searched as well.
        Log.Written += Listen;
        try
        {
            using var client = new ConnectedClient();
            var told = new HashSet<string>();
            client.Responses.VersionRefused += () => told.Add("version");
            client.Responses.GivenUp += _ => told.Add("given up");
            client.Responses.RegisterCallbackForError(FailureType.TokenRefresh, () => told.Add("session"));

            var nonce = Run(client, row);

            // A set keeps repeated notices as one, and an empty text means that the player must
            // not have been told anything.
            Assert.Equal(row.Tells, string.Join(", ", told));
            log.Add(client.LogFiles);
            // The log files were added as the last entry. Finding a known line there shows that
            // they were really read, without which the search for secrets would prove little.
            Assert.Contains("Formed request", log[^1]);
            // The one-time code and the name the player typed must stay out of the log just like
            // the session's own secrets.
            foreach (var secret in (string[])[.. client.Session.Secrets, nonce, NewName])
                Assert.DoesNotContain(log, line => line.Contains(secret));
        }
        finally
        {
            Log.Written -= Listen;
        }
    }

    /// <summary>Returns the one-time code of the command in two steps.</summary>
    private static string Run(ConnectedClient client, Case row)
    {
        var village = client.Wait(OwnPlayer.PromiseGet(OwnPlayer.Query.CurrentVillage)).Value.currentVillageId;
        Assert.Equal(row.Query, Meet(client, row, () => OwnVillage.PromiseGet(village, OwnVillage.Query.Name).WithoutValue()));

        // The query before this went through the same trouble; clearing the record leaves only the
        // renaming to be counted.
        client.World.ForgetReceived();
        var renamed = new VillageChangeNamesRequestBody([new(village, NewName)]);
        Assert.Equal(row.Command, Meet(client, row, () => client.Commands.VillageApi.VillageChangeNames(renamed).WithoutValue()));
        Assert.Equal(row.Arrivals, client.World.Received("village/change-names").Count);

        // Gold finishes an order, and the price tells how often it did.
        client.Wait(client.Commands.DebugApi.BaseDebugCommand(new("resource --fillup")));
        client.Wait(client.Commands.BuildingApi.BuildingBuild(29, new(buildingId: 19)));
        var finish = new ConstructImmediatelyRequestBody();
        // The code is fetched while all is well, so the trouble strikes only the confirmation.
        var nonce = client.Wait(client.Commands.PremiumApi.ConstructImmediatelyGetOneTimeToken(finish)).Value.Headers["x-nonce"][0];
        var gold = Gold(client);
        var confirmed = Meet(client, row, () => client.Commands.PremiumApi.ConstructImmediatelyConfirmAction(nonce, finish).WithoutValue());
        Assert.Equal(row.Confirmation, confirmed);
        // If it was done, exactly 2 gold must be gone. If it failed, 0 to 2 is allowed, because
        // the server may have carried it out and only the answer been lost. More than 2 would mean
        // that it happened twice.
        Assert.InRange(gold - Gold(client), confirmed == Done ? 2 : 0, 2);
        return nonce;
    }

    /// <summary>Sends something into the misbehaviour, tells what came of it, and makes sure that the next request works.</summary>
    private static string Meet(ConnectedClient client, Case row, Func<Promise> send)
    {
        var begin = Clock.RealTime;
        var warned = false;
        var isOver = false;
        row.Begin(client);
        var outcome = client.Wait(send(), eachFrame: () =>
        {
            // The warning may vanish before the outcome is there, so it is looked for in each
            // frame and remembered.
            warned |= client.Responses.HasFailedRequests(FailureType.NetworkIssue);
            if (Clock.RealTime - begin > row.EndsAfter)
                End();
        });
        // Ends the trouble of rows that have no EndsAfter, or whose requests were quicker than it.
        End();
        // Gives the client time to take back its warnings, since none may be left for any reason
        // afterwards.
        client.Run(seconds: 2);
        Assert.Equal(row.Warns, warned);
        Assert.All(Enum.GetValues<FailureType>(), reason => Assert.False(client.Responses.HasFailedRequests(reason)));

        var next = client.Wait(OwnPlayer.PromiseGet(OwnPlayer.Query.OnlyWallet), atMost: 1);
        Assert.Null(next.Error);
        return Told(outcome.Error);

        // Can be called in many frames and once more at the end, but acts only the first time;
        // otherwise a row's End would restart the world again and again.
        void End()
        {
            if (isOver)
                return;
            isOver = true;
            row.End?.Invoke(client);
            client.World.Faults.Clear();
            client.World.AnswerAfter(0);
        }
    }

    /// <summary>
    /// A query fails as "failed" whatever the cause, while a command keeps its status code. An
    /// irregular error in the state Finished means that an answer came but could not be read, so
    /// that case stands before the general one. An unexpected error gives its whole text, which
    /// then shows in the failed comparison.
    /// </summary>
    private static string Told(Exception? error) => error switch
    {
        null => Done,
        GraphQLException => "failed",
        ApiException refused => $"{refused.ErrorCode}",
        IrregularApiException { RequestState: (int)HttpState.Finished } => "unreadable",
        IrregularApiException => NoAnswer,
        _ => error.ToString(),
    };

    private static int Gold(ConnectedClient client) => client.World.With(world => world.State.Players[0].Gold);

    /// <summary>The cookie can be renewed, but it never helps.</summary>
    private static void Refuse(ConnectedClient client, int status)
    {
        // Set path by path, not for everything as in the row where the session cannot be renewed.
        // There the renewal is refused too, and the command arrives only once.
        foreach (var path in (string[])["", "village", "premium"])
            client.World.Faults.AnswerWith(status, int.MaxValue, path);
    }

    /// <param name="Name">What goes wrong.</param>
    /// <param name="Begin">Tells the world to misbehave.</param>
    /// <param name="Query">What the query is told in the end.</param>
    /// <param name="Command">What the command of one step is told.</param>
    /// <param name="Confirmation">What the second step of the other one is told.</param>
    /// <param name="Arrivals">How often a command of one step reaches the server.</param>
    /// <param name="Warns">The player is warned meanwhile that the network is poor.</param>
    /// <param name="Tells">What the player has to be told of besides.</param>
    private sealed record Case(
        string Name, Action<ConnectedClient> Begin, string Query, string Command, string Confirmation, int Arrivals = 1, bool Warns = false, string Tells = "")
    {
        /// <summary>Seconds; else it lasts until the requests have an outcome.</summary>
        public double EndsAfter { get; init; } = double.MaxValue;

        /// <summary>
        /// Undoes what clearing the faults and the delay cannot, such as a stopped world; null
        /// where there is nothing more to undo.
        /// </summary>
        public Action<ConnectedClient>? End { get; init; }
    }
}
