using DODezade.Interfaces;
using Velmora.Framework;

namespace Velmora.Screens.Shell;

/// <summary>Short messages by the key of their text.</summary>
public static class Toasts
{
    private const double TroubleStaysKnown = 60;

    private static double troubleToldAt = double.NegativeInfinity;

    static Toasts() => ProcessState.OnReset(static () => troubleToldAt = double.NegativeInfinity);

    public static void Success(string key) => Show(Translate.DoTranslate(key), ToastMessageType.Success);

    public static void Success(string key, string placeholder, int value) =>
        Show(Translate.DoTranslate(key, new Dictionary<string, string?> { [placeholder] = WireNumber(value) }), ToastMessageType.Success);

    public static void Warning(string key) => Show(Translate.DoTranslate(key), ToastMessageType.Warning);

    public static void Error(string key) => Show(Translate.DoTranslate(key), ToastMessageType.Error);

    /// <summary>What is asked for fails all at once, and several would tell of it: the first one does.</summary>
    public static void Trouble(string key)
    {
        if (Clock.RealTime - troubleToldAt < TroubleStaysKnown)
            return;
        troubleToldAt = Clock.RealTime;
        Error(key);
    }

    /// <summary>A text that is in the player's language already, such as the server's.</summary>
    public static void Show(string text, ToastMessageType type) =>
        StageServiceProvider.Get<ISharedUIService>().ToastMessageController?.ShowMessage(text, type);

    private static string WireNumber(int value) => value.ToString(System.Globalization.CultureInfo.InvariantCulture);
}
