using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>
/// Keeps the memory of finished pictures small. Large copies of what is there in a smaller size, too, go first, then what was not
/// needed for longest. Only for the main thread.
/// </summary>
internal sealed class Shelf
{
    /// <summary>As many screens full of pixels.</summary>
    private const int Screens = 10;
    private const long MostRoom = 64 << 20;

    /// <summary>What was needed so lately is needed again in the next frame, even if there is too little room for all of it.</summary>
    private const double SecondsOfUse = 5;

    private readonly Dictionary<(BakedPicture Picture, int Size), (long Bytes, double LastUse)> things = [];
    private long bytes;

    private static long Room => Math.Min(MostRoom, Screens * 4 * (long)(Screen.Area.Width * Screen.Area.Height));

    private (BakedPicture Picture, int Size)? Unneeded => things
        .Where(static thing => thing.Value.LastUse <= Clock.RealTime - SecondsOfUse)
        .OrderBy(static thing => (thing.Key.Picture.IsThereSmaller(thing.Key.Size) ? 0 : 1, thing.Value.LastUse))
        .Select(static thing => ((BakedPicture, int)?)thing.Key)
        .FirstOrDefault();

    public void Add(BakedPicture picture, int size, long itsBytes)
    {
        things[(picture, size)] = (itsBytes, Clock.RealTime);
        bytes += itsBytes;
        while (bytes > Room && Unneeded is { } old)
            Remove(old);
    }

    public void Use(BakedPicture picture, int size)
    {
        if (things.TryGetValue((picture, size), out var thing))
            things[(picture, size)] = thing with { LastUse = Clock.RealTime };
    }

    /// <summary>A zoom leaves several sizes of each picture behind.</summary>
    public void KeepLastSizes()
    {
        foreach (var sizes in things.ToLookup(static thing => thing.Key.Picture))
        {
            var latest = sizes.Max(static thing => thing.Value.LastUse);
            foreach (var (thing, _) in sizes.Where(thing => thing.Value.LastUse < latest))
                Remove(thing);
        }
    }

    private void Remove((BakedPicture Picture, int Size) thing)
    {
        things.Remove(thing, out var known);
        bytes -= known.Bytes;
        thing.Picture.Forget(thing.Size);
    }
}
