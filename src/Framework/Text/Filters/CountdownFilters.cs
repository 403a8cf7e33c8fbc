/*
 * Turns a moment or a number of seconds into the time left, as 25:01:01 or, in short, 2h. The
 * countdowns must call PrepareFilter first, since SecondsLeft and GetCountdown read the component
 * and timestamp that it stores. The other two filters take their number as a length and share only
 * the formatting.
 */
using System.Globalization;
using Velmora.Engine;

namespace RADadedudev;

/// <summary>Hours, minutes and seconds until a moment of the server's time.</summary>
public class TextFilterCountdown(int id, string shortName, string name, int everyFrames = 30) : TextFilterDate(id, shortName, name, "", everyFrames: everyFrames)
{
    private const string Endless = "∞";

    public TextFilterCountdown() : this(6, "Countdown", "Time/Countdown (hh:mm:ss from target timestamp)")
    {
    }

    /// <summary>90061 seconds are 25:01:01.</summary>
    public static string GetTimeLeft(int secondsLeft)
    {
        // Hours aren't wrapped into days: 90061 gives 25 of them, which leaves 1501 - 1500 = 1
        // minute.
        var hours = (int)Math.Floor(secondsLeft / 3600.0);
        var minutes = (int)Math.Floor(secondsLeft / 60.0) - 60 * hours;
        return string.Create(CultureInfo.CurrentCulture, $"{hours:00}:{minutes:00}:{secondsLeft % 60:00}");
    }

    /// <summary>In its largest unit: 2h, 59m, 40s.</summary>
    public static string GetTimeLeftShort(int secondsLeft) => (secondsLeft / 3600, secondsLeft / 60) switch
    {
        ( >= 1 and var hours, _) => string.Create(CultureInfo.CurrentCulture, $"{hours}h"),
        (_, >= 1 and var minutes) => string.Create(CultureInfo.CurrentCulture, $"{minutes}m"),
        _ => string.Create(CultureInfo.CurrentCulture, $"{secondsLeft % 60}s"),
    };

    public override string? FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component)
    {
        PrepareFilter(textToFilter, component);
        // With parameter 1 a countdown that has run out vanishes. -1 is excepted, as it means
        // endless and would otherwise pass for a second too late.
        return parameter == 1 && SecondsLeft < 0 && timestamp != -1 ? "" : GetCountdown(shortFormat: false);
    }

    /// <summary>
    /// A moment set on the component goes before the text. A number below FirstMoment is itself the
    /// seconds left, so 90 stays 90 at each update.
    /// </summary>
    private long SecondsLeft => component?.timestampToUse is { } end ? (long)(end - Clock.Now).TotalSeconds
        : timestamp < FirstMoment ? timestamp
        : timestamp - GameHelper.GetTimestamp();

    protected string GetCountdown(bool shortFormat)
    {
        if (timestamp == -1)
            return Endless;
        // Clamped while still a long, so that a far moment can't overflow the cast and a past one
        // shows zero.
        var seconds = (int)Math.Clamp(SecondsLeft, 0, int.MaxValue);
        return shortFormat ? GetTimeLeftShort(seconds) : GetTimeLeft(seconds);
    }

    /// <summary>A length of time that doesn't run.</summary>
    protected static string GetDuration(int seconds) => seconds == -1 ? Endless : GetTimeLeft(seconds);
}

public sealed class TextFilterShortCountdown() : TextFilterCountdown(16, "ShortCountdown", "Time/Countdown (XmYs seconds counting down from target timestamp)")
{
    public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component)
    {
        PrepareFilter(textToFilter, component);
        return GetCountdown(shortFormat: true);
    }
}

public sealed class TextFilterDuration() : TextFilterCountdown(13, "Duration", "Time/Duration (HH:MM:SS no timestamp)", everyFrames: 0)
{
    /// <summary>
    /// Read without PrepareFilter, so that a large number stays a length and isn't taken for a
    /// moment.
    /// </summary>
    public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component) =>
        GetDuration(GetIntValue(textToFilter));
}

public sealed class TextFilterSecondsLeft() : NumberTextFilter(25, "SecondsToHMS", "Time/Seconds to eg 5m or 3h", "(optional) multiplier")
{
    /// <summary>
    /// A missing multiplier comes as 0 and counts as 1; 2 with 60 is 120 seconds, shown as 2m.
    /// </summary>
    protected override string Show(double value, int parameter, int secondParameter) =>
        TextFilterCountdown.GetTimeLeftShort((int)(value * Math.Max(parameter, 1)));
}
