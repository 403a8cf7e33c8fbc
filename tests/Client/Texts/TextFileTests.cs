/*
 * Checks the language files as plain text, without starting a client. The lines of both languages
 * are read once into static fields, and the English keys are the measure for everything else.
 * Views and sources are searched with regular expressions for the keys they ask for, and the
 * translation is held against the English lines. A last check compares the notation of values and
 * conditions with what the patterns at the end allow.
 */
using System.IO;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Velmora.Engine;
using Velmora.Framework;
using Velmora.Screens.Texts;

namespace Velmora.Tests.Client.Texts;

/// <summary>The language files against the views and the code that ask for texts.</summary>
public sealed partial class TextFileTests
{
    /// <summary>
    /// The desktop and the mobile file count as one list, so a key that is in both is reported as
    /// standing twice.
    /// </summary>
    private static readonly string[] English = [.. Lines("language.en-US"), .. Lines("language.mobile.en_US")];
    private static readonly string[] German = [.. Lines("language.de-DE"), .. Lines("language.mobile.de_DE")];
    /// <summary>
    /// Has to stay below English, as static fields are set in the order in which they are written.
    /// </summary>
    private static readonly HashSet<string> Keys = [.. English.Select(KeyOf)];

    [Fact]
    public void Every_text_that_a_view_or_a_class_asks_for_is_there()
    {
        var missing = new List<string>();
        foreach (var (file, key, isBeginning) in Asked())
        {
            // A key that goes on with a computed part cannot be looked up whole: for
            // "allgemein.gid{type}" it is enough that some key starts with "allgemein.gid".
            if (isBeginning ? !Keys.Any(known => known.StartsWith(key, StringComparison.Ordinal)) : !Keys.Contains(key))
                missing.Add($"{file}: {key}{(isBeginning ? "…" : "")}");
        }

        Assert.True(missing.Count == 0, string.Join(Environment.NewLine, missing));
    }

    [Fact]
    public void No_key_stands_twice()
    {
        foreach (var language in new[] { English, German })
            Assert.Empty(language.Select(KeyOf).CountBy(static key => key).Where(static pair => pair.Value > 1).Select(static pair => pair.Key));
    }

    /// <summary>
    /// The unknown key is tested first, so First always finds an English line when the values are
    /// compared.
    /// </summary>
    [Fact]
    public void A_translation_has_no_texts_that_nobody_knows_and_the_same_values() =>
        Assert.DoesNotContain(German, static line => !Keys.Contains(KeyOf(line)) || !ValuesOf(line).SetEquals(ValuesOf(English.First(other => KeyOf(other) == KeyOf(line)))));

    [Fact]
    public void Every_text_is_written_as_the_client_reads_it()
    {
        // Has to run before the lines are checked, because IsFilter accepts only names that are
        // registered by then.
        GameTextFilters.Add();
        // Of a value's filters only the first name is looked up. A condition is broken when it
        // opens but does not match as a whole: "[n=1:day]" counts 1 and 1, "[n=1 day]" counts 1
        // and 0.
        var wrong = English.Concat(German).Where(static line =>
            Braces().Matches(line).Any(static match => !Value().IsMatch(match.Value) || !IsFilter(match.Value.Trim('{', '}').Split('|').ElementAtOrDefault(1)))
            || Condition().Count(line) != WholeCondition().Count(line));
        Assert.Empty(wrong);
    }

    private static bool IsFilter(string? name) => name is null || TextFilterKinds.ByShortName.ContainsKey(name);

    /// <summary>
    /// As a set, so a translation may change the order of the values or repeat one.
    /// </summary>
    private static HashSet<string> ValuesOf(string line) => [.. Braces().Matches(line).Select(static match => match.Value)];

    /// <summary>
    /// A line without a semicolon throws here, as the index is then -1.
    /// </summary>
    private static string KeyOf(string line) => line[..line.IndexOf(';', StringComparison.Ordinal)];

    private static IEnumerable<string> Lines(string name) => File.ReadLines(Assets.Find($"texts/{name}.txt")!).Where(static line => line.Length > 0);

    private static IEnumerable<(string File, string Key, bool IsBeginning)> Asked()
    {
        // Samples of the kit speak for themselves, and a part's inputs are no keys yet.
        foreach (var file in Directory.EnumerateFiles(ViewLibrary.Folder, "*.xml", SearchOption.AllDirectories))
        {
            foreach (Match match in InView().Matches(File.ReadAllText(file)))
                yield return (Path.GetFileName(file), match.Groups[1].Value, match.Groups[2].Success);
        }

        foreach (var file in Directory.EnumerateFiles(Path.Combine(Repository(), "src"), "*.cs", SearchOption.AllDirectories))
        {
            if (file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}", StringComparison.Ordinal))
                continue;
            foreach (Match match in InCode().Matches(File.ReadAllText(file)))
                yield return (Path.GetFileName(file), match.Groups[1].Value, match.Groups[2].Success);
        }
    }

    /// <summary>
    /// The compiler fills in the path of this source file, and three folders up from its own is the
    /// root; the sources must therefore be present where the tests run.
    /// </summary>
    private static string Repository([CallerFilePath] string here = "") => Path.GetFullPath(Path.Combine(Path.GetDirectoryName(here)!, "../../.."));

    [GeneratedRegex(@"\{\{.*?\}\}")]
    private static partial Regex Braces();

    [GeneratedRegex(@"^\{\{\w+(\|[\w.]+){0,3}\}\}$")]
    private static partial Regex Value();

    [GeneratedRegex(@"\[\w+[=!<>%#]")]
    private static partial Regex Condition();

    /// <summary>
    /// Takes a digit or a range after an optional operation with a number, such as
    /// "[n%10=2-4:text]".
    /// </summary>
    [GeneratedRegex(@"\[\w+([%#]\d+)?[=!<>]\d(-\d)?:[^\]]*\]")]
    private static partial Regex WholeCondition();

    [GeneratedRegex(@"\bt:([A-Za-z0-9_.\-]+)(\{)?")]
    private static partial Regex InView();

    /// <summary>
    /// The second group matches when a brace or a plus follows, which marks the key as a mere
    /// beginning.
    /// </summary>
    [GeneratedRegex(@"(?:DoTranslate|ShowToastWarning)\(\$?""([^""{]+)(\{|"" \+)?")]
    private static partial Regex InCode();
}
