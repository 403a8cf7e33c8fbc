namespace Velmora.Screens.Kit;

/// <summary>Whoever has just chosen something here types at once how many: the digits go to an <see cref="AmountInput"/> or an <see cref="Input"/>.</summary>
public sealed class DigitsTo : Behaviour, IDigits
{
    [Stored] public AmountInput? Amount { get; set; }

    [Stored] public Input? Number { get; set; }

    /// <summary>Who has just come can type, too. Of several beside each other, this goes to the first.</summary>
    [Stored] public bool IsFirst { get; set; } = true;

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
