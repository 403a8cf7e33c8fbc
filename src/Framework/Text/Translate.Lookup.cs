using System.Text.RegularExpressions;
using Velmora.Framework;

namespace RADadedudev;

// The texts of the game by their keys. "{{name}}" in a text stands for a value, "{{name|Filter|1}}" for what a text filter makes
// of it, "[name=1:text]" is shown for some numbers only.
public sealed partial class Translate
{
    private static readonly Dictionary<string, string[]> cachedReplacementVars = [];

    /// <param name="translatedText">Markup with the client's own tags; names that lead somewhere still stand in braces, for an interpreter beside the label.</param>
    /// <param name="needsUpdateInterval">Frames after which it may read differently, for a countdown in it; 0 for never.</param>
    public sealed record TranslationResult(string translatedText, int needsUpdateInterval = 0);

    /// <summary>In the player's language, else in the fallback language; a key that neither has is shown between exclamation marks.</summary>
    /// <param name="replacements">
    /// Numbers as the wire writes them. A name in the text without a value of its own takes the last one whose name it contains,
    /// else it goes away.
    /// </param>
    public static string DoTranslate(string key, IReadOnlyDictionary<string, string?>? replacements = null)
    {
        if (Find(key) is not { } text)
            return Missing(key);
        var names = NamesIn(text);
        return names.Length == 0
            ? text
            : new Substitution(text, keepsLinks: false, hasGrammar: false).Run([.. names], Array.ConvertAll(names, name => ValueFor(name, replacements))).translatedText;
    }

    /// <summary>A newer server may name things for which there is no text here.</summary>
    public static bool Has(string key) => Find(key) is not null;

    public static string DoTranslate(string key, string replaceKey, string? replaceValue) =>
        DoTranslate(key, new Dictionary<string, string?> { [replaceKey] = replaceValue });

    /// <summary>A text for a label that can show links and be written again.</summary>
    /// <param name="replacementKeys">Names that have values, in braces or in brackets alone.</param>
    /// <param name="replacementFilters">Filters for names that stand in the text without one.</param>
    public static TranslationResult InnerUpdateTranslation(
        string completeKey, IReadOnlyList<string> replacementKeys, IReadOnlyList<string?> replacementContent, IReadOnlyList<string?>? replacementFilters = null)
    {
        if (Find(completeKey) is not { } text)
            return new(completeKey.Length == 0 ? "" : Missing(completeKey));

        var values = new Dictionary<string, string?>();
        for (var i = 0; i < replacementKeys.Count; i++)
            values[replacementKeys[i]] = replacementContent[i];
        var names = NamesIn(text).Union(replacementKeys).ToArray();
        return new Substitution(text, keepsLinks: true, hasGrammar: true).Run(
            names, Array.ConvertAll(names, name => ValueFor(name, values)), name => FilterFor(name, replacementKeys, replacementFilters));
    }

    internal static string? Find(string key) =>
        Config.language.TryGetValue(key, out var text) || Config.fallbackLanguage.TryGetValue(key, out text) ? text : null;

    private static string Missing(string key) => $"!!{key}!!";

    private static string? FilterFor(string name, IReadOnlyList<string> names, IReadOnlyList<string?>? filters)
    {
        for (var i = 0; i < filters?.Count; i++)
        {
            if (names[i] == name)
                return filters[i];
        }

        return null;
    }

    private static string ValueFor(string name, IReadOnlyDictionary<string, string?>? replacements)
    {
        if (replacements is null)
            return "";
        return (replacements.TryGetValue(name, out var value)
            ? value
            : replacements.LastOrDefault(replacement => name.Contains(replacement.Key, StringComparison.Ordinal)).Value) ?? "";
    }

    private static string[] NamesIn(string text)
    {
        if (!cachedReplacementVars.TryGetValue(text, out var names))
            cachedReplacementVars.Add(text, names = [.. Names().Matches(text).Select(static match => match.Groups[1].Value)]);
        return names;
    }

    [GeneratedRegex(@"\{\{([A-Za-z0-9\-|,._]+)\}\}")]
    private static partial Regex Names();
}
