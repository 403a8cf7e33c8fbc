using RADadedudev.GraphQL;

namespace Velmora.Game.Backend.GraphQL;

/// <summary>
/// The variants of a class: for each, and each field in the order of the class, the variant of the object behind the field,
/// 0 for a plain value and -1 for a field that the variant doesn't ask for.
/// </summary>
public sealed class QueryVariants(sbyte[][] variants)
{
    private readonly string?[] bodies = new string?[variants.Length];
    private readonly int[]?[] covered = new int[]?[variants.Length];

    /// <summary>For an interface: one object of each kind, in the order of the query.</summary>
    public Func<GraphQLServerObject[]>? Kinds { get; init; }

    public sbyte[] this[int queryType] => (uint)queryType < (uint)variants.Length ? variants[queryType] : throw Unknown(queryType);

    public string Body(int queryType, Func<string> write)
    {
        if ((uint)queryType >= (uint)variants.Length)
            throw Unknown(queryType);
        return bodies[queryType] ??= write();
    }

    /// <summary>The variants that are fresh after a fill of this one: those whose fields it all brings. Itself comes last.</summary>
    public int[] CoveredBy(int queryType) =>
        covered[queryType] ??= [.. Enumerable.Range(0, variants.Length).Where(other => other != queryType && Covers(variants[queryType], variants[other])), queryType];

    /// <summary>The fields of a variant that another one doesn't bring as well. Null for none; the same array when it brings none of them.</summary>
    public static sbyte[]? Without(sbyte[] fields, sbyte[] other)
    {
        var rest = fields.Select((field, place) => field >= 0 && (other[place] == field || other[place] == 0) ? (sbyte)-1 : field).ToArray();
        return rest.SequenceEqual(fields) ? fields : rest.Any(static field => field >= 0) ? rest : null;
    }

    private static bool Covers(sbyte[] whole, sbyte[] part)
    {
        for (var field = 0; field < part.Length; field++)
        {
            // Of two variants of an object behind the field, one that has everything counts as the other.
            if (part[field] >= 0 && (whole[field] < 0 || (part[field] != whole[field] && part[field] != 0 && whole[field] != 0)))
                return false;
        }

        return true;
    }

    private static InvalidOperationException Unknown(int queryType) => new($"Unknown query type {queryType}");
}
