/*
 * Keeps copied values in memory, one for each type, where a new copy replaces the last.
 */
namespace DODezade.Services;

public sealed class ClipboardService : Component, IClipboardService
{
    private readonly Dictionary<Type, object> clipboardData = [];

    public void Copy<T>(T data)
    {
        // Copying null leaves the earlier value in place.
        if (data is not null)
            clipboardData[typeof(T)] = data;
    }

    /// <summary>
    /// T must be the type named at Copy, not a base type.
    /// </summary>
    public T? Paste<T>() => clipboardData.TryGetValue(typeof(T), out var data) ? (T)data : default;

    public bool Check<T>() => clipboardData.ContainsKey(typeof(T));

    public void ClearClipboard() => clipboardData.Clear();
}
