using System.Collections;
using System.ComponentModel;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// A map that raises <c>PropertyChanged</c> after each change made through its own operations. Writing by key replaces an
/// existing value only, and an equal one is no change; new keys come in through <see cref="Add"/>.
/// </summary>
public class ObservableDictionary<TKey, TValue> : Dictionary<TKey, TValue>, INotifyPropertyChanged, IDictionary
    where TKey : notnull
{
    private bool beSilent;
    private bool haveUpdatesWhileSilent;

    public event PropertyChangedEventHandler? PropertyChanged;

    public new TValue this[TKey index]
    {
        get => base[index];
        set => Replace(index, value, emptyEqualsEmpty: false);
    }

    object? IDictionary.this[object key]
    {
        get => key is TKey typed && TryGetValue(typed, out var value) ? value : null;
        set => Replace(CollectionEvents.Cast<TKey>(key), CollectionEvents.Cast<TValue>(value), emptyEqualsEmpty: typeof(TValue).IsValueType);
    }

    /// <summary>Pauses announcements. One flag, not a count: changes of a pause that is already running are forgotten.</summary>
    public void StopNotifying()
    {
        beSilent = true;
        haveUpdatesWhileSilent = false;
    }

    /// <summary>Ends the pause, with one announcement if anything changed, or in any case when forced.</summary>
    public void ResumeNotifying(bool forceNotify = false)
    {
        beSilent = false;
        if (forceNotify || haveUpdatesWhileSilent)
            Updated();
    }

    public new void Add(TKey key, TValue value)
    {
        base.Add(key, value);
        Updated();
    }

    void IDictionary.Add(object key, object? value) => Add(CollectionEvents.Cast<TKey>(key), CollectionEvents.Cast<TValue>(value));

    public new void Remove(TKey key)
    {
        base.Remove(key);
        Updated();
    }

    public new void Clear()
    {
        base.Clear();
        Updated();
    }

    private void Replace(TKey key, TValue value, bool emptyEqualsEmpty)
    {
        var stored = base[key];
        if ((stored is not null || emptyEqualsEmpty) && EqualityComparer<TValue>.Default.Equals(stored, value))
            return;

        base[key] = value;
        Updated();
    }

    private void Updated()
    {
        if (beSilent)
            haveUpdatesWhileSilent = true;
        else
            PropertyChanged?.Invoke(this, CollectionEvents.Values);
    }
}
