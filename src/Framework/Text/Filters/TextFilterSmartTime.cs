using System.Globalization;

namespace RADadedudev;

/// <summary>A length of time in words: "2 hours 5 minutes".</summary>
public sealed class TextFilterSmartTime()
    : InlineTextFilter(84, "SmartTime", "Time/SmartTime", "(optional) parameter", "(optional) Use short text", everyFrames: 33)
{
    /// <summary>What the first parameter says; without any of them the value is in minutes.</summary>
    [Flags]
    public enum Options
    {
        InHours = 1,
        OneUnit = 2,

        /// <summary>The value is a moment, and the time until then is meant.</summary>
        UntilMoment = 4,
        InSeconds = 8,
        TwoUnits = 16,

        /// <summary>With <see cref="OneUnit"/>: hours beside days and minutes beside hours, so that almost five days aren't four. Nothing is told longer than it lasts.</summary>
        WithNext = 32,
    }

    private readonly record struct Units(int Days, int Hours, int Minutes, int Seconds);

    public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component)
    {
        var options = (Options)parameter;
        var value = GetDoubleValue(textToFilter);
        if (options.HasFlag(Options.InHours))
            value *= 60;
        if (options.HasFlag(Options.UntilMoment))
            value = (value - GameHelper.GetExactTimestamp()) / 60;
        if (options.HasFlag(Options.InSeconds))
            value /= 60;

        // A third of a minute is a little less than 20 seconds.
        var seconds = (long)Math.Floor(value * 60 + 1e-6);
        var units = new Units(0, (int)(seconds / 3600), (int)(seconds / 60 % 60), (int)(seconds % 60));
        if (options.HasFlag(Options.OneUnit))
            units = Largest(units, options.HasFlag(Options.WithNext));
        return Write(units, options.HasFlag(Options.TwoUnits) ? 2 : 99, secondParameter == 1 ? "Time.Short." : "Time.");
    }

    // Up to five minutes in seconds, up to five hours in minutes, up to two days in hours.
    private static Units Largest(Units units, bool withNext)
    {
        var seconds = units.Hours * 3600 + units.Minutes * 60 + units.Seconds;
        var minutes = seconds / 60;
        if (units.Seconds > 0 && seconds < 301)
            return new(0, 0, 0, seconds);
        if ((units.Seconds > 0 || units.Minutes > 0) && minutes < 301)
            return new(0, 0, minutes, 0);
        var hours = minutes / 60;
        return hours >= 49 ? new(hours / 24, withNext ? hours % 24 : 0, 0, 0) : new(0, hours, withNext ? minutes % 60 : 0, 0);
    }

    private static string Write(Units units, int most, string key)
    {
        var replacements = new Dictionary<string, string?>();
        Add("Days", units.Days != 0, units.Days);
        Add("Hours", units.Hours >= 1, units.Hours);
        Add("Minutes", units.Minutes > 0 && replacements.Count < most, units.Minutes);
        Add("Seconds", units.Seconds > 0 && replacements.Count < most, units.Seconds);
        return Translate.DoTranslate(key, replacements);

        void Add(string unit, bool isShown, int amount)
        {
            if (!isShown)
                return;
            key += unit;
            replacements[unit.ToLowerInvariant()] = amount.ToString(CultureInfo.InvariantCulture);
        }
    }
}
