/*
 * Keeps, for an object and a query variant, the callbacks that wait for a failure, and finds the
 * error of an answer that concerns an object. A registration lasts until the next outcome of its
 * variant: an error calls the callbacks, a success drops them, and both go through Take, which
 * empties the entry first. The table is static, so it holds on to its objects until such an
 * outcome or until ProcessState is reset.
 */
using RADadedudev.Backend.GraphQL.LogsHandling;
using Velmora.Framework;

namespace RADadedudev.GraphQL.BackendCommunication;

/// <summary>Who wants to hear when a query variant of an object does not come. Each is told once at most.</summary>
public static class GraphQLErrorHandler
{
    /// <summary>
    /// Keys are compared by reference: two objects that stand for the same thing on the server wait
    /// separately.
    /// </summary>
    private static readonly Dictionary<IGraphQLFetchable, Dictionary<int, List<Action<GraphQLServerError>>>> errorSubscribers =
        new(ReferenceEqualityComparer.Instance);

    static GraphQLErrorHandler() => ProcessState.OnReset(errorSubscribers.Clear);

    public static void HandleNext(int queryType, IGraphQLFetchable serverObject, Action<GraphQLServerError> callback)
    {
        ArgumentNullException.ThrowIfNull(serverObject);
        ArgumentNullException.ThrowIfNull(callback);
        if (!errorSubscribers.TryGetValue(serverObject, out var variants))
            errorSubscribers[serverObject] = variants = [];
        if (!variants.TryGetValue(queryType, out var callbacks))
            variants[queryType] = callbacks = [];
        // Nothing checks for duplicates. A callback added twice is called twice, and
        // RemoveErrorHandle takes out one of the two.
        callbacks.Add(callback);
    }

    public static void HandleNextIfNotFilled(int queryType, IGraphQLFetchable serverObject, Action<GraphQLServerError> callback)
    {
        ArgumentNullException.ThrowIfNull(serverObject);
        ArgumentNullException.ThrowIfNull(callback);
        // For a variant that is known already nothing is registered, so the callback doesn't hear
        // when a later refresh of it fails.
        if (!serverObject.GraphQlObjectInfos.IsKnown(queryType))
            HandleNext(queryType, serverObject, callback);
    }

    /// <summary>
    /// False also once the callbacks have been taken for an answer. A callback that removes another
    /// one during NotifyAboutError therefore comes too late: the other is still called.
    /// </summary>
    public static bool RemoveErrorHandle(int queryType, IGraphQLFetchable serverObject, Action<GraphQLServerError> callback)
    {
        ArgumentNullException.ThrowIfNull(serverObject);
        ArgumentNullException.ThrowIfNull(callback);
        return errorSubscribers.TryGetValue(serverObject, out var variants)
            && variants.TryGetValue(queryType, out var callbacks)
            && callbacks.Remove(callback);
    }

    /// <summary>Those who come during this call wait for the next answer.</summary>
    public static void NotifyAboutError(int queryType, IGraphQLFetchable serverObject, GraphQLServerError serverError)
    {
        ArgumentNullException.ThrowIfNull(serverObject);
        ArgumentNullException.ThrowIfNull(serverError);
        // Take has cut the list off from the table, so a callback may register again here without
        // changing the list that is being walked.
        foreach (var callback in Take(queryType, serverObject))
        {
            // A callback that throws is logged, and those after it still get their turn.
            try
            {
                callback(serverError);
            }
            catch (Exception exception)
            {
                LogsBroadcast.Instance.RegisterError(
                    $"Tried to execute a {nameof(NotifyAboutError)} callback on {serverObject.GetType().Name} but failed!\n{exception}");
            }
        }
    }

    /// <summary>An object calls this when the data of a variant has been copied into it: nobody needs to hear of an error any more.</summary>
    public static void NotifyAboutSuccess(int queryType, IGraphQLFetchable serverObject)
    {
        ArgumentNullException.ThrowIfNull(serverObject);
        Take(queryType, serverObject);
    }

    /// <summary>The error whose path leads exactly to the object; one further inside shows only in the data.</summary>
    public static GraphQLServerError? GetErrorForGraphQlFetchable(IGraphQLFetchable graphql, string alias, IReadOnlyList<GraphQLServerError> errors)
    {
        ArgumentNullException.ThrowIfNull(graphql);
        ArgumentException.ThrowIfNullOrEmpty(alias);
        if (errors.Count == 0)
            return null;
        var fullPath = GetResponseFullPath(graphql, alias);
        // With the alias "a" and the names "player" and "guild", only the path a, player, guild
        // matches; a, player, guild, name does not. An error without a path matches no object.
        return errors.FirstOrDefault(error => error.path?.SequenceEqual(fullPath) == true);
    }

    public static IReadOnlyList<string> GetResponseFullPath(IGraphQLFetchable graphql, string alias) =>
        [alias, .. graphql.GetNamesInNestedResponse() ?? []];

    private static List<Action<GraphQLServerError>> Take(int queryType, IGraphQLFetchable serverObject)
    {
        if (!errorSubscribers.TryGetValue(serverObject, out var variants) || !variants.Remove(queryType, out var callbacks))
            return [];
        // The object's entry goes with its last variant; otherwise the static table would keep the
        // object alive.
        if (variants.Count == 0)
            errorSubscribers.Remove(serverObject);
        return callbacks;
    }
}
