/*
 * Sends each query that ClientQueries writes to a local world, and reads the answers with the
 * client's own DTO classes. An answer is either an error, which CheckSentence judges, or data,
 * which CheckRecord unwraps and reads. Faults gather in one list and are asserted at the end, so a
 * single run shows them all.
 */
using System.Text.Json;
using DODezade.GraphQL.DTO;
using Velmora.Contract;
using Velmora.LocalWorld;

namespace Velmora.Tests.World.Queries;

public sealed class EveryQueryTests : IDisposable
{
    private readonly WorldServer world = WorldServer.Start();
    private readonly List<string> wrong = [];

    [Fact]
    public void Every_query_of_a_client_gets_an_answer_that_the_client_can_read()
    {
        // Gives the player an alliance, the same one that Argument names for alliance queries.
        world.With(it => it.State.Players[0].AllianceId = it.State.Alliances[0].Id);
        using var visitor = Visitor.LoggedIn(world);
        // The DTOs report what they can't read through this static callback, so it must be set
        // before the first answer is read.
        ServerRecord.Unreadable = (fault, record) => wrong.Add($"{record}: {fault}");

        foreach (var query in ClientQueries.All(Argument))
        {
            var answer = visitor.Query(query.Text).Json;
            if (answer.TryGetProperty("errors", out var errors))
                CheckSentence(query, errors);
            else
                CheckRecord(query, answer.GetProperty("data").GetProperty("asked"));
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>
    /// The callback is static and would otherwise outlive this test and keep filling its list.
    /// </summary>
    public void Dispose()
    {
        ServerRecord.Unreadable = null;
        world.Dispose();
    }

    /// <summary>The world may know nothing under a number, but then it says so.</summary>
    private void CheckSentence(ClientQuery query, JsonElement errors)
    {
        var message = errors[0].GetProperty("message").GetString()!;
        if (errors.GetArrayLength() > 1 || !message.EndsWith("this number.", StringComparison.Ordinal))
            wrong.Add($"{query.Name}: {message}\n    {query.Text[..Math.Min(query.Text.Length, 200)]}");
    }

    private void CheckRecord(ClientQuery query, JsonElement value)
    {
        // Steps through the first property once per level, as Levels counted along the first
        // selection. With one level, {"village":{…}} becomes the inner object.
        for (var level = 0; level < query.Levels; level++)
            value = value.EnumerateObject().First().Value;
        if (value.ValueKind == JsonValueKind.Null)
        {
            // Clients take nothing for an error. Only a ban is really not there.
            if (query.Type != "BanInfo")
                wrong.Add($"{query.Name}: nothing");
            return;
        }

        // The class is found by name: type BanInfo is read by BanInfoDTO. A list is read entry by
        // entry, so an empty one passes.
        var record = typeof(OwnPlayerDTO).Assembly.GetType($"{typeof(OwnPlayerDTO).Namespace}.{query.Type}DTO")!;
        foreach (var entry in value.ValueKind == JsonValueKind.Array ? [.. value.EnumerateArray()] : new[] { value })
            ((ServerRecord)Activator.CreateInstance(record)!).Read(entry.GetRawText());
    }

    /// <summary>
    /// Names go before types: villageId gets the id of a real village even if its type is Int!,
    /// which alone would give 1.
    /// </summary>
    private string Argument(string name, string type) => (name, type) switch
    {
        ("ownVillageId", _) => Number(state => state.Villages[0].Id),
        ("villageId", _) => Number(state => state.Villages[9].Id),
        ("playerId", _) => Number(state => state.Players[9].Id),
        ("allianceId" or "ownAllianceId", _) => Number(state => state.Alliances[0].Id),
        (_, "Coordinate!" or "Coordinate") => "{x:-12,y:50,}",
        (_, "Int!") => "1",
        (_, "String!") => "\"a\"",
        (_, "Boolean!") => "false",
        (_, "StoreType!") => "google",
        _ => "null",
    };

    private string Number(Func<LocalWorld.Simulation.WorldState, int> choose) => JsonSerializer.Serialize(world.With(it => choose(it.State)));
}
