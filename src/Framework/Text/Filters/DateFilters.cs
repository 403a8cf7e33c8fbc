using System.Globalization;
using Velmora.Engine;

namespace RADadedudev;

/// <summary>A date; the base of all filters that begin with a moment.</summary>
public class TextFilterDate(int id, string shortName, string name, string parameter, string parameter2 = "", int everyFrames = 0)
    : InlineTextFilter(id, shortName, name, parameter, parameter2, everyFrames)
{
    /// <summary>Smaller numbers are no moments but the seconds that are left.</summary>
    protected const int FirstMoment = 1_000_000_000;

    private const long FirstMillisecondStamp = 10_000_000_000;

    public TextFilterDate() : this(3, "Date", "Time/Date (from timestamp)", "1 = Hide year")
    {
    }

    /// <summary>Unix seconds; for countdowns also a plain number of seconds.</summary>
    protected long timestamp { get; private set; }

    protected DateTimeOffset Moment => component?.timestampToUse is { } set
        ? set
        : DateTimeOffset.FromUnixTimeSeconds(AdjustTimestampToConfigTimezone(timestamp)) is var moment && moment.ToUnixTimeSeconds() == timestamp
            ? moment.ToOffset(Clock.OffsetAt(moment))
            // A time zone of the player's own is so many seconds away from that of the device today.
            : moment.ToOffset(Clock.Now.Offset);

    public static long AdjustTimestampToConfigTimezone(long timestamp) => timestamp + (Config.Instance?.textFilterTimeOffsetSeconds ?? 0);

    /// <summary>The short date of the player's culture without its year.</summary>
    public static string GetDayMonthPattern()
    {
        var pattern = CultureInfo.CurrentCulture.DateTimeFormat.ShortDatePattern.Replace("yyyy", "yy", StringComparison.Ordinal);
        (string End, int Length)[] years = [("yy", 3), ("yy.", 3), ("yy 'г.'", 7), (".yy 'ý.'", 8)];
        if (pattern.StartsWith("yy", StringComparison.Ordinal) && !pattern.EndsWith("yy", StringComparison.Ordinal))
            return pattern[3..];
        var (_, length) = years.FirstOrDefault(year => pattern.EndsWith(year.End, StringComparison.Ordinal));
        return pattern[..^length];
    }

    public override string? FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component)
    {
        PrepareFilter(textToFilter, component);
        return GetDate(parameter == 1);
    }

    /// <summary>Milliseconds are recognised by their size. What cannot be read is 0, not the moment of another text.</summary>
    protected void PrepareFilter(string? textToFilter, TextFilter? component)
    {
        this.component = component;
        if (!long.TryParse(textToFilter, NumberStyles.Integer, CultureInfo.InvariantCulture, out var read) && !string.IsNullOrEmpty(textToFilter) && component is not null)
            Log.Info($"Can't convert '{textToFilter}'", component);
        timestamp = read > FirstMillisecondStamp ? read / 1000 : read;
    }

    protected string GetDate(bool hideYear) => Moment.ToString(hideYear ? GetDayMonthPattern() : "d", CultureInfo.CurrentCulture);

    protected string GetTime(bool hideSec) => Moment.ToString(hideSec ? "HH:mm" : "HH:mm:ss", CultureInfo.CurrentCulture);
}

public sealed class TextFilterTime() : TextFilterDate(4, "Time", "Time/Time (from timestamp)", "1 = Hide second")
{
    public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component)
    {
        PrepareFilter(textToFilter, component);
        return GetTime(parameter == 1);
    }
}

public sealed class TextFilterDateTime() : TextFilterDate(5, "DateTime", "Time/DateTime (from timestamp)", "1 = Hide second", "1 = Hide year")
{
    public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component)
    {
        PrepareFilter(textToFilter, component);
        return $"{GetDate(secondParameter == 1)} {GetTime(parameter == 1)}";
    }
}
