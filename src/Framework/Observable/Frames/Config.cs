using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>The settings of the framework. The scheduler carries them; everybody else reads them through <see cref="Instance"/>.</summary>
public class Config
{
    private static Config? instance;

    static Config() => ProcessState.OnReset(static () =>
    {
        instance = null;
        language = fallbackLanguage = new Dictionary<string, string>();
    });

    /// <summary>The texts of the current language by key.</summary>
    public static IDictionary<string, string> language { get; set; } = new Dictionary<string, string>();

    /// <summary>The texts for keys that the current language lacks.</summary>
    public static IDictionary<string, string> fallbackLanguage { get; set; } = new Dictionary<string, string>();

    public static Config? Instance
    {
        get
        {
            instance ??= GameHelper.instance?.frameworkConfig;
            if (instance is null)
                Log.Info("Framework Config not found! Please create one and assign it to the GameHelper component.");
            return instance;
        }
        set => instance = value;
    }

    /// <summary>Host and port of the game world, without a scheme.</summary>
    public string baseUrl { get; set; } = "localhost";

    /// <summary>Secure connections to this machine too; every other one is always secure, as passwords and cookies go over it.</summary>
    public bool useSSL { get; set; }

    public string backendApiRoute { get; set; } = "/api/";

    public string websocketRoute { get; set; } = "/chat/socket.io/?EIO=4&transport=websocket";

    /// <summary>Where the game's model classes are.</summary>
    public string gameNamespace { get; set; } = "DODezade";

    /// <summary>Pointer tests include flat colliders.</summary>
    public bool Enable2DRayCasting { get; set; } = true;

    public bool Enable3DRayCasting { get; set; } = true;

    /// <summary>Text style components put on their style again when they wake.</summary>
    public bool ensureTexStyleInRuntimeOnAwake { get; set; }

    /// <summary>What dates and times in texts are ahead of the device's own time.</summary>
    public int textFilterTimeOffsetSeconds { get; set; }

    public string hprotocol => IsSecure ? "https://" : "http://";

    public string sprotocol => IsSecure ? "wss://" : "ws://";

    public static string ServerUrl => $"{Current.hprotocol}{Current.baseUrl}";

    public static string BackendApiUrl => Join(ServerUrl, Current.backendApiRoute);

    public static string WebsocketUrl => Join($"{Current.sprotocol}{Current.baseUrl}", Current.websocketRoute);

    public static string GameNamespace => Current.gameNamespace;

    /// <summary>A type of the game, by which its model classes are found. Another game means other objects: setting it empties the cache.</summary>
    public static Type? GameAssemblyType
    {
        get => Current.gameAssemblyType;
        set
        {
            Current.gameAssemblyType = value;
            CacheService.ResetCacheService();
        }
    }

    public static int TextFilterTimeOffsetSeconds
    {
        get => Current.textFilterTimeOffsetSeconds;
        set => Current.textFilterTimeOffsetSeconds = value;
    }

    private static Config Current => Instance ?? throw new InvalidOperationException("There is no framework configuration yet.");

    private Type? gameAssemblyType { get; set; }

    private bool IsSecure => useSSL || !IsThisMachine(baseUrl);

    /// <summary>The configuration as the class that the game made of it.</summary>
    public static T? Get<T>() where T : Config => Instance as T;

    /// <summary>Puts a path behind an address with exactly one slash between them, whoever of the two brings it.</summary>
    public static string Join(string address, string path) => $"{address.TrimEnd('/')}/{path.TrimStart('/')}";

    private static bool IsThisMachine(string address) =>
        Uri.TryCreate($"http://{address}", UriKind.Absolute, out var uri) && uri.IsLoopback;
}
