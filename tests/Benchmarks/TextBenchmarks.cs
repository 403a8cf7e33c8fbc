/*
 * Times the translation of four kinds of text, from a plain one to one with a filter, and then
 * string.Format as a yardstick. The texts replace the language table of the whole process, and
 * each is looked up by its key, which also names its line in the output.
 */
using System.Globalization;

namespace Velmora.Tests.Benchmarks;

/// <summary>What it costs to put a text together, beside formatting the same without keys and filters.</summary>
internal static class TextBenchmarks
{
    private const int Times = 1_000_000;

    public static void Run()
    {
        Config.language = new Dictionary<string, string>
        {
            ["plain"] = "Back to the village",
            ["values"] = "{{current}}/{{total}} being raided",
            ["words"] = "{{n}} [n=1:village][n!1:villages]",
            ["filter"] = "You have {{gold|LongNumber}} gold",
        };
        // One set of values serves all four texts, so each translation is handed some that it
        // doesn't use.
        var values = new Dictionary<string, string?> { ["current"] = "3", ["total"] = "12", ["n"] = "12", ["gold"] = "12345" };
        foreach (var key in Config.language.Keys)
        {
            Measure.Run(key, Times, times =>
            {
                for (var i = 0; i < times; i++)
                    Translate.DoTranslate(key, values);
            });
        }

        // Makes the same text as the key "values" does: 3/12 being raided.
        Measure.Run("string.Format with two values", Times, static times =>
        {
            for (var i = 0; i < times; i++)
                _ = string.Format(CultureInfo.CurrentCulture, "{0}/{1} being raided", "3", "12");
        });
    }
}
