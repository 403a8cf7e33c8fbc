using System.Buffers;
using System.Collections;
using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Velmora.Contract;

/// <summary>Records as JSON and back.</summary>
public static class CommandJson
{
    /// <summary>Reads an answer or, on the server's side, a request. Unknown members are passed over and missing ones stay at their defaults.</summary>
    /// <exception cref="JsonException">The text is no JSON, or a value is of another type than the record's.</exception>
    public static object? Read(string json, Type type) => json.Length == 0 ? null : Read(JsonNode.Parse(json), type);

    public static T? Read<T>(string json) where T : class => (T?)Read(json, typeof(T));

    internal static string Write(object value, JsonWriterOptions options)
    {
        var buffer = new ArrayBufferWriter<byte>();
        using (var json = new Utf8JsonWriter(buffer, options))
            Write(json, value);
        return Encoding.UTF8.GetString(buffer.WrittenSpan);
    }

    private static void Write(Utf8JsonWriter json, object? value)
    {
        switch (value)
        {
            case null:
                json.WriteNullValue();
                break;
            case CommandRecord record:
                json.WriteStartObject();
                foreach (var member in CommandMembers.Of(record.GetType()).InJson)
                {
                    var held = member.Get(record);
                    if (!member.IsRequired && member.IsDefault(held))
                        continue;
                    json.WritePropertyName(member.Wire);
                    Write(json, held);
                }

                json.WriteEndObject();
                break;
            case Enum member:
                if (WireTexts.Of(member.GetType()).TextOf(member) is { } text)
                    json.WriteStringValue(text);
                else
                    json.WriteNumberValue(Convert.ToInt32(member, CultureInfo.InvariantCulture));
                break;
            case JsonNode node:
                node.WriteTo(json);
                break;
            case IList list:
                json.WriteStartArray();
                foreach (var item in list)
                    Write(json, item);
                json.WriteEndArray();
                break;
            default:
                JsonSerializer.Serialize(json, value);
                break;
        }
    }

    private static object? Read(JsonNode? node, Type type)
    {
        if (node is null)
            return null;
        if (type == typeof(object) || type == typeof(JsonNode))
            return node;
        if (type.IsSubclassOf(typeof(CommandRecord)))
            return ReadRecord(node as JsonObject ?? throw Misfit(node, type), type);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
        {
            var list = (IList)Activator.CreateInstance(type)!;
            foreach (var item in node as JsonArray ?? throw Misfit(node, type))
                list.Add(Read(item, type.GenericTypeArguments[0]));
            return list;
        }

        var plain = Nullable.GetUnderlyingType(type) ?? type;
        return plain.IsEnum ? WireTexts.Of(plain).Read(node) ?? throw Misfit(node, type) : node.Deserialize(plain);
    }

    private static object ReadRecord(JsonObject node, Type type)
    {
        var members = CommandMembers.Of(type);
        var record = members.Make();
        foreach (var member in members.InJson)
        {
            if (node[member.Wire] is { } value)
                member.Set(record, Read(value, member.Type));
        }

        return record;
    }

    private static JsonException Misfit(JsonNode node, Type type) => new($"The value of {node.GetPath()} is no {type.Name}.");
}
