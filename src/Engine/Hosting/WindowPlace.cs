using System.IO;
using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>Opens a window where the last one was closed, and notes where it goes. Of several windows only the first one does the latter; the others open beside it.</summary>
internal sealed unsafe class WindowPlace : IDisposable
{
    private const int Width = 600;
    private const int Height = 960;

    /// <summary>Of the display, for a window whose title bar nobody knows yet.</summary>
    private const float MostHeight = 0.94f;

    private const int MostWindows = 8;
    private const int StepBeside = 36;

    /// <summary>While the system makes a window larger, its size changes first and its state later.</summary>
    private const double SecondsUntilSettled = 0.5;

    private readonly int number;
    private readonly FileStream? claim;
    private readonly bool isKnown;
    private readonly WindowState state;
    private readonly WindowArea chosen;
    private WindowArea area;
    private WindowArea? opened;
    private (WindowArea Area, WindowState State) seen;
    private double seenSince;
    private bool isNoted;

    public WindowPlace()
    {
        claim = Claim(out number);
        if (WindowArea.Stored is { } stored)
            (isKnown, chosen, area, state) = (true, stored.Area, InSight(stored.Area), stored.State);
        else
            chosen = area = Usual();
    }

    public (int Width, int Height) Size => (area.Width, area.Height);

    public void Apply(SDL_Window* window)
    {
        if (isKnown)
            SDL_SetWindowPosition(window, area.X, area.Y);
        SDL_SetWindowMinimumSize(window, (int)(Width * area.Density / 2), (int)(Height * area.Density / 2));
        if (state == WindowState.Maximized)
            SDL_MaximizeWindow(window);
        else if (state == WindowState.FullScreen)
            SDL_SetWindowFullscreen(window, true);
    }

    /// <summary>Called again and again: some systems end programs without a word, and the last ordinary size counts when the window is closed in another one.</summary>
    public void Watch(SDL_Window* window)
    {
        var flags = SDL_GetWindowFlags(window);
        if ((flags & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0 || Read(window) is not { } now)
            return;
        var look = (flags & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0 ? WindowState.FullScreen
            : (flags & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0 ? WindowState.Maximized : WindowState.Ordinary;
        if ((now, look) != seen)
            (seen, seenSince, isNoted) = ((now, look), Clock.Precise, false);
        else if (!isNoted && Clock.Precise > seenSince + SecondsUntilSettled)
            Note();
    }

    public void Note()
    {
        if (isNoted || seen.Area == default)
            return;
        isNoted = true;
        if (seen.State == WindowState.Ordinary)
        {
            area = seen.Area;
            opened ??= area;
        }

        if (number == 0)
            area.ToKeep(opened ?? area, chosen).Store(seen.State);
    }

    public void Dispose() => claim?.Dispose();

    /// <summary>Nobody else has it while this window is open. Its number is that of the windows that were there before.</summary>
    private static FileStream? Claim(out int number)
    {
        for (number = 0; Host.DataFolder is { } folder && number < MostWindows; number++)
        {
            try
            {
                if (FileClaim.TryTake(Path.Combine(folder, $"window-{number + 1}.lock")) is { } taken)
                    return taken;
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                break;
            }
        }

        number = 0;
        return null;
    }

    private static WindowArea? Read(SDL_Window* window)
    {
        int x, y, width, height, rim;
        if (!SDL_GetWindowPosition(window, &x, &y) || !SDL_GetWindowSize(window, &width, &height))
            return null;
        if (!SDL_GetWindowBordersSize(window, &rim, null, null, null))
            rim = 0;
        return new(x, y, width, height, rim, Density(SDL_GetDisplayForWindow(window)));
    }

    /// <summary>On the display that has most of it, or is nearest to where it was.</summary>
    private WindowArea InSight(WindowArea stored)
    {
        var beside = number * (int)(StepBeside * stored.Density);
        var wanted = new SDL_Rect { x = stored.X + beside, y = stored.Y + beside, w = stored.Width, h = stored.Height };
        var display = SDL_GetDisplayForRect(&wanted);
        SDL_Rect room;
        stored = stored with { X = wanted.x, Y = wanted.y };
        return SDL_GetDisplayUsableBounds(display, &room) ? stored.FitInto(room.x, room.y, room.w, room.h, Density(display)) : stored;
    }

    /// <summary>As large as the design, unless the display is smaller.</summary>
    private static WindowArea Usual()
    {
        var display = SDL_GetPrimaryDisplay();
        SDL_Rect room;
        if (!SDL_GetDisplayUsableBounds(display, &room))
            return new(0, 0, Width, Height, 0, 1);
        var density = Density(display);
        // From whole pixels: a window that is a little too wide shows a dark line beside the game.
        var height = (int)Math.Min(Height * density, room.h * MostHeight);
        return new(room.x, room.y, Math.Min(height * Width / Height, room.w), height, 0, density);
    }

    private static float Density(SDL_DisplayID display) => Math.Max(1, SDL_GetDisplayContentScale(display));
}
