/*
 * Checks the language files for missing, repeated and malformed texts, and views and code for
 * untranslated words. The lines of both languages are read once into static fields, with English
 * as the measure for the rest. Each test collects descriptions of what is wrong and hands them to
 * Nothing, which fails with the whole list; TextUses finds the places that ask for texts.
 */
using System.IO;
using System.Text.RegularExpressions;
using Velmora.Framework;
using Velmora.Screens.Texts;

namespace Velmora.Tests.Client.Texts;

/// <summary>The language files against each other, and against the views and the code that ask for texts.</summary>
public sealed partial class TextFileTests(ITestOutputHelper output)
{
    /// <summary>
    /// Both files of a language are joined, so a key that stands in each of them counts as a
    /// repeat.
    /// </summary>
    private static readonly Dictionary<string, string[]> Languages = new()
    {
        ["en-US"] = [.. Lines("language.en-US"), .. Lines("language.mobile.en_US")],
        ["de-DE"] = [.. Lines("language.de-DE"), .. Lines("language.mobile.de_DE")],
    };

    /// <summary>
    /// Static fields are set in the order they are written: this one needs Languages above it, and
    /// Keys below needs this one.
    /// </summary>
    private static readonly string[] English = Languages["en-US"];
    private static readonly HashSet<string> Keys = [.. English.Select(KeyOf)];

    [Fact]
    public void Every_text_that_a_view_or_a_class_asks_for_is_there()
    {
        // Where only the beginning of a key is known, one key that starts with it is enough:
        // building_text is met by building_text14.
        var missing = TextUses.All().Where(static use => !(use.IsBeginning ? Keys.Any(key => key.StartsWith(use.Key, StringComparison.Ordinal)) : Keys.Contains(use.Key)));
        Nothing(missing.Select(static use => $"{use.File}: {use.Key}{(use.IsBeginning ? "…" : "")}"));

        // Not a fault: a text may be there before its window.
        output.WriteLine("Nobody asks for: " + string.Join(", ", TextUses.Idle(Keys, English)));
    }

    [Fact]
    public void Every_language_has_each_text_once_with_the_same_values()
    {
        var english = English.ToDictionary(KeyOf, ValuesOf);
        foreach (var (language, lines) in Languages)
        {
            Nothing(lines.CountBy(KeyOf).Where(static pair => pair.Value > 1).Select(pair => $"{language} has {pair.Key} {pair.Value} times"));
            Nothing(Keys.Except(lines.Select(KeyOf)).Select(key => $"{language} lacks {key}"));
            Nothing(lines.Select(KeyOf).Except(Keys).Select(key => $"{language} has {key}, which English lacks"));
            // The check above has already failed on keys that English lacks, so this look-up finds
            // its entry. Sets are compared, so a language may reorder or repeat its values.
            Nothing(lines.Where(line => !ValuesOf(line).SetEquals(english[KeyOf(line)])).Select(line => $"{language} has other values than English: {line}"));
        }
    }

    [Fact]
    public void Every_text_is_written_as_the_client_reads_it()
    {
        // Comes before the check, because IsFilter looks names up in the table of filters.
        GameTextFilters.Add();
        // Loose patterns find what looks like a value or a condition, and strict ones must then
        // agree. [n=1 day] counts as a begun condition but not as a whole one, so its line is
        // reported.
        Nothing(Languages.Values.SelectMany(static lines => lines).Where(static line =>
            Braces().Matches(line).Any(static match => !Value().IsMatch(match.Value) || !IsFilter(match.Value.Trim('{', '}').Split('|').ElementAtOrDefault(1)))
            || Condition().Count(line) != WholeCondition().Count(line)));
    }

    [Fact]
    public void No_text_stands_in_a_view_or_in_code() => Nothing(TextUses.Spoken());

    private static void Nothing(IEnumerable<string> wrong) => Assert.True(!wrong.Any(), string.Join(Environment.NewLine, wrong));

    /// <summary>
    /// Null means that the value has no filter, as in {{count}}.
    /// </summary>
    private static bool IsFilter(string? name) => name is null || TextFilterKinds.ByShortName.ContainsKey(name);

    /// <summary>The names of the values; through which filter each goes is up to the language.</summary>
    private static HashSet<string> ValuesOf(string line) => [.. Braces().Matches(line).Select(static match => match.Value.Trim('{', '}').Split('|')[0])];

    /// <summary>
    /// Needs a semicolon in the line, or the range throws; later semicolons belong to the text.
    /// </summary>
    private static string KeyOf(string line) => line[..line.IndexOf(';', StringComparison.Ordinal)];

    private static IEnumerable<string> Lines(string name) => File.ReadLines(Assets.Find($"texts/{name}.txt")!).Where(static line => line.Length > 0);

    [GeneratedRegex(@"\{\{.*?\}\}")]
    private static partial Regex Braces();

    [GeneratedRegex(@"^\{\{\w+(\|[\w.]+){0,3}\}\}$")]
    private static partial Regex Value();

    [GeneratedRegex(@"\[\w+[=!<>%#]")]
    private static partial Regex Condition();

    /// <summary>
    /// Bounds are single digits: [n=1-3:days] and [n%10=1:day] match, [n=12:days] does not.
    /// </summary>
    [GeneratedRegex(@"\[\w+([%#]\d+)?[=!<>]\d(-\d)?:[^\]]*\]")]
    private static partial Regex WholeCondition();
}
