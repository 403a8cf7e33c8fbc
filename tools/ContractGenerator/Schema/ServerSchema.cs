namespace Velmora.ContractGenerator.Schema;

/// <summary>All types and enumerations by name, and every field that a query can pass through.</summary>
public sealed class ServerSchema(
    IReadOnlyDictionary<string, ServerType> types,
    IReadOnlyDictionary<string, ServerEnum> enums,
    IReadOnlyDictionary<(string Type, string Field), Way> reachable)
{
    /// <summary>Where queries begin; it is no class of the client.</summary>
    public const string QueryType = "Query";

    public IEnumerable<ServerType> Types => types.Values.Where(type => type.Name != QueryType);

    public IEnumerable<ServerEnum> Enums => enums.Values;

    public static bool IsScalar(string type) => type is "Int" or "Float" or "Boolean" or "String";

    public ServerType? Type(string name) => name == QueryType ? null : types.GetValueOrDefault(name);

    public bool IsEnum(string name) => enums.ContainsKey(name);

    public Way? Reach(string type, string field) => reachable.GetValueOrDefault((type, field));

    public IEnumerable<string> FieldsOf(string type) => reachable.Keys.Where(key => key.Type == type).Select(key => key.Field);
}

/// <summary>Where a field leads to.</summary>
public sealed record Way(string Type, int Lists, string[] Arguments, string? Deprecated);
