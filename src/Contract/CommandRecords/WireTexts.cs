using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Runtime.Serialization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Velmora.Contract;

/// <summary>The texts that stand for the members of an enumeration; none for an enumeration that travels as a number.</summary>
internal sealed class WireTexts
{
    private static readonly ConcurrentDictionary<Type, WireTexts> known = [];

    private readonly Type type;
    private readonly Dictionary<Enum, string> texts = [];

    private WireTexts(Type type)
    {
        this.type = type;
        foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Static))
        {
            if (field.GetCustomAttribute<EnumMemberAttribute>()?.Value is { } text)
                texts.Add((Enum)field.GetValue(null)!, text);
        }
    }

    public static WireTexts Of(Type type) => known.GetOrAdd(type, static type => new(type));

    /// <summary>Null for a number, and for a value that is no member.</summary>
    public string? TextOf(Enum member) => texts.GetValueOrDefault(member);

    public object? Read(JsonNode node)
    {
        if (node.GetValueKind() == JsonValueKind.Number)
            return Enum.ToObject(type, node.GetValue<int>());
        var text = Convert.ToString(node.GetValue<string>(), CultureInfo.InvariantCulture);
        return texts.FirstOrDefault(entry => entry.Value == text).Key;
    }
}
