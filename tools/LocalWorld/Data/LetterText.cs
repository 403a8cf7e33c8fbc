/*
 * Groups the letters by occasion once, in both languages. Fill replaces each {key} in the order of
 * the names, so a later name also applies inside values already put in.
 */
namespace Velmora.LocalWorld.Data;

/// <summary>What neighbours write, by the occasion.</summary>
internal sealed record LetterText(Wording Subject, Wording Text)
{
    private static readonly ILookup<string, LetterText> Texts =
        Table.Read("letters.tsv").Rows.ToLookup(row => row.Text("occasion"), row => new LetterText(row.Wording(), row.Wording("text_en", "text_de")));

    /// <summary>
    /// An unknown occasion gives an empty list.
    /// </summary>
    public static IReadOnlyList<LetterText> For(string occasion) => [.. Texts[occasion]];

    /// <summary>Puts names into a text.</summary>
    public static string Fill(string text, IEnumerable<KeyValuePair<string, string>> names) =>
        names.Aggregate(text, static (filled, name) => filled.Replace($"{{{name.Key}}}", name.Value, StringComparison.Ordinal));
}
