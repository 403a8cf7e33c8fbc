using System.IO;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Velmora.Framework;

namespace Velmora.Tests.Client.Texts;

/// <summary>Where views and code ask for a text, and where they speak themselves although they shouldn't.</summary>
/// <param name="IsBeginning">The rest of the key is put in at run time.</param>
internal sealed partial record TextUses(string File, string Key, bool IsBeginning)
{
    private const int ShortestBeginning = 5;

    /// <summary>What testers read is English alone.</summary>
    private static readonly string ForTesters = $"{Path.DirectorySeparatorChar}testing{Path.DirectorySeparatorChar}";

    /// <summary>The samples of the kit show made-up things.</summary>
    private static readonly (string Name, string Content)[] Views =
        [.. Read(ViewLibrary.Folder, "*.xml").Where(static file => !file.Name.StartsWith("sample", StringComparison.Ordinal) && file.Name is not ("components.xml" or "states.xml"))];

    private static readonly (string Name, string Content)[] Code =
        [.. new[] { "Framework", "Game", "Screens" }.SelectMany(static room => Read(Path.Combine(Repository(), "src", room), "*.cs"))];

    public static IEnumerable<TextUses> All() =>
        Find(Views, KeyInView()).Concat(Find(Code, KeyInCode())).Select(static found => new TextUses(found.File, found.Match.Groups[1].Value, found.Match.Groups[2].Success));

    /// <summary>Those of the keys that stand nowhere, neither whole nor with their beginning.</summary>
    /// <param name="texts">They ask for others, too.</param>
    public static IEnumerable<string> Idle(IEnumerable<string> keys, IEnumerable<string> texts)
    {
        var whole = Find([.. Views, .. Code], Quoted()).Select(static found => found.Match.Groups[1].Value).Concat(All().Where(static use => !use.IsBeginning).Select(static use => use.Key)).ToHashSet();
        var beginnings = whole.Select(static text => text.Split('{')[0]).Concat(texts.SelectMany(static text => KeyInText().Matches(text)).Select(static match => match.Groups[1].Value))
            .Concat(All().Where(static use => use.IsBeginning).Select(static use => use.Key)).Where(static text => text.Length >= ShortestBeginning).ToHashSet();
        return keys.Where(key => !whole.Contains(key) && !Enumerable.Range(ShortestBeginning, Math.Max(0, key.Length - ShortestBeginning)).Any(end => beginnings.Contains(key[..end])));
    }

    /// <summary>Words that the player would read in one language only.</summary>
    public static IEnumerable<string> Spoken()
    {
        // Whatever attribute holds a translated text anywhere holds texts; a name is mostly that of a node.
        var attributes = Find(Views, Attribute()).Where(static found => found.Match.Groups[2].Value.StartsWith("{t:", StringComparison.Ordinal))
            .Select(static found => found.Match.Groups[1].Value).Where(static attribute => attribute != "name").ToHashSet();
        var inViews = Find(Views, Attribute()).Where(found => attributes.Contains(found.Match.Groups[1].Value) && Word().IsMatch(InBraces().Replace(found.Match.Groups[2].Value, "")));
        return inViews.Concat(Find(Code, ShownInCode()).Where(static found => Word().IsMatch(InBraces().Replace(found.Match.Groups[1].Value, ""))))
            .Select(static found => $"{found.File}: {found.Match.Value}");
    }

    private static IEnumerable<(string File, Match Match)> Find((string Name, string Content)[] files, Regex pattern) =>
        files.SelectMany(file => pattern.Matches(file.Content).Select(match => (file.Name, match)));

    private static IEnumerable<(string Name, string Content)> Read(string folder, string pattern) =>
        Directory.EnumerateFiles(folder, pattern, SearchOption.AllDirectories)
            .Where(static file => !file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}", StringComparison.Ordinal))
            .Where(static file => !file.Contains(ForTesters, StringComparison.OrdinalIgnoreCase))
            .Select(static file => (Path.GetFileName(file), System.IO.File.ReadAllText(file)));

    private static string Repository([CallerFilePath] string here = "") => Path.GetFullPath(Path.Combine(Path.GetDirectoryName(here)!, "../../../.."));

    [GeneratedRegex(@"\bt:([A-Za-z0-9_.\-]+)(\{)?")]
    private static partial Regex KeyInView();

    [GeneratedRegex(@"(?:DoTranslate|ShowToastWarning|Toasts\.(?:Success|Warning|Error))\(\$?""([^""{]+)(\{|"" \+)?")]
    private static partial Regex KeyInCode();

    [GeneratedRegex(@"TranslateSuffixFor\|([\w.]+)")]
    private static partial Regex KeyInText();

    [GeneratedRegex(@"""([^""\n]*)""")]
    private static partial Regex Quoted();

    [GeneratedRegex(@"([\w.]+)=""([^""]*)""")]
    private static partial Regex Attribute();

    [GeneratedRegex(@"\{(?:[^{}]|\{[^{}]*\})*\}")]
    private static partial Regex InBraces();

    [GeneratedRegex(@"(?!Velmora)\b\p{L}{2,}")]
    private static partial Regex Word();

    /// <summary>What a message says, or a property whose name tells that it is read.</summary>
    [GeneratedRegex(@"(?:ShowMessage\(|\b(?:Text|Title|Second|Reason|Placeholder|\w+(?:Text|Title|Reason))\s*=>?\s*(?:[^;""\n(]*\?\s*)?)\$?""([^""\n]*)""")]
    private static partial Regex ShownInCode();
}
