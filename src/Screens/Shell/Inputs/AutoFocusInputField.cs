using DODezade.UIComponents.Windows;

namespace DODezade.UIComponents;

/// <summary>Gives the keyboard to the first field below it, as soon as the window has come to rest.</summary>
public sealed class AutoFocusInputField : Behaviour
{
    private const double Delay = 0.5;

    // The player may have been quicker, and begun with another field of the window.
    private bool IsWriting => Focus.Current is { } other && other.Get<TextField>() is not null
        && other.GetInParents<DetailWindowController>() == Node.GetInParents<DetailWindowController>();

    protected override void OnEnabled() => RepeatedCallHelper.CallDelayed(TakeFocus, Delay, Node);

    private void TakeFocus()
    {
        if (IsRunning && !IsWriting && Node.GetInChildren<TextField>().FirstOrDefault() is { } field)
            Focus.Set(field.Node);
    }
}
