using Velmora.Engine;

namespace RADadedudev;

// What the cache holds and who observes it, for whoever looks for what is not let go.
public static partial class CacheService
{
    private const int ClassesToList = 10;
    private const int ObjectsToList = 20;

    /// <summary>The keys of all objects, one a line.</summary>
    public static string TotalDebugOutput() => string.Join('\n', cache.Keys);

    /// <summary>Logs the classes with most objects and whatever has most observers; entries of the caller are counted among them.</summary>
    public static void DoDebugCallbackAnalyzation(Dictionary<string, int>? counter = null)
    {
        counter ??= [];
        foreach (var (id, known) in cache)
            counter[id] = known.GetAmountOfObservers();
        GameHelper.instance?.AnalyzeCallbackStats(counter);

        Log.Info($"Total objects in cache: {cache.Count}");
        foreach (var (type, count) in cache.Values.CountBy(static known => known.GetType()).OrderByDescending(static pair => pair.Value).Take(ClassesToList))
            Log.Info($"- {type.FullName}: {count}");
        foreach (var (name, count) in counter.OrderByDescending(static pair => pair.Value).Take(ObjectsToList))
            Log.Info($"{name}: {count}");
        Log.Info($"Observed properties in all: {VXObservable.observes}");
    }
}
