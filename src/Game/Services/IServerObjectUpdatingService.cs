namespace DODezade.Interfaces.Services;

/// <summary>Refreshes server objects just after the moment at which they change.</summary>
public interface IServerObjectUpdatingService : IService
{
    void Register(IBackendUpdateable updateableObject, ITimedUpdater timedObject, int queryType);

    /// <summary>Takes the earliest time of the list, unless the object is due sooner already.</summary>
    void RegisterEarliest<T>(IBackendUpdateable updateableObject, IEnumerable<T?>? timedObjects, int queryType, bool overrideCurrentTimer = false)
        where T : ITimedUpdater;

    /// <summary><see cref="int.MaxValue"/> for an object that waits for nothing.</summary>
    int GetTimeForObject(IBackendUpdateable updateableObject);
}
