/*
 * Reads a table embedded in the assembly line by line as the caller goes on, so a missing table
 * throws only at the first line asked for, not at the call.
 */
using System.IO;

namespace Velmora.Pictures;

/// <summary>The tables that lie inside the program.</summary>
internal static class Texts
{
    public static IEnumerable<string> Lines(string name)
    {
        using var stream = typeof(Texts).Assembly.GetManifestResourceStream(name + ".txt") ?? throw new InvalidOperationException($"The table \"{name}\" is missing.");
        using var reader = new StreamReader(stream);
        while (reader.ReadLine() is { } line)
            yield return line;
    }
}
