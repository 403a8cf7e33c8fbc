/*
 * Turns the schema files into one ServerSchema in two passes. The first goes through the
 * definitions of every file and fills three tables: types, enums and the ways that fields open.
 * The second, Link, runs when all files are read, so a type can name another that stands further
 * down or in a later file. Each file, definition and link has its own call of faults.Try. The
 * tables live as long as the reader, so reading the same files twice with one reader would meet
 * its own types as duplicates.
 */
using System.Globalization;
using GraphQLParser.AST;

namespace Velmora.ContractGenerator.Schema;

/// <summary>Reads <c>schema/*.graphql</c>.</summary>
public sealed class SchemaReader(Faults faults)
{
    private readonly Dictionary<string, ServerType> types = new(StringComparer.Ordinal);
    private readonly Dictionary<string, ServerEnum> enums = new(StringComparer.Ordinal);
    /// <summary>
    /// Holds more than the fields of the types: those of an "extend type" stand only here, so a
    /// query can pass through them while the class gets no property for them.
    /// </summary>
    private readonly Dictionary<(string Type, string Field), Way> reachable = [];

    public ServerSchema Read(IEnumerable<string> files)
    {
        foreach (var path in files)
            faults.Try(() => Read(new GraphQLFile(path)));
        // Link needs only the names, kinds and fields set in the first pass, so the order of the
        // types does not matter here.
        foreach (var type in types.Values)
            faults.Try(() => Link(type));
        return new(types, enums, reachable);
    }

    private void Read(GraphQLFile file)
    {
        foreach (var definition in file.Document.Definitions)
            faults.Try(() => Read(file, definition));
    }

    private void Read(GraphQLFile file, ASTNode definition)
    {
        switch (definition)
        {
            case GraphQLObjectTypeDefinition type:
                Add(file, type, type.Name, TypeKind.Object, type.Fields, type, type.Description, type.Interfaces);
                break;
            case GraphQLInterfaceTypeDefinition type:
                Add(file, type, type.Name, TypeKind.Interface, type.Fields, type, type.Description, type.Interfaces);
                break;
            case GraphQLInputObjectTypeDefinition type:
                AddInput(file, type);
                break;
            // Only ways are added, so an extension can be read before the type that it extends.
            case GraphQLObjectTypeExtension type:
                Reach(file, type.Name.StringValue, type.Fields);
                break;
            case GraphQLEnumTypeDefinition type:
                AddEnum(file, type);
                break;
            case GraphQLDirectiveDefinition:
                break;
            default:
                throw file.Fault(definition, "Only types, interfaces, inputs, enumerations and extensions of types stand in a schema file.");
        }
    }

    private void Add(GraphQLFile file, ASTNode node, GraphQLName name, TypeKind kind, GraphQLFieldsDefinition? fields,
        IHasDirectivesNode directives, GraphQLDescription? description, GraphQLImplementsInterfaces? interfaces)
    {
        // Comes before the checks, so the ways are known even if the type itself is then refused.
        Reach(file, name.StringValue, fields);
        if (interfaces?.Items.Count > 1)
            throw file.Fault(node, $"\"{name.StringValue}\" implements several interfaces; a class of the client has one base.");
        // Keys are written as one text: "id shopId" becomes two keys, and without the directive
        // the list is empty. Placeholders stays null without its argument, which marks the type as
        // no page.
        AddType(file, node, new()
        {
            Place = file.PlaceOf(node),
            Name = name.StringValue,
            Kind = kind,
            Summary = description?.Value.ToString(),
            InterfaceName = interfaces?.Items[0].Name.StringValue,
            Keys = file.Argument(directives, "key", "fields")?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [],
            Placeholders = file.Argument(directives, "page", "placeholders") is { } placeholders ? placeholders == "true" : null,
            Fields = fields?.Items.ConvertAll(field => Field(file, field, field.Name, field.Type, field, field.Description)) ?? [],
        });
    }

    /// <summary>
    /// Inputs get no ways, because a query passes through answers and not through its arguments.
    /// </summary>
    private void AddInput(GraphQLFile file, GraphQLInputObjectTypeDefinition type) => AddType(file, type, new()
    {
        Place = file.PlaceOf(type),
        Name = type.Name.StringValue,
        Kind = TypeKind.Input,
        Summary = type.Description?.Value.ToString(),
        HasAdapter = GraphQLFile.Has(type, "adapter"),
        Fields = type.Fields?.Items.ConvertAll(field => Field(file, field, field.Name, field.Type, field, field.Description)) ?? [],
    });

