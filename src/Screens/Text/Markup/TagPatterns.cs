using System.Text.RegularExpressions;

namespace Velmora.Screens.Texts;

/// <summary>Finds signs by all names that players may use for them, whatever their language.</summary>
internal static class TagPatterns
{
    private static readonly Dictionary<string, Regex> Known = [];

    /// <param name="pattern"># stands for the names, \1 for the one that was found.</param>
    /// <returns>None for a sign without a name.</returns>
    public static Regex? Find(string tagId, string pattern, RegexOptions options = RegexOptions.None)
    {
        if (StageServiceProvider.Get<IBBCodesService>().GetAllCodesForKey(tagId) is not { Count: > 0 } names)
            return null;
        var whole = pattern.Replace("#", $"({string.Join('|', names.Select(Regex.Escape))})", StringComparison.Ordinal);
        if (!Known.TryGetValue(whole, out var regex))
            Known.Add(whole, regex = new(whole, options | RegexOptions.IgnoreCase | RegexOptions.CultureInvariant));
        return regex;
    }

    public static string Wrap(string tagId, string text)
    {
        var name = StageServiceProvider.Get<IBBCodesService>().GetTranslationForTag(tagId);
        return $"[{name}]{text}[/{name}]";
    }
}
