/*
 * Keeps idle objects in a queue: Get takes from the front, Return adds at the back, and createFunc
 * supplies one when the queue is empty. Objects handed out are not tracked, so reuse depends on
 * the caller returning them.
 */
namespace RADadedudev;

/// <summary>Objects that are used again, the longest idle one first.</summary>
public sealed class ObjectPool<T> where T : class
{
    private readonly Queue<T> instances = new();
    private readonly Func<T> createFunc;
    private readonly Action<T>? leftPoolFunc;
    private readonly Action<T>? returnToPoolFunc;

    public ObjectPool(Func<T> createFunc, Action<T>? leftPoolFunc = null, Action<T>? returnToPoolFunc = null, int initialSize = 0)
    {
        this.createFunc = createFunc;
        this.leftPoolFunc = leftPoolFunc;
        this.returnToPoolFunc = returnToPoolFunc;
        for (var i = 0; i < initialSize; i++)
            AddNewInstance();
    }

    public T Get()
    {
        if (instances.Count == 0)
            AddNewInstance();
        var instance = instances.Dequeue();
        leftPoolFunc?.Invoke(instance);
        return instance;
    }

    public void Return(T? instance)
    {
        if (instance is null)
            return;
        instances.Enqueue(instance);
        returnToPoolFunc?.Invoke(instance);
    }

    /// <summary>
    /// New objects skip returnToPoolFunc, so createFunc must deliver them ready to wait in the
    /// queue.
    /// </summary>
    public void AddNewInstance() => instances.Enqueue(createFunc());
}
