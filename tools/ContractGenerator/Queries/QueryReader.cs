using GraphQLParser.AST;
using Velmora.ContractGenerator.Schema;

namespace Velmora.ContractGenerator.Queries;

/// <summary>
/// Reads <c>queries/*.graphql</c>: fragments are the variants of a type, operations its roots.
/// Both are named after the type, an underline, and the member of the enumeration that they become.
/// </summary>
public sealed class QueryReader(ServerSchema schema, Faults faults)
{
    public void Read(IEnumerable<string> files)
    {
        foreach (var path in files)
            faults.Try(() => Read(new GraphQLFile(path)));

        // What is missing because of a mistake that was just found is no second one.
        if (faults.Found.Count > 0)
            return;
        foreach (var type in schema.Types)
            faults.Try(() => Check(type));

        // Kinds without fields of their own need no mention in the query of their interface.
        foreach (var kind in schema.Types.Where(type => type.Interface is not null && !type.Interface.Implementations.Contains(type)))
            kind.Interface!.Implementations.Add(kind);
    }

    private void Read(GraphQLFile file)
    {
        foreach (var definition in file.Document.Definitions)
        {
            faults.Try(() =>
            {
                switch (definition)
                {
                    case GraphQLFragmentDefinition fragment:
                        AddVariant(file, fragment);
                        break;
                    case GraphQLOperationDefinition { Operation: OperationType.Query, Name: not null } operation:
                        AddRoot(file, operation);
                        break;
                    default:
                        throw file.Fault(definition, "Only fragments and named queries stand in a query file; commands belong under commands/.");
                }
            });
        }
    }

    private void AddVariant(GraphQLFile file, GraphQLFragmentDefinition fragment)
    {
        var (type, name) = Split(file, fragment, fragment.FragmentName.Name.StringValue);
        var fields = new Dictionary<string, string?>(StringComparer.Ordinal);
        foreach (var selection in fragment.SelectionSet.Selections)
        {
            switch (selection)
            {
                case GraphQLField { Name.StringValue: "__typename" }:
                    break;
                case GraphQLField field:
                    fields.Add(field.Name.StringValue, NestedVariant(file, type, field));
                    break;
                case GraphQLInlineFragment { TypeCondition: not null } kind:
                    AddImplementation(file, type, kind);
                    break;
                default:
                    throw file.Fault(selection, $"Write out the fields of \"{type.Name}\"; only behind a field does \"...\" name a variant.");
            }
        }

        var wanted = type.Fields.Where(field => fields.ContainsKey(field.Name)).Select(field => field.Name);
        if (!wanted.SequenceEqual(fields.Keys))
            throw file.Fault(fragment, $"The fields have to stand in the order of the type: {string.Join(" ", wanted)}.");
        type.Variants.Add(new(file.PlaceOf(fragment), name, fields));
    }

    private string? NestedVariant(GraphQLFile file, ServerType type, GraphQLField field)
    {
        var name = field.Name.StringValue;
        if (type.Field(name) is not { } described)
            throw file.Fault(field, $"\"{type.Name}\" has no field \"{name}\". It has: {string.Join(", ", type.Fields.Select(other => other.Name))}.");
        if (schema.Type(described.Type) is not { } nested)
            return field.SelectionSet is null ? null : throw file.Fault(field, $"\"{name}\" is no object; write it without braces.");
        if (field.SelectionSet?.Selections is not [GraphQLFragmentSpread spread])
            throw file.Fault(field, $"Say which variant of \"{nested.Name}\" is wanted: {name} {{ ...{nested.Name}_All }}.");
        var (of, variant) = Split(file, spread, spread.FragmentName.Name.StringValue);
        return of == nested ? variant : throw file.Fault(spread, $"\"{name}\" holds a \"{nested.Name}\", not a \"{of.Name}\".");
    }

    private void AddImplementation(GraphQLFile file, ServerType type, GraphQLInlineFragment fragment)
    {
        var name = fragment.TypeCondition!.Type.Name.StringValue;
        if (schema.Type(name) is not { } kind || kind.Interface != type)
            throw file.Fault(fragment, $"\"{name}\" does not implement \"{type.Name}\".");
        type.Implementations.Add(kind);
    }

