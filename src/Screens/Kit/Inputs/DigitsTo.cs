namespace Velmora.Screens.Kit;

/// <summary>Whoever has just chosen something here types at once how many: the digits go to an <see cref="AmountInput"/> or an <see cref="Input"/>.</summary>
public sealed class DigitsTo : Behaviour, IKeys, IDigits
{
    [Stored] public AmountInput? Amount { get; set; }

    [Stored] public Input? Number { get; set; }

    /// <summary>Until the player presses something else, who has just come can type. Of several beside each other, only the first.</summary>
    [Stored] public bool IsFirst { get; set; } = true;

    protected override void OnEnabled()
    {
        if (IsFirst)
            Later.NextFrame(Begin);
    }

    // Steps of a page that come later are shown for a moment, too, before it is known which one it is.
    private void Begin()
    {
        var isWriting = Focus.Current is { Active: true } other && other.Get<TextField>() is not null;
        if (IsRunning && !isWriting)
            Focus.Set(Node);
    }

    public void OnKey(KeyEvent key)
    {
        if (key is not { IsComposing: false, Text: [(>= '0' and <= '9') or '-', ..] })
            return;
        if (Amount is { IsRunning: true } amount && key.Text[0] != '-')
            amount.Type(key);
        else if (Number is { IsRunning: true } number)
            number.Type(key);
    }
}
