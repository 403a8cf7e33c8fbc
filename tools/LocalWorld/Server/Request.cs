namespace Velmora.LocalWorld.Server;

/// <summary>What has come in.</summary>
/// <param name="Path">Without slashes at its ends, and with one between its parts: clients join addresses carelessly.</param>
/// <param name="Cookie">The session cookie; empty without one.</param>
/// <param name="Number">The command's own number; a repeated request has that of the first one. None from clients that give none.</param>
/// <param name="Village">The one that the order is meant for. None from clients that don't say it: they mean the player's current one.</param>
/// <param name="Language">The reader's. None from clients that don't say it.</param>
/// <param name="Query">The value of a parameter behind the question mark.</param>
internal sealed record Request(string Method, string Path, byte[] Body, string Cookie, string? Nonce, string? Number, int? Village, string? Language, Func<string, string> Query)
{
    private const string Api = "api";

    /// <summary>What it is about: the path of a command below "api/", nothing for a query, else the whole path.</summary>
    public string Topic => Path == Api ? "" : Path.StartsWith(Api + "/", StringComparison.Ordinal) ? Path[(Api.Length + 1)..] : Path;

    /// <summary>Whether it can only look at the world.</summary>
    public bool IsReading => Path is Api or Api + "/info" or "map.bin" or "worlds";
}
