using System.IO;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>
/// The classes of components that view files call by their short name, of every assembly that knows the engine. Only names are
/// read at first: loading thousands of types to find one would hold up the first picture.
/// </summary>
public static class ComponentTypes
{
    private static readonly string EngineName = typeof(Component).Assembly.GetName().Name!;
    private static readonly HashSet<Assembly> Read = [];
    private static readonly Dictionary<string, List<(Assembly Assembly, string FullName)>> ByName = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Fails when the name is not known, or means several classes; then the namespace has to be said too.</summary>
    public static Type Get(string name) => Single(name, Find(name));

    /// <summary>Also an abstract one: the class is named, not made.</summary>
    public static Type GetAny(string name) => Single(name, Find(name, abstractToo: true));

    private static Type Single(string name, IReadOnlyList<Type> found) => found switch
    {
        [var type] => type,
        [] => throw new FormatException($"there is no component class {name}{Similar(name)}"),
        var several => throw new FormatException($"{name} may be {string.Join(" or ", several.Select(static type => type.FullName))}: say which"),
    };

    public static IReadOnlyList<Type> Find(string name, bool abstractToo = false)
    {
        lock (ByName)
        {
            foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
            {
                if (!assembly.IsDynamic && Read.Add(assembly) && KnowsEngine(assembly))
                    ReadNames(assembly);
            }

            var shortName = name[(name.LastIndexOf('.') + 1)..];
            return [.. from known in ByName.GetValueOrDefault(shortName) ?? []
                where shortName == name || known.FullName == name
                let type = known.Assembly.GetType(known.FullName)
                where IsComponent(type, abstractToo)
                select type];
        }
    }

    /// <summary>Has .NET gather what it knows of a class, so that nobody waits for it later. From any thread.</summary>
    internal static void Learn(string name)
    {
        foreach (var type in Find(name))
        {
            StoredMembers.Learn(type);
            _ = type.GetProperties();
            _ = type.GetEvents();
        }
    }

    /// <summary>Names that were perhaps meant, as the end of a sentence.</summary>
    private static string Similar(string name)
    {
        var close = ByName.Keys
            .Where(known => known.Contains(name, StringComparison.OrdinalIgnoreCase) || name.Contains(known, StringComparison.OrdinalIgnoreCase))
            .Where(static known => ByName[known].Exists(static found => IsComponent(found.Assembly.GetType(found.FullName))))
            .Take(5).ToArray();
        return close.Length == 0 ? "" : $"; there is {string.Join(", ", close)}";
    }

    private static bool IsComponent(Type? type, bool abstractToo = false) =>
        type is { IsGenericTypeDefinition: false } && (abstractToo || !type.IsAbstract) && typeof(Component).IsAssignableFrom(type);

    private static bool KnowsEngine(Assembly assembly) =>
        assembly == typeof(Component).Assembly || Array.Exists(assembly.GetReferencedAssemblies(), static name => name.Name == EngineName);

    private static void ReadNames(Assembly assembly)
    {
        using var file = new PEReader(File.OpenRead(assembly.Location));
        var metadata = file.GetMetadataReader();
        foreach (var handle in metadata.TypeDefinitions)
        {
            var type = metadata.GetTypeDefinition(handle);
            if ((type.Attributes & TypeAttributes.Interface) != 0
                || (type.Attributes & (TypeAttributes.Abstract | TypeAttributes.Sealed)) == (TypeAttributes.Abstract | TypeAttributes.Sealed)
                || (type.Attributes & TypeAttributes.VisibilityMask) == TypeAttributes.NestedPrivate)
                continue;
            var name = metadata.GetString(type.Name);
            if (!ByName.TryGetValue(name, out var types))
                ByName.Add(name, types = []);
            types.Add((assembly, FullNameOf(metadata, type)));
        }
    }

    private static string FullNameOf(MetadataReader metadata, TypeDefinition type)
    {
        var name = metadata.GetString(type.Name);
        if (type.GetDeclaringType() is { IsNil: false } outer)
            return $"{FullNameOf(metadata, metadata.GetTypeDefinition(outer))}+{name}";
        return type.Namespace.IsNil ? name : $"{metadata.GetString(type.Namespace)}.{name}";
    }
}
