/*
 * Turns the text of an attribute into a tree of operands in one pass from left to right. Read is
 * the entrance: ReadJoined collects plain text and hands what is in braces to ReadExpression,
 * which goes down through conditions and operands to paths, calls, keys and constants. They share
 * the text and one position, which moves past whatever has been taken. Names aren't looked up
 * here, and the first mistake ends in a FormatException.
 */
using System.Globalization;
using System.Text;
using RADadedudev;

namespace Velmora.Framework;

/// <summary>Reads what stands between the braces of a view file's attribute.</summary>
internal sealed class ViewParser
{
    private const float RollSeconds = 0.4f;

    /// <summary>
    /// XML wants the less-than sign escaped in an attribute, while lt and le can be written as they
    /// are. Case counts: LT is no operation.
    /// </summary>
    private static readonly Dictionary<string, Databinding.Operation> Operations = new()
    {
        ["="] = Databinding.Operation.Equal,
        ["=="] = Databinding.Operation.Equal,
        ["!="] = Databinding.Operation.NotEqual,
        ["<"] = Databinding.Operation.LessThan,
        ["lt"] = Databinding.Operation.LessThan,
        ["<="] = Databinding.Operation.LessOrEqual,
        ["le"] = Databinding.Operation.LessOrEqual,
        [">"] = Databinding.Operation.GreaterThan,
        ["gt"] = Databinding.Operation.GreaterThan,
        [">="] = Databinding.Operation.GreaterOrEqual,
        ["ge"] = Databinding.Operation.GreaterOrEqual,
        ["contains"] = Databinding.Operation.ListContains,
        ["has"] = Databinding.Operation.Bit,
        ["lacks"] = Databinding.Operation.NotBit,
    };

    private readonly string text;
    private int position;

    private ViewParser(string text) => this.text = text;

    private bool IsAtEnd => position >= text.Length;

    /// <summary>
    /// A zero character at the end, so that comparing needs no check of the length.
    /// </summary>
    private char Next => position < text.Length ? text[position] : '\0';

    /// <summary>A whole attribute: a constant, one expression in braces, or texts with expressions between them.</summary>
    public static Operand Read(string attribute)
    {
        if (!attribute.Contains('{'))
            return new Constant(attribute);
        var parser = new ViewParser(attribute);
        var joined = parser.ReadJoined("");
        // The order counts: "{{0}" gives the pattern {0} without a value, and has to become a
        // constant before the second case asks for Values[0]. "{gold}" is the bare value, "Gold:
        // {gold}" stays joined with the pattern "Gold: {0}".
        return joined switch
        {
            { Values.Count: 0 } => new Constant(joined.Pattern),
            { Pattern: "{0}" } => joined.Values[0],
            _ => joined,
        };
    }

    // Up to one of the closing characters, which is left where it is; "{{" stands for one brace.
    private Joined ReadJoined(string closing)
    {
        var pattern = new StringBuilder();
        var values = new List<Operand>();
        while (!IsAtEnd && !closing.Contains(Next))
        {
            if (Next != '{')
                pattern.Append(text[position++]);
            else if (position + 1 < text.Length && text[position + 1] == '{')
            {
                pattern.Append('{');
                position += 2;
            }
            else
            {
                position++;
                pattern.Append('{').Append(values.Count).Append('}');
                // Reads to the end of the expression by its grammar, not to the next brace, so a }
                // in quotes is part of the text.
                values.Add(ReadExpression());
                Expect('}');
            }
        }

        return new(pattern.ToString(), values);
    }

    private Operand ReadExpression()
    {
        if (Take("both:"))
            return new BothWays(ReadPath());
        if (Take("roll:"))
        {
            var path = ReadPath();
            SkipSpace();
            // {roll:gold} takes 0.4 seconds and {roll:gold 1.5} takes 1.5, with a decimal point
            // whatever the culture.
            return new Rolling(path, Next == '}' ? RollSeconds : float.Parse(ReadWhile(IsNumber), CultureInfo.InvariantCulture));
        }

        var conditions = ReadConditions();
        SkipSpace();
        if (Next == '?')
        {
            position++;
            var then = ReadOperand();
            Expect(':');
            return new Choice(conditions, then, ReadOperand());
        }

        // A single value without negation or operation is passed on as it is: {name} gives the
        // value itself, {!name} the answer to a question.
        return conditions is [{ IsNegated: false, Operation: null, Value: var value }] ? value : new Question(conditions);
    }

    /// <summary>
    /// Conditions stand in a flat list without brackets or precedence, and each keeps the word that
    /// leads to the next one. {a and b &gt; 3} gives a with And, then b GreaterThan 3 with None,
    /// which ends the list.
    /// </summary>
    private List<Condition> ReadConditions()
    {
        var conditions = new List<Condition>();
        while (true)
        {
            SkipSpace();
            var isNegated = Next == '!' || TakeWord("not");
            if (Next == '!')
                position++;
            var value = ReadOperand();
            SkipSpace();
            var operation = ReadOperation();
            var compareTo = operation is null ? null : ReadOperand();
            SkipSpace();
            var next = TakeWord("and") ? DatabindingWithLogic.LogicConnector.And
                : TakeWord("or") ? DatabindingWithLogic.LogicConnector.Or
                : DatabindingWithLogic.LogicConnector.None;
            conditions.Add(new(value, isNegated, operation, compareTo, next));
            if (next == DatabindingWithLogic.LogicConnector.None)
                return conditions;
        }
    }

