namespace RestAPI.Client;

/// <summary>The settings of a <see cref="Configuration"/>, for those who only read them.</summary>
public interface IReadableConfiguration
{
    string? AccessToken { get; }

    Dictionary<string, string> ApiKey { get; }

    Dictionary<string, string> ApiKeyPrefix { get; }

    string BasePath { get; }

    string DateTimeFormat { get; }

    Dictionary<string, string> DefaultHeader { get; }

    string TempFolderPath { get; }

    int Timeout { get; }

    string? UserAgent { get; }

    string? Username { get; }

    string? Password { get; }

    /// <summary>The key with its prefix and a blank before it, where it has one.</summary>
    string? GetApiKeyWithPrefix(string identifier);

    Action<HttpRequest, HttpAnswer?, Action<HttpRequest, HttpAnswer?>>? RestApiResponseHandler { get; }
}
