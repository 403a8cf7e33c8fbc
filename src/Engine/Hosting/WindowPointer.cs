/*
 * Chooses a pointer shape at each Update, text for a hovered node in a text field and otherwise
 * Device.Pointer, and turns to SDL only when the choice changes. Cursors are made at first use and
 * kept until Dispose destroys them.
 */
using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>Gives the mouse pointer of a window the system's own shapes.</summary>
internal sealed unsafe class WindowPointer : IDisposable
{
    /// <summary>
    /// Holds pointers as nint, since C# allows no pointer types as type arguments. A zero is kept
    /// too, so a shape that could not be made is not tried again.
    /// </summary>
    private readonly Dictionary<PointerShape, nint> shapes = [];
    private PointerShape shown;

    public void Update()
    {
        var shape = Interaction.Hovered is { IsDestroyed: false } node && node.GetInParents<TextField>() is not null ? PointerShape.Text : Device.Pointer;
        if (shape == shown)
            return;
        shown = shape;
        if (!shapes.TryGetValue(shape, out var cursor))
        {
            shapes[shape] = cursor = (nint)SDL_CreateSystemCursor(shape switch
            {
                PointerShape.Hand => SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER,
                PointerShape.Push => SDL_SystemCursor.SDL_SYSTEM_CURSOR_MOVE,
                PointerShape.Text => SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT,
                _ => SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT,
            });
        }
        // Where a system lacks a shape, the last one stays.
        if (cursor != 0)
            SDL_SetCursor((SDL_Cursor*)cursor);
    }

    public void Dispose()
    {
        foreach (var cursor in shapes.Values)
            SDL_DestroyCursor((SDL_Cursor*)cursor);
        shapes.Clear();
    }
}
