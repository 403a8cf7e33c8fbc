using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>Keeps the memory of finished pictures small: what was not needed for longest goes first. Only for the main thread.</summary>
internal sealed class Shelf(long room = Shelf.Room)
{
    private const long Room = 64 << 20;

    /// <summary>What was needed so lately is needed again in the next frame, even if there is too little room for all of it.</summary>
    private const double SecondsOfUse = 5;

    private readonly Dictionary<(BakedPicture Picture, int Size), (long Bytes, double LastUse)> things = [];
    private long bytes;

    public void Add(BakedPicture picture, int size, long itsBytes)
    {
        things[(picture, size)] = (itsBytes, Clock.RealTime);
        bytes += itsBytes;
        while (bytes > room)
        {
            var ((old, oldSize), (oldBytes, lastUse)) = things.MinBy(static thing => thing.Value.LastUse);
            if (lastUse > Clock.RealTime - SecondsOfUse)
                return;
            things.Remove((old, oldSize));
            bytes -= oldBytes;
            old.Forget(oldSize);
        }
    }

    public void Use(BakedPicture picture, int size)
    {
        if (things.TryGetValue((picture, size), out var thing))
            things[(picture, size)] = thing with { LastUse = Clock.RealTime };
    }
}
