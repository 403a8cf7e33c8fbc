namespace Velmora.Screens.Shell;

/// <summary>How a window stands on the screen; the kit has a frame for each.</summary>
public enum WindowFrame
{
    Popup,
    Window,
    PictureWindow,
    Sheet,
}
