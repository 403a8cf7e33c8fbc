using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Velmora.Contract;

/// <summary>Says where in a JSON text something stands, as in <c>ownTroops.units[2].t1</c>.</summary>
internal static class JsonPath
{
    /// <summary>Reads the text again up to the position: only a fault pays for its path.</summary>
    public static string At(ReadOnlySpan<byte> json, int position)
    {
        var reader = new Utf8JsonReader(json);
        var names = new Stack<(string? Name, int Index)>();
        while (reader.Read() && reader.TokenStartIndex <= position)
        {
            if (reader.TokenType == JsonTokenType.PropertyName)
            {
                names.Pop();
                names.Push((reader.GetString(), 0));
                continue;
            }

            if (reader.TokenType is JsonTokenType.EndObject or JsonTokenType.EndArray)
            {
                names.Pop();
                continue;
            }

            if (names.TryPeek(out var parent) && parent.Name is null)
                names.Push(names.Pop() with { Index = parent.Index + 1 });
            if (reader.TokenStartIndex == position)
                break;
            if (reader.TokenType == JsonTokenType.StartObject)
                names.Push(("", 0));
            else if (reader.TokenType == JsonTokenType.StartArray)
                names.Push((null, -1));
        }

        var path = new StringBuilder();
        foreach (var (name, index) in names.Reverse())
        {
            if (name is null)
                path.Append(CultureInfo.InvariantCulture, $"[{index}]");
            else
                path.Append(path.Length > 0 ? "." : "").Append(name);
        }

        return path.ToString();
    }
}
