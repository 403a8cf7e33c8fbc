namespace DODezade.Interfaces.Services;

/// <summary>Keeps one copied value of each kind.</summary>
public interface IClipboardService : IService
{
    void Copy<T>(T data);

    T? Paste<T>();

    bool Check<T>();

    void ClearClipboard();
}
