namespace DODezade.Interfaces.Services;

/// <summary>Keeps nodes that come and go often; the component's type names the pool.</summary>
public interface IPoolingService : IService
{
    IReadOnlyDictionary<Type, Node> PoolsParentTransform { get; }

    void CreatePool<T>(int startingPoolSize, int newPoolBatchSize, Node poolParentTransform, T pooledObjectBlueprint) where T : Component;

    void AddToPool<T>(T objectToAdd) where T : Component;

    void AddRangeToPool<T>(IEnumerable<T> newObjects) where T : Component;

    T GetObject<T>() where T : Component;

    int GetCurrentPoolSize<T>() where T : Component;
}

/// <summary>A pooled component that tidies up when it goes back.</summary>
public interface IPoolableOperations
{
    void DisablePooledObject();
}
