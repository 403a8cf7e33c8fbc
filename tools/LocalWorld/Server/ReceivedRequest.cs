namespace Velmora.LocalWorld;

/// <summary>A request that has reached the world. Bodies with a password in them are left out.</summary>
/// <param name="Path">Below "/api/", without slashes at its ends; empty for a query.</param>
public sealed record ReceivedRequest(string Method, string Path, string Body, DateTimeOffset At);
