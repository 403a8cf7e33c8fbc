using Velmora.Game.Backend.GraphQL;

namespace RADadedudev.GraphQL;

/// <summary>How far each query variant of one object is: waiting, under way, or filled at some time.</summary>
public sealed class GraphQLObjectInfos
{
    private long[] updateTimes = [];

    /// <summary>By variant, the last question that was answered while an earlier one was still under way.</summary>
    private Dictionary<int, long>? answered;

    /// <summary>What the next request asks for, each variant once.</summary>
    public List<int> OutstandingQueryTypes => field ??= [];

    /// <summary>What is under way. An entry goes when its data has been copied into the object, or when its request has failed.</summary>
    public List<ExpectedResponse> ExpectedResponses => field ??= [];

    /// <summary>Keeps the last answer as it came.</summary>
    public bool saveLastRawData { get; set; }

    public string? lastReceivedJsonString { get; set; }

    public object? lastReceivedDtoObject { get; set; }

    /// <summary>
    /// The fields that an answer still has to say: without those that a later question brought before it. Null when none is left;
    /// the whole variant, and no copy of it, when nothing has overtaken the answer.
    /// </summary>
    public sbyte[]? TakeTurn(ExpectedResponse expected, QueryVariants variants)
    {
        var fields = variants[expected.Query];
        foreach (var (query, asked) in answered ?? [])
        {
            if (asked > expected.Asked && fields is not null)
                fields = QueryVariants.Without(fields, variants[query]);
        }

        // After the last one that was under way, nothing older can come.
        if (ExpectedResponses.Count == 1)
            answered = null;
        else if (fields is not null)
            (answered ??= [])[expected.Query] = expected.Asked;
        return fields;
    }

    /// <summary>Server time in seconds; 0 for a variant that was never filled.</summary>
    public long GetLastUpdateTime(int queryType) => queryType < updateTimes.Length ? updateTimes[queryType] : 0;

    /// <summary>An answer has filled the variant. A name that others brought along doesn't count.</summary>
    public bool IsKnown(int queryType) => GetLastUpdateTime(queryType) > 0;

    /// <summary>The variants that were ever filled.</summary>
    public IEnumerable<int> FilledQueries => Enumerable.Range(0, updateTimes.Length).Where(query => updateTimes[query] > 0);

    public void SetLastUpdateTime(int queryType, long time)
    {
        if (queryType >= updateTimes.Length)
            Array.Resize(ref updateTimes, (queryType | 3) + 1);
        updateTimes[queryType] = time;
    }
}

/// <summary>One alias under way, and the query variant that it will bring.</summary>
public sealed record ExpectedResponse(string RequestAlias, int Query)
{
    private static long questions;

    /// <summary>Grows with each question.</summary>
    public long Asked { get; } = ++questions;
}
