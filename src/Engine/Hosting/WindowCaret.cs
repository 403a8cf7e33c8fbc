/*
 * Converts the caret of the focused text field into the window's own units and hands the rectangle
 * to SDL, but only when it differs from the last one told.
 */
using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>Tells the system where the player writes: what its keyboards offer for Chinese and the like appears beside it.</summary>
internal sealed unsafe class WindowCaret(SDL_Window* window)
{
    private SDL_Rect told;

    public void Update()
    {
        if (Focus.Current is not { IsDestroyed: false } node || node.Get<TextField>() is not { IsEditing: true } field)
            return;
        var (caret, density) = (field.CaretPlace, SDL_GetWindowPixelDensity(window));
        var scale = Screen.Scale / density;
        // The caret's height counts upwards, SDL's downwards: with Screen.Height 1000, caret.Top
        // 900 and scale 0.5, y lies 50 units below the top of Screen.Area.
        var area = new SDL_Rect
        {
            x = (int)(Screen.Area.Left / density + caret.X * scale),
            y = (int)(Screen.Area.Top / density + (Screen.Height - caret.Top) * scale),
            w = Math.Max(1, (int)(caret.Width * scale)),
            h = (int)(caret.Height * scale),
        };
        if ((area.x, area.y, area.w, area.h) == (told.x, told.y, told.w, told.h))
            return;
        told = area;
        SDL_SetTextInputArea(window, &area, 0);
    }
}
