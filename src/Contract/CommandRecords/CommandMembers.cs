using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Text.Json.Nodes;

namespace Velmora.Contract;

/// <summary>The members of one kind of record.</summary>
internal sealed class CommandMembers
{
    private static readonly ConcurrentDictionary<Type, CommandMembers> known = [];

    private readonly Func<object> make;

    private CommandMembers(Type type)
    {
        InJson = [.. type.GetFields().Concat<MemberInfo>(type.GetProperties())
            .Select(member => (Member: member, Said: member.GetCustomAttribute<CommandMemberAttribute>()))
            .Where(member => member.Said is not null)
            .Select(member => new CommandMember(member.Member, member.Said!))
            .OrderBy(member => !member.IsEnum).ThenBy(member => member.Place)];
        InPlace = [.. InJson.OrderBy(member => member.Place)];

        // Without required members there is only the public constructor, whose arguments may all be left out.
        var plain = type.GetConstructor(BindingFlags.NonPublic | BindingFlags.Instance, []);
        var full = type.GetConstructors().FirstOrDefault();
        make = plain is not null
            ? () => plain.Invoke(null)
            : () => full!.Invoke([.. full.GetParameters().Select(_ => Type.Missing)]);
    }

    /// <summary>As they travel: enumerations first.</summary>
    public IReadOnlyList<CommandMember> InJson { get; }

    /// <summary>As the record lists them.</summary>
    public IReadOnlyList<CommandMember> InPlace { get; }

    public static CommandMembers Of(Type type) => known.GetOrAdd(type, static type => new(type));

    /// <summary>An empty record; what the constructor would demand may still be missing.</summary>
    public object Make() => make();

    public static string Text(object? value) => value switch
    {
        IList and not JsonNode => value.GetType().Name,
        JsonNode json => json.ToJsonString(),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };

    public static bool AreEqual(object? one, object? other) => (one, other) switch
    {
        (JsonNode a, JsonNode b) => JsonNode.DeepEquals(a, b),
        (IList a, IList b) => a.Count == b.Count && a.Cast<object?>().Zip(b.Cast<object?>()).All(pair => AreEqual(pair.First, pair.Second)),
        _ => Equals(one, other),
    };

    public static int Hash(object value)
    {
        switch (value)
        {
            case JsonNode json:
                return json.ToJsonString().GetHashCode(StringComparison.Ordinal);
            case IList list:
                var hash = 41;
                foreach (var item in list)
                    hash = unchecked((hash * 59) + (item is null ? 0 : Hash(item)));
                return hash;
            case Enum:
                return Convert.ToInt32(value, CultureInfo.InvariantCulture);
            default:
                return value.GetHashCode();
        }
    }
}
