using System.IO;
using System.Text;
using System.Text.Json;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// The single-colour symbols of the package "game-icons", as "symbols/wheat".
/// The file is six megabytes of JSON, so one symbol is searched in its bytes and only that part is read.
/// </summary>
internal static class Symbols
{
    private const string Prefix = "symbols/";
    private const float Grid = 512;

    private static byte[]? file;

    public static Picture? Find(string name)
    {
        if (!name.StartsWith(Prefix, StringComparison.Ordinal) || Path(name[Prefix.Length..]) is not { } path)
            return null;
        return new ShapePicture([new(path)], Grid, 32);
    }

    private static SKPath? Path(string name)
    {
        if (name.Contains('"'))
            return null;
        file ??= Assets.Find("symbols/icons.json") is { } place ? File.ReadAllBytes(place) : [];
        var start = file.AsSpan().IndexOf(Encoding.UTF8.GetBytes($"\n\t\t\"{name}\": {{"));
        if (start < 0)
            return null;
        var reader = new Utf8JsonReader(file.AsSpan(file.AsSpan(start).IndexOf((byte)'{') + start));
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
