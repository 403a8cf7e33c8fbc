using System.Text.RegularExpressions;

namespace Velmora.LocalWorld.Data;

/// <summary>
/// What the world says when it refuses or reports, in the language of whoever reads it. It is kept in English, as nobody knows
/// who will read it when it is written; a sentence that the table lacks stays English.
/// </summary>
internal static partial class Sentences
{
    // A # stands for a name or a number.
    private static readonly List<(Regex English, Wording Sentence)> Patterns = [];
    private static readonly Dictionary<string, Wording> Whole = [];

    static Sentences()
    {
        var ofAlliances = new[] { "alliance-open", "alliance-members" }.SelectMany(LetterText.For)
            .Select(static letter => new Wording(NameInText().Replace(letter.Text.English, "#"), NameInText().Replace(letter.Text.German, "#")));
        foreach (var sentence in Table.Read("sentences.tsv").Rows.Select(static row => row.Wording()).Concat(ofAlliances))
        {
            if (sentence.English.Contains('#', StringComparison.Ordinal))
                Patterns.Add((new($"^{Regex.Escape(sentence.English).Replace("\\#", "(.+)", StringComparison.Ordinal)}$", RegexOptions.CultureInvariant), sentence));
            else
                Whole.Add(sentence.English, sentence);
        }
        foreach (var name in Catalogue.Buildings.Select(static building => building.Wording)
            .Concat(ArtefactType.All.Select(static artefact => artefact.Name)).Concat(AdventureTable.AllPlaces).Concat(Names.Oases))
            Whole.TryAdd(name.English, name);
    }

    public static string Translate(string message)
    {
        if (Whole.TryGetValue(message, out var sentence))
            return sentence;
        foreach (var (english, pattern) in Patterns)
        {
            if (english.Match(message) is { Success: true } match)
                return Fill(pattern, match);
        }

        return message;
    }

    [GeneratedRegex(@"\{\w+\}")]
    private static partial Regex NameInText();

    private static string Fill(string sentence, Match match)
    {
        var parts = sentence.Split('#');
        return string.Concat(parts.Select((part, i) => i == 0 ? part : (Whole.TryGetValue(match.Groups[i].Value, out var name) ? name : match.Groups[i].Value) + part));
    }
}
