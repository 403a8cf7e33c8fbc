using RADadedudev;

namespace Velmora.Framework;

/// <summary>Follows a path through classes, before there are any objects, to find what is wrong with it.</summary>
internal static class PathTypes
{
    /// <summary>The type of the last member, or the sentence that says where the path ends.</summary>
    public static (Type? Type, string? Fault, int Depth) Follow(Type type, IReadOnlyList<string> parts, int first = 0)
    {
        for (var i = first; i < parts.Count; i++)
        {
            var members = CacheService.GetObjectInfo(type);
            if (!members.TryGetValue(parts[i], out var member))
                return (null, Explain(type, parts, parts[i], members.Keys), i);
            type = member.memberType;
        }

        return (type, null, parts.Count);
    }

    /// <summary>The same for a path that ends in a method.</summary>
    public static (System.Reflection.MethodInfo? Method, string? Fault, int Depth) FollowToMethod(Type type, IReadOnlyList<string> parts, int first = 0)
    {
        var (owner, fault, depth) = Follow(type, [.. parts.SkipLast(1)], first);
        if (owner is null)
            return (null, fault, depth);
        return CacheService.FindObjectMethod(owner, parts[^1]) is { } method
            ? (method, null, parts.Count)
            : (null, Explain(owner, parts, parts[^1] + "()", CacheService.GetObjectMethods(owner).Keys.Select(static name => name + "()")), depth);
    }

    /// <summary>The kinds of a thing: rows of one list may be of several, each with members of its own.</summary>
    public static IEnumerable<Type> DerivedFrom(Type type) =>
        type.IsSealed ? [] : type.Assembly.GetTypes().Where(kind => kind != type && type.IsAssignableFrom(kind));

    private static string Explain(Type type, IReadOnlyList<string> parts, string missing, IEnumerable<string> names)
    {
        var known = string.Join(", ", names.Order(StringComparer.Ordinal));
        return $"\"{string.Join('/', parts)}\" ends at \"{missing}\". {type.Name} has {(known.Length > 0 ? known : "nothing that a view can read")}.";
    }
}
