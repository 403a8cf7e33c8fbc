using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// The program without a window: the clock is turned by hand and stands still while a request is under way,
/// so every run of it is the same, and takes no longer than its frames.
/// </summary>
public sealed class Headless : IDisposable
{
    private const double FrameSeconds = 1 / 60.0;

    /// <summary>Real time after which an answer is given up for lost.</summary>
    private const int SecondsOfPatience = 60;

    private const int MostLooks = 4;

    private readonly ManualTime time;
    private readonly Host host;
    private readonly MemoryDevice device = new();
    private readonly SKSurface surface;
    private readonly List<LogEntry> errors = [];

    /// <summary>A picture has <paramref name="scale"/> pixels for each canvas unit. Without a data folder nothing is kept.</summary>
    public Headless(int height = 960, float scale = 1, string? dataFolder = null, DateTimeOffset? now = null)
    {
        time = new(now ?? new(2026, 5, 4, 12, 0, 0, TimeSpan.Zero));
        Log.Written += Note;
        host = new(time, dataFolder);
        Device.Use(device);
        surface = SKSurface.Create(new SKImageInfo((int)(Screen.Width * scale), (int)(height * scale), SKColorType.Bgra8888, SKAlphaType.Premul));
        var size = surface.Canvas.DeviceClipBounds;
        Screen.Resize(size.Width, size.Height);
    }

    /// <summary>What was logged as an error since the start.</summary>
    public IReadOnlyList<LogEntry> Errors => errors;

    /// <summary>Web pages that were opened.</summary>
    public IReadOnlyList<Uri> Pages => device.Pages;

    /// <summary>Off, frames go on while a request is under way, as they do in a window: for those who measure them.</summary>
    public bool WaitsForAnswers { get; set; } = true;

    /// <summary>On, what gives up after some milliseconds of a frame does so, as in a window: for those who measure them, too.</summary>
    public bool FeelsTime
    {
        get => time.RunsInFrames;
        set => time.RunsInFrames = value;
    }

    /// <summary>Frame by frame, at 60 a second.</summary>
    public void Run(double seconds)
    {
        for (var frames = (int)Math.Ceiling((seconds / FrameSeconds) - 0.001); frames > 0; frames--)
            Frame();
    }

    public void Frame()
    {
        AwaitAnswers();
        time.Advance(FrameSeconds);
        host.Frame();
        // Whoever changes the server between two frames would otherwise race with what this one has asked it.
        AwaitAnswers();
    }

    /// <summary>Presses and lets go, in canvas units from the lower left corner; the click has been dealt with when this returns.</summary>
    public void Tap(Vector2 place)
    {
        Press(place);
        Release(place);
    }

    /// <summary>Taps the middle of a text that is shown.</summary>
    public void TapText(string text) => Tap(Find(text).Box.WorldRect.Center);

    /// <summary>The text that is shown, the topmost if there are several.</summary>
    public Label Find(string text)
    {
        var labels = Canvas.All.SelectMany(canvas => canvas.Node.GetInChildren<Label>()).Where(label => label.IsRunning).ToList();
        return labels.FindLast(label => label.Text == text) ??
            throw new InvalidOperationException($"\"{text}\" is not on the screen. There are: {string.Join(", ", labels.Select(label => $"\"{label.Text}\""))}.");
    }

    public void Press(Vector2 place) => Touch(place, down: true);

    public void Release(Vector2 place) => Touch(place, down: false);

    /// <summary>The finger that is down goes there.</summary>
    public void Move(Vector2 place)
    {
        var pixel = Pixel(place);
        InputState.ReportTouchMove(0, pixel.X, pixel.Y);
        Frame();
    }

    /// <summary>A finger that goes from one place to the other in so many frames.</summary>
    public void Drag(Vector2 from, Vector2 to, int frames = 10)
    {
        Press(from);
        for (var i = 1; i <= frames; i++)
            Move(Vector2.Lerp(from, to, i / (float)frames));
        Release(to);
    }

    /// <summary>Somebody puts the device's clock forward, or back.</summary>
    public void ShiftClock(TimeSpan by) => time.Shift += by;

    /// <summary>Moves the mouse there without a press.</summary>
    public void Hover(Vector2 place)
    {
        var pixel = Pixel(place);
        InputState.ReportMouse(pixel.X, pixel.Y);
        Frame();
    }

    /// <summary>The mouse goes out of the window.</summary>
    public void Leave()
    {
        InputState.ReportMouseAway(true);
        Frame();
    }

    public void RightClick(Vector2 place)
    {
        var pixel = Pixel(place);
        Hover(place);
        InputState.ReportMouseButton(right: true, down: true, pixel.X, pixel.Y);
        InputState.ReportMouseButton(right: true, down: false, pixel.X, pixel.Y);
        Frame();
        Frame();
    }

    /// <summary>Notches; up is positive.</summary>
    public void Wheel(Vector2 place, float notches)
    {
        Hover(place);
        InputState.ReportWheel(0, notches);
        Frame();
    }

    public void Type(string text)
    {
        InputState.ReportText(text);
        Frame();
    }

    public void Press(Key key, Modifiers modifiers = Modifiers.None)
    {
        InputState.ReportKey(key, down: true, modifiers);
        InputState.ReportKey(key, down: false, modifiers);
        Frame();
        Frame();
    }

    /// <summary>What the player sees now.</summary>
    public SKImage Picture()
    {
        var misses = LatePicture.Misses;
        Screen.Draw(surface.Canvas);
        // Such pictures are begun when somebody looks at them, so it takes a second look; behind them there may be more.
        for (var looks = 0; looks < MostLooks && LatePicture.Misses > misses; looks++)
        {
            misses = LatePicture.Misses;
            Run(seconds: 0.3);
            Screen.Draw(surface.Canvas);
        }
        return surface.Snapshot();
    }

    /// <summary>Saves it as a PNG.</summary>
    public void Shot(string path)
    {
        using var picture = Picture();
        PictureFile.Save(picture, path);
    }

    public void Dispose()
    {
        host.Dispose();
        surface.Dispose();
        Log.Written -= Note;
        // What is still under way belongs to nobody now, and must not reach the next one.
        Outside.Wait(TimeSpan.FromSeconds(1));
        Later.Clear();
    }

    private static Vector2 Pixel(Vector2 place) =>
        new(Screen.Area.Left + (place.X * Screen.Scale), Screen.Area.Top + ((Screen.Height - place.Y) * Screen.Scale));

    private void AwaitAnswers()
    {
        // Second by second: a machine that sleeps meanwhile loses one of them, not all.
        for (var waited = 0; WaitsForAnswers && !Outside.Wait(TimeSpan.FromSeconds(1)); waited++)
        {
            if (waited == SecondsOfPatience)
                throw new TimeoutException($"A request or a job beside the main thread has not ended after {SecondsOfPatience} s.");
        }
    }

    private void Touch(Vector2 place, bool down)
    {
        var pixel = Pixel(place);
        InputState.ReportTouch(0, down, pixel.X, pixel.Y);
        Frame();
    }

    private void Note(LogEntry entry)
    {
        if (entry.Level >= LogLevel.Error)
        {
            lock (errors)
                errors.Add(entry);
        }
    }
}