    private void AddRoot(GraphQLFile file, GraphQLOperationDefinition operation)
    {
        var (type, source) = Split(file, operation, operation.Name!.StringValue);
        var variables = operation.Variables?.Items.ConvertAll(item =>
        {
            var (name, nullable, _) = GraphQLFile.TypeOf(item.Type);
            return new Variable(item.Variable.Name.StringValue, name, nullable, Default(file, item));
        }) ?? [];
        var path = new List<Segment>();
        var at = new Way(ServerSchema.QueryType, Lists: 0, [], Deprecated: null);
        var selections = operation.SelectionSet.Selections;
        while (selections is [GraphQLField field])
        {
            var name = field.Name.StringValue;
            var next = schema.Reach(at.Type, name) ?? throw file.Fault(field,
                $"\"{at.Type}\" has no field \"{name}\". Add it under schema/ with \"extend type {at.Type} {{ {name}: ... }}\", "
                + $"or take one of: {string.Join(", ", schema.FieldsOf(at.Type))}.");
            path.Add(new(name, Arguments(file, field, next.Arguments, variables)));
            at = next;
            selections = field.SelectionSet?.Selections ?? throw file.Fault(field, $"End the way with {{ ...{type.Name}_All }}.");
        }

        if (path.Count == 0 || selections is not [GraphQLFragmentSpread])
            throw file.Fault(operation, $"A root is one way through the schema that ends with {{ ...{type.Name}_All }}.");
        if (at.Type != type.Name)
            throw file.Fault(operation, $"The way leads to a \"{at.Type}\", not to a \"{type.Name}\".");
        type.Roots.Add(new(file.PlaceOf(operation), source, at.Lists > 0, path, variables) { Deprecated = at.Deprecated });
    }

    private static string? Default(GraphQLFile file, GraphQLVariableDefinition variable) => variable.DefaultValue switch
    {
        null => null,
        GraphQLBooleanValue value => value.Value.ToString(),
        GraphQLIntValue value => value.Value.ToString(),
        _ => throw file.Fault(variable, "Only true, false and whole numbers can be defaults."),
    };

    private static List<(string Name, string Variable)> Arguments(GraphQLFile file, GraphQLField field, string[] known, List<Variable> variables)
    {
        var written = field.Arguments?.Items.ConvertAll(argument =>
        {
            var variable = argument.Value is GraphQLVariable value ? value.Name.StringValue : null;
            if (variable is null || !variables.Exists(item => item.Name == variable))
                throw file.Fault(argument, $"\"{argument.Name.StringValue}\" needs a variable that the query declares.");
            return (argument.Name.StringValue, variable);
        }) ?? [];
        if (written.Find(argument => !known.Contains(argument.StringValue)) is { StringValue: { } wrong })
            throw file.Fault(field, $"\"{field.Name.StringValue}\" has no argument \"{wrong}\". It has: {string.Join(", ", known)}.");
        return written;
    }

    private (ServerType Type, string Member) Split(GraphQLFile file, ASTNode node, string name)
    {
        var split = name.IndexOf('_', StringComparison.Ordinal);
        if (split < 1 || schema.Type(name[..split]) is not { } type)
            throw file.Fault(node, $"\"{name}\" has to begin with a type of the schema and an underline, as in \"OwnVillage_All\".");
        return (type, name[(split + 1)..]);
    }

    private void Check(ServerType type)
    {
        if (type.Kind == TypeKind.Input)
            return;
        if (type.Variants is not [{ Name: "All" } all, ..])
            throw new ContractException(type.Place, $"\"{type.Name}\" needs a fragment \"{type.Name}_All\" with all its fields, before its other variants.");
        if (type.Fields.FirstOrDefault(field => !all.Fields.ContainsKey(field.Name)) is { } missing)
            throw new ContractException(all.Place, $"\"{type.Name}_All\" asks for every field; \"{missing.Name}\" is missing.");
        foreach (var variant in type.Variants)
        {
            foreach (var (field, nested) in variant.Fields)
            {
                if (nested is not null && !schema.Type(type.Field(field)!.Type)!.Variants.Exists(other => other.Name == nested))
                    throw new ContractException(variant.Place, $"There is no fragment \"{type.Field(field)!.Type}_{nested}\", which \"{field}\" asks for.");
            }
        }

        if (type.IsKeyed && !type.SingleRoots.Any())
            throw new ContractException(type.Place, $"\"{type.Name}\" has a key, so it needs a query that finds one by it.");
    }
}
