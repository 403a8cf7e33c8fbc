using System.Collections.Concurrent;

namespace Velmora.Framework;

/// <summary>What lists and maps hold, also where a class of its own stands between them and their type arguments.</summary>
public static class ElementTypes
{
    private static readonly ConcurrentDictionary<Type, (Type Key, Type Value)> Known = new();

    /// <summary>The type of a list's elements or of a map's values; the type itself when it is neither.</summary>
    public static Type Of(Type collection) => Known.GetOrAdd(collection, Find).Value;

    public static Type KeyOf(Type map) => Known.GetOrAdd(map, Find).Key;

    private static (Type Key, Type Value) Find(Type type)
    {
        var faces = type.GetInterfaces().Append(type).Where(static face => face.IsGenericType).ToArray();
        if (Array.Find(faces, static face => face.GetGenericTypeDefinition() == typeof(IDictionary<,>)) is { } map)
            return (map.GenericTypeArguments[0], map.GenericTypeArguments[1]);
        if (type != typeof(string) && Array.Find(faces, static face => face.GetGenericTypeDefinition() == typeof(IEnumerable<>)) is { } list)
            return (typeof(int), list.GenericTypeArguments[0]);
        return (typeof(object), type);
    }
}
