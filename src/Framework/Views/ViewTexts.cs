using RADadedudev;

namespace Velmora.Framework;

/// <summary>Where views get the texts of their keys. The game puts its translation here, grammar and filters included.</summary>
public static class ViewTexts
{
    public delegate string TextLookup(string key, IReadOnlyList<(string Name, string Value)> values);

    static ViewTexts() => ProcessState.OnReset(static () => Lookup = LookUpPlainly);

    public static TextLookup Lookup { get; set; } = LookUpPlainly;

    // A key without a text shows itself, so that it is noticed.
    private static string LookUpPlainly(string key, IReadOnlyList<(string Name, string Value)> values)
    {
        var text = Config.language.TryGetValue(key, out var found) || Config.fallbackLanguage.TryGetValue(key, out found) ? found : key;
        foreach (var (name, value) in values)
            text = text.Replace("{{" + name + "}}", value, StringComparison.Ordinal);
        return text;
    }
}
