using System.IO;
using GraphQLParser;
using GraphQLParser.AST;
using GraphQLParser.Exceptions;

namespace Velmora.ContractGenerator;

/// <summary>One parsed file of types or queries; knows the line of everything in it.</summary>
public sealed class GraphQLFile
{
    private readonly string path;
    private readonly string text;

    public GraphQLFile(string path)
    {
        this.path = path;
        text = File.ReadAllText(path);
        try
        {
            Document = Parser.Parse(text, new ParserOptions { Ignore = IgnoreOptions.Comments });
        }
        catch (GraphQLSyntaxErrorException error)
        {
            throw new ContractException(new(path, error.Location.Line, error.Location.Column), error.Description);
        }
    }

    public GraphQLDocument Document { get; }

    public Place PlaceOf(ASTNode node) => Place.In(path, text, node.Location.Start);

    public ContractException Fault(ASTNode node, string message) => new(PlaceOf(node), message);

    /// <summary>The argument of a directive such as <c>@number(is: 5)</c>, as it is written; null when the directive isn't there.</summary>
    public string? Argument(IHasDirectivesNode node, string directive, string argument)
    {
        var found = node.Directives?.Items.Find(item => item.Name.StringValue == directive);
        if (found is null)
            return null;
        return found.Arguments?.Items.Find(item => item.Name.StringValue == argument)?.Value switch
        {
            GraphQLStringValue value => value.Value.ToString(),
            GraphQLIntValue value => value.Value.ToString(),
            GraphQLBooleanValue value => value.Value.ToString(),
            _ => throw Fault(found, $"@{directive} needs an argument: @{directive}({argument}: ...)."),
        };
    }

    public static bool Has(IHasDirectivesNode node, string directive) =>
        node.Directives?.Items.Exists(item => item.Name.StringValue == directive) ?? false;

    /// <summary>Takes a type apart: its name, whether a value may be missing, and how many lists are around it.</summary>
    public static (string Name, bool Nullable, int Lists) TypeOf(GraphQLType type)
    {
        var nullable = type is not GraphQLNonNullType;
        var lists = 0;
        while (true)
        {
            switch (type)
            {
                case GraphQLNonNullType required:
                    type = required.Type;
                    break;
                case GraphQLListType list:
                    type = list.Type;
                    lists++;
                    break;
                default:
                    return (((GraphQLNamedType)type).Name.StringValue, nullable, lists);
            }
        }
    }
}
