using System.Diagnostics;

namespace Velmora.Engine;

/// <summary>One step of a frame, or a phase that holds several.</summary>
public sealed class FrameStep(string name, Action? run, params FrameStep[] inner)
{
    public string Name => name;

    public IReadOnlyList<FrameStep> Inner => inner;

    internal Action? Run => run;
}

/// <summary>What a frame consists of, in order. Steps can be left out, and tell how long they take.</summary>
public static class FrameSteps
{
    private static readonly Dictionary<string, double> Spent = [];

    private static HashSet<string>? leftOut;

    public static FrameStep All { get; } = new(
        "Frame",
        null,
        new FrameStep("Time", null, new("Clock", Clock.Advance), new("Answers", Http.CheckTimeouts), new("Promises", Later.Run)),
        new FrameStep("Input", null, new("Hands", InputState.Advance), new("Handlers", Interaction.Dispatch)),
        new FrameStep("Update", null, new("Frames", Stage.Update), new("Tweens", Tweens.Update), new("LateFrames", Stage.LateUpdate), new("EndOfFrame", Stage.EndFrame)),
        new FrameStep("Outcome", null, new("Layout", Screen.Layout), new("Saving", static () => Preferences.SaveAll())));

    /// <summary>Milliseconds of each step since somebody began to measure; null for nobody.</summary>
    public static IReadOnlyDictionary<string, double>? Measured { get; private set; }

    /// <summary>From now on a frame goes without the steps of these names. A phase takes its steps along.</summary>
    public static void LeaveOut(IEnumerable<string> names) => leftOut = names.ToHashSet() is { Count: > 0 } set ? set : null;

    public static void Measure(bool isOn)
    {
        Spent.Clear();
        Measured = isOn ? Spent : null;
    }

    internal static void Run() => Run(All);

    internal static void Clear()
    {
        leftOut = null;
        Measure(isOn: false);
    }

    private static void Run(FrameStep step)
    {
        if (leftOut?.Contains(step.Name) == true)
            return;
        if (step.Run is { } run)
        {
            var begun = Measured is null ? 0 : Stopwatch.GetTimestamp();
            run();
            if (Measured is not null)
                Spent[step.Name] = Spent.GetValueOrDefault(step.Name) + Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
        }
        for (var i = 0; i < step.Inner.Count; i++)
            Run(step.Inner[i]);
    }
}
