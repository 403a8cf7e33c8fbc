using Velmora.Engine;

namespace RADadedudev;

// Finding the class of a server object by its name.
public static partial class CacheService
{
    private static readonly Dictionary<string, Type> knownClasses = [];

    /// <summary>
    /// The class of server objects with this name: a full name, or one relative to the game's or the framework's namespace.
    /// "List:Element" is a generic class over another. Names come from outside too, so nothing else is ever found.
    /// </summary>
    public static Type? GetClassFromString(string className)
    {
        if (knownClasses.TryGetValue(className, out var known))
            return known;

        var parts = className.Split(':');
        var found = parts.Length == 1 ? FindClass(className) : FindGenericClass(parts[0], parts[1]);
        if (found is not null)
            knownClasses.Add(className, found);
        return found;
    }

    private static Type? FindGenericClass(string className, string elementName)
    {
        if (GetClassFromString(elementName) is { } element)
            return GetClassFromString(className)?.MakeGenericType(element);

        Log.Error($"Class not found: {elementName}");
        return null;
    }

    private static Type? FindClass(string className)
    {
        // Module names may follow; brackets would let the text name any type of any module.
        var name = className.Split(',')[0].Trim();
        if (name.Length == 0 || name.Contains('['))
            return null;

        string[] candidates =
            [$"{Config.GameNamespace}.{name}", $"{nameof(RADadedudev)}.{name}", $"{nameof(RADadedudev)}.{name}`1", name, $"{nameof(RADadedudev)}.Shared.{name}"];
        var assemblies = new[] { Config.GameAssemblyType?.Assembly, typeof(CacheService).Assembly };
        return candidates
            .SelectMany(candidate => assemblies.Select(assembly => assembly?.GetType(candidate)))
            .FirstOrDefault(static type => type is { IsAbstract: false } && type.IsSubclassOf(typeof(ServerObject)));
    }
}
