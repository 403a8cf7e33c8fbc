using DODezade.UIComponents.Windows;

namespace DODezade.UIComponents;

/// <summary>Gives the keyboard to the first empty field below it, or else to the text of a letter, or else to the first one, as soon as the window has come to rest, or the player begins to type.</summary>
public sealed class AutoFocusInputField : Behaviour, IKeys
{
    private const double Delay = 0.5;

    // The player may have been quicker, and begun with another field of the window.
    private bool IsWriting => Focus.Current is { } other && other.Get<TextField>() is not null
        && other.GetInParents<DetailWindowController>() == Node.GetInParents<DetailWindowController>();

    private TextField? Field
    {
        get
        {
            var fields = Node.GetInChildren<TextField>().ToList();
            return fields.Find(static writable => writable.Text.Length == 0) ?? fields.Find(static writable => writable.IsMultiline) ?? fields.FirstOrDefault();
        }
    }

    public void OnKey(KeyEvent key)
    {
        if (key.Text is not { Length: > 0 } || Field is not { } field)
            return;
        Write(field);
        field.OnKey(key);
    }

    public void TakeFocus()
    {
        if (IsRunning && !IsWriting && Field is { } field)
            Write(field);
    }

    protected override void OnEnabled()
    {
        RepeatedCallHelper.CallDelayed(ComeToRest, Delay, Node);
        if (!IsWriting)
            Focus.Set(Node);
    }

    // Something may have been asked over it at once.
    private void ComeToRest()
    {
        if (Node.GetInParents<DetailWindowController>() is not { } window || StageServiceProvider.Get<IWindowsService>().Topmost() == window)
            TakeFocus();
    }

    /// <summary>What stands in a single line, such as a name, is there to be replaced.</summary>
    private static void Write(TextField field)
    {
        Focus.Set(field.Node);
        if (!field.IsMultiline)
            field.SelectAll();
    }
}
