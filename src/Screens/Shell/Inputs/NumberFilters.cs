using System.Globalization;

namespace DODezade.UIComponents;

/// <summary>Lets only whole numbers into a text field; an emptied one shows 0.</summary>
public class PositiveNumberFilter : Component
{
    /// <param name="edited">What the player made of it.</param>
    /// <param name="before">What stood there.</param>
    public EditState ProcessTextEditUpdate(EditState edited, EditState before)
    {
        // The game writes numbers below 0 with a longer minus than keyboards have.
        edited = edited with { Text = edited.Text.Replace('\u2212', '-') };
        if (edited.Text == before.Text)
            return edited;
        if (edited.Text.Length == 0)
            return At("0", 1);
        var typed = edited.Caret > 0 ? edited.Text[edited.Caret - 1] : ' ';
        if (edited.Text.Length >= before.Text.Length && !char.IsNumber(typed))
            return Sign(typed, edited, before) ?? before;
        // A first digit takes the place of the 0, and so does all that is pasted.
        if (before.Text == "0" && edited.Text.Length > 1 && before.Start < edited.Caret)
            edited = At(edited.Text[before.Start..edited.Caret], edited.Caret - before.Start);
        return IsNumber(edited.Text) ? edited : before;
    }

    protected override void OnAdding() => Attach();

    protected override void OnCreated() => Attach();

    /// <summary>Or the beginning of one.</summary>
    protected virtual bool IsNumber(string text) => text.Length == 0 || int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out _);

    protected static EditState At(string text, int caret) => new EditState(text, caret, caret).Settle();

    /// <summary>What a sign does that is no digit; none: nothing.</summary>
    protected virtual EditState? Sign(char typed, EditState edited, EditState before) => null;

    private void Attach()
    {
        if (Node.GetInChildren<TextField>(includeInactive: true).FirstOrDefault() is { } field)
        {
            field.Filter = ProcessTextEditUpdate;
            // A tap on a number means another one.
            field.CaretStart = CaretStart.SelectAll;
        }
    }
}

/// <summary>The same with numbers below 0: a minus, comma or point turns the sign, a plus takes it away.</summary>
public sealed class NegativeNumberFilter : PositiveNumberFilter
{
    protected override bool IsNumber(string text) => base.IsNumber(text.StartsWith('-') ? text[1..] : text);

    protected override EditState? Sign(char typed, EditState edited, EditState before)
    {
        var isMinus = typed is '-' or ',' or '.';
        if (isMinus && (before.Text is "" or "0" || before.Selected == before.Text))
            return At("-", 1);
        if ((!isMinus && typed != '+') || !int.TryParse(before.Text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) || (!isMinus && number >= 0))
            return null;
        return At((-(long)number).ToString(CultureInfo.InvariantCulture), number < 0 ? edited.Caret - 2 : edited.Caret);
    }
}
