using Velmora.Engine;

namespace RADadedudev;

// The server's clock: the device's, moved by what the server said at login.
public sealed partial class GameHelper
{
    private static double currentTimestamp;
    private static int frameOfTimestamp = -1;

    /// <summary>Seconds that the server's clock is ahead of the device's.</summary>
    public static double serverTimeDiff { get; set; }

    /// <summary>Unix time of the server in whole seconds; within one frame always the same.</summary>
    public static int GetTimestamp() => (int)GetExactTimestamp();

    /// <summary>Unix time of the server with fractions. A forced read looks at the clock again, and the rest of the frame sees that.</summary>
    public static double GetExactTimestamp(bool forceGetNew = false)
    {
        if (forceGetNew || frameOfTimestamp != Clock.FrameCount)
        {
            var sinceFrameBegan = forceGetNew ? Clock.Precise - Clock.RealTime : 0;
            currentTimestamp = (Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds + sinceFrameBegan + serverTimeDiff;
            frameOfTimestamp = Clock.FrameCount;
        }

        return currentTimestamp;
    }
}
