/*
 * Yields the texts of the embedded resources whose names begin with the given folder, one by one,
 * so each reader is closed before the next is opened.
 */
using System.IO;

namespace Velmora.Tests.World;

/// <summary>The contract's files, which lie in the test's assembly.</summary>
internal static class Resources
{
    public static IEnumerable<string> Read(string folder)
    {
        var assembly = typeof(Resources).Assembly;
        foreach (var name in assembly.GetManifestResourceNames().Where(name => name.StartsWith(folder, StringComparison.Ordinal)))
        {
            using var reader = new StreamReader(assembly.GetManifestResourceStream(name)!);
            yield return reader.ReadToEnd();
        }
    }
}
