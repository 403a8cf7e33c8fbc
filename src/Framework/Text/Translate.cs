using System.Text.RegularExpressions;

namespace RADadedudev;

/// <summary>The texts of the game by their keys.</summary>
public static partial class Translate
{
    /// <summary>In the player's language, else in the fallback language; a key that neither has is shown between exclamation marks.</summary>
    public static string DoTranslate(string key) => Find(key) ?? $"!!{key}!!";

    /// <summary>
    /// The same with values for the names that stand in double braces. A name without a value of its own takes the last one whose
    /// name it contains, else it goes away. What is put in is not searched for names again.
    /// </summary>
    public static string DoTranslate(string key, IReadOnlyDictionary<string, string?>? replacements) =>
        Find(key) is not { } text ? $"!!{key}!!" : Names().Replace(text, match => ValueOf(match.Groups[1].Value, replacements) ?? match.Value);

    public static string DoTranslate(string key, string replaceKey, string? replaceValue) =>
        DoTranslate(key, new Dictionary<string, string?> { [replaceKey] = replaceValue });

    private static string? Find(string key) =>
        Config.language.TryGetValue(key, out var text) || Config.fallbackLanguage.TryGetValue(key, out text) ? text : null;

    private static string? ValueOf(string name, IReadOnlyDictionary<string, string?>? replacements)
    {
        // A bar asks for a filter, which is no matter of values alone.
        if (name.Contains('|'))
            return null;
        if (replacements is null)
            return "";
        if (!replacements.TryGetValue(name, out var value))
            value = replacements.LastOrDefault(replacement => name.Contains(replacement.Key, StringComparison.Ordinal)).Value;
        return value ?? "";
    }

    [GeneratedRegex(@"\{\{([A-Za-z0-9\-|,._]+)\}\}")]
    private static partial Regex Names();
}
