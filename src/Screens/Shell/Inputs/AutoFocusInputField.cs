namespace DODezade.UIComponents;

/// <summary>
/// Gives the keyboard to the first field below it that nobody has filled yet, else to the last one, as soon as the window has
/// come to rest.
/// </summary>
public sealed class AutoFocusInputField : Behaviour
{
    private const double Delay = 0.5;

    protected override void OnEnabled() => RepeatedCallHelper.CallDelayed(TakeFocus, Delay, Node);

    private void TakeFocus()
    {
        if (!IsRunning)
            return;
        var fields = Node.GetInChildren<TextField>().ToList();
        if ((fields.Find(static field => field.Text.Length == 0) ?? fields.LastOrDefault()) is { } field)
            Focus.Set(field.Node);
    }
}
