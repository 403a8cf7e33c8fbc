namespace Velmora.Framework;

/// <summary>
/// Callbacks in the order in which they came, each once. A walk with foreach allocates nothing and goes over the callbacks
/// as they were when it began, whatever they add or remove.
/// </summary>
public sealed class CallbackList
{
    private const int ManyCallbacks = 32;

    private Action[] items = [];
    private bool isWalked;

    // Delegates of one object share a hash whatever their method, so the set decides by equality, never by hash alone.
    private HashSet<Action>? known;

    public int Count { get; private set; }

    public bool Contains(Action callback) => known?.Contains(callback) ?? IndexOf(callback) >= 0;

    public bool Add(Action callback)
    {
        ArgumentNullException.ThrowIfNull(callback);
        if (Contains(callback))
            return false;

        if (isWalked || Count == items.Length)
            Renew(Math.Max(Count + 1, Count * 2));
        items[Count++] = callback;
        if (known is null && Count > ManyCallbacks)
            known = [.. items.AsSpan(0, Count)];
        else
            known?.Add(callback);
        return true;
    }

    public bool Remove(Action callback)
    {
        if (known is not null && !known.Remove(callback))
            return false;
        var index = IndexOf(callback);
        if (index < 0)
            return false;

        if (isWalked)
            Renew(items.Length);
        Count--;
        Array.Copy(items, index + 1, items, index, Count - index);
        items[Count] = null!;
        return true;
    }

    public void Clear()
    {
        if (isWalked)
            Renew(0);
        else
            Array.Clear(items, 0, Count);
        known?.Clear();
        Count = 0;
    }

    public Action[] ToArray() => items[..Count];

    public Walk GetEnumerator() => new(this);

    private int IndexOf(Action callback) => Array.IndexOf(items, callback, 0, Count);

    private void Renew(int size)
    {
        var copy = new Action[size];
        Array.Copy(items, copy, Math.Min(Count, size));
        items = copy;
        isWalked = false;
    }

    /// <summary>Keeps the array it goes over from being changed; whoever changes the list meanwhile does so in a copy.</summary>
    public ref struct Walk : IDisposable
    {
        private readonly CallbackList list;
        private readonly Action[] items;
        private readonly int count;
        private readonly bool isInner;
        private int index;

        internal Walk(CallbackList list)
        {
            this.list = list;
            items = list.items;
            count = list.Count;
            isInner = list.isWalked;
            index = -1;
            list.isWalked = true;
        }

        public readonly Action Current => items[index];

        public bool MoveNext() => ++index < count;

        public readonly void Dispose()
        {
            if (ReferenceEquals(list.items, items))
                list.isWalked = isInner;
        }
    }
}
