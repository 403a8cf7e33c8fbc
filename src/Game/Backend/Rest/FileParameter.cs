namespace RestAPI.Client;

/// <summary>A file that goes along with a command.</summary>
public sealed record FileParameter(string Name, byte[] Content, string? FileName);
