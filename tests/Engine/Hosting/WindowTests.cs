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
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "dummy"u8);
        using var host = new Host(new MachineTime(), null);
        using var window = new Window("Velmora");
        var questions = 0;
        Device.Closing += () => ++questions == 1;

        Wish(wish);
        window.Run(host, seconds: 0.5);
        Assert.Equal((1, false), (questions, Device.IsQuitting));

        Wish(wish);
        window.Run(host, seconds: 60);
        Assert.Equal((2, true), (questions, Device.IsQuitting));
    }

    private static void Wish(SDL_EventType wish)
    {
        var occurs = new SDL_Event { type = (uint)wish };
        SDL_PushEvent(&occurs);
    }
}
