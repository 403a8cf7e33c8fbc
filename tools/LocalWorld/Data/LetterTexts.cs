/*
 * Groups one text column of letters.tsv by occasion; For gives an empty list for an unknown one.
 */
namespace Velmora.LocalWorld.Data;

/// <summary>What neighbours write, by the occasion.</summary>
internal static class LetterTexts
{
    private static readonly ILookup<string, string> Texts = Table.Read("letters.tsv").Rows.ToLookup(row => row.Text("occasion"), row => row.Text("text"));

    public static IReadOnlyList<string> For(string occasion) => [.. Texts[occasion]];
}
