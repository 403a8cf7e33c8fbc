using System.Text.RegularExpressions;

namespace DODezade.UIComponents.Windows;

/// <summary>A window with fields into which buttons insert things: names, places, signs. They go where the player wrote last.</summary>
public partial class GenericPopupWithInsertInEditButton : DetailWindowController
{
    /// <summary>Pressing a button takes the focus from the field, so the buttons stay a moment longer.</summary>
    private const float ButtonVisibleAfterKeyboard = 0.5f;

    private TextField? lastFocused;
    private int lastCaretPosition;
    private float timeSinceKeyboardCollapsed;

    /// <summary>Without a choice all fields of the window.</summary>
    [Stored] public List<TextField> inputFields { get; set; } = [];

    [ObservableValue] public bool showButton { get; private set => Set(ref field, value); }

    /// <summary>Keeps it apart from a word or a link before it.</summary>
    public void InsertWordInActiveInputField(string text)
    {
        var before = GetWritten() is { } field ? field.Text[..Math.Min(lastCaretPosition, field.Text.Length)] : "";
        InsertInActiveInputField(WordEnd().IsMatch(before) ? $" {text}" : text);
    }

    public void InsertInActiveInputField(string text)
    {
        if (GetWritten() is not { } field)
            return;
        var caret = Math.Min(lastCaretPosition, field.Text.Length);
        field.State = new EditState(field.Text, caret, caret).Insert(text);
        lastCaretPosition = field.State.Caret;
    }

    /// <summary>Puts signs round what is chosen there, and the caret before the second one.</summary>
    public void SurroundInActiveInputField(string before, string after)
    {
        if (GetWritten() is not { } field)
            return;
        var (start, chosen) = (field.State.Start, field.State.Selected);
        field.State = field.State.Insert(before + chosen + after);
        lastCaretPosition = start + before.Length + chosen.Length;
    }

    public void ReselectInputField()
    {
        if (GetWritten() is not { } field)
            return;
        Focus.Set(field.Node);
        field.State = field.State.Move(lastCaretPosition);
    }

    [GeneratedRegex(@"(\[/[^\[\]]+\]|\w|[.,;:!?])\z")]
    private static partial Regex WordEnd();

    /// <summary>Where there is one field, it is meant also before anybody has written in it.</summary>
    private TextField? GetWritten()
    {
        if (lastFocused is null && inputFields is [var only])
        {
            Focus.Set(only.Node);
            (lastFocused, lastCaretPosition) = (only, only.State.Caret);
        }

        return lastFocused;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (inputFields.Count == 0)
            inputFields = [.. Node.GetInChildren<TextField>(includeInactive: true)];
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        lastFocused = null;
        showButton = false;
    }

    protected override void OnFrame()
    {
        if (inputFields.Find(static field => field.IsEditing) is { } selected)
        {
            (lastFocused, lastCaretPosition, timeSinceKeyboardCollapsed) = (selected, selected.State.Caret, 0);
            showButton = true;
        }
        else if (showButton)
        {
            timeSinceKeyboardCollapsed += Clock.DeltaTime;
            showButton = timeSinceKeyboardCollapsed <= ButtonVisibleAfterKeyboard;
        }
    }
}
