namespace Velmora.Engine;

/// <summary>
/// What is being edited: the text, where the selection was begun and where the caret is, counted in characters.
/// Without a selection both are the same.
/// </summary>
public readonly record struct EditState(string Text, int Anchor, int Caret)
{
    public int Start => Math.Min(Anchor, Caret);

    public int End => Math.Max(Anchor, Caret);

    public bool HasSelection => Anchor != Caret;

    public string Selected => Text[Start..End];

    /// <summary>Puts a text in place of the selection, and the caret after it.</summary>
    public EditState Insert(string text) => At(Text[..Start] + text + Text[End..], Start + text.Length);

    public EditState Move(int caret, bool select = false) => new(Text, select ? Anchor : caret, caret);

    /// <summary>The word at the caret; a number with its minus.</summary>
    public EditState SelectWord()
    {
        var (start, end) = (Caret, Caret);
        while (start > 0 && char.IsLetterOrDigit(Text[start - 1]))
            start--;
        while (end < Text.Length && char.IsLetterOrDigit(Text[end]))
            end++;
        if (start < end && char.IsDigit(Text[start]) && start > 0 && Text[start - 1] is '-' or '−' && (start == 1 || char.IsWhiteSpace(Text[start - 2])))
            start--;
        return new(Text, start, end);
    }

    /// <summary>The same with both places inside the text and never in the middle of what a reader counts as one sign.</summary>
    public EditState Settle()
    {
        var text = Text ?? "";
        return new(text, Inside(text, Anchor), Inside(text, Caret));
    }

    /// <summary>The next place for the caret: one sign as a reader counts them, or one word.</summary>
    public int Next(bool word)
    {
        if (Caret >= Text.Length)
            return Text.Length;
        if (!word)
            return Caret + System.Globalization.StringInfo.GetNextTextElementLength(Text, Caret);
        var index = Caret;
        while (index < Text.Length && !char.IsWhiteSpace(Text[index]))
            index++;
        while (index < Text.Length && char.IsWhiteSpace(Text[index]))
            index++;
        return index;
    }

    public int Previous(bool word)
    {
        var index = Caret;
        if (word)
        {
            while (index > 0 && char.IsWhiteSpace(Text[index - 1]))
                index--;
            while (index > 0 && !char.IsWhiteSpace(Text[index - 1]))
                index--;
            return index;
        }
        return Caret == 0 ? 0 : SignAt(Text, Caret - 1);
    }

    /// <summary>Where the sign begins that this character belongs to.</summary>
    private static int SignAt(string text, int index)
    {
        // Signs can only be counted from their beginning, and none reaches over a line break.
        var start = text.AsSpan(0, index).LastIndexOf('\n') + 1;
        for (var next = start; next <= index; next += System.Globalization.StringInfo.GetNextTextElementLength(text, next))
            start = next;
        return start;
    }

    private static EditState At(string text, int caret) => new(text, caret, caret);

    private static int Inside(string text, int index)
    {
        index = Math.Clamp(index, 0, text.Length);
        return index == text.Length || char.IsAscii(text[index]) ? index : SignAt(text, index);
    }
}
