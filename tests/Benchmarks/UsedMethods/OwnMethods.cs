using System.Reflection;

namespace Velmora.Tests.Benchmarks;

/// <summary>
/// All methods of the game itself, used or not: nobody taps everything while it is recorded. .NET is much larger, and most of it is never
/// called.
/// </summary>
internal static class OwnMethods
{
    private const BindingFlags Declared = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance;

    public static IEnumerable<nint> Find() =>
        from assembly in AppDomain.CurrentDomain.GetAssemblies()
        where References.NameOf(assembly) is { } name && name.StartsWith("Velmora.", StringComparison.Ordinal) && !name.StartsWith("Velmora.Tests.", StringComparison.Ordinal)
        from type in assembly.GetTypes()
        where !type.ContainsGenericParameters
        from method in type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared))
        where !method.ContainsGenericParameters && method.GetMethodBody() is not null
        select method.MethodHandle.Value;
}
