using System.Collections.Concurrent;

namespace Velmora.Engine;

/// <summary>
/// Tables of what can be found anew at any time: which members a class has, what a view's file says. They are emptied when nobody has
/// played for a while. .NET, too, keeps much of each class for as long as somebody holds one of its members.
/// </summary>
public static class Findings
{
    private static readonly List<Action> Clearing = [];

    /// <summary>For whoever keeps something larger only to have it at hand.</summary>
    public static event Action? Forgetting;

    /// <summary>A table for one thread, or for those that lock it.</summary>
    public static Dictionary<TKey, TValue> Table<TKey, TValue>() where TKey : notnull
    {
        var table = new Dictionary<TKey, TValue>();
        Add(() =>
        {
            lock (table)
                table.Clear();
        });
        return table;
    }

    /// <summary>A table for all threads.</summary>
    public static ConcurrentDictionary<TKey, TValue> SharedTable<TKey, TValue>() where TKey : notnull
    {
        var table = new ConcurrentDictionary<TKey, TValue>();
        Add(table.Clear);
        return table;
    }

    /// <summary>To be called on the main thread, between two frames.</summary>
    public static void Forget()
    {
        Forgetting?.Invoke();
        lock (Clearing)
            Clearing.ForEach(static clear => clear());
    }

    private static void Add(Action clear)
    {
        lock (Clearing)
            Clearing.Add(clear);
    }
}
