namespace Velmora.ContractGenerator.Commands;

public enum ParameterKind
{
    /// <summary>Asked of the caller, but not sent.</summary>
    None,
    Path,
    Query,
    Header,
    Body,
}

/// <summary>One command or question that goes to the server over its REST interface. Its parameters stand as they are sent.</summary>
public sealed record Operation(Place Place, string Group, string Name, string Method, string Path, IReadOnlyList<Parameter> Parameters, string? Answer)
{
    public string? Summary { get; init; }

    /// <summary>As the client's code gives them: what must be given comes first.</summary>
    public IEnumerable<Parameter> Arguments => Parameters.Where(parameter => parameter.Required).Concat(Parameters.Where(parameter => !parameter.Required));
}

/// <summary>An argument of an operation.</summary>
public sealed record Parameter(string Name, string Wire, ParameterKind Kind, string Type, bool IsReference, bool Required);
