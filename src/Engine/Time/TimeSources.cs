using System.Diagnostics;

namespace Velmora.Engine;

public sealed class MachineTime : ITimeSource
{
    public double Seconds => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

#pragma warning disable RS0030 // The one place that asks the machine.
    public DateTimeOffset Now => DateTimeOffset.Now;

    public TimeSpan OffsetAt(DateTimeOffset moment) => TimeZoneInfo.Local.GetUtcOffset(moment);
#pragma warning restore RS0030
}

/// <summary>Stands still until it is turned.</summary>
public sealed class ManualTime(DateTimeOffset now) : ITimeSource
{
    private const double LongestFrame = 1 / 60.0;

    private readonly DateTimeOffset begin = now;
    private double turned;
    private long turnedAt;

    /// <summary>From one turn to the next it runs as that of the machine, but not further than a frame.</summary>
    public bool RunsInFrames { get; set; }

    public double Seconds => turned + (RunsInFrames ? Math.Min(Stopwatch.GetElapsedTime(turnedAt).TotalSeconds, LongestFrame) : 0);

    /// <summary>How far somebody has put the device's clock forward; its seconds go on as before.</summary>
    public TimeSpan Shift { get; set; }

    public DateTimeOffset Now => begin.AddSeconds(turned) + Shift;

    /// <summary>Where the device is; without a place its distance never changes.</summary>
    public TimeZoneInfo? Zone { get; set; }

    public TimeSpan OffsetAt(DateTimeOffset moment) => Zone?.GetUtcOffset(moment) ?? begin.Offset;

    public void Advance(double seconds)
    {
        turned += seconds;
        turnedAt = Stopwatch.GetTimestamp();
    }
}
