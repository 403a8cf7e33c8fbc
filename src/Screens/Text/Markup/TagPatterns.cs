using System.Text.RegularExpressions;

namespace Velmora.Screens.Texts;

/// <summary>Finds signs by all names that players may use for them, whatever their language.</summary>
internal static class TagPatterns
{
    private static readonly Dictionary<string, TagPattern> Known = [];

    /// <param name="pattern"># stands for the name, \1 for the same one again.</param>
    /// <returns>One for each name.</returns>
    public static IEnumerable<TagPattern> Find(string tagId, string pattern, RegexOptions options = RegexOptions.None)
    {
        var names = StageServiceProvider.Get<IBBCodesService>().GetAllCodesForKey(tagId) ?? [];
        return (pattern.Contains('#') ? names : names.Take(1)).Select(name => Find(name));

        TagPattern Find(string name)
        {
            var whole = pattern.Replace("#", $"({Regex.Escape(name)})", StringComparison.Ordinal);
            if (!Known.TryGetValue(whole, out var known))
            {
                var end = pattern.EndsWith(@"\[/\1\]", StringComparison.Ordinal) ? $"[/{name}]" : "";
                Known.Add(whole, known = new(new(whole, options | RegexOptions.IgnoreCase | RegexOptions.CultureInvariant), end));
            }

            return known;
        }
    }

    public static string Wrap(string tagId, string text)
    {
        var name = StageServiceProvider.Get<IBBCodesService>().GetTranslationForTag(tagId);
        return $"[{name}]{text}[/{name}]";
    }
}

/// <summary>A sign by one of its names.</summary>
/// <param name="End">Nothing for a sign without an end.</param>
internal sealed record TagPattern(Regex Regex, string End)
{
    /// <summary>
    /// How much of a text can hold such signs. Each beginning behind the last end would be looked through to the end of the text, and
    /// thousands of them would stop their readers' game.
    /// </summary>
    public int Reach(string text) => text.LastIndexOf(End, StringComparison.OrdinalIgnoreCase) is >= 0 and var last ? last + End.Length : 0;
}
