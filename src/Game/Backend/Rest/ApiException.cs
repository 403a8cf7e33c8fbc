using RestAPI.Model;

namespace RestAPI.Client;

/// <summary>The server refused a command, or the command was incomplete.</summary>
public class ApiException(int errorCode, string message, object? errorContent = null) : Exception(message)
{
    public ApiException(int errorCode, StandardError error)
        : this(errorCode, $"#{error.ErrorId}: {error.Message}", (object)error)
    {
    }

    /// <summary>The HTTP status.</summary>
    public int ErrorCode { get; } = errorCode;

    /// <summary>See <see cref="HttpRequest.MayBeDone"/>.</summary>
    public bool MayBeDone { get; init; }

    /// <summary>As a rule the server's <see cref="StandardError"/>.</summary>
    public object? ErrorContent { get; } = errorContent;
}
