using System.Runtime.InteropServices;

namespace Velmora.LocalWorld.Simulation;

/// <summary>Lists that begin with the newest, and in which new things push out old ones.</summary>
internal static class NewestFirst
{
    /// <summary>Forgets the oldest of a kind when there are too many; before them goes what somebody has thrown away.</summary>
    /// <param name="groupOf">Divides the kind into 0, 1 and 2: the largest of these groups makes room, and of two as large the one that has grown last.</param>
    public static void KeepNewest<T>(this List<T> all, int most, Func<T, bool> isOfKind, Func<T, bool>? isThrownAway = null, Func<T, int>? groupOf = null)
    {
        groupOf ??= static _ => 0;
        var sizes = new int[3];
        foreach (var one in CollectionsMarshal.AsSpan(all))
        {
            if (isOfKind(one))
                sizes[groupOf(one)]++;
        }

        for (var surplus = sizes.Sum() - most; surplus > 0; surplus--)
        {
            var oldest = isThrownAway is null ? -1 : all.FindLastIndex(one => isThrownAway(one) && isOfKind(one));
            if (oldest < 0)
            {
                var largest = groupOf(all.Find(one => isOfKind(one) && sizes[groupOf(one)] == sizes.Max())!);
                oldest = all.FindLastIndex(one => isOfKind(one) && groupOf(one) == largest);
            }
            sizes[groupOf(all[oldest])]--;
            all.RemoveAt(oldest);
        }
    }
}
