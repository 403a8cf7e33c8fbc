namespace Velmora.ContractGenerator.Commands;

/// <summary>What a command sends or answers.</summary>
public sealed record Record(Place Place, string Name, IReadOnlyList<RecordMember> Members)
{
    public string? Summary { get; init; }

    /// <summary>A bare class of fields that are named as on the wire.</summary>
    public bool IsPlain { get; init; }
}

/// <summary>One property of a record.</summary>
public sealed record RecordMember(Place Place, string Wire, ValueType Type)
{
    public required string Name { get; init; }

    /// <summary>Written even while it holds its default.</summary>
    public required bool Required { get; init; }

    public required bool Nullable { get; init; }

    /// <summary>Never shown in texts.</summary>
    public bool IsSecret { get; init; }

    /// <summary>The value that the constructor gives it when none is named.</summary>
    public string? Default { get; init; }

    public string? Summary { get; init; }

    /// <summary>The name of its argument of the constructor.</summary>
    public string Argument => Names.Camel(Name.Length > 1 && Name[0] == '_' && char.IsLetter(Name[1]) ? Name[1..] : Name);

    public bool IsEnum => Type.Enum is not null && !Type.IsList;

    /// <summary>Can be absent although the record needs it, so that the constructor has to look.</summary>
    public bool IsChecked => Required && !Nullable && (Type.IsList || Type.IsReference);
}
