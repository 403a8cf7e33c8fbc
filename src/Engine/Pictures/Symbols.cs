using System.IO;
using System.Text;
using System.Text.Json;
using Microsoft.Win32.SafeHandles;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// The single-colour symbols of the package "game-icons", as "symbols/wheat".
/// They stand in six megabytes of JSON in the order of their names, so one is searched as in a dictionary, and only that part is read.
/// </summary>
internal static class Symbols
{
    private const string Prefix = "symbols/";
    private const string BeforeName = "\n\t\t\"";
    private const float Grid = 512;

    /// <summary>More than the longest symbol, and than what follows the last.</summary>
    private const int BlockSize = 32 * 1024;

    public static Picture? Find(string name)
    {
        if (!name.StartsWith(Prefix, StringComparison.Ordinal) || Path(name[Prefix.Length..]) is not { } path)
            return null;
        return new ShapePicture([new(path)], Grid, 32);
    }

    private static SKPath? Path(string name)
    {
        if (Assets.Find("symbols/icons.json") is not { } place)
            return null;
        using var file = File.OpenHandle(place);
        var buffer = new byte[BlockSize];
        var tail = Math.Max(0, RandomAccess.GetLength(file) - BlockSize);
        var (from, to) = (0L, tail + buffer.AsSpan(0, RandomAccess.Read(file, buffer, tail)).LastIndexOf("\n\t\"aliases\""u8));
        while (from < to)
        {
            var middle = (from + to) / 2;
            if (NextEntry(file, middle, buffer) is not var (start, found))
                to = middle;
            else if (string.CompareOrdinal(found, name) is var order && order == 0)
                return Read(buffer.AsSpan(0, RandomAccess.Read(file, buffer, start)));
            else if (order < 0)
                from = start;
            else
                to = middle;
        }
        return null;
    }

    /// <summary>The first symbol that begins behind a place: where its value begins, and its name.</summary>
    private static (long Start, string Name)? NextEntry(SafeFileHandle file, long place, byte[] buffer)
    {
        var text = buffer.AsSpan(0, RandomAccess.Read(file, buffer, place));
        var start = text.IndexOf(Encoding.UTF8.GetBytes(BeforeName));
        if (start < 0)
            return null;
        start += BeforeName.Length;
        var end = text[start..].IndexOf((byte)'"');
        return end < 0 ? null : (place + start + end, Encoding.UTF8.GetString(text.Slice(start, end)));
    }

    private static SKPath? Read(ReadOnlySpan<byte> text)
    {
        var reader = new Utf8JsonReader(text[text.IndexOf((byte)'{')..], isFinalBlock: false, default);
        while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
        {
            if (reader.TokenType != JsonTokenType.PropertyName || !reader.ValueTextEquals("body"))
                continue;
            reader.Read();
            var body = reader.GetString()!;
            var from = body.IndexOf(" d=\"", StringComparison.Ordinal) + 4;
            return SKPath.ParseSvgPathData(body[from..body.IndexOf('"', from)]);
        }
        return null;
    }
}
