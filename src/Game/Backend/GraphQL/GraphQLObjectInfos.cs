namespace RADadedudev.GraphQL;

/// <summary>How far each query variant of one object is: waiting, under way, or filled at some time.</summary>
public sealed class GraphQLObjectInfos
{
    private long[] updateTimes = [];

    /// <summary>What the next request asks for, each variant once.</summary>
    public List<int> OutstandingQueryTypes => field ??= [];

    /// <summary>What is under way. An entry goes when its data has been copied into the object, or when its request has failed.</summary>
    public List<ExpectedResponse> ExpectedResponses => field ??= [];

    /// <summary>Keeps the last answer as it came.</summary>
    public bool saveLastRawData { get; set; }

    public string? lastReceivedJsonString { get; set; }

    public object? lastReceivedDtoObject { get; set; }

    /// <summary>Server time in seconds; 0 for a variant that was never filled.</summary>
    public long GetLastUpdateTime(int queryType) => queryType < updateTimes.Length ? updateTimes[queryType] : 0;

    public void SetLastUpdateTime(int queryType, long time)
    {
        if (queryType >= updateTimes.Length)
            Array.Resize(ref updateTimes, (queryType | 3) + 1);
        updateTimes[queryType] = time;
    }
}

/// <summary>One alias under way, and the query variant that it will bring.</summary>
public sealed record ExpectedResponse(string RequestAlias, int Query);
