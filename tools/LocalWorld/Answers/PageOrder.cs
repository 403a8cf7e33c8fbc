namespace Velmora.LocalWorld.Answers;

/// <summary>Which part of a ranking somebody wants: behind or before a cursor, from a rank on, or where a name stands.</summary>
internal sealed record PageOrder(int First, string? After, int Last, string? Before, int Rank, string? Name)
{
    private const int Usual = 20;

    public Page<T> Cut<T>(IReadOnlyList<T> all, Func<T, int> key, Func<T, string> name, Func<T, int, object> view)
    {
        var count = First > 0 ? First : Last > 0 ? Last : Usual;
        if (Before is not null)
        {
            var end = Math.Max(0, Page.PlaceOf(all, Before, key));
            var start = Math.Max(0, end - count);
            return new Page<T>(all, start, end - start, key, view);
        }
        return new Page<T>(all, Start(all, count, key, name), count, key, view);
    }

    private int Start<T>(IReadOnlyList<T> all, int count, Func<T, int> key, Func<T, string> name)
    {
        if (After is not null)
            return Page.PlaceOf(all, After, key) + 1;
        if (string.IsNullOrEmpty(Name))
            return Math.Max(0, Rank - 1);

        // The page on which the name stands, or else one that it is a part of; behind the last one when nobody has it.
        var places = Enumerable.Range(0, all.Count).ToList();
        var place = places.FindIndex(i => name(all[i]).Equals(Name, StringComparison.OrdinalIgnoreCase));
        if (place < 0)
            place = places.FindIndex(i => name(all[i]).Contains(Name, StringComparison.OrdinalIgnoreCase));
        return place < 0 ? all.Count : place / count * count;
    }
}
