namespace Velmora.Engine;

/// <summary>Where time comes from: the machine, or a hand that turns it.</summary>
public interface ITimeSource
{
    /// <summary>Seconds since some moment; never goes back.</summary>
    double Seconds { get; }

    DateTimeOffset Now { get; }

    /// <summary>The device's distance from universal time at another moment: in summer it may differ.</summary>
    TimeSpan OffsetAt(DateTimeOffset moment);
}

/// <summary>The time of the current frame: within one frame it stands still.</summary>
public static class Clock
{
    private static ITimeSource source = new MachineTime();
    private static double start = source.Seconds;

    /// <summary>Frames since the start.</summary>
    public static int FrameCount { get; private set; }

    /// <summary>Real seconds since the start.</summary>
    public static double RealTime { get; private set; }

    /// <summary>Seconds that the game has lived through; a long stop between two frames counts as a tenth of a second.</summary>
    public static double GameTime { get; private set; }

    /// <summary>Game seconds since the frame before.</summary>
    public static float DeltaTime { get; private set; }

    /// <summary>The device's date and time, with its distance from universal time.</summary>
    public static DateTimeOffset Now { get; private set; } = source.Now;

    public static DateTime UtcNow => Now.UtcDateTime;

    public static TimeSpan OffsetAt(DateTimeOffset moment) => source.OffsetAt(moment);

    /// <summary>Real seconds at this very moment, for measuring inside a frame.</summary>
    public static double Precise => source.Seconds - start;

    public static void Use(ITimeSource timeSource)
    {
        source = timeSource;
        start = source.Seconds;
        FrameCount = 0;
        RealTime = GameTime = DeltaTime = 0;
        Now = source.Now;
    }

    /// <summary>Begins a frame.</summary>
    public static void Advance()
    {
        var now = source.Seconds - start;
        DeltaTime = (float)Math.Clamp(now - RealTime, 0, 0.1);
        GameTime += DeltaTime;
        RealTime = now;
        Now = source.Now;
        FrameCount++;
    }
}
