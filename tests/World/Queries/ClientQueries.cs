using System.IO;
using GraphQLParser;
using GraphQLParser.AST;

namespace Velmora.Tests.World.Queries;

/// <summary>Every query that clients can send, written out from the contract as they write it.</summary>
internal static class ClientQueries
{
    private static readonly GraphQLDocument Contract = Read();

    private static readonly Dictionary<string, GraphQLFragmentDefinition> Fragments =
        Contract.Definitions.OfType<GraphQLFragmentDefinition>().ToDictionary(fragment => fragment.FragmentName.Name.StringValue);

    /// <summary>Each way to an object with each variant of it.</summary>
    /// <param name="argument">The value for a variable, by its name and type.</param>
    public static IEnumerable<(string Name, string Text)> All(Func<string, string, string> argument)
    {
        foreach (var query in Contract.Definitions.OfType<GraphQLOperationDefinition>())
        {
            var variables = query.Variables?.ToDictionary(
                variable => variable.Variable.Name.StringValue, variable => argument(variable.Variable.Name.StringValue, TypeText(variable.Type))) ?? [];
            var name = query.Name!.StringValue;
            var type = name[..name.LastIndexOf('_')];
            foreach (var variant in Fragments.Keys.Where(fragment => fragment.StartsWith(type + "_", StringComparison.Ordinal) && fragment.LastIndexOf('_') == type.Length))
                yield return ($"{name} {variant}", "query { asked: " + Write(query.SelectionSet, variables, (type + "_All", variant)) + "}");
        }
    }

    private static string Write(GraphQLSelectionSet? set, Dictionary<string, string> variables, (string From, string To) variant) =>
        set is null ? "" : string.Concat(set.Selections.Select(selection => selection switch
        {
            GraphQLField field => field.Name.StringValue + Arguments(field, variables)
                + (field.SelectionSet is { } inner ? "{" + Write(inner, variables, variant) + "}," : ","),
            GraphQLFragmentSpread spread => Write(Fragment(spread, variant), variables, default),
            GraphQLInlineFragment kind => $"... on {kind.TypeCondition!.Type.Name.StringValue} {{{Write(kind.SelectionSet, variables, variant)}}},",
            _ => throw new InvalidDataException($"A query holds a {selection.Kind}."),
        }));

    private static GraphQLSelectionSet Fragment(GraphQLFragmentSpread spread, (string From, string To) variant)
    {
        var name = spread.FragmentName.Name.StringValue;
        return Fragments[name == variant.From ? variant.To : name].SelectionSet;
    }

    private static string Arguments(GraphQLField field, Dictionary<string, string> variables) => field.Arguments is null ? "" :
        "( " + string.Join(",  ", field.Arguments.Select(argument =>
            $"{argument.Name.StringValue}: {(argument.Value is GraphQLVariable variable ? variables[variable.Name.StringValue] : argument.Value.ToString())}")) + ") ";

    private static string TypeText(GraphQLType type) => type switch
    {
        GraphQLNonNullType needed => TypeText(needed.Type) + "!",
        GraphQLListType list => "[" + TypeText(list.Type) + "]",
        GraphQLNamedType named => named.Name.StringValue,
        _ => "",
    };

    private static GraphQLDocument Read()
    {
        var assembly = typeof(ClientQueries).Assembly;
        return Parser.Parse(string.Join('\n', assembly.GetManifestResourceNames().Where(name => name.StartsWith("queries/", StringComparison.Ordinal)).Select(name =>
        {
            using var reader = new StreamReader(assembly.GetManifestResourceStream(name)!);
            return reader.ReadToEnd();
        })));
    }
}
