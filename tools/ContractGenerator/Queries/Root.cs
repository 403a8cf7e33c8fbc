namespace Velmora.ContractGenerator.Queries;

/// <summary>A place of the schema from which objects of a type can be asked for.</summary>
public sealed record Root(Place Place, string Source, bool IsList, IReadOnlyList<Segment> Path, IReadOnlyList<Variable> Variables)
{
    /// <summary>What the server says instead of it, if it wants to drop this way.</summary>
    public string? Deprecated { get; init; }

    /// <summary>What the names of the root's operations end in.</summary>
    public string Suffix => Source switch
    {
        "RootLevel" => "",
        _ when Source.StartsWith("RootLevelBy", StringComparison.Ordinal) => Source["RootLevel".Length..],
        _ => Source,
    };
}

/// <summary>A field on the way to the object, with its arguments in writing order.</summary>
public sealed record Segment(string Field, IReadOnlyList<(string Name, string Variable)> Arguments);

/// <summary>An argument of the root as the client's code sees it. The default is written as in C#.</summary>
public sealed record Variable(string Name, string Type, bool Nullable, string? Default);
