namespace Velmora.LocalWorld.Server;

/// <summary>
/// The last answers to commands, by the commands' own numbers. A client that has not heard its answer sends the command again,
/// and gets what it was told the first time: nothing happens twice.
/// </summary>
internal sealed class GivenAnswers
{
    private const int Most = 500;
    private readonly Dictionary<(int PlayerId, string Number), Answer> known = [];
    private readonly Queue<(int PlayerId, string Number)> order = [];

    /// <param name="playerId">0 for somebody who is not logged in.</param>
    /// <param name="number">Without one, the command is carried out each time.</param>
    public Answer Once(int playerId, string? number, Func<Answer> carryOut)
    {
        if (string.IsNullOrEmpty(number))
            return carryOut();
        if (known.TryGetValue((playerId, number), out var first))
            return first;

        var answer = carryOut();
        known.Add((playerId, number), answer);
        order.Enqueue((playerId, number));
        if (order.Count > Most)
            known.Remove(order.Dequeue());
        return answer;
    }
}
