using System.Text.Json;
using Velmora.LocalWorld;

namespace Velmora.Tests.World.Queries;

public sealed class EveryQueryTests
{
    [Fact]
    public void Every_query_of_a_client_is_answered()
    {
        using var world = WorldServer.Start();
        world.With(it => it.State.Players[0].AllianceId = it.State.Alliances[0].Id);
        using var visitor = Visitor.LoggedIn(world);
        var wrong = new List<string>();

        foreach (var (name, text) in ClientQueries.All(Argument))
        {
            var answer = visitor.Query(text).Json;
            if (!answer.TryGetProperty("errors", out var errors))
                continue;

            // The world may know nothing under a number, but then it says so in a sentence.
            var message = errors[0].GetProperty("message").GetString()!;
            if (errors.GetArrayLength() > 1 || !message.EndsWith("this number.", StringComparison.Ordinal))
                wrong.Add($"{name}: {message}\n    {text[..Math.Min(text.Length, 200)]}");
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        string Argument(string name, string type) => (name, type) switch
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

        string Number(Func<LocalWorld.Simulation.WorldState, int> choose) => JsonSerializer.Serialize(world.With(it => choose(it.State)));
    }
}
