using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>Where a window stood when it was closed, in units of the desktop; the next start opens it there.</summary>
internal readonly unsafe record struct WindowArea(int X, int Y, int Width, int Height, bool IsMaximized)
{
    private const string Key = "window";

    /// <summary>So much of a window must lie on a display that one can reach it.</summary>
    private const int LeastVisible = 100;

    /// <summary>None at the first start, and when its display is gone.</summary>
    public static WindowArea? Stored
    {
        get
        {
            var numbers = new List<int>();
            foreach (var text in Preferences.Plain.GetText(Key).Split(' '))
            {
                if (int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number))
                    numbers.Add(number);
            }
            return numbers is [var x, var y, >= LeastVisible and var width, >= LeastVisible and var height, var maximized]
                && new WindowArea(x, y, width, height, maximized == 1) is { IsReachable: true } area ? area : null;
        }
    }

    private bool IsReachable
    {
        get
        {
            using var displays = SDL_GetDisplays();
            for (var i = 0; i < displays?.Count; i++)
            {
                SDL_Rect room;
                // Its upper rim has to be there, too: it is what one pulls a window by.
                if (SDL_GetDisplayUsableBounds(displays[i], &room) && Y >= room.y && Y < room.y + room.h - LeastVisible
                    && Math.Min(X + Width, room.x + room.w) - Math.Max(X, room.x) >= LeastVisible)
                    return true;
            }
            return false;
        }
    }

    public static void Store(SDL_Window* window)
    {
        var isMaximized = (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;
        // Made smaller again, it should have the size that it had before.
        int x, y, width, height;
        if (isMaximized && Stored is { } before)
            (x, y, width, height) = (before.X, before.Y, before.Width, before.Height);
        else if (!SDL_GetWindowPosition(window, &x, &y) || !SDL_GetWindowSize(window, &width, &height))
            return;
        Preferences.Plain.SetText(Key, string.Create(CultureInfo.InvariantCulture, $"{x} {y} {width} {height} {(isMaximized ? 1 : 0)}"));
    }

    public void Apply(SDL_Window* window)
    {
        SDL_SetWindowPosition(window, X, Y);
        if (IsMaximized)
            SDL_MaximizeWindow(window);
    }
}
