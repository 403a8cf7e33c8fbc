using System.Security.Cryptography;
using System.Text;

namespace Velmora.LocalWorld.Server;

/// <summary>
/// Numbers used once: the first step of a costly command gives one, the second gives it back with the same body.
/// So a command that is sent twice happens once.
/// </summary>
internal sealed class Nonces
{
    private const int Most = 1000;
    private readonly Dictionary<string, string> open = [];
    private readonly Queue<string> order = [];

    public string Issue(int playerId, string path, byte[] body)
    {
        var nonce = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        open[nonce] = Purpose(playerId, path, body);
        order.Enqueue(nonce);
        if (order.Count > Most)
            open.Remove(order.Dequeue());
        return nonce;
    }

    /// <summary>Whether a number was given for exactly this, and is not used up.</summary>
    public bool Fits(string? nonce, int playerId, string path, byte[] body) =>
        nonce is not null && open.TryGetValue(nonce, out var purpose) && purpose == Purpose(playerId, path, body);

    public void Use(string nonce) => open.Remove(nonce);

    private static string Purpose(int playerId, string path, byte[] body) =>
        playerId + path + Encoding.UTF8.GetString(body);
}
