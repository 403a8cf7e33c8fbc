namespace Velmora.LocalWorld.Server;

/// <summary>What has come in.</summary>
/// <param name="Path">Without slashes at its ends, and with one between its parts: clients join addresses carelessly.</param>
/// <param name="Cookie">The session cookie; empty without one.</param>
internal sealed record Request(string Method, string Path, byte[] Body, string Cookie, string? Nonce, Func<string, string> Query);
