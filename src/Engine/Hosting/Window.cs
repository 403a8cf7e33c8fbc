using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>The native window: shows what the host draws and reports what the player's hands do.</summary>
public sealed unsafe class Window : IDeviceServices, IDisposable
{
    private const float UsualDpi = 96;

    private readonly SDL_Window* window;
    private readonly WindowSurface surface;
    private readonly WindowEvents events;
    private readonly WindowPointer pointer = new();
    private readonly WindowCaret caret;
    private readonly WindowPlace place;
    private readonly EndSignals signals = new();
    private bool isFirst = true, isInFrame;

    public Window(string title, string icon = "")
    {
        FindDisplay();
        place = new();
        surface = Open(title, place.Size, out window);
        place.Apply(window);
        WindowIcon.Set(window, icon);
        (events, caret) = (new(window), new(window));
        SDL_StartTextInput(window);
        Device.Use(this);
        using var touchDevices = SDL_GetTouchDevices();
        Device.HasTouch = touchDevices is { Count: > 0 };
    }

    string IDeviceServices.Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    bool IDeviceServices.OpenPage(Uri page) => SDL_OpenURL(page.AbsoluteUri);

    /// <summary>The longest part of opening a window; needs nothing else of the program.</summary>
    public static void FindDisplay()
    {
        // With the other way to GL, Skia's start ends the process.
        if (OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_VIDEO_FORCE_EGL, "1"u8);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        // The click that brings the window to the front counts, as it does in other programs everywhere but on a Mac.
        if (!OperatingSystem.IsMacOS())
            SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        // Who closes the window may be asked something first; who ends the session isn't.
        SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0"u8);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoWindowException(SDL_GetError());
    }

    /// <summary>Frame after frame until the player closes the window, the program quits or the seconds are over.</summary>
    /// <param name="host">Runs the program.</param>
    /// <param name="seconds">At most.</param>
    /// <param name="finish">What the program does before the host ends. Where a session ends without waiting for anybody, it is called from here.</param>
    public void Run(Host host, double seconds = double.PositiveInfinity, Action? finish = null)
    {
        var pace = new Pace();
        var end = Clock.Precise + seconds;
        using var held = new HeldFrames(() => Frame(host));
        using var session = new SessionEnd(window, () =>
        {
            place.Note();
            finish?.Invoke();
            host.Dispose();
        });
        while (!Device.IsQuitting && Clock.Precise < end)
        {
            events.Report();
            Frame(host);
            pace.Wait(events);
        }
        place.Note();
    }

    /// <summary>Saves what the window shows now as a PNG.</summary>
    public void Shot(string path)
    {
        using var picture = surface.Picture();
        PictureFile.Save(picture, path);
    }

    public void Dispose()
    {
        signals.Dispose();
        place.Dispose();
        pointer.Dispose();
        surface.Dispose();
        SDL_DestroyWindow(window);
        SDL_Quit();
    }

    private void Frame(Host host)
    {
        if (isInFrame)
            return;
        isInFrame = true;
        if (events.IsVisible)
        {
            surface.Fit();
            Device.Dpi = UsualDpi * SDL_GetWindowDisplayScale(window);
            Screen.Resize(surface.Width, surface.Height);
        }
        host.Frame();
        if (events.IsVisible)
            Draw(isLost: events.TakeExposed());
        pointer.Update();
        caret.Update();
        place.Watch(window);
        isInFrame = false;
    }

    /// <param name="isLost">The system no longer has what was shown.</param>
    private void Draw(bool isLost)
    {
        if (!Screen.NeedsDrawing && !isLost)
            return;
        IReadOnlyList<SKRectI> changes = [];
        if (surface.KeepsPicture)
            changes = Screen.DrawChanges(surface.Canvas);
        else
            Screen.Draw(surface.Canvas);
        surface.Show(isLost ? null : changes);
        if (isFirst)
            Log.Info("The first picture is there.", nameof(Window));
        isFirst = false;
    }

    private static WindowSurface Open(string title, (int Width, int Height) size, out SDL_Window* window)
    {
        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        if (CardSurface.MayWork)
        {
            window = SDL_CreateWindow(title, size.Width, size.Height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
            if (window != null && CardSurface.TryMake(window) is { } card)
                return card;
            if (window != null)
                SDL_DestroyWindow(window);
        }
        window = SDL_CreateWindow(title, size.Width, size.Height, flags);
        if (window == null)
            throw new NoWindowException(SDL_GetError());
        return new SoftwareSurface(window);
    }
}
