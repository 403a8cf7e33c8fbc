namespace DODezade.UIComponents;

/// <summary>Gives the keyboard to the first field below it, as soon as the window has come to rest.</summary>
public sealed class AutoFocusInputField : Behaviour
{
    private const double Delay = 0.5;

    protected override void OnEnabled() => RepeatedCallHelper.CallDelayed(TakeFocus, Delay, Node);

    private void TakeFocus()
    {
        if (IsRunning && Node.GetInChildren<TextField>().FirstOrDefault() is { } field)
            Focus.Set(field.Node);
    }
}
