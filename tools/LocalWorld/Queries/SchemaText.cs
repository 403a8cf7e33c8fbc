/*
 * Joins the assembly's embedded resources under schema/ into one text, read anew at each call and
 * sorted by name, so that the order in which the assembly lists them doesn't matter.
 */
using System.IO;
using System.Text;

namespace Velmora.LocalWorld.Queries;

/// <summary>The contract's types, as they stand in its files.</summary>
internal static class SchemaText
{
    public static string Read()
    {
        var assembly = typeof(SchemaText).Assembly;
        var text = new StringBuilder();
        foreach (var name in assembly.GetManifestResourceNames().Where(name => name.StartsWith("schema/", StringComparison.Ordinal)).Order())
        {
            using var reader = new StreamReader(assembly.GetManifestResourceStream(name)!);
            text.AppendLine(reader.ReadToEnd());
        }
        return text.ToString();
    }
}
