namespace Velmora.ContractGenerator.Schema;

/// <summary>A field of a type: what it is called, what it holds, and what happens to it when an answer lacks it.</summary>
public sealed class ServerField
{
    public required Place Place { get; init; }

    /// <summary>The name in queries and answers.</summary>
    public required string Name { get; init; }

    /// <summary>The name in the client; as a rule the same.</summary>
    public required string Property { get; init; }

    /// <summary>The type without lists and marks.</summary>
    public required string Type { get; init; }

    /// <summary>0 for a single value, 1 for a list, 2 for a list of lists.</summary>
    public required int Lists { get; init; }

    /// <summary>False: a missing number reads as 0, a missing object leaves the held one alone.</summary>
    public required bool Nullable { get; init; }

    public string? Deprecated { get; init; }

    public string? Summary { get; init; }
}
