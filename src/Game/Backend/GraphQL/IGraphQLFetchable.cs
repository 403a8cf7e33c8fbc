namespace RADadedudev.GraphQL;

/// <summary>An object or a list that can be fetched by itself.</summary>
public interface IGraphQLFetchable
{
    /// <summary>How many selections the request path opens below its root field.</summary>
    int NestedDepth { get; }

    ServerObjectInfos ObjectInfos { get; }

    /// <summary>The fields that lead from the root's value in the answer down to the object; null when it is the root's value.</summary>
    string[]? GetNamesInNestedResponse();

    /// <summary>The request path, which is the key in the cache too.</summary>
    string GetServerId();

    GraphQLObjectInfos GraphQlObjectInfos { get; }

    /// <summary>
    /// The server has answered. Until then nobody can say that there is nothing: a view binds to it. For a single variant ask
    /// <see cref="GraphQLObjectInfos.IsKnown"/>; whoever observes this property hears of the first answer to each.
    /// </summary>
    bool isKnown => GraphQlObjectInfos.IsKnown(0);

    /// <summary>The fields that a query variant asks for.</summary>
    string GetGraphQLBody(int queryType);

    /// <summary>Queues a fetch of a query variant.</summary>
    void Update(int queryType);
}
