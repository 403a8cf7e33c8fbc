/*
 * Sets the static log, clock and stage up for one test and tears them down again. The base
 * constructor runs before that of a derived test, so the log is hooked and the clock set by then.
 * Frame moves time on before it runs the stage, and an override of Dispose must call this one.
 */
using RADadedudev;
using Velmora.Engine;
using Velmora.Framework;

namespace Velmora.Tests.Framework;

/// <summary>The framework without a window: a scene, the scheduler, a clock turned by hand, and what was logged.</summary>
public abstract class TestFrames : IDisposable
{
    private readonly List<LogEntry> log = [];

    protected TestFrames()
    {
        Log.Written += log.Add;
        Clock.Use(Time);
        ProcessState.Reset();
        Scheduler = NewNode("Scheduler").Add<GameHelper>();
        Scheduler.frameworkConfig = new();
    }

    protected ManualTime Time { get; } = new(new(2026, 5, 4, 12, 0, 0, TimeSpan.Zero));

    protected Scene Scene { get; } = new("Test");

    protected GameHelper Scheduler { get; }

    protected IEnumerable<string> Lines => log.Select(static entry => entry.Text);

    /// <summary>What was logged as gone wrong.</summary>
    protected IReadOnlyList<LogEntry> Failures => log.FindAll(static entry => entry.Level >= LogLevel.Error);

    public virtual void Dispose()
    {
        // Each DestroyNow has to take its root out of the list, or this would not end.
        while (Scene.Roots.Count > 0)
            Scene.Roots[^1].DestroyNow();
        Stage.Clear();
        // Delegates on the same list and method are equal, so this unhooks the constructor's one.
        Log.Written -= log.Add;
        GC.SuppressFinalize(this);
    }

    protected Node NewNode(string name, Node? parent = null)
    {
        var node = new Node(name, parent);
        if (parent is null)
            node.EnterScene(Scene);
        return node;
    }

    protected void Frame(double seconds = 1 / 60.0, int count = 1)
    {
        for (var i = 0; i < count; i++)
        {
            Time.Advance(seconds);
            Clock.Advance();
            Stage.Update();
            Stage.LateUpdate();
            Stage.EndFrame();
        }
    }
}
