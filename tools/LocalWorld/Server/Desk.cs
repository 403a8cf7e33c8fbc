using System.Text;
using System.Text.Json;
using Velmora.LocalWorld.Commands;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Queries;
using Velmora.LocalWorld.Saving;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Server;

/// <summary>Answers requests to one world, one at a time. Whatever is refused has changed nothing.</summary>
internal sealed class Desk(GameWorld world, WorldOptions options)
{
    /// <summary>What every client asks for after its login.</summary>
    private const string FirstQuestion = """
        { "query": "{ bootstrapData { timestamp } ownPlayer { id name wallet { goldAmount } culturalPointsOverview { cpProduced } alliance { id rank } villages { id name buildings { id level } resources { lumberProduction } troopOverview { ownTroopsPower { __typename } standingOutOfTownPower { __typename } } } } }" }
        """;

    /// <summary>Orders by which somebody only looks around: they are obeyed for ever.</summary>
    private static readonly string[] Looking = ["village/change-current", "favourite-tab", "message/mark", "report/status", "farm-list/change-expanded-state", "combatSimulator"];

    /// <summary>What was paid for is booked, or it would be offered again with each start.</summary>
    private const string Payment = "coinvault/app-payments";

    private readonly CommandTable commands = new();
    private readonly Nonces nonces = new();
    private readonly GivenAnswers given = new(world);
    private readonly QueryEngine queries = new(world);

    public Gate Gate { get; } = new(world, options.Password);

    /// <summary>Asks itself once, so that the first client need not wait until all that code is ready.</summary>
    public void Rehearse() => queries.Answer(world.State.Players[0], Encoding.UTF8.GetBytes(FirstQuestion));

    /// <returns>The answer, and what of it has to reach the file.</returns>
    public (Answer Answer, Trace Trace) Handle(Request request)
    {
        Gate.Speak(request.Language ?? options.Language?.Invoke() ?? world.State.Language);
        var player = Gate.Sessions.Find(request.Cookie);
        var orderer = request.Topic.StartsWith("auth", StringComparison.Ordinal) ? null : player;
        // Nobody can log out who isn't logged in.
        if (request.IsReading || (player is null && request.Topic == "auth/logout"))
            return (Decide(request, player), Trace.None);

        var isRepeated = true;
        var answer = given.Once(orderer?.Id ?? 0, request.Number, () =>
        {
            isRepeated = false;
            return Decide(request, player);
        });
        return (answer, answer switch
        {
            // A first step, or a refusal for somebody who isn't logged in.
            { Nonce: not null } => Trace.None,
            { Status: >= 400 } => orderer is null ? Trace.None : Trace.Slight,
            _ => Looking.Contains(request.Topic) ? Trace.Slight : isRepeated ? Trace.Repeated : Trace.Lasting,
        });
    }

    private Answer Decide(Request request, Player? player)
    {
        try
        {
            return Public(request) ?? Gate.Handle(request) ?? (player is not null ? Private(request, player) : Answer.Error(401, "Please log in first."));
        }
        catch (RefusedException refused)
        {
            return Answer.Error(
                refused.Status, refused.Message, refused.Details?.ToDictionary(static detail => detail.Key, static detail => Sentences.Translate(detail.Value)));
        }
        catch (JsonException)
        {
            return Answer.Error(400, "The request is no valid JSON.");
        }
    }

    private Answer? Public(Request request) =>
        request is { Method: "GET", Path: "api/info" } ? Answer.Json(WorldInfo.Details(WorldCard.Of(world.State), world.Now)) : null;

    private Answer Private(Request request, Player player)
    {
        if (request is { Method: "GET", Path: "map.bin" })
            return new Answer(200, world.Terrain.File, "application/octet-stream");
        if (request is { Method: "POST", Path: "api" })
            return new Answer(200, queries.Answer(player, request.Body));

        return request.Path.StartsWith("api/", StringComparison.Ordinal) && commands.Find(request.Method, request.Path[4..]) is var (entry, numbers)
            ? CarryOut(request, player, entry, numbers)
            : Answer.Error(404, "This world does not know that request.");
    }

    private Answer CarryOut(Request request, Player player, CommandTable.Entry entry, int[] numbers)
    {
        if (world.HasEnded && request.Method != "GET" && request.Topic != Payment && !Looking.Contains(request.Topic))
            throw new RefusedException("This world has ended.");
        if (entry.Step == CommandTable.Step.Confirm && !nonces.Fits(request.Nonce, player.Id, entry.OfferedAt ?? request.Path, request.Body))
            return Answer.Error(400, "This confirmation is missing or used up. Please start again.");

        using var body = request.Body.Length == 0 ? null : JsonDocument.Parse(request.Body);
        var answer = Answer.Json(entry.CarryOut(new Call(world, player, request.Village, numbers, body?.RootElement ?? default, Gate.IsPassword))) with { Village = request.Village };

        // Only now: after a refusal, such as too little gold, the same confirmation may come again.
        if (entry.Step == CommandTable.Step.Confirm)
            nonces.Use(request.Nonce!);
        return entry.Step == CommandTable.Step.Offer
            ? answer with { Nonce = nonces.Issue(player.Id, request.Path, request.Body) }
            : answer;
    }
}

/// <summary>What an answer leaves behind in a world.</summary>
internal enum Trace
{
    None,

    /// <summary>Nothing that anybody would miss.</summary>
    Slight,

    /// <summary>Something that its player counts on from now on.</summary>
    Lasting,

    /// <summary>The same, once more: it was taken down the first time.</summary>
    Repeated,
}