    private Databinding.Operation? ReadOperation()
    {
        var start = position;
        var sign = ReadWhile(static c => c is '=' or '!' or '<' or '>');
        if (sign.Length == 0)
            sign = ReadWhile(char.IsLetter);
        if (sign.Length > 0 && Operations.TryGetValue(sign, out var operation))
            return operation;
        // The word may belong to the caller: in {a and b} this reads "and", finds no such
        // operation, and goes back so that ReadConditions can take it.
        position = start;
        return null;
    }

    private Operand ReadOperand()
    {
        SkipSpace();
        if (Take("t:"))
            return ReadKeyText();
        if (Next == '\'')
        {
            position++;
            var quoted = ReadWhile(static c => c != '\'');
            Expect('\'');
            return new Constant(quoted);
        }

        if (Next == '#')
            return new Constant(ReadWhile(static c => c == '#' || char.IsAsciiHexDigit(c)));
        if (char.IsAsciiDigit(Next) || Next == '-')
            return new Constant(ReadWhile(IsNumber));
        if (TakeWord("true"))
            return new Constant("true");
        if (TakeWord("false"))
            return new Constant("false");
        if (TakeWord("null"))
            return new Constant(null);

        var path = ReadPath();
        if (Next != '(')
            return path;
        position++;
        var arguments = new List<Operand>();
        SkipSpace();
        // If the closing bracket is missing, ReadOperand or Expect throws at the end of the text,
        // so the loop can't go on for ever.
        while (Next != ')')
        {
            if (arguments.Count > 0)
                Expect(',');
            arguments.Add(ReadOperand());
            SkipSpace();
        }

        Expect(')');
        return new Call(path, arguments);
    }

    private PathOperand ReadPath()
    {
        SkipSpace();
        var parts = new List<string>();
        do
        {
            if (parts.Count > 0)
                position++;
            var start = position;
            if (Next == '@' && parts.Count == 0)
                position++;
            var name = text[start..position] + ReadWhile(static c => char.IsLetterOrDigit(c) || c == '_');
            // Catches an empty part, as in a//b, and a lone @. PathOperand.IsInput relies on this
            // when it takes the first letter of the first part.
            parts.Add(name.Trim('@').Length > 0 ? name : throw Unexpected("a name"));
        }
        while (Next == '/');

        // A suffix and an index exclude each other: after list.Count no bracket is read, and after
        // list[0] no dot.
        if (Next == '.')
        {
            position++;
            return new(parts, ReadWhile(static c => char.IsLetterOrDigit(c) || c == '_'), null);
        }

        if (Next != '[')
            return new(parts, "", null);
        position++;
        var index = ReadOperand();
        Expect(']');
        return new(parts, "", index);
    }

    // t:key, name=value, name=value
    private KeyText ReadKeyText()
    {
        // A key ends at a comma, a closing brace or a space, so in a choice the colon needs a
        // space before it: {a ? t:yes : t:no}. It can hold expressions: item-{kind} becomes the
        // pattern item-{0}.
        var key = ReadJoined(",} ");
        var values = new List<(string, Operand)>();
        SkipSpace();
        while (Next == ',')
        {
            position++;
            SkipSpace();
            var name = ReadWhile(static c => char.IsLetterOrDigit(c) || c == '_');
            Expect('=');
            values.Add((name, ReadOperand()));
            SkipSpace();
        }

        return new(key, values);
    }

    private static bool IsNumber(char c) => char.IsAsciiDigit(c) || c is '.' or '-';

    private void SkipSpace()
    {
        while (char.IsWhiteSpace(Next))
            position++;
    }

    private string ReadWhile(Func<char, bool> belongs)
    {
        var start = position;
        while (!IsAtEnd && belongs(text[position]))
            position++;
        return text[start..position];
    }

    private bool Take(string start)
    {
        SkipSpace();
        if (string.CompareOrdinal(text, position, start, 0, start.Length) != 0)
            return false;
        position += start.Length;
        return true;
    }

    private bool TakeWord(string word)
    {
        SkipSpace();
        var end = position + word.Length;
        // A longer name, a path or a call isn't the word: notes, not/x and true.Length are left
        // for ReadPath.
        if (string.CompareOrdinal(text, position, word, 0, word.Length) != 0
            || (end < text.Length && (char.IsLetterOrDigit(text[end]) || text[end] is '_' or '/' or '.' or '[' or '(')))
            return false;
        position = end;
        return true;
    }

    private void Expect(char wanted)
    {
        SkipSpace();
        if (Next != wanted)
            throw Unexpected($"\"{wanted}\"");
        position++;
    }

    /// <summary>
    /// For "{gold" the message is: "{gold" should have "}" at its end.
    /// </summary>
    private FormatException Unexpected(string wanted) =>
        new($"\"{text}\" should have {wanted} {(IsAtEnd ? "at its end" : $"before \"{text[position..]}\"")}");
}
