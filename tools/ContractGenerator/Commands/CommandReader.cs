using System.Globalization;
using SharpYaml.Serialization;

namespace Velmora.ContractGenerator.Commands;

/// <summary>Reads <c>commands/*.yaml</c>, OpenAPI descriptions of the server's commands and their records.</summary>
public sealed class CommandReader(Faults faults)
{
    private readonly Dictionary<string, Record> records = new(StringComparer.Ordinal);
    private readonly Dictionary<string, CommandEnum> enums = new(StringComparer.Ordinal);
    private readonly List<Operation> operations = [];
    private readonly List<(Place Place, string Name)> references = [];

    public CommandSet Read(IEnumerable<string> paths)
    {
        var files = new List<YamlFile>();
        foreach (var path in paths)
            faults.Try(() => files.Add(new(path)));

        // Enumerations first: a record has to know whether a name that it refers to is one.
        foreach (var file in files)
            ForEachSchema(file, (name, schema) => AddEnum(file, name, schema));
        foreach (var file in files)
            ForEachSchema(file, (name, schema) => AddRecord(file, name, schema));
        foreach (var file in files)
            AddOperations(file);
        foreach (var (place, name) in references.Where(reference => !records.ContainsKey(reference.Name)))
        {
            faults.Try(() => throw new ContractException(place,
                $"There is no record \"{name}\". Describe it under components/schemas of a file in commands/, or correct the name."));
        }

        return new(records, enums, operations);
    }

    private void ForEachSchema(YamlFile file, Action<string, YamlNode> read)
    {
        foreach (var (name, schema) in YamlFile.Members(YamlFile.Find(file.Root, "components", "schemas")))
            faults.Try(() => read(name, schema));
    }

    private void AddEnum(YamlFile file, string name, YamlNode schema)
    {
        if (YamlFile.Find(schema, "enum") is not null && !enums.TryAdd(name, Enum(file, null, name, schema)))
            throw file.Fault(schema, $"\"{name}\" is already described in {enums[name].Place.File}.");
    }

    private void AddRecord(YamlFile file, string name, YamlNode schema)
    {
        if (enums.ContainsKey(name))
            return;
        var required = YamlFile.Items(YamlFile.Find(schema, "required")).Select(item => ((YamlScalarNode)item).Value).ToHashSet();
        var members = YamlFile.Members(YamlFile.Find(schema, "properties")).Select(property => Member(file, name, property, required)).ToList();
        if (required.FirstOrDefault(item => !members.Exists(member => member.Wire == item)) is { } unknown)
            throw file.Fault(schema, $"\"{name}\" requires \"{unknown}\", which is none of its properties: {string.Join(", ", members.Select(member => member.Wire))}.");
        var record = new Record(file.PlaceOf(schema), name, members)
        {
            Summary = YamlFile.Text(schema, "description"),
            IsPlain = YamlFile.Text(schema, "x-plain") == "true",
        };
        if (!records.TryAdd(name, record))
            throw file.Fault(schema, $"\"{name}\" is already described in {records[name].Place.File}; refer to it there.");
    }

    private RecordMember Member(YamlFile file, string owner, (string Key, YamlNode Value) property, HashSet<string> required)
    {
        var (wire, schema) = property;
        var name = Names.Pascal(wire);
        return new(file.PlaceOf(schema), wire, Type(file, owner, name, schema))
        {
            // A member cannot be called like its class.
            Name = name == owner ? "_" + name : name,
            Required = required.Contains(wire),
            Nullable = IsNullable(schema),
            IsSecret = YamlFile.Text(schema, "format") == "password",
            Default = YamlFile.Text(schema, "default"),
            Summary = YamlFile.Text(schema, "description"),
        };
    }

    private ValueType Type(YamlFile file, string owner, string name, YamlNode schema)
    {
        if (YamlFile.Text(schema, "$ref") is { } reference)
            return Referred(file, schema, reference);
        if (YamlFile.Find(schema, "enum") is not null)
            return new($"{name}Enum", false) { Enum = Enum(file, owner, $"{name}Enum", schema) };
        return TypeName(schema) switch
        {
            "integer" => new("int", false),
            "boolean" => new("bool", false),
            "number" => new("decimal", false),
            "string" => new("string", true),
            "array" => Type(file, owner, name, YamlFile.Find(schema, "items") ?? throw file.Fault(schema, "A list needs \"items\".")) with { IsList = true },
            null => new("JsonNode", true),
            var other => throw file.Fault(schema, $"\"{other}\" is no type here. Known are integer, boolean, number, string, array, a $ref, "
                + "and no type at all for any JSON value."),
        };
    }

