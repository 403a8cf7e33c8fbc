namespace RADadedudev;

/// <summary>A server object that is found and fetched by its class and an id.</summary>
public abstract class FetchableServerObject<T> : ServerObject, IFetchableServerObject where T : FetchableServerObject<T>, new()
{
    private static readonly string ClassKey = typeof(T).IsGenericType
        ? $"{typeof(T).Name.Split('`')[0]}:{typeof(T).GetGenericArguments()[0].Name}"
        : typeof(T).Name;

    public static T Get(object id, bool forceRefresh = false) => CacheService.Get<T>($"{ClassKey}:{id}", forceRefresh: forceRefresh);

    /// <summary>Calls back once, as soon as the object is filled.</summary>
    public static T Get(object id, Action<ServerObject> callback, bool forceRefresh = false)
    {
        var found = Get(id, forceRefresh);
        found.ObserveOnce(callback);
        return found;
    }

    public static T GetButNotFetch(object id) => CacheService.Get<T>($"{ClassKey}:{id}", fetchIfMissing: false);

    public static Collection<T> GetCollection(object? id = null, bool forceServerRequest = false, bool fetchIfMissing = true) =>
        CacheService.Get<Collection<T>>($"Collection:{typeof(T).Name}:{id}", fetchIfMissing, forceServerRequest);

    public virtual string? GetServerId() => null;

    /// <summary>Fetches the object again if its data is older than this.</summary>
    public void EnsureNotOlderThan(int seconds)
    {
        if (isFilled && objectInfos.lastFilledTime < GameHelper.GetTimestamp() - seconds)
            CacheService.AddToServerRequest(objectInfos.serverId, this);
    }
}
