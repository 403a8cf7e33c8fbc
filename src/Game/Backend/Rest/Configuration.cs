using System.IO;
using Velmora.Game.Backend.Rest;

namespace RestAPI.Client;

/// <summary>What all groups of commands that share it send with each request, and who sees their answers first.</summary>
public class Configuration : IReadableConfiguration
{
    public const string Version = "1.0.0";

    /// <summary>Date and time with seven digits of a second, and the offset from UTC.</summary>
    public const string ISO8601_DATETIME_FORMAT = "o";

    public Configuration(
        IDictionary<string, string> defaultHeader,
        IDictionary<string, string> apiKey,
        IDictionary<string, string> apiKeyPrefix,
        string basePath,
        Action<HttpRequest, HttpAnswer?, Action<HttpRequest, HttpAnswer?>>? restApiResponseHandler = null)
    {
        if (string.IsNullOrWhiteSpace(basePath))
            throw new ArgumentException("The provided basePath is invalid.", nameof(basePath));
        ArgumentNullException.ThrowIfNull(defaultHeader);
        ArgumentNullException.ThrowIfNull(apiKey);
        ArgumentNullException.ThrowIfNull(apiKeyPrefix);
        (BasePath, RestApiResponseHandler) = (basePath, restApiResponseHandler);
        (DefaultHeader, ApiKey, ApiKeyPrefix) = (new(defaultHeader), new(apiKey), new(apiKeyPrefix));
    }

    /// <summary>For a server that knows the player by his cookie alone.</summary>
    public Configuration(
        IDictionary<string, string> defaultHeader,
        string basePath,
        Action<HttpRequest, HttpAnswer?, Action<HttpRequest, HttpAnswer?>>? restApiResponseHandler = null)
        : this(defaultHeader, new Dictionary<string, string>(), new Dictionary<string, string>(), basePath, restApiResponseHandler)
    {
    }

    public virtual ApiClient ApiClient => field ??= new(this);

    /// <summary>Scheme, host and route before the path of every command.</summary>
    public virtual string BasePath { get; set; }

    public virtual Dictionary<string, string> DefaultHeader { get; set; }

    /// <summary>In milliseconds; requests take the time-outs of the whole client instead.</summary>
    public virtual int Timeout { get; set; }

    public virtual string? UserAgent { get; set; }

    public virtual string? Username { get; set; }

    public virtual string? Password { get; set; }

    public virtual string? AccessToken { get; set; }

    /// <summary>Where answers that are files are kept.</summary>
    public virtual string TempFolderPath
    {
        get;
        set => field = string.IsNullOrEmpty(value) ? Path.GetTempPath() : Directory.CreateDirectory(value).FullName.TrimEnd(Path.DirectorySeparatorChar) + Path.DirectorySeparatorChar;
    } = Path.GetTempPath();

    /// <summary>How dates and times are written in addresses.</summary>
    public virtual string DateTimeFormat { get; set => field = string.IsNullOrEmpty(value) ? ISO8601_DATETIME_FORMAT : value; } = ISO8601_DATETIME_FORMAT;

    public virtual Dictionary<string, string> ApiKeyPrefix { get; set; }

    public virtual Dictionary<string, string> ApiKey { get; set; }

    /// <summary>
    /// Gets every request that has ended, its answer if there is one, and a way to go on. The caller hears of the request and answer
    /// that go on: those given, or others after a new attempt.
    /// </summary>
    public Action<HttpRequest, HttpAnswer?, Action<HttpRequest, HttpAnswer?>>? RestApiResponseHandler { get; }

    /// <summary>Where some of the commands may have to wait for a change of village.</summary>
    public VillageOrders? VillageOrders { get; init; }

    public string? GetApiKeyWithPrefix(string identifier) =>
        ApiKey.TryGetValue(identifier, out var key) && ApiKeyPrefix.TryGetValue(identifier, out var prefix) ? $"{prefix} {key}" : key;
}
