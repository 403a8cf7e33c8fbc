using System.Globalization;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>
/// Parts of a text that are shown for some numbers only: <c>[n=1:day]</c>, <c>[n!1:days]</c>, <c>[n=2-4:…]</c>, <c>[n>1:…]</c>,
/// <c>[n%10=1:…]</c> for the last digit, <c>[n#10=1:…]</c> for the last digit of numbers from ten on. Bounds have one digit.
/// </summary>
internal static class GrammarExpressions
{
    /// <param name="isFiltered">The value was written for the player already, with his comma.</param>
    public static string Decide(string text, string variable, string? value, bool isFiltered)
    {
        var opening = "[" + variable;
        var number = 0f;
        for (var start = text.IndexOf(opening, StringComparison.Ordinal); start >= 0; start = text.IndexOf(opening, StringComparison.Ordinal))
        {
            if (number == 0)
                number = Read(value, text, isFiltered);
            var end = text.IndexOf(']', start);
            // One that isn't finished stays as it is.
            if (end < 0 || Decide(text[start..end], opening.Length, ref number) is not { } shown)
                break;
            text = text.Replace(text[start..(end + 1)], shown, StringComparison.Ordinal);
        }

        return text;
    }

    private static string? Decide(string expression, int at, ref float number)
    {
        if (at < expression.Length && expression[at] is '%' or '#')
        {
            var isFromTenOn = expression[at] == '#';
            var divisor = 0;
            while (++at < expression.Length && char.IsAsciiDigit(expression[at]))
                divisor = divisor * 10 + expression[at] - '0';
            number = isFromTenOn && number < 10 ? -1 : number % divisor;
        }

        var isRange = at + 2 < expression.Length && expression[at + 2] == '-';
        var textStart = at + (isRange ? 5 : 3);
        if (textStart > expression.Length)
            return null;
        var low = expression[at + 1] - '0';
        var high = isRange ? expression[at + 3] - '0' : low;
        var isShown = expression[at] switch
        {
            '>' => number > low,
            '<' => number < low,
            '=' => number >= low && number <= high,
            '!' => number < low || number > high,
            _ => true,
        };
        return isShown ? expression[textStart..] : "";
    }

    private static float Read(string? value, string text, bool isFiltered)
    {
        var culture = isFiltered ? CultureInfo.CurrentCulture : CultureInfo.InvariantCulture;
        if (float.TryParse(value, NumberStyles.Float | NumberStyles.AllowThousands, culture, out var number))
            return number;
        // What hasn't come yet counts as nothing, and comes.
        if (!string.IsNullOrEmpty(value))
            Log.Info($"Can't convert {value} in {text} to float");
        return 0;
    }
}
