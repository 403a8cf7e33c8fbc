namespace Velmora.Game.Backend;

/// <summary>The cookie "JWT" is the player's session.</summary>
public static class SessionCookie
{
    private const string Name = "JWT";

    /// <summary>As a request carries it.</summary>
    public static string Header(string value) => $"{Name}={value}";

    /// <summary>Its value in the text of a "Set-Cookie" header, which ends at a further "="; the last one counts, and empty means none.</summary>
    public static string Extract(string setCookie) => setCookie.Split(';')
        .Select(static entry => entry.Split('=', StringSplitOptions.TrimEntries))
        .LastOrDefault(static entry => entry.Length >= 2 && entry[0].Equals(Name, StringComparison.OrdinalIgnoreCase))?[1] ?? "";

    /// <summary>Of the "Set-Cookie" headers of an answer the one with the session, or else the first: whoever stands before the world may set cookies of his own.</summary>
    public static string? FindHeader(IReadOnlyDictionary<string, List<string>> headers) =>
        headers.TryGetValue("set-cookie", out var all) ? all.Find(static header => Extract(header).Length > 0) ?? all.FirstOrDefault() : null;

    /// <summary>Whether an answer from this address speaks for the player's own world. Others are asked for their details too.</summary>
    public static bool IsSetBy(Uri address) => address.Authority == new Uri(Config.ServerUrl).Authority;
}
