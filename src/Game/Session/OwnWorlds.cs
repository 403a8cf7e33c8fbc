namespace Velmora.Game.Session;

/// <summary>The worlds that run with this program. Nobody else can come there, so the player needs to know neither name nor password.</summary>
public static class OwnWorlds
{
    private static (string Host, string Name, string Password, Func<bool>? AreElsewhere)? known;

    /// <param name="host">With its port.</param>
    /// <param name="areElsewhere">Whether another program keeps them by now, and this one plays there.</param>
    public static void Know(string host, string name, string password, Func<bool>? areElsewhere = null) => known = (host, name, password, areElsewhere);

    public static void Forget() => known = null;

    /// <summary>Whether this is the address of worlds that another program of this player keeps.</summary>
    public static bool AreElsewhere(string address) => known?.AreElsewhere?.Invoke() == true && LoginFor(address) is not null;

    /// <summary>The player is in one of them.</summary>
    public static bool IsPlayed => LoginFor(StoredSession.Address) is not null;

    /// <summary>For what asks for it once more; empty where the player has one of his own.</summary>
    public static string Password => LoginFor(StoredSession.Address)?.Password ?? "";

    /// <summary>Nothing for a world that runs elsewhere.</summary>
    /// <param name="address">With or without a scheme.</param>
    public static (string Name, string Password)? LoginFor(string address)
    {
        if (known is not var (host, name, password, _))
            return null;
        var uri = address.Contains("://", StringComparison.Ordinal) ? address : $"http://{address}";
        return Uri.TryCreate(uri, UriKind.Absolute, out var world) && world.Authority == host ? (name, password) : null;
    }
}
