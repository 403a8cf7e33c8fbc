using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// Every object of the server exists once in the client: this is where it is found by its key. What is to be fetched is
/// gathered here during a frame and handed to the backend at once.
/// </summary>
public static partial class CacheService
{
    private static readonly Dictionary<string, ServerObject> cache = [];
    private static readonly List<ObjectRequestInfo> objIdsToFetchFromServer = [];
    private static readonly HashSet<string> idsToFetch = [];

    static CacheService()
    {
        GameHelper.AddOnNewFrameCallback(CheckForNeededServerRequests);
        ProcessState.OnReset(ResetCacheService);
    }

    /// <summary>One object that waits to be fetched.</summary>
    public sealed record ObjectRequestInfo(string uniqueId, ServerObject currentObject);

    public static IReadOnlyDictionary<string, ServerObject> Cache => cache;

    /// <summary>Sends for the objects that were queued during a frame; the backend puts itself here, and until then they wait.</summary>
    public static Action<IReadOnlyList<ObjectRequestInfo>>? RequestObjectsFromServer { get; set; }

    /// <summary>
    /// The object of this key, made if there is none, and queued to be fetched if it is missing, deleted or to be refreshed.
    /// Null when the class is unknown.
    /// </summary>
    public static ServerObject? Get(
        string className, string serverId, bool fetchIfMissing = true, ServerObject? newObjectToUse = null, bool forceRefresh = false) =>
        Get(serverId, () => Make(className, newObjectToUse), fetchIfMissing, forceRefresh);

    /// <summary>The same for a class that the caller knows.</summary>
    public static T Get<T>(string serverId, bool fetchIfMissing = true, bool forceRefresh = false) where T : ServerObject, new() =>
        (T)Get(serverId, static () => new T(), fetchIfMissing, forceRefresh)!;

    /// <summary>The object of this key if there is one; makes and fetches nothing.</summary>
    public static ServerObject? GetWithoutCheck(string serverId) => cache.GetValueOrDefault(serverId) ?? FindHeld(serverId);

    /// <summary>Queues an object to be fetched with the next frame, once per key.</summary>
    public static void AddToServerRequest(string serverId, ServerObject obj)
    {
        if (!idsToFetch.Add(serverId))
            return;
        objIdsToFetchFromServer.Add(new(serverId, obj));
        Later.Hurry();
    }

    public static void CheckForNeededServerRequests()
    {
        if (objIdsToFetchFromServer.Count == 0 || RequestObjectsFromServer is null)
            return;

        var due = objIdsToFetchFromServer.ToArray();
        objIdsToFetchFromServer.Clear();
        idsToFetch.Clear();
        RequestObjectsFromServer(due);
    }

    /// <summary>Forgets all objects and all that is known of classes.</summary>
    public static void ResetCacheService()
    {
        clearObjectInfoCache();
        knownClasses.Clear();
        cache.Clear();
        held.Clear();
        objIdsToFetchFromServer.Clear();
        idsToFetch.Clear();
    }

    private static ServerObject? Make(string className, ServerObject? newObjectToUse) =>
        GetClassFromString(className) is { } type ? newObjectToUse ?? (ServerObject)Activator.CreateInstance(type)! : null;

    /// <summary>The same for a caller that makes the object itself.</summary>
    public static ServerObject? Get(string serverId, Func<ServerObject?> make, bool fetchIfMissing = true, bool forceRefresh = false)
    {
        if (GetWithoutCheck(serverId) is { } known)
        {
            var infos = known.objectInfos;
            var refresh = forceRefresh || infos.isDeleted;
            if (fetchIfMissing && infos.lastRequestedTime == 0)
            {
                infos.lastRequestedTime = GameHelper.GetTimestamp();
                refresh |= !known.isFilled;
            }

            if (!refresh)
                return known;
        }
        else
        {
            known = make();
            if (known is null)
                return null;

            known.objectInfos.serverId = serverId;
            cache.Add(serverId, known);
        }

        if (fetchIfMissing)
        {
            idsToFetch.Add(serverId);
            objIdsToFetchFromServer.Add(new(serverId, known));
            Later.Hurry();
        }

        return known;
    }
}
