namespace DODezade.Utilities;

public static class DateTimeOperationsUtils
{
    /// <summary>In the time zone of the device.</summary>
    public static DateTime GetFromUnixTimestamp(long timestamp)
    {
        var moment = DateTimeOffset.FromUnixTimeSeconds(Math.Max(0, timestamp));
        return moment.ToOffset(Clock.OffsetAt(moment)).DateTime;
    }

    /// <summary>The day on which a moment falls, in the time zone in which texts show it.</summary>
    public static DateTime GetShownDay(long timestamp) => GetFromUnixTimestamp(TextFilterDate.AdjustTimestampToConfigTimezone(timestamp)).Date;
}
