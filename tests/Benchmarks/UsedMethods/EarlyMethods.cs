using System.IO;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Velmora.Tests.Benchmarks;

/// <summary>
/// What .NET compiled before anybody could listen: most programs begin with the same few hundred methods. It keeps a list for
/// profilers, with their names instead of handles, so all of one name are taken.
/// </summary>
internal static partial class EarlyMethods
{
    /// <summary>Makes .NET write the list.</summary>
    public const string Setting = "DOTNET_PerfMapEnabled";

    private const BindingFlags Declared = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance;

    public static IEnumerable<nint> Find()
    {
        var assemblies = AppDomain.CurrentDomain.GetAssemblies().Where(static assembly => !assembly.IsDynamic).ToLookup(References.NameOf);
        return from line in File.ReadLines(Path.Combine(Path.GetTempPath(), $"perf-{Environment.ProcessId}.map"))
               let method = MethodName().Match(line)
               where method.Success
               from assembly in assemblies[method.Groups["assembly"].Value]
               let type = assembly.GetType(method.Groups["type"].Value)
               where type is { ContainsGenericParameters: false }
               from member in type.GetMember(method.Groups["name"].Value, MemberTypes.Method | MemberTypes.Constructor, Declared).Cast<MethodBase>()
               where !member.ContainsGenericParameters && member.GetMethodBody() is not null
               select member.MethodHandle.Value;
    }

    // 7f12a0 5c instance bool [System.Console] System.IO.ConsoleStream::get_CanWrite()[Optimized]
    [GeneratedRegex(@" \[(?<assembly>[\w.]+)\] (?<type>[^ ]+)::(?<name>[^ (]+)\(")]
    private static partial Regex MethodName();
}
