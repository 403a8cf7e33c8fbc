namespace Velmora.Screens.Kit;

/// <summary>Whoever has just chosen something here types at once how many: the digits go to an <see cref="AmountInput"/>.</summary>
public sealed class DigitsTo : Behaviour, IKeys
{
    [Stored] public AmountInput? Amount { get; set; }

    /// <summary>Until the player presses something else, who has just come can type.</summary>
    protected override void OnEnabled() => Focus.Set(Node);

    public void OnKey(KeyEvent key)
    {
        if (Amount is { IsRunning: true } amount && key is { IsComposing: false, Text: [>= '0' and <= '9', ..] })
            amount.Type(key);
    }
}
