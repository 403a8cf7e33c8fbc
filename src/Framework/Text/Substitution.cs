using RADadedudev;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>
/// One text on its way to the player. Until the end a single sign stands for each value, so that what a player typed into a name
/// is never taken for braces or brackets of the text.
/// </summary>
/// <param name="keepsLinks">
/// The text is shown as markup, so that what players typed is made literal. Filters that go on working stay in braces with their value,
/// for whoever shows the text.
/// </param>
/// <param name="hasGrammar">Names in brackets count although they stand in no braces.</param>
internal sealed class Substitution(string text, bool keepsLinks, bool hasGrammar)
{
    private const char FirstSign = '\uE100';

    // Nobody sees them. Between them a number or a name keeps its own order, whatever runs around it.
    private const char StartOfName = '\u2068';
    private const char StartOfNumber = '\u2066';
    private const char EndOfPart = '\u2069';

    // As wide as the digits; the wire only has a hyphen.
    private const char Minus = '−';

    private readonly List<string> values = [];
    private int interval;

    public Translate.TranslationResult Run(string[] names, string[] contents, Func<string, string?>? filters = null)
    {
        for (var i = 0; i < names.Length; i++)
        {
            // The text itself may say more than the bare name: a filter.
            if (!Put(names[i], contents[i], filters?.Invoke(names[i])) && LongerName(names[i]) is { } longer)
                Put(longer, contents[i], null);
        }

        return new(WithValues(), interval);
    }

    /// <summary>Whether the name stood in the text.</summary>
    private bool Put(string name, string value, string? filter)
    {
        var call = FilterCall.Read(name.Contains('|') || string.IsNullOrEmpty(filter) ? name : $"{name}|{filter}");
        BaseTextFilter? known = null;
        if (call.Filter is not null && !TextFilterKinds.ByShortName.TryGetValue(call.Filter, out known))
            return text.Contains(name, StringComparison.Ordinal);
        if (keepsLinks && known is not { TakesMarkup: true })
            value = PlayerMadeText.Literal(value);
        if (known is not null)
        {
            if (interval == 0)
                interval = known.NeedsUpdateInterval;
            value = Apply(known, call, value) ?? "";
        }

        var before = text;
        text = text.Replace("{{" + name + "}}", SignFor(value), StringComparison.Ordinal);
        var stoodThere = before != text;
        if (stoodThere || hasGrammar)
            text = GrammarExpressions.Decide(text, call.Variable, value, isFiltered: call.Filter is not null);
        return stoodThere;
    }

    private string? Apply(BaseTextFilter filter, FilterCall call, string value)
    {
        if (keepsLinks && !filter.Inlineable)
            return value;
        if (keepsLinks && filter.InlineableButNeedsOwnObject)
            return $"{{{{{call.Filter}|{value}{(call.First is null ? "" : "|" + call.First)}}}}}";
        try
        {
            return call.Apply(filter, value);
        }
        catch (Exception exception)
        {
            // One that cannot read what it was given must not take the whole text away.
            Log.Exception(exception, $"Text filter {call.Filter}");
            return value;
        }
    }

    private string? LongerName(string name)
    {
        var start = text.IndexOf("{{" + (name.Contains('|') ? name[..name.IndexOf('|')] : name + "|"), StringComparison.Ordinal);
        var end = start < 0 ? -1 : text.IndexOf("}}", start, StringComparison.Ordinal);
        return end < 0 ? null : text[(start + 2)..end];
    }

    private string SignFor(string value)
    {
        if (value.Length == 0)
            return "";
        values.Add(value);
        return ((char)(FirstSign + values.Count - 1)).ToString();
    }

    private string WithValues()
    {
        if (values.Count == 0)
            return text;
        var whole = new System.Text.StringBuilder(text.Length + 32);
        var isInTag = false;
        for (var i = 0; i < text.Length; i++)
        {
            var sign = text[i];
            if (sign is '<' or '>')
                isInTag = sign == '<';
            if (sign < FirstSign || sign >= FirstSign + values.Count)
                whole.Append(sign);
            else if (isInTag)
                whole.Append(values[sign - FirstSign]);
            else if (!NeedsItsOwnOrder(values[sign - FirstSign]))
                Append(whole, values[sign - FirstSign]);
            else
            {
                // "+25%" stays as it is.
                var value = values[sign - FirstSign];
                whole.Insert(whole is [.., '+' or Minus] ? whole.Length - 1 : whole.Length, value.Any(char.IsLetter) ? StartOfName : StartOfNumber);
                Append(whole, value);
                if (i + 1 < text.Length && text[i + 1] == '%')
                    whole.Append(text[++i]);
                whole.Append(EndOfPart);
            }
        }

        return whole.ToString();
    }

    /// <summary>
    /// In a text that runs the other way. A name in Hebrew would take the number behind it along. What was put together like this
    /// before keeps its order already; held once more, it would begin at the wrong end.
    /// </summary>
    private static bool NeedsItsOwnOrder(string value) => (Screen.IsRightToLeft || value.Any(Letters.RunsLeft)) && !value.Contains(EndOfPart);

    private static void Append(System.Text.StringBuilder whole, string value)
    {
        if (value is ['-', >= '0' and <= '9', ..] && !value.AsSpan().ContainsAnyInRange('A', 'z'))
            whole.Append(Minus).Append(value.AsSpan(1));
        else
            whole.Append(value);
    }
}
