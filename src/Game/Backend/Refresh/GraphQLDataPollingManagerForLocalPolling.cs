using System.Collections;
using System.Globalization;
using DODezade.Generated.GraphQL;
using RADadedudev.GraphQL;
using RADadedudev.GraphQL.BackendCommunication;
using Velmora.Framework;

namespace DODezade.Utilities;

public interface IGraphQLDataPollingManager
{
    void AddToPolling(IGraphQLFetchable serverObject, float interval, int queryType);

    void RemoveFromPolling(IGraphQLFetchable serverObject, float interval, int queryType);
}

/// <summary>
/// Refreshes what changes at unknown moments, for as long as something shows it.
/// Each viewer registers an interval; the shortest one counts, and what was refreshed otherwise meanwhile is left alone.
/// </summary>
public sealed class GraphQLDataPollingManagerForLocalPolling : IGraphQLDataPollingManager
{
    private const double PollingUpdateLoopInterval = 1;

    /// <summary>After so long without a look even that is old which pages only ask for when they open.</summary>
    private const int SecondsUntilOld = 120;

    /// <summary>Seconds by which everything may come early. What comes seldom may come early, or late, by a quarter of its interval.</summary>
    private const int LeastCompany = 2;

    /// <summary>From this interval on nobody waits for the very second.</summary>
    private const int Seldom = 10;

    private static GraphQLDataPollingManagerForLocalPolling? instance;

    private readonly Dictionary<IGraphQLFetchable, Dictionary<int, PollingInfos>> registeredPolling = new(ReferenceEqualityComparer.Instance);
    private readonly RefreshTurns turns = new();
    private readonly Routine updateLoop;

    static GraphQLDataPollingManagerForLocalPolling() => ProcessState.OnReset(static () => instance = null);

    private GraphQLDataPollingManagerForLocalPolling()
    {
        if (GameHelper.instance is not { } scheduler)
            throw new InvalidOperationException("GraphQLDataPollingManagerForLocalPolling needs GameHelper to be running in the scene to work.");
        updateLoop = scheduler.StartRoutine(UpdateLoop());
    }

    public static GraphQLDataPollingManagerForLocalPolling Instance => instance ??= new();

    public IReadOnlyDictionary<IGraphQLFetchable, Dictionary<int, PollingInfos>> RegisteredPollingIntervalsForServerIds => registeredPolling;

    /// <summary>The next use starts afresh.</summary>
    public static void ResetInstance()
    {
        instance?.updateLoop.Stop();
        instance = null;
    }

    public void AddToPolling(IGraphQLFetchable serverObject, float interval, int queryType)
    {
        ArgumentNullException.ThrowIfNull(serverObject);
        if (!(interval >= 1))
            throw new ArgumentOutOfRangeException(nameof(interval), "Polling interval cannot be less that 1 seconds!");
        if (!registeredPolling.TryGetValue(serverObject, out var variants))
            registeredPolling[serverObject] = variants = [];
        if (!variants.TryGetValue(queryType, out var infos))
            variants[queryType] = infos = new();
        infos.Add(interval, GameHelper.GetTimestamp());
    }

    public void RemoveFromPolling(IGraphQLFetchable serverObject, float interval, int queryType)
    {
        ArgumentNullException.ThrowIfNull(serverObject);
        if (registeredPolling.TryGetValue(serverObject, out var variants) && variants.TryGetValue(queryType, out var infos))
            infos.Remove(interval);
    }

    /// <summary>Asks once for all that is shown.</summary>
    /// <param name="allVillages">Without them only for the one on the screen: there can be many, and their list is polled.</param>
    public static void RefreshShown(bool allVillages)
    {
        foreach (var shown in CacheService.Cache.Values.Where(static known => known.GetAmountOfObservers() > 0).OfType<IGraphQLFetchable>().ToArray())
        {
            if (!allVillages && (shown is GraphQLFetchableList<OwnVillage> || (shown is OwnVillage village && village != OwnVillage.GetCurrent())))
                continue;
            // The first variant brings what all others would.
            foreach (var query in shown.GraphQlObjectInfos.IsKnown(0) ? [0] : shown.GraphQlObjectInfos.FilledQueries.ToArray())
                Guard.Run(shown.Update, query, shown);
        }
    }

