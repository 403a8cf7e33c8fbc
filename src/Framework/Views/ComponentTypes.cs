using System.Reflection;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>The classes of components that view files call by their short name, of every assembly that knows the engine.</summary>
public static class ComponentTypes
{
    private static readonly string EngineName = typeof(Component).Assembly.GetName().Name!;
    private static readonly HashSet<Assembly> Read = [];
    private static readonly Dictionary<string, List<Type>> ByName = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Fails when the name is not known, or means several classes; then the namespace has to be said too.</summary>
    public static Type Get(string name) => Find(name) switch
    {
        [var type] => type,
        [] => throw new FormatException($"there is no component class {name}{Similar(name)}"),
        var several => throw new FormatException($"{name} may be {string.Join(" or ", several.Select(static type => type.FullName))}: say which"),
    };

    public static IReadOnlyList<Type> Find(string name)
    {
        ReadNewAssemblies();
        var shortName = name[(name.LastIndexOf('.') + 1)..];
        var found = ByName.GetValueOrDefault(shortName) ?? [];
        return shortName == name ? found : found.FindAll(type => type.FullName == name);
    }

    /// <summary>Names that were perhaps meant, as the end of a sentence.</summary>
    internal static string Similar(string name)
    {
        var close = ByName.Keys.Where(known => known.Contains(name, StringComparison.OrdinalIgnoreCase) || name.Contains(known, StringComparison.OrdinalIgnoreCase))
            .Take(5).ToArray();
        return close.Length == 0 ? "" : $"; there is {string.Join(", ", close)}";
    }

    private static void ReadNewAssemblies()
    {
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
        {
            if (assembly.IsDynamic || !Read.Add(assembly) || !KnowsEngine(assembly))
                continue;
            foreach (var type in assembly.GetTypes())
            {
                if (type.IsAbstract || type.IsGenericTypeDefinition || type.IsNestedPrivate || !typeof(Component).IsAssignableFrom(type))
                    continue;
                if (!ByName.TryGetValue(type.Name, out var types))
                    ByName.Add(type.Name, types = []);
                types.Add(type);
            }
        }
    }

    private static bool KnowsEngine(Assembly assembly) =>
        assembly == typeof(Component).Assembly || Array.Exists(assembly.GetReferencedAssemblies(), static name => name.Name == EngineName);
}
