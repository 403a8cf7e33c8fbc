using System.Globalization;
using System.Text.Json;

namespace Velmora.Contract;

/// <summary>Reads values of an answer one after the other. What doesn't fit its type counts as missing and is remembered as a fault.</summary>
public ref struct AnswerReader(ReadOnlySpan<byte> json)
{
    private readonly ReadOnlySpan<byte> text = json;
    private Utf8JsonReader reader = new(json);
    private string? fault;
    private int faultAt;

    internal readonly bool IsNull => reader.TokenType == JsonTokenType.Null;

    public int? Int()
    {
        if (reader.TokenType == JsonTokenType.Number && reader.TryGetInt32(out var value))
            return value;
        return reader.TokenType == JsonTokenType.String && int.TryParse(reader.GetString(), NumberStyles.Integer, CultureInfo.InvariantCulture, out value)
            ? value
            : Missing<int>("a whole number");
    }

    public float? Float()
    {
        if (reader.TokenType == JsonTokenType.Number && reader.TryGetSingle(out var value))
            return value;
        return reader.TokenType == JsonTokenType.String && float.TryParse(reader.GetString(), NumberStyles.Float, CultureInfo.InvariantCulture, out value)
            ? value
            : Missing<float>("a number");
    }

    public bool? Bool() => reader.TokenType switch
    {
        JsonTokenType.True => true,
        JsonTokenType.False => false,
        _ => Missing<bool>("true or false"),
    };

    public string? Text()
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.String:
                return reader.GetString();
            case JsonTokenType.Number or JsonTokenType.True or JsonTokenType.False:
                return System.Text.Encoding.UTF8.GetString(reader.ValueSpan);
            default:
                Missing<int>("a text");
                return null;
        }
    }

    /// <summary>A member of an enumeration, by its name.</summary>
    public T? Member<T>() where T : struct, Enum
    {
        if (reader.TokenType == JsonTokenType.String && EnumNames<T>.Find(reader.GetString()!) is { } value)
            return value;
        return Missing<T>($"a member of {typeof(T).Name}");
    }

    public T? Object<T>() where T : ServerRecord, new()
    {
        if (!Opens(JsonTokenType.StartObject, "an object"))
            return null;
        var record = new T();
        record.Read(ref this);
        return record;
    }

    /// <summary>An object whose <c>__typename</c> chooses the record.</summary>
    public T? Kind<T>(Func<string?, T> make) where T : ServerRecord => Record(make, hasKinds: true);

    private T? Record<T>(Func<string?, T> make, bool hasKinds) where T : ServerRecord
    {
        if (!Opens(JsonTokenType.StartObject, "an object"))
            return null;
        var record = make(hasKinds ? PeekTypeName() : null);
        record.Read(ref this);
        return record;
    }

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
        if (!Opens(JsonTokenType.StartArray, "a list"))
            return false;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            into.Add(Record(make, hasKinds));
        return true;
    }

    internal void Next() => reader.Read();

    internal void Skip() => reader.Skip();

    internal bool NextMember(out ReadOnlySpan<byte> name)
    {
        var found = reader.Read() && reader.TokenType == JsonTokenType.PropertyName;
        name = found ? reader.ValueSpan : default;
        return found;
    }

    internal bool TakeFault(out (string Path, string Text) taken)
    {
        if (fault is null)
        {
            taken = default;
            return false;
        }

        taken = (JsonPath.At(text, faultAt), fault);
        fault = null;
        return true;
    }

    private delegate T Reading<T>(ref AnswerReader answer);

    private List<T>? List<T>(Reading<T> read)
    {
        if (!Opens(JsonTokenType.StartArray, "a list"))
            return null;
        List<T> list = [];
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            list.Add(read(ref this));
        return list;
    }

    private bool Opens(JsonTokenType token, string expected)
    {
        if (reader.TokenType == token)
            return true;
        Missing<int>(expected);
        return false;
    }

    /// <summary>No value: either the answer says null, or it says something that is none of this type.</summary>
    private T? Missing<T>(string expected) where T : struct
    {
        if (IsNull)
            return null;
        fault ??= $"{Described(reader.TokenType)} stands where {expected} belongs.";
        faultAt = (int)reader.TokenStartIndex;
        reader.Skip();
        return null;
    }

    private static string Described(JsonTokenType token) => token switch
    {
        JsonTokenType.StartObject => "An object",
        JsonTokenType.StartArray => "A list",
        JsonTokenType.String => "A text",
        JsonTokenType.Number => "A number",
        _ => token.ToString(),
    };

    /// <summary>Looks ahead for the kind of the object that has just been opened.</summary>
    private readonly string? PeekTypeName()
    {
        var ahead = reader;
        while (ahead.Read() && ahead.TokenType == JsonTokenType.PropertyName)
        {
            var found = ahead.ValueTextEquals("__typename"u8);
            ahead.Read();
            if (found)
                return ahead.TokenType == JsonTokenType.String ? ahead.GetString() : null;
            ahead.Skip();
        }

        return null;
    }
}
