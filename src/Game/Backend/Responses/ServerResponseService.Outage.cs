using RADadedudev.GraphQL;
using Velmora.Game.Backend;

namespace DODezade.Services;

// When nobody answers for a while, everybody hears that their questions failed. Once the server is back, they are asked again: what
// was opened meanwhile fills by itself.
public sealed partial class ServerResponseService
{
    private const int TriesInTrouble = 5;

    /// <summary>A server that begins anew needs some seconds. Whoever only watches needn't hear of that.</summary>
    private const int TroublesUntilTold = 4;

    /// <summary>In seconds. Whoever comes back asks for a lot at once, and all that fails then is one trouble.</summary>
    private const double OneTrouble = 3;
    private const double FirstPauseInTrouble = 3;
    private const double TroubleIsOver = 120;

    private readonly HashSet<(IGraphQLFetchable Asked, int Query)> unanswered = [];

    /// <summary>How often a server in trouble failed to answer them, when it did so last, and whether they are still to be asked again.</summary>
    private readonly Dictionary<(IGraphQLFetchable Asked, int Query), (int Times, double Last, bool IsOpen)> troubled = [];
    private int sessionOfQuestions;
    private int troublesInARow;
    private double lastTrouble = double.NegativeInfinity;
    private double lastAnswer = double.NegativeInfinity;

    /// <summary>A question that fails while others are answered has itself to blame, and is not asked for ever.</summary>
    private void RememberIfNobodyAnswers(FailedRequest request)
    {
        if (request is not FailedQuery { Reason: FailureType.NetworkIssue } query || query.Since < lastAnswer)
            return;
        BeginQuestions();
        unanswered.UnionWith(query.Owed);
    }

    /// <summary>An error page or half an answer says nothing about the question. A few times it is asked again, too, after longer and longer pauses.</summary>
    private void RememberTrouble(FailedQuery query)
    {
        BeginQuestions();
        foreach (var question in query.Owed.ToArray())
        {
            var (times, last, _) = troubled.GetValueOrDefault(question);
            times = Clock.RealTime - last < TroubleIsOver ? times + 1 : 1;
            troubled[question] = (times, Clock.RealTime, IsOpen: times <= TriesInTrouble);
        }

        if (Clock.RealTime - lastTrouble < OneTrouble)
            return;
        lastTrouble = Clock.RealTime;
        if (++troublesInARow == TroublesUntilTold)
            InTrouble?.Invoke();
    }

    private void BeginQuestions()
    {
        if (sessionOfQuestions == Http.Session)
            return;
        (sessionOfQuestions, troublesInARow) = (Http.Session, 0);
        unanswered.Clear();
        troubled.Clear();
    }

    private void AskAgain()
    {
        foreach (var (question, trouble) in troubled)
        {
            if (!trouble.IsOpen || Clock.RealTime - trouble.Last < FirstPauseInTrouble * Math.Pow(2, trouble.Times - 1))
                continue;
            unanswered.Add(question);
            troubled[question] = trouble with { IsOpen = false };
        }

        if (unanswered.Count == 0)
            return;
        var questions = unanswered.ToArray();
        unanswered.Clear();
        if (sessionOfQuestions != Http.Session)
            return;
        foreach (var (asked, query) in questions)
            Guard.Run(asked.Update, query, asked);
    }

    /// <summary>An order that nobody answered has happened or not: what the player sees has to tell it.</summary>
    private void AskForTheTruth()
    {
        if (!isTruthWanted)
            return;
        isTruthWanted = false;
        GraphQLDataPollingManagerForLocalPolling.RefreshShown(allVillages: true);
        AnswersAgain?.Invoke();
    }
}
