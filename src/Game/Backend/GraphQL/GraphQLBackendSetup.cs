using RADadedudev.GraphQL.BackendCommunication;
using Velmora.Contract;

namespace RADadedudev.GraphQL;

public static class GraphQLBackendSetup
{
    /// <summary>Starts the client: from the next frame on, the objects that the cache gathers are fetched.</summary>
    /// <param name="instance">The scheduler.</param>
    /// <param name="modelType">Any of the game's server objects; the others are found beside it.</param>
    public static void Initialise(GameHelper? instance, Type modelType)
    {
        if (instance is null || instance.IsDestroyed)
            throw new ArgumentNullException(nameof(instance), "GameHelper should be present in the scene for the GraphQL requests to work.");
        ArgumentNullException.ThrowIfNull(modelType);
        Config.GameAssemblyType = modelType;
        ServerRecord.Unreadable = LogsHelper.LogWarning;
        GraphQLRequestsManager.RegisterHooks();
        GraphQLResponseHandler.RegisterHooks();
    }
}
