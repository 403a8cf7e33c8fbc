namespace Velmora.ContractGenerator.Commands;

/// <summary>The type of a value in a command: its C# name, or the enumeration that it brings along.</summary>
public sealed record ValueType(string Name, bool IsReference)
{
    public bool IsList { get; init; }

    /// <summary>The enumeration of the value; null for all that is none.</summary>
    public CommandEnum? Enum { get; init; }
}

/// <summary>An enumeration of commands. Inside a record it is nested there, with an owner.</summary>
public sealed record CommandEnum(Place Place, string? Owner, string Name, IReadOnlyList<CommandEnumMember> Members);

/// <summary>A member with its number and, unless the number itself travels, its text on the wire.</summary>
public sealed record CommandEnumMember(string Name, int Number, string? Wire);
