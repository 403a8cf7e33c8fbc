/*
 * Packs a world's card into 16 bytes laid out like a time-based GUID: the time it is known by, two
 * fixed bytes, and a hash of its seed, size, speed and name.
 */
using System.Buffers.Binary;
using Velmora.LocalWorld.Land;
using Velmora.LocalWorld.Saving;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Server;

/// <summary>The identifier under which clients remember a world. A world that looks different has another one.</summary>
internal static class WorldIdentifier
{
    private const byte Europe = 101;
    private const long UnixStart = 122_192_928_000_000_000;

    public static string Of(WorldCard world)
    {
        var bytes = new byte[16];
        // Seconds become the 100-nanosecond steps of such GUIDs, counted from 1582. KnownSince
        // goes first, so founding the world anew leaves this part unchanged.
        var time = (world.KnownSince ?? world.FoundedAt) * 10_000_000 + UnixStart;
        BinaryPrimitives.WriteUInt32BigEndian(bytes, (uint)time);
        BinaryPrimitives.WriteUInt16BigEndian(bytes.AsSpan(4), (ushort)(time >> 32));
        // The top twelve bits of the time; 0x1000 marks version 1.
        BinaryPrimitives.WriteUInt16BigEndian(bytes.AsSpan(6), (ushort)(time >> 48 & 0x0FFF | 0x1000));
        bytes[8] = Europe;
        bytes[9] = 1;
        BinaryPrimitives.WriteUInt32BigEndian(bytes.AsSpan(12), Fingerprint(world.Settings));
        return new Guid(bytes, bigEndian: true).ToString();
    }

    private static uint Fingerprint(WorldSettings settings) =>
        Chance.Hash(Chance.Hash(settings.Seed, settings.Size, settings.Speed), settings.Name);
}
