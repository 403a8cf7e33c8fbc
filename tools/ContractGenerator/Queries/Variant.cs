namespace Velmora.ContractGenerator.Queries;

/// <summary>One choice of fields of a type. For each field that it asks for: the variant of the object behind it, or null.</summary>
public sealed record Variant(Place Place, string Name, IReadOnlyDictionary<string, string?> Fields);
