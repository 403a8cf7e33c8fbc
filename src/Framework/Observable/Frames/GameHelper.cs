using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// Drives the framework once a frame, before everything else, and keeps the server's clock. One instance lives on the start-up
/// scene's lasting node; all others reach it through its static members.
/// </summary>
[FrameOrder(int.MinValue)]
public sealed partial class GameHelper : Behaviour
{
    private static readonly List<(int Timing, Action Callback)> callbacksToRegisterOnStart = [];
    private static CallbackList callbacksForThisFrame = new();
    private static CallbackList callbacksForNextFrame = new();

    static GameHelper() => ProcessState.OnReset(static () =>
    {
        callbacksForThisFrame.Clear();
        callbacksForNextFrame.Clear();
        serverTimeDiff = 0;
        frameOfTimestamp = -1;
    });

    private readonly FrameEvent newFrame = new();
    private readonly FrameEvent afterFrame = new();

    /// <summary>The one that drives, if there is one.</summary>
    public static GameHelper? instance { get => IsMissing(field) ? null : field; private set; }

    public Config? frameworkConfig { get; set; }

    /// <summary>In the frame update, in the order of subscription.</summary>
    public event Action OnNewFrame
    {
        add => newFrame.Add(value);
        remove => newFrame.Remove(value);
    }

    /// <summary>In the late update, when all frame updates are done.</summary>
    public event Action OnAfterFrame
    {
        add => afterFrame.Add(value);
        remove => afterFrame.Remove(value);
    }

    /// <summary>
    /// Subscribes a callback for the life of the process to <see cref="OnNewFrame"/> (timing 0) or <see cref="OnAfterFrame"/>,
    /// whichever scheduler is there, now or later.
    /// </summary>
    public static void AddOnNewFrameCallback(Action callback, int timing = 0)
    {
        if (!callbacksToRegisterOnStart.Contains((timing, callback)))
            callbacksToRegisterOnStart.Add((timing, callback));
        instance?.Subscribe(timing, callback);
    }

    /// <summary>Runs the callback once, at the start of the next frame; an equal one that is waiting already counts once.</summary>
    public static void PleaseCallNextFrame(Action callback) => callbacksForNextFrame.Add(callback);

    /// <summary>Counts the subscribers of both events by class and method.</summary>
    public void AnalyzeCallbackStats(Dictionary<string, int> counter)
    {
        foreach (var callback in afterFrame.Subscribers.Concat(newFrame.Subscribers))
        {
            var name = $"{callback.Method.DeclaringType?.Name}/{callback.Method.Name}";
            counter[name] = counter.GetValueOrDefault(name) + 1;
        }
    }

    protected override void OnCreated()
    {
        if (instance is not null)
        {
            Destroy();
            return;
        }

        instance = this;
        // Of components only those that still live.
        callbacksToRegisterOnStart.RemoveAll(static pair => pair.Callback.Target is EngineObject { IsDestroyed: true });
        foreach (var (timing, callback) in callbacksToRegisterOnStart)
            Subscribe(timing, callback);
    }

    protected override void OnFrame()
    {
        if (instance != this)
            return;

        foreach (var callback in callbacksForThisFrame)
            Guard.Run(callback);
        callbacksForThisFrame.Clear();
        newFrame.Raise();
    }

    protected override void OnLateFrame()
    {
        if (instance != this)
            return;

        afterFrame.Raise();
        (callbacksForThisFrame, callbacksForNextFrame) = (callbacksForNextFrame, callbacksForThisFrame);
    }

    private void Subscribe(int timing, Action callback) => (timing == 0 ? newFrame : afterFrame).Add(callback);
}
