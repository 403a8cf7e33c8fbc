using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>
/// Windows tells each window when the player logs off or shuts the machine down, and may end the program as soon as the window has
/// answered. So what must be saved is saved before.
/// </summary>
internal sealed unsafe partial class SessionEnd : IDisposable
{
    private const int WindowProcedure = -4;
    private const uint EndSession = 0x0016;

    private static Action? end;
    private static nint former;

    private readonly nint handle;

    /// <param name="window">Hears of it.</param>
    /// <param name="save">Does all that the program does at its end.</param>
    public SessionEnd(SDL_Window* window, Action save)
    {
        if (!OperatingSystem.IsWindows())
            return;
        handle = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);
        end = save;
        former = SetWindowLongPtr(handle, WindowProcedure, (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&Hear);
    }

    public void Dispose()
    {
        if (handle != 0)
            SetWindowLongPtr(handle, WindowProcedure, former);
        end = null;
    }

    [UnmanagedCallersOnly]
    private static nint Hear(nint window, uint message, nint first, nint second)
    {
        // Zero: somebody else has kept the session from ending.
        if (message == EndSession && first != 0 && end is { } save)
        {
            end = null;
            save();
            Environment.Exit(0);
        }

        return CallWindowProc(former, window, message, first, second);
    }

    [LibraryImport("user32", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowLongPtr(nint window, int what, nint value);

    [LibraryImport("user32", EntryPoint = "CallWindowProcW")]
    private static partial nint CallWindowProc(nint procedure, nint window, uint message, nint first, nint second);
}
