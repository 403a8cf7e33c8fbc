/*
 * Adds get-or-create access to dictionaries, bounds-checked reads to lists and a refill to
 * observable lists. Both GetAsserted forms end in the out overload, which does the storing, and
 * both AtIndexOrDefault forms ask InIndexRange before touching the list. No state is held between
 * calls.
 */
using System.Diagnostics.CodeAnalysis;

namespace RADadedudev;

public static class CollectionExtensions
{
    /// <summary>The collection under this key; an empty one is put there if there is none.</summary>
    public static TCollection GetAsserted<TKey, TCollection>(this IDictionary<TKey, TCollection> dictionary, TKey key) where TCollection : new()
    {
        dictionary.GetAsserted(key, out var collection);
        return collection;
    }

    /// <summary>The same, telling whether it was there before.</summary>
    public static bool GetAsserted<TKey, TCollection>(this IDictionary<TKey, TCollection> dictionary, TKey key, out TCollection collection)
        where TCollection : new()
    {
        if (dictionary.TryGetValue(key, out var known))
        {
            // A stored null counts as present and is returned as it is.
            collection = known;
            return true;
        }

        dictionary[key] = collection = new();
        return false;
    }

    /// <summary>Replaces the content of an observable list.</summary>
    public static void FromLinq<T>(this ObservableList<T> list, IEnumerable<T> sequence)
    {
        // Clearing comes before the sequence is read, so the sequence must not draw on this list.
        // Unless paused, three elements raise four announcements.
        list.Clear();
        foreach (var element in sequence)
            list.Add(element);
    }

    public static void SetAt<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, TValue value) => dictionary[key] = value;

    public static T? AtIndexOrDefault<T>(this IList<T> list, int atIndex) => list.InIndexRange(atIndex) ? list[atIndex] : default;

    /// <summary>
    /// The result tells a stored default from a missing index: for a list holding only 0, index 0
    /// gives true and 0, index 1 false and 0.
    /// </summary>
    public static bool AtIndexOrDefault<T>(this IList<T> list, int atIndex, [MaybeNullWhen(false)] out T element)
    {
        var isInRange = list.InIndexRange(atIndex);
        element = isInRange ? list[atIndex] : default;
        return isInRange;
    }

    public static bool InIndexRange<T>(this IList<T> list, int checkIndex) => checkIndex >= 0 && checkIndex < list.Count;
}
