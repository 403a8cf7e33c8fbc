/*
 * Runs the engine's real Window and Host on SDL's dummy video driver, with events pushed into
 * SDL's own queue. One test answers the question before closing, the other lets the clock leap to
 * see when the device counts as watched.
 */
using SDL;
using Velmora.Engine;
using static SDL.SDL3;

namespace Velmora.Tests.Engine.Hosting;

/// <summary>The real window, on a display that only the window system's own memory knows.</summary>
public sealed unsafe class WindowTests
{
    [Theory]
    [InlineData(SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED)]
    [InlineData(SDL_EventType.SDL_EVENT_QUIT)]
    public void Whoever_would_lose_something_is_asked_before_the_window_closes(SDL_EventType wish)
    {
        // The hint has to come before the window, as SDL reads it when its video part starts.
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "dummy"u8);
        using var host = new Host(new MachineTime(), null);
        using var window = new Window("Velmora");
        var questions = 0;
        // True holds the closing back and false lets it go on: the first wish is answered with
        // true, the second with false.
        Device.Closing += () => ++questions == 1;

        Wish(wish);
        window.Run(host, seconds: 0.5);
        Assert.Equal((1, false), (questions, Device.IsQuitting));

        Wish(wish);
        // The 60 seconds are an upper limit; the quitting ends the run earlier.
        window.Run(host, seconds: 60);
        Assert.Equal((2, true), (questions, Device.IsQuitting));
    }

    /// <summary>From the list of windows, for example: the mouse is still elsewhere.</summary>
    [Fact]
    public void Whoever_brings_the_window_back_after_minutes_looks_at_it_before_he_touches_it()
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "dummy"u8);
        var time = new LeapingTime();
        using var host = new Host(time, null);
        using var window = new Window("Velmora");
        var wasWatched = new List<bool>();
        var frames = new Node("Frames");
        frames.Add<EachFrame>().Done = () =>
        {
            // The state is noted before the frame changes anything. The leap in frame 2 is judged
            // in frame 4, and the focus from frame 4 in frame 6, which leaves a frame between for
            // the change to arrive. The limit of 300 seconds lies above the leap of 200.
            wasWatched.Add(Device.IsWatched);
            if (wasWatched.Count == 2)
                time.Ahead = 200;
            else if (wasWatched.Count == 4)
                Wish(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
            else if (wasWatched.Count == 6)
                Device.Quit();
        };
        frames.EnterScene(Scenes.Lasting);
        window.Run(host, seconds: 300);
        Assert.Equal((true, false, true), (wasWatched[1], wasWatched[3], wasWatched[5]));
    }

    private static void Wish(SDL_EventType wish)
    {
        // SDL copies the event into its queue, so a local variable is enough. The window must
        // exist by then, as the queue has to be running.
        var occurs = new SDL_Event { type = (uint)wish };
        SDL_PushEvent(&occurs);
    }

    private sealed class LeapingTime : ITimeSource
    {
        private readonly MachineTime machine = new();

        public double Ahead { get; set; }

        /// <summary>
        /// The leap moves the running seconds, while the date and the offsets stay those of the
        /// machine.
        /// </summary>
        public double Seconds => machine.Seconds + Ahead;

        public DateTimeOffset Now => machine.Now;

        public TimeSpan OffsetAt(DateTimeOffset moment) => machine.OffsetAt(moment);
    }

    private sealed class EachFrame : Behaviour
    {
        public Action Done { get; set; } = static () => { };

        protected override void OnFrame() => Done();
    }
}
