using DODezade.Interfaces;

namespace Velmora.Screens.Shell;

/// <summary>Short messages by the key of their text.</summary>
public static class Toasts
{
    public static void Success(string key) => Show(Translate.DoTranslate(key), ToastMessageType.Success);

    public static void Success(string key, string placeholder, int value) =>
        Show(Translate.DoTranslate(key, new Dictionary<string, string?> { [placeholder] = WireNumber(value) }), ToastMessageType.Success);

    public static void Warning(string key) => Show(Translate.DoTranslate(key), ToastMessageType.Warning);

    public static void Error(string key) => Show(Translate.DoTranslate(key), ToastMessageType.Error);

    /// <summary>A text that is in the player's language already, such as the server's.</summary>
    public static void Show(string text, ToastMessageType type) =>
        StageServiceProvider.Get<ISharedUIService>().ToastMessageController?.ShowMessage(text, type);

    private static string WireNumber(int value) => value.ToString(System.Globalization.CultureInfo.InvariantCulture);
}
