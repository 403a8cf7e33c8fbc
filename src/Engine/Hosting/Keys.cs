using SDL;

namespace Velmora.Engine;

/// <summary>The window system's names of the keys in ours.</summary>
public static class Keys
{
    private static readonly Dictionary<SDL_Keycode, Key> Names = new()
    {
        [SDL_Keycode.SDLK_TAB] = Key.Tab,
        [SDL_Keycode.SDLK_RETURN] = Key.Enter,
        [SDL_Keycode.SDLK_KP_ENTER] = Key.KeypadEnter,
        [SDL_Keycode.SDLK_ESCAPE] = Key.Escape,
        [SDL_Keycode.SDLK_AC_BACK] = Key.Escape,
        [SDL_Keycode.SDLK_BACKSPACE] = Key.Backspace,
        [SDL_Keycode.SDLK_DELETE] = Key.Delete,
        [SDL_Keycode.SDLK_INSERT] = Key.Insert,
        [SDL_Keycode.SDLK_LEFT] = Key.Left,
        [SDL_Keycode.SDLK_RIGHT] = Key.Right,
        [SDL_Keycode.SDLK_UP] = Key.Up,
        [SDL_Keycode.SDLK_DOWN] = Key.Down,
        [SDL_Keycode.SDLK_HOME] = Key.Home,
        [SDL_Keycode.SDLK_END] = Key.End,
        [SDL_Keycode.SDLK_PAGEUP] = Key.PageUp,
        [SDL_Keycode.SDLK_PAGEDOWN] = Key.PageDown,
        [SDL_Keycode.SDLK_SPACE] = Key.Space,
        [SDL_Keycode.SDLK_A] = Key.A,
        [SDL_Keycode.SDLK_C] = Key.C,
        [SDL_Keycode.SDLK_V] = Key.V,
        [SDL_Keycode.SDLK_X] = Key.X,
        [SDL_Keycode.SDLK_Y] = Key.Y,
        [SDL_Keycode.SDLK_Z] = Key.Z,
        [SDL_Keycode.SDLK_1] = Key.D1,
        [SDL_Keycode.SDLK_2] = Key.D2,
        [SDL_Keycode.SDLK_3] = Key.D3,
        [SDL_Keycode.SDLK_F5] = Key.F5,
        [SDL_Keycode.SDLK_F12] = Key.F12,
    };

    /// <param name="code">The key.</param>
    /// <param name="held">The others that are held with it.</param>
    /// <param name="isMac">There the arrows go by words and to the ends of a line with other keys than elsewhere. They come from here as everywhere.</param>
    public static (Key Key, Modifiers Held) From(SDL_Keycode code, SDL_Keymod held, bool isMac)
    {
        var key = Names.GetValueOrDefault(code);
        // The command key of some keyboards does what the control key does elsewhere.
        var modifiers = (Has(held, SDL_Keymod.SDL_KMOD_SHIFT) ? Modifiers.Shift : 0) |
            (Has(held, SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI) ? Modifiers.Control : 0) |
            (Has(held, SDL_Keymod.SDL_KMOD_ALT) ? Modifiers.Alt : 0);
        if (!isMac)
            return (key, modifiers);
        var shift = modifiers & Modifiers.Shift;
        return key switch
        {
            Key.Left or Key.Right when Has(held, SDL_Keymod.SDL_KMOD_GUI) => (key == Key.Left ? Key.Home : Key.End, shift),
            Key.Up or Key.Down when Has(held, SDL_Keymod.SDL_KMOD_GUI) => (key == Key.Up ? Key.Home : Key.End, shift | Modifiers.Control),
            Key.Left or Key.Right or Key.Backspace or Key.Delete when Has(held, SDL_Keymod.SDL_KMOD_ALT) => (key, shift | Modifiers.Control),
            _ => (key, modifiers),
        };
    }

    private static bool Has(SDL_Keymod held, SDL_Keymod wanted) => (held & wanted) != 0;
}
