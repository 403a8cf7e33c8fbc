/*
 * Gives a pass its elements, each with its index or key, and decides which are left out. RenderAll
 * walks Elements, and AddToList asks IsFilteredOut before a row is made. Order and filters sit in
 * the slots behind the source, where Option finds them; methods run through Call, and Read follows
 * a member path from the element.
 */
using System.Collections;
using System.Reflection;
using Velmora.Framework;

namespace RADadedudev;

// Which elements are shown, and in which order.
public partial class Repeat
{
    private BindableObject? OrderBy => Option(1);

    private protected override BindableObject? ResolveOwnRow(RowPath path)
    {
        if (path.List != ListName)
            return null;
        var template = path.Members is null ? PathTemplates.RowStep(path.Value) : PathTemplates.FindInRow(ElementType, path.Members);
        return template?.DeepCopy(null, null);
    }

    /// <summary>
    /// What is refused here does not count towards skipAmountOfElements.
    /// </summary>
    private bool IsFilteredOut(object? element, object index) =>
        Refuses(Option(2), element) || Refuses(Option(3), index);

    // A source that is itself an element has its index behind it, and only then come these.
    private BindableObject? Option(int number)
    {
        var source = 0;
        while (source < boundObjects.Count && boundObjects[source] is { TakesIndex: true })
            source++;
        // Slots count from 1: behind a plain source the order is 2, the element filter 3 and the
        // key filter 4; a source that takes an index moves each on by one.
        return GetBoundObject(source + 1 + number);
    }

    /// <summary>
    /// Only a method that returns false refuses; no filter, or a result that is no bool, lets the
    /// element through.
    /// </summary>
    private static bool Refuses(BindableObject? filter, object? value) => filter?.methodInfo is not null && Call(filter, value) is false;

    private static object? Call(BindableObject method, params object?[] arguments)
    {
        method.FillObjects();
        return method.methodInfo!.Invoke(method.parentObject, BindingFlags.DoNotWrapExceptions, null, arguments, null);
    }

    private IEnumerable<(object? Element, object Index)> Elements()
    {
        if (list is not null)
            return OrderBy is { } order && Comparison(order) is { } comparison ? Sorted(list, comparison) : InPlace(list);
        // Copied first, so that a row may change the map while the pass runs.
        var entries = dict!.Keys.Cast<object>().Select(key => (Element: dict[key], Index: key)).ToArray();
        return OrderBy is { methodInfo: null } by ? Sorted(entries, by) : entries;
    }

    // The source may change while its rows come to life.
    private static IEnumerable<(object? Element, object Index)> InPlace(IList source)
    {
        // The count is fixed here, so a row that adds elements cannot keep the loop going; the
        // second check ends it when the list shrinks.
        var count = source.Count;
        for (var i = 0; i < count && i < source.Count; i++)
            yield return (source[i], Boxed.Of(i));
    }

    /// <summary>
    /// The index is the place after sorting: 30, 10, 20 in ascending order give 10 at 0, 20 at 1
    /// and 30 at 2.
    /// </summary>
    private static IEnumerable<(object? Element, object Index)> Sorted(IList source, Comparison<object?> comparison) =>
        source.Cast<object?>().Order(Comparer<object?>.Create(comparison)).Select(static (element, i) => (element, Boxed.Of(i)));

    private IEnumerable<(object? Element, object Index)> Sorted((object? Element, object Index)[] entries, BindableObject by)
    {
        if (by.modifier == BindableObject.ModifierType.RepeatIndex)
            return entries.OrderBy(static entry => entry.Index);
        // Equal values cannot be told apart, so they stay in the map's own order.
        if (entries.Select(static entry => entry.Element).Distinct().Count() < entries.Length)
            return entries;
        return by.modifier == BindableObject.ModifierType.RepeatObject
            ? entries.OrderBy(static entry => entry.Element)
            : entries.OrderBy(static entry => entry.Element, Comparer<object?>.Create(Comparison(by)!));
    }

    private Comparison<object?>? Comparison(BindableObject order)
    {
        // The method decides the direction itself; ascending plays no part.
        if (order.methodInfo is not null)
            return (left, right) => Call(order, left, right) is int result ? result : 0;
        if (order.modifier == BindableObject.ModifierType.RepeatIndex)
            return null;
        return ascending
            ? (left, right) => Compare(Read(order, left), Read(order, right))
            : (left, right) => Compare(Read(order, right), Read(order, left));
    }

    // From the element down to the member that the path ends in.
    private static object? Read(BindableObject step, object? element) =>
        step.modifier == BindableObject.ModifierType.RepeatObject ? element
        : Read(step.parentBindableObject!, element) is { } owner ? step.memberInfo!.GetValue(owner)
        : null;

    private static int Compare(object? left, object? right) => left is IComparable comparable ? comparable.CompareTo(right) : 0;
}
