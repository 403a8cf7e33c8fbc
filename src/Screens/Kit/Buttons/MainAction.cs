namespace Velmora.Screens.Kit;

/// <summary>
/// Enter presses the button beside it, wherever the focus is in the window. While something is still missing, it leads to the next
/// empty field. Where several such buttons stand, nobody knows which is meant, and it does nothing.
/// </summary>
public sealed class MainAction : Behaviour, ISubmit
{
    public void OnSubmit()
    {
        var button = Sibling<Button>();
        if (button.Kind != ButtonKind.Main || HasEqual())
            return;
        if (!button.Interactable && NextEmptyField() is { } field)
            Focus.Set(field.Node);
        else
            button.Click();
    }

    private bool HasEqual() =>
        Node.GetInParents<FocusScope>()?.Node.GetInChildren<MainAction>().Any(other => other != this && other is { IsRunning: true } && other.Sibling<Button>().Kind == ButtonKind.Main) == true;

    private TextField? NextEmptyField() => Focus.Current?.Get<TextField>() is { } current
        ? Node.GetInParents<FocusScope>()?.Node.GetInChildren<TextField>().SkipWhile(field => field != current).FirstOrDefault(static field => field.Text.Length == 0)
        : null;
}
