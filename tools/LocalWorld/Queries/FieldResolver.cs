using System.Threading.Tasks;
using GraphQL;
using GraphQL.Resolvers;
using GraphQL.Types;
using Velmora.LocalWorld.Answers;

namespace Velmora.LocalWorld.Queries;

/// <summary>
/// Answers any field of the schema. What a view says is the answer; where it says nothing, the answer is
/// the smallest true one: no object, an empty list, zero where the schema wants a number.
/// </summary>
/// <param name="isWay">The field leads to other objects and belongs to none itself, so it is always there, if empty.</param>
internal sealed class FieldResolver(FieldType field, bool isWay) : IFieldResolver
{
    /// <summary>An object of which nothing is known.</summary>
    public static readonly object Unknown = new();

    private readonly object? otherwise = Default(field, isWay);
    private readonly bool isLookup = isWay && field.Arguments?.Any(argument => argument.Name is "id" or "objectId") == true
        && !IsList(field.ResolvedType);
    private bool isMissed;

    public ValueTask<object?> ResolveAsync(IResolveFieldContext context)
    {
        if (ViewMembers.Find(context.Source!.GetType(), field.Name) is { } read)
            return new(read(context.Source, context) ?? (field.ResolvedType is NonNullGraphType ? otherwise : null));

        // Or whoever adds a field to the contract wonders why something is always 0, or was in 1970.
        if (otherwise is 0 && !isMissed && context.Source.GetType() is { Name: var view } && view != nameof(Object))
        {
            isMissed = true;
            Console.Error.WriteLine($"No view answers {view}.{field.Name}.");
        }

        return isLookup ? throw new ExecutionError("There is nothing with this number.") : new(otherwise);
    }

    private static object? Default(FieldType field, bool isWay)
    {
        var type = field.ResolvedType;
        var isNeeded = type is NonNullGraphType;
        type = (type as NonNullGraphType)?.ResolvedType ?? type;
        return type switch
        {
            ListGraphType => Array.Empty<object>(),
            EnumerationGraphType members => isNeeded ? members.Values.First().Value : null,
            IComplexGraphType page when (isNeeded || isWay) && page.Fields.Find("pageInfo") is not null => new EmptyPageView(),
            IComplexGraphType => isNeeded || isWay ? Unknown : null,
            _ when !isNeeded => null,
            { Name: "Boolean" } => false,
            { Name: "String" or "ID" } => "",
            _ => 0,
        };
    }

    private static bool IsList(IGraphType? type) => type is ListGraphType or NonNullGraphType { ResolvedType: ListGraphType };
}
