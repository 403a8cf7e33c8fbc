using System.Text;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Server;

/// <summary>
/// The last answers to commands, by the commands' own numbers. A client that has not heard its answer sends the command again,
/// and gets what it was told the first time: nothing happens twice. Those of the last minutes are saved with the world, so this also
/// holds when another program has taken it over meanwhile.
/// </summary>
internal sealed class GivenAnswers
{
    private const int Most = 500;

    /// <summary>Longer than any client repeats a command.</summary>
    private const int SavedFor = 10 * 60;

    private readonly GameWorld world;
    private readonly Dictionary<(int PlayerId, string Number), Answer> known = [];
    private readonly Queue<(int PlayerId, string Number)> order = [];

    public GivenAnswers(GameWorld world)
    {
        this.world = world;
        foreach (var saved in world.State.GivenAnswers)
            Remember((saved.PlayerId, saved.Number), new Answer(saved.Status, Encoding.UTF8.GetBytes(saved.Text)));
    }

    /// <param name="playerId">0 for somebody who is not logged in, or just logs in.</param>
    /// <param name="number">Without one, the command is carried out each time.</param>
    public Answer Once(int playerId, string? number, Func<Answer> carryOut)
    {
        if (string.IsNullOrEmpty(number))
            return carryOut();
        if (known.TryGetValue((playerId, number), out var first))
            return first;

        var answer = carryOut();
        // Else anybody on this machine could push out what the player was told.
        if (playerId == 0 && answer.Status >= 400)
            return answer;
        Remember((playerId, number), answer);
        Save(playerId, number, answer);
        return answer;
    }

    private void Remember((int PlayerId, string Number) command, Answer answer)
    {
        known[command] = answer;
        order.Enqueue(command);
        if (order.Count > Most)
            known.Remove(order.Dequeue());
    }

    /// <summary>Cookies and codes don't belong into a file, and the next program gives out others.</summary>
    private void Save(int playerId, string number, Answer answer)
    {
        var saved = world.State.GivenAnswers;
        saved.RemoveAll(old => old.At < world.Now - SavedFor);
        if (playerId != 0 && answer is { Cookie: null, Nonce: null })
            saved.Add(new GivenAnswer(playerId, number, world.Now, answer.Status, Encoding.UTF8.GetString(answer.Body)));
    }
}
