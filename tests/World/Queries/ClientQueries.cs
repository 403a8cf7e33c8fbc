using System.IO;
using GraphQLParser;
using GraphQLParser.AST;

namespace Velmora.Tests.World.Queries;

/// <param name="Type">The type of the object that is asked for.</param>
/// <param name="Levels">How many objects lie around it in the answer.</param>
internal sealed record ClientQuery(string Name, string Type, int Levels, string Text);

/// <summary>Every query that clients can send, written out from the contract as they write it.</summary>
internal static class ClientQueries
{
    private static readonly GraphQLDocument Contract = Read();

    private static readonly Dictionary<string, GraphQLFragmentDefinition> Fragments =
        Contract.Definitions.OfType<GraphQLFragmentDefinition>().ToDictionary(fragment => fragment.FragmentName.Name.StringValue);

    /// <summary>Each way to an object with each variant of it.</summary>
    /// <param name="argument">The value for a variable, by its name and type.</param>
    public static IEnumerable<ClientQuery> All(Func<string, string, string> argument)
    {
        foreach (var query in Contract.Definitions.OfType<GraphQLOperationDefinition>())
        {
            var variables = query.Variables?.ToDictionary(
                variable => variable.Variable.Name.StringValue, variable => argument(variable.Variable.Name.StringValue, TypeText(variable.Type))) ?? [];
            var name = query.Name!.StringValue;
            var type = name[..name.LastIndexOf('_')];
            foreach (var variant in Fragments.Keys.Where(fragment => fragment.StartsWith(type + "_", StringComparison.Ordinal) && fragment.LastIndexOf('_') == type.Length))
                yield return new($"{name} {variant}", type, Levels(query.SelectionSet), "query { asked: " + Write(query.SelectionSet, variables, (type + "_All", variant)) + "}");
        }
    }

    /// <summary>How many objects lie between the beginning and the one that is asked for.</summary>
    private static int Levels(GraphQLSelectionSet set) =>
        ((GraphQLField)set.Selections[0]).SelectionSet is { } inner && inner.Selections[0] is GraphQLField ? 1 + Levels(inner) : 0;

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

    private static GraphQLDocument Read() => Parser.Parse(string.Join('\n', Resources.Read("queries/")));
}
