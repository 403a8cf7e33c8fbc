namespace RADadedudev.GraphQL;

/// <summary>The framework's settings with those of the connection. Addresses are those of the current configuration.</summary>
public class ConfigGraphQL : Config
{
    public string backendRestApiRoute { get; set; } = "/api/";

    public string backendAuthRoute { get; set; } = "/api/";

    public string serverListUrl { get; set; } = "";

    /// <summary>Seconds until a whole answer must be there.</summary>
    public int webRequestsTimeout { get; set; } = 10;

    /// <summary>Seconds until the server must have picked up.</summary>
    public int connectionTimeout { get; set; } = 5;

    /// <summary>How often a request without an answer is sent again.</summary>
    public int poorConnectionRetryAttempts { get; set; } = 10;

    /// <summary>Whether requests name the release of the server that the client was made for.</summary>
    public bool XVersionEnabled { get; set; }

    public string BackendReleaseVersion { get; set; } = "0000";

    /// <summary>The settings in use; those of a new configuration before there is one.</summary>
    public static ConfigGraphQL Current => Get<ConfigGraphQL>() ?? new();

    /// <summary>Where all commands go.</summary>
    public static string BackendRestApiUrl => Join(ServerUrl, Current.backendRestApiRoute);

    public static string BackendAuthUrl => Join(ServerUrl, Current.backendAuthRoute);

    public static string ServerListUrl => Current.serverListUrl;
}
