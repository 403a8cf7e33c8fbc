using Velmora.Engine;

namespace RestAPI.Client;

/// <summary>What all groups of commands that share it send with each request, and who sees their answers first.</summary>
public class Configuration
{
    public const string ISO8601_DATETIME_FORMAT = "o";

    public Configuration(
        IDictionary<string, string> defaultHeader,
        string basePath,
        Action<HttpRequest, HttpAnswer?, Action<HttpRequest, HttpAnswer?>>? restApiResponseHandler = null)
    {
        ArgumentNullException.ThrowIfNull(defaultHeader);
        if (string.IsNullOrWhiteSpace(basePath))
            throw new ArgumentException("The provided basePath is invalid.", nameof(basePath));
        DefaultHeader = new(defaultHeader);
        BasePath = basePath;
        RestApiResponseHandler = restApiResponseHandler;
        ApiClient = new(this);
    }

    /// <summary>Scheme, host and route before the path of every command.</summary>
    public virtual string BasePath { get; set; }

    public virtual Dictionary<string, string> DefaultHeader { get; set; }

    /// <summary>How dates and times are written in addresses.</summary>
    public virtual string DateTimeFormat { get; set => field = string.IsNullOrEmpty(value) ? ISO8601_DATETIME_FORMAT : value; } = ISO8601_DATETIME_FORMAT;

    /// <summary>
    /// Gets every request that has ended, its answer if there is one, and a way to go on. The caller hears of the request and answer
    /// that go on: those given, or others after a new attempt.
    /// </summary>
    public Action<HttpRequest, HttpAnswer?, Action<HttpRequest, HttpAnswer?>>? RestApiResponseHandler { get; }

    public ApiClient ApiClient { get; }
}
