using System.Security.Cryptography;
using System.Text;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Server;

/// <summary>One-time codes and cookies. A login gives a code, the code a cookie, and the cookie can be renewed.</summary>
internal sealed class Sessions(GameWorld world)
{
    private const int CodeSeconds = 60;
    private const int CookieSeconds = Duration.Day;
    private const int RenewableSeconds = 30 * Duration.Day;

    /// <summary>How long a cookie still works after its renewal: requests with it may be under way.</summary>
    private const int GraceSeconds = 60;

    private readonly Dictionary<string, (int PlayerId, long Until)> codes = [];

    private List<Session> All => world.State.Sessions;

    public string NewCode(Player player)
    {
        var code = RandomText();
        codes[code] = (player.Id, world.Now + CodeSeconds);
        return code;
    }

    /// <summary>The cookie for a code, which works once; none for a wrong, old or used one.</summary>
    public string? Enter(string code) =>
        codes.Remove(code, out var door) && world.Now <= door.Until ? Start(door.PlayerId) : null;

    public Player? Find(string cookie) =>
        Of(cookie) is { } session && world.Now < session.ValidUntil ? world.FindPlayer(session.PlayerId) : null;

    /// <summary>A fresh cookie for one that may just have run out; none when it is unknown or too old.</summary>
    public string? Renew(string cookie)
    {
        if (Of(cookie) is not { } session || world.Now >= session.RenewableUntil)
            return null;

        session.ValidUntil = Math.Min(session.ValidUntil, world.Now + GraceSeconds);
        session.RenewableUntil = Math.Min(session.RenewableUntil, world.Now + GraceSeconds);
        return Start(session.PlayerId);
    }

    public void End(string cookie) => All.RemoveAll(session => session.Fingerprint == Fingerprint(cookie));

    /// <summary>All cookies are stale from now on, but can still be renewed.</summary>
    public void Expire() => All.ForEach(session => session.ValidUntil = world.Now);

    private string Start(int playerId)
    {
        var cookie = RandomText();
        world.State.IsUntouched = false;
        All.RemoveAll(session => world.Now >= session.RenewableUntil);
        All.Add(new Session
        {
            Fingerprint = Fingerprint(cookie),
            PlayerId = playerId,
            ValidUntil = world.Now + CookieSeconds,
            RenewableUntil = world.Now + RenewableSeconds,
        });
        return cookie;
    }

    private Session? Of(string cookie)
    {
        var fingerprint = Fingerprint(cookie);
        return All.Find(session => session.Fingerprint == fingerprint);
    }

    private static string RandomText() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(24));

    private static string Fingerprint(string cookie) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(cookie)));
}
