using System.Text.RegularExpressions;

namespace Velmora.LocalWorld.Data;

/// <summary>What the world says when it refuses, in the language of whoever asked. A sentence that the table lacks stays English.</summary>
internal static class Refusals
{
    // A # stands for a name or a number.
    private static readonly List<(Regex English, Wording Sentence)> Patterns = [];
    private static readonly Dictionary<string, Wording> Sentences = [];

    static Refusals()
    {
        foreach (var sentence in Table.Read("refusals.tsv").Rows.Select(static row => row.Wording()))
        {
            if (sentence.English.Contains('#', StringComparison.Ordinal))
                Patterns.Add((new($"^{Regex.Escape(sentence.English).Replace("\\#", "(.+)", StringComparison.Ordinal)}$", RegexOptions.CultureInvariant), sentence));
            else
                Sentences.Add(sentence.English, sentence);
        }
    }

    public static string Translate(string message)
    {
        if (Sentences.TryGetValue(message, out var sentence))
            return sentence;
        foreach (var (english, pattern) in Patterns)
        {
            if (english.Match(message) is { Success: true } match)
                return Fill(pattern, match);
        }

        return message;
    }

    private static string Fill(string sentence, Match match)
    {
        var parts = sentence.Split('#');
        return string.Concat(parts.Select((part, i) => i == 0 ? part : match.Groups[i].Value + part));
    }
}
