using System.Globalization;

namespace Velmora.LocalWorld.Answers;

/// <summary>A page of a long list.</summary>
/// <param name="start">The place of the first entry, from 0.</param>
/// <param name="key">Names an entry, so that the next page begins behind it even when something new has come before it.</param>
internal sealed class Page<T>(IReadOnlyList<T> all, int start, int count, Func<T, int> key, Func<T, int, object> view)
{
    private const int Longest = 100;
    private readonly List<PageEdge> entries = [.. all.Skip(start).Take(Math.Clamp(count, 0, Longest))
        .Select((entry, i) => new PageEdge(view(entry, start + i), Cursor(start + i, key(entry))))];

    public int totalCount => all.Count;
    public IEnumerable<PageEdge> edges => entries;
    public PagePosition pageInfo => new(
        start + entries.Count < all.Count, start > 0 && all.Count > 0, entries.FirstOrDefault()?.cursor, entries.LastOrDefault()?.cursor);

    private static string Cursor(int place, int key) => string.Create(CultureInfo.InvariantCulture, $"{place}:{key}");
}

internal sealed record PageEdge(object node, string cursor);

internal sealed record PagePosition(bool hasNextPage, bool hasPreviousPage, string? startCursor, string? endCursor);

internal static class Page
{
    private const int Usual = 20;

    /// <summary>The entries behind a cursor, or the first ones.</summary>
    public static Page<T> After<T>(IEnumerable<T> entries, int first, string? after, Func<T, int> key, Func<T, object> view)
    {
        List<T> all = [.. entries];
        return new Page<T>(all, PlaceOf(all, after, key) + 1, first > 0 ? first : Usual, key, (entry, _) => view(entry));
    }

    /// <summary>The place that a cursor stands for; -1 without one.</summary>
    public static int PlaceOf<T>(IReadOnlyList<T> all, string? cursor, Func<T, int> key)
    {
        if (cursor?.Split(':') is not [var place, var name] || !int.TryParse(place, CultureInfo.InvariantCulture, out var at)
            || !int.TryParse(name, CultureInfo.InvariantCulture, out var wanted))
            return -1;

        for (var i = 0; i < all.Count; i++)
        {
            if (key(all[i]) == wanted)
                return i;
        }
        return at - 1;
    }
}