    private void AddType(GraphQLFile file, ASTNode node, ServerType type)
    {
        // The first description stays in the table, so the message can name its place.
        if (!types.TryAdd(type.Name, type))
            throw file.Fault(node, $"\"{type.Name}\" is already described in {types[type.Name].Place.File}, line {types[type.Name].Place.Line}. "
                + "To add a way to another object, write \"extend type\".");
    }

    private void AddEnum(GraphQLFile file, GraphQLEnumTypeDefinition type)
    {
        // "Building_TypeId" names numbers of the class Building; "SortOrder" is a type of the schema.
        var name = type.Name.StringValue;
        // Only the first underscore splits: "A_B_C" gives the owner "A" and the name "B_C".
        // Without one, split is -1, the owner is null and the slice from 0 is the whole name. The
        // table keeps the full name as its key.
        var split = name.IndexOf('_', StringComparison.Ordinal);
        var next = 0;
        var members = type.Values!.Items.ConvertAll(value =>
        {
            // A member without a written number follows the one before it: A, B with "5", and C
            // get 0, 5 and 6. This relies on the values being converted in order.
            var number = file.Argument(value, "number", "is") is { } written ? int.Parse(written, CultureInfo.InvariantCulture) : next;
            next = number + 1;
            return new EnumMember(value.Name.StringValue, number, value.Description?.Value.ToString());
        });
        if (!enums.TryAdd(name, new(file.PlaceOf(type), split < 0 ? null : name[..split], name[(split + 1)..], members)
        {
            Summary = type.Description?.Value.ToString(),
            IsFlags = GraphQLFile.Has(type, "flags"),
            Namespace = file.Argument(type, "namespace", "is"),
        }))
        {
            throw file.Fault(type, $"The enumeration \"{name}\" is already described in {enums[name].Place.File}, line {enums[name].Place.Line}.");
        }
    }

    private void Reach(GraphQLFile file, string type, GraphQLFieldsDefinition? fields)
    {
        foreach (var field in fields?.Items ?? [])
        {
            var (name, _, lists) = GraphQLFile.TypeOf(field.Type);
            var arguments = field.Arguments?.Items.Select(argument => argument.Name.StringValue).ToArray() ?? [];
            // A field described again, say in an extension, replaces the earlier way without a
            // fault.
            reachable[(type, field.Name.StringValue)] = new(name, lists, arguments, file.Argument(field, "deprecated", "reason"));
        }
    }

    private static ServerField Field(GraphQLFile file, ASTNode node, GraphQLName name, GraphQLType written, IHasDirectivesNode directives,
        GraphQLDescription? description)
    {
        var (type, nullable, lists) = GraphQLFile.TypeOf(written);
        return new()
        {
            Place = file.PlaceOf(node),
            Name = name.StringValue,
            Property = file.Argument(directives, "property", "is") ?? name.StringValue,
            Type = type,
            Lists = lists,
            Nullable = nullable,
            Deprecated = file.Argument(directives, "deprecated", "reason"),
            Summary = description?.Value.ToString(),
        };
    }

    /// <summary>
    /// Stops at the first fault of a type. Interface is set last, so a type that fails stays
    /// without one.
    /// </summary>
    private void Link(ServerType type)
    {
        foreach (var field in type.Fields)
        {
            if (!types.ContainsKey(field.Type) && !enums.ContainsKey(field.Type) && !ServerSchema.IsScalar(field.Type))
            {
                throw new ContractException(field.Place, $"\"{type.Name}.{field.Name}\" is of the unknown type \"{field.Type}\". "
                    + "Describe that type or enumeration in a file under schema/, or correct the name.");
            }
        }

        if (type.Keys.FirstOrDefault(key => type.Field(key) is null) is { } missing)
            throw new ContractException(type.Place, $"The key \"{missing}\" of \"{type.Name}\" is none of its fields: {Names(type)}.");
        if (type.InterfaceName is null)
            return;
        if (!types.TryGetValue(type.InterfaceName, out var common) || common.Kind != TypeKind.Interface)
            throw new ContractException(type.Place, $"\"{type.Name}\" implements \"{type.InterfaceName}\", which is no interface of the schema.");
        // OwnFields skips as many fields as the interface has, so these must come first and in the
        // same order. With an interface of id and name, "id, name, level" passes and leaves level
        // as the own field, while "id, level, name" is refused. Only names are compared, not
        // types.
        if (!type.Fields.Take(common.Fields.Count).Select(field => field.Name).SequenceEqual(common.Fields.Select(field => field.Name)))
            throw new ContractException(type.Place, $"\"{type.Name}\" has to begin with the fields of \"{common.Name}\", in this order: {Names(common)}.");
        type.Interface = common;
    }

    private static string Names(ServerType type) => string.Join(", ", type.Fields.Select(field => field.Name));
}
