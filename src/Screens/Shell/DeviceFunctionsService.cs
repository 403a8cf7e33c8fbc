namespace DODezade.Services;

/// <inheritdoc cref="IDeviceFunctionsService"/>
public sealed class DeviceFunctionsService : Component, IDeviceFunctionsService
{
    private int keyboardHeight;

    /// <summary>Only whole http and https addresses: many come from texts that players write.</summary>
    public void OpenURL(string url)
    {
        ArgumentNullException.ThrowIfNull(url);
        if (!Device.OpenPage(url))
            Toasts.Error("pageNotOpened");
    }

    public int GetKeyboardHeight() => keyboardHeight;

    /// <summary>Whoever runs the program tells of the keyboard on the screen. One whose text is no longer shown is put away.</summary>
    public void OnKeyboardHeightChanged(int height)
    {
        keyboardHeight = height;
        if (height >= 1 && Focus.Current is not { Active: true })
            Focus.Set(null);
    }
}
