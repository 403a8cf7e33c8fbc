/*
 * Tells how far a Unix time in seconds lies from now, in translated units inside a translated
 * wrapper for past or future. FilterInput finds the distance and the direction, and InUnits picks
 * the largest units that aren't zero.
 */
using System.Globalization;
using Velmora.Engine;

namespace RADadedudev;

/// <summary>"1h 2m ago", in at most one unit more than the parameter says.</summary>
public sealed class TextFilterRelativeTime() : InlineTextFilter(22, "RelativeTime", "Time/Relative time", "decimals", everyFrames: 10)
{
    public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component)
    {
        // With a component its own text is read and the argument is not.
        if (!long.TryParse(component is null ? textToFilter : component.textToFilter, NumberStyles.Integer, CultureInfo.InvariantCulture, out var moment))
            return "";
        if (moment < 1)
            return "-";

        var now = GameHelper.GetTimestamp();
        var seconds = component?.timestampToUse is { } set ? (long)(Clock.Now - set).TotalSeconds : Math.Abs(moment - now);
        // A moment that is just now counts as past. Parameter 0 gives one unit, 1 gives two.
        return Translate.DoTranslate(now >= moment ? "RelativeTime.Wrapper.Past" : "RelativeTime.Wrapper.Future", "time", InUnits(seconds, parameter + 1));
    }

    private static string InUnits(long seconds, int most)
    {
        // Seconds, minutes, hours, days, weeks: the index is part of the translation key, so the
        // order must stay. 3605 seconds are [5, 0, 1, 0, 0], and with two units the empty minutes
        // are passed over for hours and seconds.
        long[] units = [seconds % 60, seconds / 60 % 60, seconds / 3600 % 24, seconds / 86400 % 7, seconds / 604800];
        // Of a moment that is now, the seconds are left: none.
        var parts = Enumerable.Range(0, units.Length).Reverse().Where(unit => units[unit] > 0).DefaultIfEmpty(0).Take(Math.Max(most, 1))
            .Select(unit => Translate.DoTranslate($"RelativeTime_{unit}", "data", units[unit].ToString(CultureInfo.InvariantCulture)));
        return string.Join(Translate.DoTranslate("RelativeTime.Separator"), parts);
    }
}
