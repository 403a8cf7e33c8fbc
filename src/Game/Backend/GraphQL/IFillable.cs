namespace RADadedudev.GraphQL;

/// <summary>Something that tells when a variant of it was filled.</summary>
public interface IFillable : IGraphQLFetchable
{
    /// <summary>Calls back once: after the next fill of the variant, or now if it was filled and fresh data is not insisted on.</summary>
    void ObserveOnce(int queryType, Action callback, bool onlyReactOnServerData = true);

    void StopObserveOnce(int queryType, Action callback);
}
