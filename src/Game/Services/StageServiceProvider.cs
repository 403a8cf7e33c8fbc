namespace DODezade.Services;

/// <summary>
/// Finds every service by its interface. The services are components on the same node, which outlives all scenes
/// until the player leaves to the login screen.
/// </summary>
public sealed partial class StageServiceProvider : Component
{
    private readonly Dictionary<Type, IService> cachedServices = [];

    /// <summary>The one live registry; null before the first and after leaving to the login screen.</summary>
    public static StageServiceProvider? Instance { get; private set; }

    public bool cacheServicesAtStartup { get; set; } = true;

    /// <summary>The service behind an interface; none, with a line in the log, when no component provides it.</summary>
    public static T Get<T>() where T : class, IService =>
        (Instance ?? throw new InvalidOperationException($"{typeof(T).Name} was asked for while no service registry is alive.")).GetService<T>()!;

    public static void ResetInstance() => Instance = null;

    public T? GetService<T>() where T : class, IService
    {
        if (cachedServices.TryGetValue(typeof(T), out var known))
            return (T)known;
        if (Node.Get<T>() is { } found)
        {
            cachedServices[typeof(T)] = found;
            return found;
        }
        TellMissing(typeof(T));
        return null;
    }

    public void Init(bool cacheAvailableServices)
    {
        if (ReferenceEquals(Instance, this))
            return;
        if (Instance is not null)
        {
            LogsHelper.LogWarning("The StageServiceProvider instance already exist. Destroying the new instance.", nameof(StageServiceProvider));
            DestroyNow();
            return;
        }
        Instance = this;
        if (cacheAvailableServices)
            CacheAvailableServices();
    }

    /// <summary>Files the services that stand beside the registry under each interface they provide. Developers are told what nobody provides.</summary>
    public void CacheAvailableServices()
    {
        foreach (var service in Node.GetAll<IService>())
        {
            foreach (var type in service.GetType().GetInterfaces())
            {
                if (type != typeof(IService) && typeof(IService).IsAssignableFrom(type))
                    cachedServices.TryAdd(type, service);
            }
        }

        // Looking through all types takes a while, and the player waits for the first picture.
        if (Node.Get<IBuildSettingsService>() is not { BuildSettings.isDevelopBuild: true })
            return;
        foreach (var type in Node.GetAll<IService>().Select(static service => service.GetType().Assembly).Distinct().SelectMany(static module => module.GetTypes()))
        {
            if (type.IsInterface && type != typeof(IService) && typeof(IService).IsAssignableFrom(type) && !cachedServices.ContainsKey(type))
                TellMissing(type);
        }
    }

    private static void TellMissing(Type service) => LogsHelper.LogError($"Can't find {service.FullName} implementation.", nameof(StageServiceProvider));

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(Instance, this))
            ResetInstance();
    }
}
