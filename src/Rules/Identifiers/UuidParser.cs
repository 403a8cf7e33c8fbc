using System.Buffers.Binary;
using System.Globalization;

namespace UUIDLibrary;

/// <summary>
/// Reads identifiers of worlds and of things in them. They are version-1 UUIDs whose last eight bytes hold
/// the site, the world, the kind of thing and its number.
/// </summary>
public static partial class UuidParser
{
    private const int Length = 16;
    private const double GregorianToUnixMilliseconds = 12_219_292_800_000;
    private static readonly string[] Kinds = ["GAME", "AVATAR", "VILLAGE", "TROOP", "EVENT"];

    public static IReadOnlyList<string> ByteToHex { get; } =
        [.. Enumerable.Range(0, 256).Select(value => value.ToString("x2", CultureInfo.InvariantCulture))];

    public static IReadOnlyDictionary<string, byte> HexToByte { get; } =
        ByteToHex.Select((text, value) => (text, value)).ToDictionary(pair => pair.text, pair => (byte)pair.value);

    public static ParsedUuid Parse(string uuidInput)
    {
        var bytes = ParseToBytes(uuidInput);
        var domain = Domains.FirstOrDefault(row => row.Id == bytes[8]);
        var worldType = WorldIdToWorldType(bytes[9]);
        var start = (long)Math.Floor(V1Time(bytes) / 1000);
        var number = (long)bytes[11] << 32 | BinaryPrimitives.ReadUInt32BigEndian(bytes.AsSpan(12));
        return new ParsedUuid(
            domain.DomainAbbreviation, domain.Region, domain.Shortcut + worldType, start, bytes[9], worldType,
            bytes[10], Kinds.ElementAtOrDefault(bytes[10]), number, domain.LangIso, Valid: bytes[10] != 255);
    }

    /// <summary>The sixteen bytes of an identifier. Whatever is no pair of hexadecimal digits is skipped.</summary>
    public static byte[] ParseToBytes(string uuidInput)
    {
        var text = uuidInput.ToLowerInvariant();
        var bytes = new byte[Length];
        var filled = 0;
        for (var at = 0; at + 1 < text.Length && filled < Length; at++)
        {
            if (HexToByte.TryGetValue(text.Substring(at, 2), out var value))
            {
                bytes[filled++] = value;
                at++;
            }
        }
        return bytes;
    }

    public static string WorldIdToWorldType(int worldId) => worldId switch
    {
        18 => "x",
        60 => "x2",
        62 => "f",
        _ => worldId.ToString(CultureInfo.InvariantCulture),
    };

    /// <summary>The time of creation in milliseconds since 1970.</summary>
    public static double V1Time(byte[] uuidBytes)
    {
        if ((uuidBytes[6] & 0x10) == 0)
            throw new InvalidOperationException("uuid version 1 expected");

        var high = (long)(uuidBytes[6] & 0x0F) << 56 | (long)uuidBytes[7] << 48 | (long)uuidBytes[4] << 40 | (long)uuidBytes[5] << 32;
        return (high | BinaryPrimitives.ReadUInt32BigEndian(uuidBytes)) / 10_000.0 - GregorianToUnixMilliseconds;
    }
}
