/*
 * Holds callbacks per query variant until that variant is filled, then runs each one once. Add
 * runs a callback at once if the variant is already known and the caller accepts that; otherwise
 * it queues it for Resolve. Both go through Call, which logs an exception instead of passing it
 * on, so one failing callback doesn't keep the others from running.
 */
using RADadedudev.Backend.GraphQL.LogsHandling;
using RADadedudev.GraphQL;

namespace Velmora.Game.Backend.GraphQL;

/// <summary>Callbacks that wait for the next fill of a variant.</summary>
internal sealed class OneTimeObservers(ServerObject owner, GraphQLObjectInfos infos)
{
    private Dictionary<int, List<Action>>? waiting;

    public void Add(int queryType, Action callback, bool onlyReactOnServerData)
    {
        if (!onlyReactOnServerData && infos.IsKnown(queryType))
        {
            Call(callback);
            return;
        }

        waiting ??= [];
        if (!waiting.TryGetValue(queryType, out var callbacks))
            waiting.Add(queryType, callbacks = []);
        // Delegates with the same target and method are equal, so adding one twice still runs it
        // once.
        if (!callbacks.Contains(callback))
            callbacks.Add(callback);
    }

    public void Remove(int queryType, Action callback)
    {
        if (waiting is not null && waiting.TryGetValue(queryType, out var callbacks))
            callbacks.Remove(callback);
    }

    /// <summary>Those that come meanwhile wait for the fill after this one.</summary>
    public void Resolve(int queryType)
    {
        // The list leaves the dictionary before any callback runs, so Add can't change it during
        // the loop.
        if (waiting is null || !waiting.Remove(queryType, out var callbacks))
            return;
        foreach (var callback in callbacks)
            Call(callback);
    }

    public void Call(Action callback)
    {
        try
        {
            callback();
        }
        catch (Exception exception)
        {
            LogsBroadcast.Instance.RegisterError(
                $"Exception in resolving one-time observers of {owner.objectInfos.loggedId} and calling {callback.Target}/{callback.Method.Name}:\n{exception}");
        }
    }
}
