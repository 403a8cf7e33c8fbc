using DODezade.Interfaces;
using RADadedudev.GraphQL;
using RADadedudev.GraphQL.BackendCommunication;

namespace DODezade.Services;

/// <summary>
/// Refreshes each registered object once, just after the moment at which it changes.
/// The new data brings the next moment, and the object registers again.
/// </summary>
public sealed class ServerObjectUpdatingService : Component, IServerObjectUpdatingService
{
    private const int Never = int.MaxValue;
    private const int PauseAfterFailure = 5;

    private readonly RefreshTurns turns = new();
    private readonly Dictionary<IBackendUpdateable, (int Time, int Query)> registeredObjects = new(ReferenceEqualityComparer.Instance);

    /// <summary>
    /// A time that has passed already is tried again shortly: the server may be a moment behind. Whoever registers again and again,
    /// with every answer, puts nothing off.
    /// </summary>
    public void Register(IBackendUpdateable updateableObject, int timeToUpdate, int queryType)
    {
        var now = GameHelper.GetTimestamp();
        var time = timeToUpdate == 0 ? Never : timeToUpdate <= now ? Math.Min(now + 2, GetTimeForObject(updateableObject)) : timeToUpdate;
        registeredObjects[updateableObject] = (time, queryType);
    }

    public void Register(IBackendUpdateable updateableObject, ITimedUpdater timedObject, int queryType) =>
        Register(updateableObject, timedObject.GetRequiredUpdateTime(), queryType);

    public void RegisterEarliest<T>(IBackendUpdateable updateableObject, IEnumerable<T?>? timedObjects, int queryType, bool overrideCurrentTimer = false)
        where T : ITimedUpdater
    {
        var earliest = GetEarliest(timedObjects);
        if (overrideCurrentTimer || earliest < GetTimeForObject(updateableObject))
            Register(updateableObject, earliest, queryType);
    }

    /// <summary>Those that never change, or are missing, do not count.</summary>
    public static int GetEarliest<T>(IEnumerable<T?>? timedObjects) where T : ITimedUpdater
    {
        var earliest = Never;
        foreach (var timed in timedObjects ?? [])
        {
            if (timed?.GetRequiredUpdateTime() is > 0 and var time && time < earliest)
                earliest = time;
        }
        return earliest;
    }

    public int GetTimeForObject(IBackendUpdateable updateableObject) =>
        registeredObjects.TryGetValue(updateableObject, out var entry) ? entry.Time : Never;

    public void UpdateNeededObjects()
    {
        var now = GameHelper.GetTimestamp();
        foreach (var (due, entry) in registeredObjects.Where(entry => entry.Value.Time < now - 1).ToArray())
        {
            // First, because some objects register again while they refresh.
            registeredObjects.Remove(due);
            if (due is IGraphQLFetchable asked)
                GraphQLErrorHandler.HandleNext(entry.Query, asked, error => TryAgain(due, entry.Query, error));
            Guard.Run(due.Update, entry.Query, due);
        }
    }

    /// <summary>Without an answer, what has ended would stay on the page. What the server says it doesn't have will not come.</summary>
    private void TryAgain(IBackendUpdateable due, int query, GraphQLServerError error)
    {
        if (!error.IsAnswer && !registeredObjects.ContainsKey(due))
            Register(due, GameHelper.GetTimestamp() + PauseAfterFailure, query);
    }

    protected override void OnCreated() => RepeatedCallHelper.RepeatedCalling(
        () =>
        {
            if (turns.IsNow)
                UpdateNeededObjects();
        },
        1.0, Node);
}
