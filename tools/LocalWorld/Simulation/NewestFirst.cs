namespace Velmora.LocalWorld.Simulation;

/// <summary>Lists that begin with the newest, and in which new things push out old ones.</summary>
internal static class NewestFirst
{
    /// <summary>Forgets the oldest of a kind when there are too many; before them goes what somebody has thrown away.</summary>
    public static void KeepNewest<T>(this List<T> all, int most, Func<T, bool> isOfKind, Func<T, bool>? isThrownAway = null)
    {
        for (var surplus = all.Count(isOfKind) - most; surplus > 0; surplus--)
        {
            var thrownAway = isThrownAway is null ? -1 : all.FindLastIndex(one => isOfKind(one) && isThrownAway(one));
            all.RemoveAt(thrownAway >= 0 ? thrownAway : all.FindLastIndex(one => isOfKind(one)));
        }
    }
}
