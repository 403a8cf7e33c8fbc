namespace DODezade.Interfaces.Services;

public interface IDeviceFunctionsService : IService
{
    void OpenURL(string url);

    /// <summary>Of the keyboard on the screen, in pixels; 0 while there is none.</summary>
    int GetKeyboardHeight();
}
