namespace DODezade.Utilities;

public static class DateTimeOperationsUtils
{
    /// <summary>In the time zone of the device.</summary>
    public static DateTime GetFromUnixTimestamp(long timestamp) => DateTime.UnixEpoch.AddSeconds(Math.Max(0, timestamp)).ToLocalTime();
}
