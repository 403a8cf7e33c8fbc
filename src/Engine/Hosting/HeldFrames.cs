using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>
/// While the player holds the title bar or an edge of a window, Windows and macOS keep the program where it asks for events. Meanwhile
/// the window system only tells when a picture is due, and the frames come from here.
/// </summary>
internal sealed unsafe class HeldFrames : IDisposable
{
    private static Action? frame;

    /// <param name="draw">One frame, without asking for events.</param>
    public HeldFrames(Action draw)
    {
        frame = draw;
        SDL_AddEventWatch(&Hear, 0);
    }

    public void Dispose()
    {
        SDL_RemoveEventWatch(&Hear, 0);
        frame = null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Hear(nint nothing, SDL_Event* occurred)
    {
        // The number says that the window is held; other exposures wait until somebody asks for them.
        if ((SDL_EventType)occurred->type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && occurred->window.data1 != 0)
            frame?.Invoke();
        return true;
    }
}