    private ValueType Referred(YamlFile file, YamlNode node, string reference)
    {
        var name = reference[(reference.LastIndexOf('/') + 1)..];
        if (enums.TryGetValue(name, out var found))
            return new(name, false) { Enum = found };
        references.Add((file.PlaceOf(node), name));
        return new(name, true);
    }

    /// <summary>"integer", or the other one of [integer, "null"].</summary>
    private static string? TypeName(YamlNode schema) => YamlFile.Find(schema, "type") switch
    {
        YamlScalarNode scalar => scalar.Value,
        YamlSequenceNode several => several.Children.Select(item => ((YamlScalarNode)item).Value).First(item => item != "null"),
        _ => null,
    };

    private static bool IsNullable(YamlNode schema) => YamlFile.Text(schema, "x-nullable") == "true"
        || YamlFile.Items(YamlFile.Find(schema, "type")).Any(item => ((YamlScalarNode)item).Value == "null");

    private static CommandEnum Enum(YamlFile file, string? owner, string name, YamlNode schema)
    {
        var numbers = TypeName(schema) == "integer";
        var wires = YamlFile.Items(YamlFile.Find(schema, "enum")).Select(item => ((YamlScalarNode)item).Value).ToList();
        var names = YamlFile.Items(YamlFile.Find(schema, "x-enum-varnames")).Select(item => ((YamlScalarNode)item).Value).ToList();
        if (names.Count > 0 && names.Count != wires.Count)
            throw file.Fault(schema, $"{wires.Count} values, but {names.Count} names in x-enum-varnames.");
        return new(file.PlaceOf(schema), owner, name, [.. wires.Select((wire, index) => numbers
            ? new CommandEnumMember($"NUMBER_{wire}", int.Parse(wire, CultureInfo.InvariantCulture), null)
            : new CommandEnumMember(names.Count > 0 ? names[index] : Names.Pascal(wire), index + 1, wire))]);
    }

    private void AddOperations(YamlFile file)
    {
        foreach (var (path, methods) in YamlFile.Members(YamlFile.Find(file.Root, "paths")))
        {
            foreach (var (method, operation) in YamlFile.Members(methods))
                faults.Try(() => operations.Add(Operation(file, path, method, operation)));
        }
    }

    private Operation Operation(YamlFile file, string path, string method, YamlNode node)
    {
        var parameters = YamlFile.Items(YamlFile.Find(node, "parameters")).Select(item => Parameter(file, item)).ToList();
        if (YamlFile.Find(node, "requestBody") is { } body)
            parameters.Add(Body(file, node, body));
        var tag = YamlFile.Items(YamlFile.Find(node, "tags")).OfType<YamlScalarNode>().FirstOrDefault()?.Value
            ?? throw file.Fault(node, "\"tags\" has to name the class of the command, as in tags: [AllianceApi].");
        return new(file.PlaceOf(node), tag, file.Need(node, "operationId"), method.ToUpperInvariant(), path, parameters, Answer(file, node))
        {
            Summary = YamlFile.Text(node, "summary"),
        };
    }

    private Parameter Parameter(YamlFile file, YamlNode node)
    {
        if (YamlFile.Text(node, "$ref") is { } reference)
            node = YamlFile.Find(file.Root, reference.TrimStart('#', '/').Split('/')) ?? throw file.Fault(node, $"\"{reference}\" leads nowhere in this file.");
        var wire = file.Need(node, "name");
        var kind = file.Need(node, "in") switch
        {
            _ when YamlFile.Text(node, "x-unsent") == "true" => ParameterKind.None,
            "path" => ParameterKind.Path,
            "query" => ParameterKind.Query,
            "header" => ParameterKind.Header,
            var other => throw file.Fault(node, $"A parameter is in path, query or header, not in \"{other}\"."),
        };
        var type = Type(file, "", wire, YamlFile.Find(node, "schema") ?? throw file.Fault(node, "\"schema\" is missing here."));
        return new(Names.Camel(Names.Pascal(wire)), wire, kind, type.Name, type.IsReference, YamlFile.Text(node, "required") == "true");
    }

    private Parameter Body(YamlFile file, YamlNode operation, YamlNode body)
    {
        var schema = YamlFile.Find(body, "content", "application/json", "schema") ?? throw file.Fault(body, "The body needs content of application/json with a schema.");
        var type = YamlFile.Text(schema, "$ref") is null ? new("object", true) : Type(file, "", "", schema);
        var name = YamlFile.Text(operation, "x-codegen-request-body-name") ?? Names.Camel(type.Name);
        return new(name, name, ParameterKind.Body, type.Name, true, YamlFile.Text(body, "required") == "true");
    }

    private string? Answer(YamlFile file, YamlNode operation) =>
        YamlFile.Find(operation, "responses", "200", "content", "application/json", "schema") is { } schema ? Type(file, "", "", schema).Name : null;
}
