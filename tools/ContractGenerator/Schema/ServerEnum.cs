namespace Velmora.ContractGenerator.Schema;

/// <summary>An enumeration. With an owner it gives names to numbers of the wire and is nested in that class.</summary>
public sealed record ServerEnum(Place Place, string? Owner, string Name, IReadOnlyList<EnumMember> Members)
{
    public string? Summary { get; init; }

    /// <summary>Its members can be combined.</summary>
    public bool IsFlags { get; init; }

    public string? Namespace { get; init; }
}

public sealed record EnumMember(string Name, int Number, string? Summary);
