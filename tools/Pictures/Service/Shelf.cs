namespace Velmora.Pictures;

/// <summary>Keeps the memory of finished pictures small: what was not shown for longest goes first. Only for the main thread.</summary>
internal sealed class Shelf(long room = Shelf.Room)
{
    private const long Room = 64 << 20;

    private readonly Dictionary<(BakedPicture Picture, int Size), (long Bytes, long LastUse)> things = [];
    private long bytes, uses;

    public void Add(BakedPicture picture, int size, long itsBytes)
    {
        things[(picture, size)] = (itsBytes, ++uses);
        bytes += itsBytes;
        while (bytes > room && things.Count > 1)
        {
            var ((old, oldSize), (oldBytes, _)) = things.MinBy(static thing => thing.Value.LastUse);
            things.Remove((old, oldSize));
            bytes -= oldBytes;
            old.Forget(oldSize);
        }
    }

    public void Use(BakedPicture picture, int size)
    {
        if (things.TryGetValue((picture, size), out var thing))
            things[(picture, size)] = thing with { LastUse = ++uses };
    }
}
