/*
 * Turns a short rule from a table cell into a building's effect at each level. The constructor
 * splits the rule once into a kind, its numbers and a rounding step. At computes from these, and
 * BuildingType calls it for every level from 0 up and keeps the results.
 */
using System.Globalization;

namespace Velmora.LocalWorld.Data;

/// <summary>How a building's effect grows with its level.</summary>
internal sealed class EffectRule
{
    private readonly string kind = "";
    private readonly double[] numbers = [];
    private readonly double first;
    private readonly double step;

    /// <summary>Reads "add 4", "mul 0.964 round 0.1", "pow 1.3 round 100" or "steps 10 15 20".</summary>
    public EffectRule(double first, string text)
    {
        this.first = first;
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0)
            return;

        kind = words[0];
        var rounded = Array.IndexOf(words, "round");
        // The numbers end where "round" begins: "mul 0.964 round 0.1" gives the numbers [0.964]
        // and the step 0.1.
        var end = rounded < 0 ? words.Length : rounded;
        numbers = [.. words[1..end].Select(Number)];
        step = rounded < 0 ? 0 : Number(words[rounded + 1]);
    }

    public double At(int level)
    {
        if (level < 1 || kind.Length == 0)
            return 0;

        // "steps" ignores the first effect and counts the thresholds reached: "steps 10 15 20"
        // gives 2 at level 15.
        var value = kind switch
        {
            "add" => first + numbers[0] * (level - 1),
            "mul" => first * Math.Pow(numbers[0], level - 1),
            "pow" => first * Math.Pow(level, numbers[0]),
            "steps" => numbers.Count(reached => level >= reached),
            _ => throw new FormatException($"Unknown effect rule \"{kind}\". Known are add, mul, pow and steps."),
        };
        // A step of 0 means unrounded; Rounding.To would divide by it.
        return step > 0 ? Rounding.To(value, step) : value;
    }

    private static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
}
