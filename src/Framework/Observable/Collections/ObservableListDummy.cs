using System.Collections;
using System.ComponentModel;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// The half of an observable list that callers reach without knowing its element type. Replacing an element is announced;
/// adding and removing through the untyped interface is not, and such a caller ends with <see cref="ObservableList{T}.TriggerUpdate"/>.
/// </summary>
public class ObservableListDummy<T> : List<T>, INotifyPropertyChanged, IList
{
    protected bool beSilent;
    protected bool haveUpdatesWhileSilent;

    public event PropertyChangedEventHandler? PropertyChanged;

    object? IList.this[int index]
    {
        get => base[index];
        set => Replace(index, CollectionEvents.Cast<T>(value));
    }

    /// <summary>Announces a change, or remembers it while the list is paused.</summary>
    protected void Updated()
    {
        if (beSilent)
            haveUpdatesWhileSilent = true;
        else
            PropertyChanged?.Invoke(this, CollectionEvents.Values);
    }

    /// <summary>Putting the very same object back is no change; plain values are always stored and announced.</summary>
    protected void Replace(int index, T element)
    {
        if (!typeof(T).IsValueType && ReferenceEquals(base[index], element))
            return;

        base[index] = element;
        Updated();
    }
}
