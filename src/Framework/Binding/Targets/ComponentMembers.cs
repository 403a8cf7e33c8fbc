using System.Reflection;
using RADadedudev;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>The public members of components as views name them: without regard to case.</summary>
public static class ComponentMembers
{
    private static readonly Dictionary<Type, Members> Known = Findings.Table<Type, Members>();

    private sealed record Members(IReadOnlyDictionary<string, MemberInfoWrapper> Properties, IReadOnlyDictionary<string, EventInfo> Events);

    /// <summary>A property that can be written.</summary>
    public static MemberInfoWrapper? FindWritable(Type type, string name) => Of(type).Properties.GetValueOrDefault(name);

    public static IEnumerable<string> WritableNames(Type type) => Of(type).Properties.Values.Select(static member => member.name);

    /// <summary>An event that hands over one value.</summary>
    public static EventInfo? FindEvent(Type type, string name) => Of(type).Events.GetValueOrDefault(name);

    private static Members Of(Type type)
    {
        if (!Known.TryGetValue(type, out var members))
            Known.Add(type, members = Find(type));
        return members;
    }

    private static Members Find(Type type)
    {
        var properties = new Dictionary<string, MemberInfoWrapper>(StringComparer.OrdinalIgnoreCase);
        foreach (var member in CacheService.GetObjectPropertyInfo(type).Values)
        {
            // What every behaviour has is not what a view speaks of.
            if (member.info is PropertyInfo { SetMethod.IsPublic: true } property && !property.DeclaringType!.IsAssignableFrom(typeof(Behaviour)))
                properties.TryAdd(member.name, member);
        }

        var events = new Dictionary<string, EventInfo>(StringComparer.OrdinalIgnoreCase);
        foreach (var info in type.GetEvents())
        {
            if (info.EventHandlerType is { IsGenericType: true } handler && handler.GetGenericTypeDefinition() == typeof(Action<>))
                events.TryAdd(info.Name, info);
        }

        return new(properties, events);
    }
}
