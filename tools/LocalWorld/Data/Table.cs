/*
 * Reads a tab-separated table that is embedded in the assembly under its file name. Read loads all
 * lines as plain strings, and Rows wraps each in a Row, which finds a cell by its column's name
 * and converts it only when asked. A malformed number therefore fails where it is used, not in
 * Read.
 */
using System.Globalization;
using System.IO;

namespace Velmora.LocalWorld.Data;

/// <summary>A table of the world's data: tab-separated, its first line names the columns.</summary>
internal sealed class Table
{
    private readonly string[] columns;
    private readonly List<string[]> lines;

    private Table(string[] columns, List<string[]> lines) => (this.columns, this.lines) = (columns, lines);

    /// <summary>
    /// Lazy: each pass makes new Row values over the same cells.
    /// </summary>
    public IEnumerable<Row> Rows => lines.Select(line => new Row(this, line));

    public static Table Read(string name)
    {
        using var stream = typeof(Table).Assembly.GetManifestResourceStream(name)
            ?? throw new FileNotFoundException($"The world has no table \"{name}\".");
        using var reader = new StreamReader(stream);
        var columns = reader.ReadLine()!.Split('\t');
        var lines = new List<string[]>();
        while (reader.ReadLine() is { } line)
            lines.Add(line.Split('\t'));
        return new Table(columns, lines);
    }

    /// <summary>One line, read by the names of its columns.</summary>
    internal readonly struct Row(Table table, string[] cells)
    {
        /// <summary>
        /// A column that the header lacks gives index -1, so a misspelt name throws instead of
        /// passing as empty.
        /// </summary>
        public string Text(string column) => cells[Array.IndexOf(table.columns, column)];

        public Wording Wording(string english = "english", string german = "german") => new(Text(english), Text(german));

        /// <summary>
        /// An empty cell counts as 0. The invariant culture keeps the result independent of the
        /// machine's language.
        /// </summary>
        public int Int(string column) => Text(column) is { Length: > 0 } text ? int.Parse(text, CultureInfo.InvariantCulture) : 0;

        public double Number(string column) => Text(column) is { Length: > 0 } text ? double.Parse(text, CultureInfo.InvariantCulture) : 0;

        /// <summary>
        /// With the prefix "research_" it reads research_wood to research_crop.
        /// </summary>
        public Goods Goods(string prefix = "") =>
            new(Int(prefix + "wood"), Int(prefix + "clay"), Int(prefix + "iron"), Int(prefix + "crop"));

        /// <summary>Numbers with blanks between them.</summary>
        public int[] Ints(string column, char separator = ' ') =>
            [.. Text(column).Split(separator, StringSplitOptions.RemoveEmptyEntries).Select(part => int.Parse(part, CultureInfo.InvariantCulture))];
    }
}