    /// <summary>Writes all registrations into the log.</summary>
    public void PrintOutState()
    {
        var line = new string('-', 44);
        var schedule = registeredPolling.Select(entry => $"{entry.Key}: {string.Join(", ", entry.Value.Select(variant => $"{variant.Key}: {variant.Value.NextFetch}"))}");
        Debug(line);
        Debug(string.Create(CultureInfo.InvariantCulture, $"Current time: {Clock.RealTime}"));
        Debug($"Schedule: {string.Join(", ", schedule)}");
        Debug("Registered Polling:");
        foreach (var (serverObject, variants) in registeredPolling)
            Debug($"Intervals for {serverObject}: {string.Join(", ", variants.Select(variant => $"{variant.Key}: {string.Join(' ', variant.Value.Intervals)}"))}");
        Debug(line);
    }

    /// <summary>Writes into the log what is polled right now.</summary>
    public void PrintOutShortState() => Debug("Now polling for: " + string.Join(",", registeredPolling.SelectMany(entry =>
        entry.Value.Where(variant => variant.Value.Intervals.Count > 0).Select(variant => $"{entry.Key.GetServerId()} query {variant.Key}"))));

    private static void Debug(string line) => LogsHelper.DebugLog(line, "");

    private IEnumerator UpdateLoop()
    {
        var watchedAt = GameHelper.GetTimestamp();
        while (true)
        {
            if (Device.IsWatched)
            {
                if (GameHelper.GetTimestamp() - watchedAt > SecondsUntilOld)
                    RefreshShown(allVillages: false);
                watchedAt = GameHelper.GetTimestamp();
            }

            if (turns.IsNow)
                Refresh(GameHelper.GetTimestamp());
            yield return Wait.Seconds(PollingUpdateLoopInterval);
        }
    }

    /// <summary>Each request wakes the radio of a phone and holds a few objects, so what isn't urgent waits for one that has room left.</summary>
    private void Refresh(int now)
    {
        // A refresh may lead to new registrations.
        var all = registeredPolling.SelectMany(entry => entry.Value.Select(variant => (Object: entry.Key, Query: variant.Key, Infos: variant.Value))).ToArray();
        var asked = all.Where(entry => entry.Infos.IsDue(now - entry.Infos.Patience)).Select(static entry => entry.Object).ToHashSet(ReferenceEqualityComparer.Instance);
        var requests = (asked.Count + GraphQLRequestsManager.RequestLimit - 1) / GraphQLRequestsManager.RequestLimit;
        foreach (var (serverObject, query, infos) in all.Where(entry => entry.Infos.IsDue(now + entry.Infos.Company)).OrderBy(static entry => entry.Infos.NextFetch))
        {
            if (!asked.Contains(serverObject) && asked.Count >= requests * GraphQLRequestsManager.RequestLimit)
                continue;
            asked.Add(serverObject);
            Guard.Run(() => Check(serverObject, query, infos, now), serverObject);
        }
    }

    private static void Check(IGraphQLFetchable serverObject, int query, PollingInfos infos, int now)
    {
        infos.Restart(now);
        if (serverObject.GraphQlObjectInfos.GetLastUpdateTime(query) <= now + infos.Company - infos.Shortest)
            serverObject.Update(query);
    }

    /// <summary>Who looks at one query variant of an object, and when it is its turn.</summary>
    public sealed class PollingInfos
    {
        private readonly List<float> intervals = [];

        /// <summary>In seconds, one for each registration.</summary>
        public IReadOnlyList<float> Intervals => intervals;

        /// <summary>Server time in seconds; -1 while nobody looks.</summary>
        public int NextFetch { get; private set; }

        internal int Shortest => intervals.Count == 0 ? 0 : (int)MathF.Ceiling(intervals.Min());

        internal int Company => Math.Max(LeastCompany, (Shortest + 2) / 4);

        internal int Patience => Shortest >= Seldom ? Company : 0;

        internal void Add(float interval, int now)
        {
            intervals.Add(interval);
            if (NextFetch < 1 || now + (double)interval < NextFetch)
                NextFetch = now + (int)MathF.Ceiling(interval);
        }

        internal void Remove(float interval)
        {
            intervals.Remove(interval);
            if (intervals.Count == 0)
                NextFetch = -1;
        }

        internal bool IsDue(int now) => NextFetch >= 1 && NextFetch < now;

        internal void Restart(int now) => NextFetch = now + Shortest;
    }
}
