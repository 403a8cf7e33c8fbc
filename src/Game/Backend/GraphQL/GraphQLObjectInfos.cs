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

    /// <summary>Whether an answer has been overtaken by those to later questions; if it hasn't, it counts as the latest from now on.</summary>
    public AnswerAge TakeTurn(ExpectedResponse expected, QueryVariants variants)
    {
        var age = AgeOf(expected, variants);
        // After the last one that was under way, nothing older can come.
        if (ExpectedResponses.Count == 1)
            answered = null;
        else if (age == AnswerAge.Fresh)
            (answered ??= [])[expected.Query] = expected.Asked;
        return age;
    }

    /// <summary>Server time in seconds; 0 for a variant that was never filled.</summary>
    public long GetLastUpdateTime(int queryType) => queryType < updateTimes.Length ? updateTimes[queryType] : 0;

    public void SetLastUpdateTime(int queryType, long time)
    {
        if (queryType >= updateTimes.Length)
            Array.Resize(ref updateTimes, (queryType | 3) + 1);
        updateTimes[queryType] = time;
    }

    private AnswerAge AgeOf(ExpectedResponse expected, QueryVariants variants)
    {
        var age = AnswerAge.Fresh;
        foreach (var (query, asked) in answered ?? [])
        {
            if (asked < expected.Asked)
                continue;
            if (variants.CoveredBy(query).Contains(expected.Query))
                return AnswerAge.Outdated;
            if (variants.Overlap(query, expected.Query))
                age = AnswerAge.PartlyOutdated;
        }

        return age;
    }
}

/// <summary>One alias under way, and the query variant that it will bring.</summary>
public sealed record ExpectedResponse(string RequestAlias, int Query)
{
    private static long questions;

    /// <summary>Grows with each question.</summary>
    public long Asked { get; } = ++questions;
}

public enum AnswerAge
{
    Fresh,

    /// <summary>Some of it is known from a later answer, and some from none.</summary>
    PartlyOutdated,

    /// <summary>All of it is known from a later answer.</summary>
    Outdated,
}
