using System.Collections;
using System.ComponentModel;
using RADadedudev.Shared;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// A list of server objects that is itself one: it is fetched, cached and observed as a whole. A change of an element is a
/// change of the list.
/// </summary>
public class Collection<T> : FetchableServerObject<Collection<T>>, IList<T>, IList, INotifyPropertyChanged, IServerObjectCollection where T : ServerObject
{
    private readonly List<T> data = [];
    private bool beSilent;

    public event PropertyChangedEventHandler? PropertyChanged;

    /// <summary>What the last batch of changes brought.</summary>
    public List<T> addedElements { get; } = [];

    /// <summary>What the last batch of changes took away.</summary>
    public List<T> removedElements { get; } = [];

    public override bool isCollection => true;

    [ObservableValue] public int Count => data.Count;

    public bool IsReadOnly => false;

    public bool IsFixedSize => false;

    public bool IsSynchronized => false;

    public object SyncRoot => throw new NotImplementedException();

    /// <summary>Something changed while the list was silent.</summary>
    protected bool hasChanges { get; set; }

    public T this[int index]
    {
        get => data[index];
        set
        {
            // In a list that closes up after a removal, its elements take each other's places.
            var replaced = data[index];
            if (!data.Contains(value))
                Watch(value);
            data[index] = value;
            if (!data.Contains(replaced))
                Forget(replaced);
            UpdatedInner();
        }
    }

    object? IList.this[int index]
    {
        get => data[index];
        set => this[index] = CollectionEvents.Cast<T>(value);
    }

    /// <summary>Tells of a change, or remembers it while the list is silent.</summary>
    public void Updated()
    {
        hasChanges = beSilent;
        if (beSilent)
            return;
        // Observers of the whole list are told here and now, so not once more after the frame.
        var tellsWhole = notifyWholeObjectObservers;
        notifyWholeObjectObservers = false;
        NotifyObservers(nameof(Count));
        notifyWholeObjectObservers = tellsWhole;
        NotifyObservers(onlyPropertyChanged: false);
    }

    public void UpdatedInner()
    {
        if (!beSilent)
            NotifyObservers(onlyPropertyChanged: true);
    }

    private protected override bool IsWatchedWhole => true;

    public override void NotifyObservers(bool onlyPropertyChanged = false)
    {
        PropertyChanged?.Invoke(this, CollectionEvents.Values);
        base.NotifyObservers(onlyPropertyChanged);
    }

    public void StopNotifying() => beSilent = true;

    public void ResumeNotifying(bool notifySilentChanges = true)
    {
        beSilent = false;
        if (hasChanges && notifySilentChanges)
            Updated();
    }

    public void Add(T item) => Insert(Count, item);

    /// <summary>One place past the end still appends; further out nothing is stored.</summary>
    public void Insert(int index, T item)
    {
        if (index > Count + 1)
        {
            Log.Error($"List {this} only has {Count} entries. Wanted to put an item to index {index} ({item})");
            return;
        }

        data.Insert(Math.Min(index, Count), item);
        Watch(item);
        Updated();
    }

    public bool Remove(T item)
    {
        var index = data.IndexOf(item);
        if (index >= 0)
            RemoveAt(index);
        return index >= 0;
    }

    public void RemoveAt(int index)
    {
        Forget(data[index]);
        data.RemoveAt(index);
        Updated();
    }

    public void Clear()
    {
        data.ForEach(Forget);
        data.Clear();
        Updated();
    }

    public override void FillWithDTO(object? dtObj, bool beSilent = false) => base.FillWithDTO(dtObj, this.beSilent);

    /// <summary>One batch of changes, told once at its end. To replace also brings the elements into the given order.</summary>
    public void ChangeElements(
        IReadOnlyList<ServerObject> newlyRemovedElements, IReadOnlyList<ServerObject> newlyAddedElements,
        MessageForClient.CacheOperation operation = MessageForClient.CacheOperation.ThisIsNoCollection)
    {
        ArgumentNullException.ThrowIfNull(newlyRemovedElements);
        ArgumentNullException.ThrowIfNull(newlyAddedElements);
        beSilent = true;
        addedElements.Clear();
        removedElements.Clear();
        foreach (var element in newlyRemovedElements.Cast<T>().Where(Remove))
            removedElements.Add(element);
        var hasMoved = false;
        for (var i = 0; i < newlyAddedElements.Count; i++)
        {
            var element = (T)newlyAddedElements[i];
            var at = IndexOf(element);
            if (at < 0)
            {
                Add(element);
                addedElements.Add(element);
            }
            else if (operation == MessageForClient.CacheOperation.Replace && at != i)
            {
                RemoveAt(at);
                if (i >= Count)
                    Log.Info($"{objectInfos.loggedId} total {Count} elements. Wanted to delete at {at} and insert at {i}");
                Insert(Math.Min(i, Count), element);
                hasMoved = true;
            }
        }

        beSilent = false;
        if (operation == MessageForClient.CacheOperation.Replace || hasMoved || addedElements.Count + removedElements.Count > 0)
            Updated();
    }

    /// <summary>Keeps another list equal to the accepted elements of this one, without moving those it has.</summary>
    public void UpdateSubset(ObservableList<T> subsetList, Predicate<T> checkFct)
    {
        foreach (var element in data)
        {
            if (checkFct(element) && !subsetList.Contains(element))
                subsetList.Add(element);
        }

        foreach (var element in subsetList.Where(element => !checkFct(element) || !data.Contains(element)).ToArray())
            subsetList.Remove(element);
    }

    public override string ToString() => deepOutput == 0
        ? $"List of {Count}*{typeof(T).Name}"
        : $"{objectInfos.serverId}: [{string.Concat(data.Select(static element => $"{element} "))}] ";

    public void Sort() => data.Sort();

    public void Sort(Comparison<T> comparison) => data.Sort(comparison);

    public int IndexOf(T item) => data.IndexOf(item);

    public bool Contains(T item) => data.Contains(item);

    public void CopyTo(T[] array, int arrayIndex) => data.CopyTo(array, arrayIndex);

    public IEnumerator<T> GetEnumerator() => data.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => data.GetEnumerator();

    int IList.Add(object? value)
    {
        Add(CollectionEvents.Cast<T>(value));
        return Count - 1;
    }

    bool IList.Contains(object? value) => value is T item && Contains(item);

    int IList.IndexOf(object? value) => value is T item ? IndexOf(item) : -1;

    void IList.Insert(int index, object? value) => Insert(index, CollectionEvents.Cast<T>(value));

    void IList.Remove(object? value) => Remove(CollectionEvents.Cast<T>(value));

    void ICollection.CopyTo(Array array, int index) => ((ICollection)data).CopyTo(array, index);

    private void Watch(T? item) => item?.ObserveWhole(UpdatedInner, instantlyCallWhenFilled: false, deepObserve: false);

    private void Forget(T? item) => item?.StopObserving(UpdatedInner);
}
