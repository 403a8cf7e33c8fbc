using System.Runtime.CompilerServices;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// Calls back later, or again and again, counted in real seconds or in frames. A timer that is tied to a node ends with it.
/// Whole numbers count frames: <c>CallDelayed(callback, 1)</c> is the next frame, <c>CallDelayed(callback, 1.0)</c> a second.
/// </summary>
public static class RepeatedCallHelper
{
    private static readonly List<Timer> repeatedCallbacks = [];

    static RepeatedCallHelper()
    {
        // In every process what a timer asks for leaves with the next frame, whichever class was needed first.
        RuntimeHelpers.RunClassConstructor(typeof(CacheService).TypeHandle);
        GameHelper.AddOnNewFrameCallback(CallDueTimers);
        ProcessState.OnReset(repeatedCallbacks.Clear);
    }

    /// <summary>First after one interval. Missed calls are not made up for.</summary>
    public static void RepeatedCalling(Action callback, double secondInterval = 1, Node? checkGO = null) =>
        repeatedCallbacks.Add(new(callback, checkGO) { Seconds = secondInterval, DueTime = Clock.RealTime + secondInterval });

    /// <summary>In every frame whose number is as far from the seed as a multiple of the interval; the seed is this frame unless given.</summary>
    public static void RepeatedCalling(Action callback, int frameInterval, int frameSeed = 0, Node? checkGO = null) =>
        repeatedCallbacks.Add(new(callback, checkGO) { Frames = frameInterval, SeedFrame = frameSeed == 0 ? Clock.FrameCount : frameSeed });

    /// <summary>The same, in place of all earlier timers of this callback.</summary>
    public static void RepeatedCallingUnique(Action callback, double secondInterval = 1, Node? checkGO = null)
    {
        StopRepeatedCalling(callback);
        RepeatedCalling(callback, secondInterval, checkGO);
    }

    /// <inheritdoc cref="RepeatedCallingUnique(Action, double, Node)"/>
    public static void RepeatedCallingUnique(Action callback, int frameInterval, int frameSeed = 0, Node? checkGO = null)
    {
        StopRepeatedCalling(callback);
        RepeatedCalling(callback, frameInterval, frameSeed, checkGO);
    }

    public static void CallDelayed(Action callback, double secondDelay, Node? checkGO = null) =>
        repeatedCallbacks.Add(new(callback, checkGO) { DueTime = Clock.RealTime + secondDelay, IsOneTime = true });

    public static void CallDelayed(Action callback, int inFrames = 1, Node? checkGO = null) =>
        repeatedCallbacks.Add(new(callback, checkGO) { Frames = inFrames, SeedFrame = Clock.FrameCount, IsOneTime = true });

    /// <summary>Ends every timer of this callback, also from inside a timer's call.</summary>
    public static void StopRepeatedCalling(Action callback)
    {
        foreach (var timer in repeatedCallbacks)
            timer.IsOver |= timer.Callback == callback;
    }

    private static void CallDueTimers()
    {
        // Timers that come during the pass have their turn in it.
        for (var i = 0; i < repeatedCallbacks.Count; i++)
            repeatedCallbacks[i].CallIfDue();
        repeatedCallbacks.RemoveAll(static timer => timer.IsOver);
    }

    private sealed class Timer(Action callback, Node? tiedTo)
    {
        private bool hasFailed;

        public Action Callback { get; } = callback;

        public double Seconds { get; init; }

        /// <summary>None for a timer that counts frames.</summary>
        public double? DueTime { get; set; }

        public int Frames { get; init; }

        public int SeedFrame { get; init; }

        public bool IsOneTime { get; init; }

        public bool IsOver { get; set; }

        private bool IsDue => DueTime is { } time
            ? time <= Clock.RealTime
            : Frames >= 1 && Clock.FrameCount != SeedFrame && (Clock.FrameCount - SeedFrame) % Frames == 0;

        public void CallIfDue()
        {
            IsOver |= tiedTo?.IsDestroyed == true;
            if (IsOver || !IsDue)
                return;

            IsOver = IsOneTime;
            if (DueTime is not null)
                DueTime = Clock.RealTime + Seconds;
            try
            {
                Callback();
            }
            catch (Exception exception)
            {
                // Once is enough for a timer that fails every second.
                if (!hasFailed)
                    Log.Exception(exception, $"{Callback.Target}/{Callback.Method.Name}");
                hasFailed = true;
            }
        }
    }
}
