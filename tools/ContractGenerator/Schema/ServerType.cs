using Velmora.ContractGenerator.Queries;

namespace Velmora.ContractGenerator.Schema;

public enum TypeKind
{
    Object,
    Interface,
    Input,
}

/// <summary>A type of the schema with all that the contract says about it.</summary>
public sealed class ServerType
{
    public required Place Place { get; init; }

    public required string Name { get; init; }

    public required TypeKind Kind { get; init; }

    public required IReadOnlyList<ServerField> Fields { get; init; }

    public string? Summary { get; init; }

    public string? InterfaceName { get; init; }

    /// <summary>The fields that make two objects the same one; empty for types without identity.</summary>
    public IReadOnlyList<string> Keys { get; init; } = [];

    /// <summary>For cursor pages: whether empty rows can stand in while a page is loading. Null for every other type.</summary>
    public bool? Placeholders { get; init; }

    /// <summary>An input that views can be pointed at.</summary>
    public bool HasAdapter { get; init; }

    /// <summary>The interface that this type implements.</summary>
    public ServerType? Interface { get; set; }

    /// <summary>For an interface: its types in the order in which a query asks for them.</summary>
    public List<ServerType> Implementations { get; } = [];

    public List<Variant> Variants { get; } = [];

    public List<Root> Roots { get; } = [];

    public IEnumerable<Root> SingleRoots => Roots.Where(root => !root.IsList);

    public IEnumerable<Root> ListRoots => Roots.Where(root => root.IsList);

    /// <summary>Can be asked for by itself.</summary>
    public bool IsFetchable => SingleRoots.Any() || Interface is { IsFetchable: true };

    public bool IsKeyed => Keys.Count > 0;

    /// <summary>The fields that the type does not have from its interface.</summary>
    public IEnumerable<ServerField> OwnFields => Interface is null ? Fields : Fields.Skip(Interface.Fields.Count);

    public ServerField? Field(string name) => Fields.FirstOrDefault(field => field.Name == name);
}
