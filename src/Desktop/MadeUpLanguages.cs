using System.IO;
using System.Text;
using System.Text.RegularExpressions;
using Velmora.Engine;

namespace Velmora.Desktop;

/// <summary>
/// Languages that nobody speaks, made of the English texts: en-XA, whose words are 40 % longer, and ar-XB, which runs from right to
/// left. They show which screens have no room for a translation before there is one.
/// </summary>
public static partial class MadeUpLanguages
{
    private const float Growth = 0.4f;

    private const string Latin = "abcdefghijklmnopqrstuvwxyz";
    private const string Arabic = "ابكديفغهيجكلمنوبقرستوفوخيز";

    private static readonly Dictionary<string, Func<string, string>> Words = new() { ["en-XA"] = Lengthen, ["ar-XB"] = Turn };

    /// <summary>Made up, or one that there are texts in.</summary>
    public static bool CanSpeak(string language) => Words.ContainsKey(language) || Assets.Find($"texts/language.{language}.txt") is not null;

    /// <summary>The game that starts next speaks it; without a language, what the device remembers.</summary>
    public static void Speak(string? language)
    {
        if (language is null)
            return;
        if (Words.TryGetValue(language, out var word))
        {
            TextAssets.Add($"language.{language}", Translate("language.en-US", word));
            TextAssets.Add($"language.mobile.{language.Replace('-', '_')}", $"{Translate("language.mobile.en_US", word)}\nlanguage_{language};{language}");
        }

        Preferences.Plain.SetText("lang", language);
    }

    private static string Translate(string file, Func<string, string> word) =>
        string.Join('\n', File.ReadLines(Assets.Find($"texts/{file}.txt")!).Where(static line => line.Length > 0).Select(line => TranslateLine(line, word)));

    private static string TranslateLine(string line, Func<string, string> word)
    {
        // Signs that players write are no words.
        if (line.StartsWith("bbcode.", StringComparison.Ordinal))
            return line;
        var start = line.IndexOf(';', StringComparison.Ordinal) + 1;
        return line[..start] + Pieces().Replace(line[start..], match => match.Groups["word"].Success ? word(match.Value) : match.Value);
    }

    private static string Lengthen(string word)
    {
        var longer = new StringBuilder();
        var owed = 0.5f;
        foreach (var letter in word)
        {
            longer.Append(letter);
            owed += Growth;
            if (owed < 1)
                continue;
            longer.Append(char.ToLowerInvariant(letter));
            owed--;
        }

        return longer.ToString();
    }

    private static string Turn(string word) => string.Concat(word.Select(static letter => Latin.IndexOf(char.ToLowerInvariant(letter)) is >= 0 and var place ? Arabic[place] : letter));

    /// <summary>Values, the heads of conditions, markup, line breaks and addresses stay; the rest is words.</summary>
    [GeneratedRegex(@"\{\{.*?\}\}|\[\w+(?:[%#]\d+)?[=!<>]\d(?:-\d)?:|<[^>]*>|\\n|https?://\S+|(?<word>[A-Za-z]+)")]
    private static partial Regex Pieces();
}
