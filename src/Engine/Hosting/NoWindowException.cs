namespace Velmora.Engine;

/// <summary>There is no display, or it takes no windows.</summary>
public sealed class NoWindowException(string? reason) : Exception($"No window can be opened here: {reason}.");
