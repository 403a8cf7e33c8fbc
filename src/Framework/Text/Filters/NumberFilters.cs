/*
 * Writes numbers in the forms a player reads easily: shortened, grouped, without needless zeros or
 * in percent. The base class parses the text and calls Show, which picks the sign and the format;
 * the culture of the player supplies separators. The static methods do the same work for callers
 * that have no filter at hand.
 */
using System.Globalization;

namespace RADadedudev;

/// <summary>Down above the parameter, up to it and below.</summary>
public sealed class TextFilterSmartRound() : NumberTextFilter(8, "SmartRound", "Number/SmartRound", "Floor above")
{
    /// <summary>
    /// Both sides meet at the limit: with 10, 9.2 goes up to 10 and 10.7 down to 10.
    /// </summary>
    protected override string Show(double value, int parameter, int secondParameter) =>
        Plain(value > parameter ? Math.Floor(value) : Math.Ceiling(value));
}

/// <summary>4321 is 4.3k.</summary>
public sealed class TextFilterShortenNumber() : NumberTextFilter(18, "ShortenNumber", "Number/Shorten (e.g. 1k)", "Shorten if more than")
{
    /// <param name="digitsToRound">Numbers below it stay whole.</param>
    public static string ShortenNumber(double number, int digitsToRound)
    {
        var culture = CultureInfo.CurrentCulture;
        // The size without its sign picks the row, and the first that fits wins, so numbers under
        // 10 keep two decimals whatever the limit. The rest is cut, not rounded: 4399 / 100 is
        // floored to 43 and gives 4.3k. With a limit of 5000 it stays whole. Millions are the
        // largest unit.
        return Math.Abs(number) switch
        {
            < 10 => Plain(Math.Round(number, 2)),
            var size when size < 1000 || size < digitsToRound => Math.Floor(number).ToString("n0", culture),
            < 10_000 => (Math.Floor(number / 100) / 10).ToString(culture) + "k",
            < 1_000_000 => Math.Floor(number / 1000).ToString(culture) + "k",
            < 10_000_000 => (Math.Floor(number / 100_000) / 10).ToString(culture) + "m",
            _ => Math.Floor(number / 1_000_000).ToString(culture) + "m",
        };
    }

    protected override string Show(double value, int parameter, int secondParameter) => ShortenNumber(value, parameter);
}

public sealed class TextFilterLongNumber() : NumberTextFilter(24, "LongNumber", "Number/Long Number (e.g. 100.000)", "Show + for positive? (0/1)")
{
    protected override string Show(double value, int parameter, int secondParameter)
    {
        // Floored before the sign is chosen, so 0.5 is shown as 0 without a plus.
        var whole = Math.Floor(value);
        return (parameter == 1 && whole > 0 ? "+" : "") + whole.ToString("n0", CultureInfo.CurrentCulture);
    }
}

/// <summary>Rounded, and no zeros at the end.</summary>
public sealed class TextFilterMinimalRounded()
    : NumberTextFilter(27, "MinimalRounded", "Number/MinimalRounded", "Maximum Rounding Digits", "Show + for positive? (0/1) + Use Percentage (10)")
{
    public static string RoundRemoveTrailingZeros(string? filter, int digits) =>
        double.TryParse(filter, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out var value) ? Format(value, digits) : "0";

    public static string DecimalToString(decimal dec)
    {
        var separator = CultureInfo.CurrentCulture.NumberFormat.NumberDecimalSeparator;
        var text = dec.ToString(CultureInfo.CurrentCulture);
        // Zeros may go only behind a separator, or 100 would become 1. 3.00 is trimmed to a bare
        // separator at the end, which is then cut too.
        if (!text.Contains(separator, StringComparison.Ordinal))
            return text;
        text = text.TrimEnd('0');
        return text.EndsWith(separator, StringComparison.Ordinal) ? text[..^separator.Length] : text;
    }

    /// <summary>
    /// Only the last digit of the second parameter decides on the plus: 11 shows it, 10 doesn't.
    /// Zero gets one as well.
    /// </summary>
    protected override string Show(double value, int parameter, int secondParameter) =>
        (secondParameter % 10 != 0 && value >= 0 ? "+" : "") + Format(value, parameter);

    /// <summary>
    /// Adding 0.0 turns a negative zero into a plain one, so -0.004 with two digits isn't shown
    /// with a minus.
    /// </summary>
    private static string Format(double value, int digits) =>
        (Math.Round(value, digits) + 0.0).ToString("0.#########################", CultureInfo.CurrentCulture);
}

public sealed class TextFilterPercent()
    : NumberTextFilter(66, "Percent", "Number/Percent", "Show + for positive? (0/1)", "Precision+10 (use 12 for 2 digits)")
{
    protected override string Show(double value, int parameter, int secondParameter)
    {
        // The offset of ten tells no digits from no parameter: 10 means none, 12 means two, and a
        // missing one, 0, means two as well.
        var digits = secondParameter < 10 ? 2 : secondParameter - 10;
        return (value > 0 && parameter > 0 ? "+" : "") + value.ToString(FormattableString.Invariant($"P{digits}"), CultureInfo.CurrentCulture);
    }
}

/// <summary>A share below one is told in percent, anything else as a number.</summary>
public sealed class TextFilterSmartPercent()
    : NumberTextFilter(85, "SmartPercent", "Number/SmartPercent", "Digits precision (default 0)", "Show positive sign (1)")
{
    /// <summary>
    /// The format P0 multiplies by 100: 0.25 is 25 percent, while 1 stays the number 1.
    /// </summary>
    protected override string Show(double value, int parameter, int secondParameter) =>
        (secondParameter == 1 && value > 0 ? "+" : "") + value.ToString(Math.Abs(value) >= 1 ? "N0" : "P0", CultureInfo.CurrentCulture);
}
