namespace RADadedudev;

/// <summary>
/// A list that raises <c>PropertyChanged</c> after each change made through its own operations. Whoever holds it as a plain
/// <see cref="List{T}"/>, or sorts it, changes it silently and calls <see cref="TriggerUpdate"/> afterwards.
/// </summary>
public class ObservableList<T> : ObservableListDummy<T>, IList<T>
{
    public new T this[int index]
    {
        get => base[index];
        set => Replace(index, value);
    }

    /// <summary>Pauses announcements. One flag, not a count: changes of a pause that is already running are forgotten.</summary>
    public void StopNotifying()
    {
        beSilent = true;
        haveUpdatesWhileSilent = false;
    }

    /// <summary>Ends the pause, with one announcement if anything changed.</summary>
    public void ResumeNotifying()
    {
        beSilent = false;
        if (haveUpdatesWhileSilent)
            Updated();
    }

    public bool IsNotifying() => !beSilent;

    /// <summary>Announces a change that the list cannot see, such as one inside an element.</summary>
    public void TriggerUpdate() => Updated();

    public new void Add(T item)
    {
        base.Add(item);
        Updated();
    }

    public new void AddRange(IEnumerable<T> collection)
    {
        base.AddRange(collection);
        Updated();
    }

    public new void Insert(int index, T item)
    {
        base.Insert(index, item);
        Updated();
    }

    public new void InsertRange(int index, IEnumerable<T> collection)
    {
        base.InsertRange(index, collection);
        Updated();
    }

    public new bool Remove(T item)
    {
        var removed = base.Remove(item);
        Updated();
        return removed;
    }

    public new void RemoveAt(int index)
    {
        base.RemoveAt(index);
        Updated();
    }

    public new void RemoveRange(int index, int count)
    {
        base.RemoveRange(index, count);
        Updated();
    }

    public new void RemoveAll(Predicate<T> match)
    {
        base.RemoveAll(match);
        Updated();
    }

    public new void Clear()
    {
        base.Clear();
        Updated();
    }

    /// <summary>A copy without observers, sorted when a comparison is given.</summary>
    public ObservableList<T> Snapshot(Comparison<T>? sortFunc = null)
    {
        var copy = new ObservableList<T>();
        copy.AddRange(this);
        if (sortFunc is not null)
            copy.Sort(sortFunc);
        return copy;
    }

    /// <summary>Replaces the content by the accepted elements of the source.</summary>
    public void FillFiltered(IEnumerable<T> sourceCollection, Predicate<T> filterPredicate, bool onlyNotifyOnce = true)
    {
        if (onlyNotifyOnce)
            StopNotifying();
        Clear();
        foreach (var element in sourceCollection)
        {
            if (filterPredicate(element))
                Add(element);
        }

        if (onlyNotifyOnce)
            ResumeNotifying();
    }

    public void SyncWith(IEnumerable<T> sourceCollection) => SyncWith(sourceCollection, static _ => true);

    public void SyncWith(IEnumerable<T> sourceCollection, Predicate<T> filterBy) =>
        SyncWith(sourceCollection, filterBy, EqualityComparer<T>.Default.Equals, static entry => entry);

    public void SyncWith<T2>(IEnumerable<T2> sourceCollection, Func<T, T2, bool> areEqual, Func<T2, T> createElement) =>
        SyncWith(sourceCollection, static _ => true, areEqual, createElement);

    /// <summary>
    /// Keeps one element for each accepted entry of the source: elements that stand for an entry stay where they are, so the
    /// order follows the source only for new ones; elements without an entry go. Announces once, and only if something changed.
    /// </summary>
    public void SyncWith<T2>(
        IEnumerable<T2> sourceCollection, Predicate<T2> filterBy, Func<T, T2, bool> areEqual, Func<T2, T> createElement)
    {
        StopNotifying();
        var kept = new HashSet<T>();
        var accepted = 0;
        foreach (var entry in sourceCollection)
        {
            if (!filterBy(entry))
                continue;

            var position = FindIndex(element => areEqual(element, entry));
            if (position < 0)
                Insert(position = Math.Min(Count, accepted), createElement(entry));
            kept.Add(this[position]);
            accepted++;
        }

        if (!TrueForAll(kept.Contains))
            RemoveAll(element => !kept.Contains(element));
        ResumeNotifying();
    }

    /// <summary>Runs the action with announcements paused; <paramref name="skipUpdate"/> leaves out the one that would follow.</summary>
    public void WhileNotificationPaused(Action action, bool skipUpdate = false) =>
        WhileAllNotificationsPaused(action, skipUpdate, this);

    public static void WhileAllNotificationsPaused(Action action, bool skipUpdate = false, params ObservableList<T>[] lists)
    {
        foreach (var list in lists)
            list.StopNotifying();
        action();
        foreach (var list in lists)
        {
            list.haveUpdatesWhileSilent &= !skipUpdate;
            list.ResumeNotifying();
        }
    }
}
