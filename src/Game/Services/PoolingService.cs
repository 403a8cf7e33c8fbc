/*
 * Keeps idle components ready for reuse, in one pool per type argument. CreatePool has to come
 * first for a type, as the methods that add, take or count look the pool up through Find, which
 * throws without it. AddToPool and AddRangeToPool hand objects over, and PutToRest parks them
 * inactive under the pool's parent. GetObject takes one out and lets Fill copy the blueprint when
 * none is left; from then on the pool doesn't know the object until it is handed back.
 */
namespace DODezade.Services;

/// <inheritdoc cref="IPoolingService"/>
public sealed class PoolingService : Component, IPoolingService
{
    /// <summary>
    /// Keyed by the type argument of the call, not by the runtime type of the object, so a
    /// component has to come back under the same T it was taken with.
    /// </summary>
    private readonly Dictionary<Type, Pool> pools = [];
    private readonly Dictionary<Type, Node> poolsParentTransform = [];

    private sealed record Pool(Component Blueprint, Node Parent, int BatchSize)
    {
        /// <summary>The last one is taken first.</summary>
        public List<Component> Idle { get; } = [];
    }

    public IReadOnlyDictionary<Type, Node> PoolsParentTransform => poolsParentTransform;

    public void CreatePool<T>(int startingPoolSize, int newPoolBatchSize, Node poolParentTransform, T pooledObjectBlueprint) where T : Component
    {
        if (pools.ContainsKey(typeof(T)))
            throw new InvalidOperationException("There is already a pool for objects of type T");
        if (startingPoolSize <= 0)
            throw new InvalidOperationException("startingPoolSize parameter should be greater than 0.");
        if (newPoolBatchSize <= 0)
            throw new InvalidOperationException("newPoolBatchSize parameter should be greater than 0.");
        if (IsMissing(poolParentTransform))
            throw new ArgumentException("poolParentTransform parameter can't be null.");
        if (IsMissing(pooledObjectBlueprint))
            throw new ArgumentException("pooledObjectBlueprint parameter can't be null.");

        var pool = new Pool(pooledObjectBlueprint, poolParentTransform, newPoolBatchSize);
        // Registered before Fill, because Fill goes through AddToPool, which looks the pool up
        // again.
        pools.Add(typeof(T), pool);
        poolsParentTransform.Add(typeof(T), poolParentTransform);
        Fill<T>(pool, startingPoolSize);
    }

    public void AddToPool<T>(T objectToAdd) where T : Component
    {
        var pool = Find<T>(nameof(AddToPool));
        if (IsMissing(objectToAdd))
            throw new ArgumentException("objectToAdd parameter can't be null.");
        PutToRest(objectToAdd, pool);
        pool.Idle.Add(objectToAdd);
    }

    public void AddRangeToPool<T>(IEnumerable<T> newObjects) where T : Component
    {
        var pool = Find<T>(nameof(AddToPool));
        if (newObjects is null)
            throw new ArgumentException("newObjects parameter can't be null.");
        // Read just once, so that a lazy sequence can't yield other objects for resting than for
        // adding.
        var objects = newObjects.ToList();
        if (objects.Count == 0)
            throw new InvalidOperationException("newObjects parameter should have at list one element.");
        pool.Idle.AddRange(objects);
        objects.ForEach(added => PutToRest(added, pool));
    }

    public T GetObject<T>() where T : Component
    {
        var pool = Find<T>(nameof(GetObject));
        // What waited in a scene that has ended is gone with it.
        pool.Idle.RemoveAll(static idle => idle.IsDestroyed);
        // With a batch size of 3, a call that finds nothing idle makes 3 copies, returns the last
        // and leaves 2.
        if (pool.Idle.Count == 0)
            Fill<T>(pool, pool.BatchSize);
        var taken = (T)pool.Idle[^1];
        pool.Idle.RemoveAt(pool.Idle.Count - 1);
        // Still inactive and under the pool's parent: the caller has to place and activate it.
        return taken;
    }

    public int GetCurrentPoolSize<T>() where T : Component => Find<T>(nameof(GetCurrentPoolSize)).Idle.Count;

    private Pool Find<T>(string operation) => pools.TryGetValue(typeof(T), out var pool)
        ? pool
        : throw new InvalidOperationException($"The pool for {typeof(T).FullName} doesn't exist. Please first create the pool before calling {operation}");

    private void Fill<T>(Pool pool, int count) where T : Component
    {
        for (var i = 0; i < count; i++)
            AddToPool(pool.Blueprint.Node.Copy(pool.Parent).Get<T>()!);
    }

    private static void PutToRest(Component component, Pool pool)
    {
        // Runs before the node is moved and switched off, so the object still has its old parent
        // here.
        if (component is IPoolableOperations poolable)
            poolable.DisablePooledObject();
        component.Node.SetParent(pool.Parent);
        component.Node.SetActive(false);
    }
}
