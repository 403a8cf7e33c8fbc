namespace RestAPI.Client;

/// <summary>What a command that succeeded brought back. Headers are found by their names in lower case.</summary>
public sealed record ApiResponse<T>(int StatusCode, IReadOnlyDictionary<string, List<string>> Headers, T? ResponseBody);
