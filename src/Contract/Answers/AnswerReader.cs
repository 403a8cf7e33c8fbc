using System.Buffers.Text;
using System.Globalization;
using System.Text;

namespace Velmora.Contract;

/// <summary>
/// Reads the values of an answer one after the other. What doesn't fit its type counts as missing and is remembered as a fault.
/// The text ends with a zero byte, which stops every scan.
/// </summary>
public ref partial struct AnswerReader(ReadOnlySpan<byte> json)
{
    private const int DeepestAnswer = 64;
    private const int LongestName = 1000;

    private readonly ReadOnlySpan<byte> text = json;
    private int at;
    private int depth;
    private string? fault;
    private int faultAt;

    private delegate T Reading<T>(ref AnswerReader answer);

    public int? Int()
    {
        var first = Peek();
        var digits = first == '-' ? at + 1 : at;
        var end = digits;
        long value = 0;
        for (; (uint)(text[end] - '0') <= 9 && end - digits < 12; end++)
            value = (value * 10) + (text[end] - '0');
        if (end == digits || text[end] is (byte)'.' or (byte)'e' or (byte)'E' || value != (int)value)
            return first == '"' && int.TryParse(PeekText(), NumberStyles.Integer, CultureInfo.InvariantCulture, out var written) ? Taken(written) : Missing<int>("a whole number");
        at = end;
        return (int)(first == '-' ? -value : value);
    }

    public float? Float()
    {
        var first = Peek();
        if (first is (byte)'-' or (>= (byte)'0' and <= (byte)'9') && Utf8Parser.TryParse(text[at..], out float value, out var length))
        {
            at += length;
            return value;
        }

        return first == '"' && float.TryParse(PeekText(), NumberStyles.Float, CultureInfo.InvariantCulture, out value) ? Taken(value) : Missing<float>("a number");
    }

    /// <summary>What comes next is a name: of one without an end only the beginning is kept, or it would have to be laid out in every list.</summary>
    internal bool ReadsName { get; set; }

    public bool? Bool() => Word("true"u8) ? true : Word("false"u8) ? false : Missing<bool>("true or false");

    public string? Text()
    {
        switch (Peek())
        {
            case (byte)'"':
                return TakeText();
            case (byte)'-' or (byte)'t' or (byte)'f' or (>= (byte)'0' and <= (byte)'9'):
                var begin = at;
                Skip();
                return Encoding.UTF8.GetString(text[begin..at]);
            default:
                Missing<int>("a text");
                return null;
        }
    }

    /// <summary>A member of an enumeration, by its name or by any number.</summary>
    public T? Member<T>() where T : struct, Enum => Peek() switch
    {
        (byte)'"' when EnumNames<T>.Find(PeekText()) is { } value => Taken(value),
        (byte)'-' or (>= (byte)'0' and <= (byte)'9') => Int() is { } number ? (T)Enum.ToObject(typeof(T), number) : null,
        _ => Missing<T>($"a member of {typeof(T).Name}"),
    };

    public T? Object<T>() where T : ServerRecord, new()
    {
        if (!Opens('{', "an object"))
            return null;
        var record = new T();
        record.Read(ref this);
        return record;
    }

    /// <summary>An object whose <c>__typename</c> chooses the record.</summary>
    public T? Kind<T>(Func<string?, T> make) where T : ServerRecord => Record(make, hasKinds: true);

    public List<int?>? Ints() => List(static (ref AnswerReader answer) => answer.Int());

    public List<float?>? Floats() => List(static (ref AnswerReader answer) => answer.Float());

    public List<bool?>? Bools() => List(static (ref AnswerReader answer) => answer.Bool());

    public List<string?>? Texts() => List(static (ref AnswerReader answer) => answer.Text());

    public List<T?>? Members<T>() where T : struct, Enum => List(static (ref AnswerReader answer) => answer.Member<T>());

    public List<T?>? Objects<T>() where T : ServerRecord, new() => List(static (ref AnswerReader answer) => answer.Object<T>());

    public List<List<T?>?>? ObjectLists<T>() where T : ServerRecord, new() => List(static (ref AnswerReader answer) => answer.Objects<T>());

    public List<T?>? Kinds<T>(Func<string?, T> make) where T : ServerRecord
    {
        List<T?> list = [];
        return ReadList(list, make, hasKinds: true) ? list : null;
    }

    internal bool ReadList<T>(List<T?> into, Func<string?, T> make, bool hasKinds) where T : ServerRecord
    {
        if (!Opens('[', "a list"))
            return false;
        for (var more = !Closes(']'); more; more = GoesOn(']'))
            into.Add(Record(make, hasKinds));
        return true;
    }

    /// <summary>Reads the name of the next member and says which it is, -1 for an unknown one. Answers keep the order, so the expected one nearly always is.</summary>
    internal int Member(MemberNames names, int expected)
    {
        if (Peek() != '"')
            throw Broken("a name");
        var rest = text[(at + 1)..];
        var member = names.IsNext(rest, expected) ? expected : -1;
        var length = member >= 0 ? names.LengthOf(member) : rest.IndexOf((byte)'"');
        if (length < 0)
            throw Broken("the end of a name");
        if (member < 0)
            member = names.Find(rest[..length]);
        at += length + 2;
        if (Peek() != ':')
            throw Broken("a colon");
        at++;
        return member;
    }

    internal bool TakeFault(out (string Path, string Text) taken)
    {
        if (fault is null)
        {
            taken = default;
            return false;
        }

        taken = (JsonPath.At(text[..^1], faultAt), fault);
        fault = null;
        return true;
    }

    private T? Record<T>(Func<string?, T> make, bool hasKinds) where T : ServerRecord
    {
        if (!Opens('{', "an object"))
            return null;
        var record = make(hasKinds ? PeekTypeName() : null);
        record.Read(ref this);
        return record;
    }

    private List<T>? List<T>(Reading<T> read)
    {
        if (!Opens('[', "a list"))
            return null;
        List<T> list = [];
        for (var more = !Closes(']'); more; more = GoesOn(']'))
            list.Add(read(ref this));
        return list;
    }

    private string TakeText()
    {
        var end = EndOfText();
        var content = text[(at + 1)..end];
        var value = content.Contains((byte)'\\') ? Unescape(Encoding.UTF8.GetString(content)) : Encoding.UTF8.GetString(content);
        at = end + 1;
        return ReadsName && value.Length > LongestName ? value[..(char.IsHighSurrogate(value[LongestName - 1]) ? LongestName - 1 : LongestName)] : value;
    }

    /// <summary>Half an emoji, which is left where a server cuts a name, becomes the sign for what can't be read.</summary>
    private readonly string Unescape(string content)
    {
        var plain = new StringBuilder(content.Length);
        for (var i = 0; i < content.Length; i++)
        {
            if (content[i] != '\\')
            {
                plain.Append(content[i]);
                continue;
            }

            i++;
            if (content[i] == 'u' && i + 4 < content.Length && ushort.TryParse(content.AsSpan(i + 1, 4), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var unit))
            {
                plain.Append((char)unit);
                i += 4;
            }
            else
            {
                var sign = "\"\\/bfnrt".IndexOf(content[i]);
                plain.Append(sign >= 0 ? "\"\\/\b\f\n\r\t"[sign] : throw Broken("an escaped sign"));
            }
        }

        for (var i = 0; i < plain.Length; i++)
        {
            if (char.IsHighSurrogate(plain[i]) && i + 1 < plain.Length && char.IsLowSurrogate(plain[i + 1]))
                i++;
            else if (char.IsSurrogate(plain[i]))
                plain[i] = '\uFFFD';
        }

        return plain.ToString();
    }

    /// <summary>A text that may turn out to be none of the wanted type; it is not passed over yet.</summary>
    private readonly string PeekText()
    {
        var ahead = this;
        return ahead.TakeText();
    }

    private T Taken<T>(T value)
    {
        at = EndOfText() + 1;
        return value;
    }

    /// <summary>No value: either the answer says null, or it says something that is none of this type.</summary>
    private T? Missing<T>(string expected) where T : struct
    {
        if (Word("null"u8))
            return null;
        fault ??= $"{Described(text[at])} stands where {expected} belongs.";
        faultAt = at;
        Skip();
        return null;
    }

    private static string Described(byte first) => (char)first switch
    {
        '{' => "An object",
        '[' => "A list",
        '"' => "A text",
        't' or 'f' => "A truth value",
        _ => "A number",
    };

    /// <summary>Looks ahead for the kind of the object that has just been opened.</summary>
    private readonly string? PeekTypeName()
    {
        var ahead = this;
        for (var more = !ahead.Closes('}'); more; more = ahead.GoesOn('}'))
        {
            if (ahead.Member(MemberNames.Kind, 0) == 0)
                return ahead.Peek() == '"' ? ahead.TakeText() : null;
            ahead.Skip();
        }

        return null;
    }
}
