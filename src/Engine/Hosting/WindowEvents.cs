/*
 * Empties SDL's queue and sorts each event: input goes to InputState, with mouse and finger places
 * in pixels, while changes of the window itself also set flags here. IsVisible and IsInFront can
 * be read at any time; TakeExposed and TakeTouched clear their flag as they answer, so a second
 * reader would miss what the first one took. The fields fingers, missed and isButtonHeld carry
 * over from event to event, because a finger keeps its number until it is lifted and a lost
 * release is made up for later.
 */
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>Turns the window's events into reports to <see cref="InputState"/>.</summary>
internal sealed unsafe class WindowEvents(SDL_Window* window)
{
    /// <summary>
    /// The index is the finger's number for InputState, and default marks a free place. With A at 0
    /// and B at 1, lifting A frees 0; the next finger gets 0, and B stays 1.
    /// </summary>
    private readonly List<SDL_FingerID> fingers = [];
    private readonly ButtonEchoes echoes = new();
    /// <summary>
    /// Exposed from the start, so the first TakeExposed answers true before any event has come.
    /// </summary>
    private bool isExposed = true, isTouched, isButtonHeld;

    /// <summary>Buttons let go while the window was hidden: nobody told it, so the next press of them is not told either, only its end.</summary>
    private SDL_MouseButtonFlags missed;

    public bool IsVisible { get; private set; } = true;

    /// <summary>The player works with this window, not with another one.</summary>
    public bool IsInFront { get; private set; } = true;

    /// <summary>Whether the system has lost the window's picture since the last call.</summary>
    public bool TakeExposed()
    {
        var was = isExposed;
        isExposed = false;
        return was;
    }

    /// <summary>Whether hands have done anything since the last call.</summary>
    public bool TakeTouched()
    {
        var was = isTouched;
        isTouched = false;
        return was;
    }

    public void Report()
    {
        SDL_Event occurred;
        while (SDL_PollEvent(&occurred))
            Report(occurred);
    }

    private void Report(in SDL_Event occurred)
    {
        // SDL gives mouse places in window units; times the density they are pixels, so 150 at
        // density 2 becomes 300.
        var density = SDL_GetWindowPixelDensity(window);
        // Whoever brings the window to the front does it with a hand, though not in here.
        isTouched |= (SDL_EventType)occurred.type is (>= SDL_EventType.SDL_EVENT_KEY_DOWN and <= SDL_EventType.SDL_EVENT_FINGER_CANCELED) or SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED;
        switch ((SDL_EventType)occurred.type)
        {
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
            // Command and Q on a Mac. The end of a session comes the same way there, and waits for whoever asks something.
            case SDL_EventType.SDL_EVENT_QUIT:
                Device.Close();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                isExposed = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_DID_ENTER_BACKGROUND:
                IsVisible = false;
                InputState.ReportInterruption();
                InputState.ReportFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED or SDL_EventType.SDL_EVENT_DID_ENTER_FOREGROUND:
                // The picture counts as lost after hiding, even if no exposed event follows.
                IsVisible = isExposed = true;
                InputState.ReportFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED or SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                IsInFront = (SDL_EventType)occurred.type == SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED;
                if (IsInFront)
                {
                    // The states are compared on return, since a release over another window may
                    // have sent no event here.
                    FindMissed();
                    InputState.ReportReturn();
                }
                else
                    InputState.ReportInterruption();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_ENTER or SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                InputState.ReportMouseAway((SDL_EventType)occurred.type == SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE);
                if (!InputState.IsMouseAway)
                    FindMissed();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                // It was let go where this window heard nothing of it.
                if (isButtonHeld && (occurred.motion.state & ~missed) == 0)
                {
                    isButtonHeld = false;
                    InputState.ReportInterruption();
                }

                InputState.ReportMouse(occurred.motion.x * density, occurred.motion.y * density);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when occurred.button.button is 1 or 3:
                isButtonHeld = occurred.button.down;
                // SDL took the button for held all along, so the new press brought only this
                // release. A press is reported first, at the same place, and the release goes on
                // to the check below, so that InputState gets both halves of a click.
                if (!isButtonHeld && (missed & MaskOf(occurred.button.button)) != 0)
                {
                    missed &= ~MaskOf(occurred.button.button);
                    InputState.ReportMouseButton(occurred.button.button == 3, down: true, occurred.button.x * density, occurred.button.y * density);
                }

                // SDL counts the timestamp in nanoseconds, IsEcho gets seconds. An echo is not
                // reported, though isButtonHeld has already followed it.
                if (!echoes.IsEcho(occurred.button.button, occurred.button.down, occurred.button.timestamp / 1e9))
                    InputState.ReportMouseButton(occurred.button.button == 3, occurred.button.down, occurred.button.x * density, occurred.button.y * density);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                InputState.ReportWheel(occurred.wheel.x, occurred.wheel.y);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED or SDL_EventType.SDL_EVENT_FINGER_MOTION:
                ReportFinger((SDL_EventType)occurred.type, occurred.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when occurred.key.key == SDL_Keycode.SDLK_F11:
                // A key held down repeats, and each repeat would switch full screen over again.
                // This case stands before the general one, so InputState hears nothing of F11
                // going down, only of its release.
                if (!occurred.key.repeat)
                    SDL_SetWindowFullscreen(window, (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                var (key, modifiers) = Keys.From(occurred.key.key, occurred.key.mod, OperatingSystem.IsMacOS());
                InputState.ReportKey(key, occurred.key.down, modifiers, occurred.key.repeat);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                InputState.ReportText(Marshal.PtrToStringUTF8((nint)occurred.text.text) ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                InputState.ReportText(Marshal.PtrToStringUTF8((nint)occurred.edit.text) ?? "", isComposing: true);
                break;
        }
    }

    /// <summary>
    /// Buttons count from 1 and bits from 0: button 1 gives 1, button 3 gives 4.
    /// </summary>
    private static SDL_MouseButtonFlags MaskOf(int button) => (SDL_MouseButtonFlags)(1u << (button - 1));

    /// <summary>
    /// What SDL still holds as pressed for this program, less what is pressed on the whole desktop.
    /// If SDL has left and right (binary 101) and only right is really down (100), missed becomes
    /// 001, the left one. Each call replaces the old value.
    /// </summary>
    private void FindMissed() => missed = SDL_GetMouseState(null, null) & ~SDL_GetGlobalMouseState(null, null);

    private void ReportFinger(SDL_EventType type, in SDL_TouchFingerEvent touch)
    {
        int width, height;
        // Finger places come as fractions of the window, so 0.5 of a width of 800 pixels becomes
        // 400.
        SDL_GetWindowSizeInPixels(window, &width, &height);
        var (x, y) = (touch.x * width, touch.y * height);
        var number = fingers.IndexOf(touch.fingerID);
        if (type == SDL_EventType.SDL_EVENT_FINGER_MOTION)
        {
            // A finger whose press was not seen here has no number, and its moves are dropped.
            if (number >= 0)
                InputState.ReportTouchMove(number, x, y);
        }
        else if (type == SDL_EventType.SDL_EVENT_FINGER_DOWN)
        {
            number = fingers.IndexOf(default);
            if (number < 0)
            {
                number = fingers.Count;
                fingers.Add(default);
            }
            fingers[number] = touch.fingerID;
            InputState.ReportTouch(number, down: true, x, y);
        }
        else if (number >= 0)
        {
            // Lifted and cancelled fingers end alike, and the number is free for the next one.
            fingers[number] = default;
            InputState.ReportTouch(number, down: false, x, y);
        }
    }
}
