namespace RestAPI.Client;

/// <summary>A command brought no answer that could be used.</summary>
public class IrregularApiException(int errorCode, string? responseBody, string? message, int requestState) : Exception(message ?? "The server could not be reached.")
{
    /// <summary>The HTTP status; -1 without an answer.</summary>
    public int ErrorCode { get; } = errorCode;

    /// <summary>See <see cref="HttpRequest.MayBeDone"/>.</summary>
    public bool MayBeDone { get; init; }

    public string? ResponseBody { get; } = responseBody;

    /// <summary>How far the request came: 3 says that there was an answer.</summary>
    public int RequestState { get; } = requestState;
}
