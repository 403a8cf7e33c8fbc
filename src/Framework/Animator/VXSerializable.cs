/*
 * Keeps a value in two forms, the object itself and texts that describe it. Setting value goes
 * through Write, which fills the texts; getting it returns the object held in known or, if there
 * is none, rebuilds it from valueType and valueString through Read. The two methods must agree on
 * type names and on the order of the numbers. Types that Read has no case for end in ReadNumber,
 * which handles enumerations only.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Velmora.Engine;

namespace RADadedudev.Animator;

/// <summary>A value with its type, as text: numbers and colours apart by blanks, enumerations by number.</summary>
public sealed class VXSerializable
{
    private const string None = "null";

    /// <summary>
    /// Writing and reading share this culture, so a decimal point stays a point whatever the
    /// machine's settings.
    /// </summary>
    private static readonly CultureInfo Plain = CultureInfo.InvariantCulture;

    private object? known;

    public string? valueFullTypeName { get; set; }

    public string? valueType { get; set; }

    public string? valueString { get; set; }

    /// <summary>Only of types that are looked up again by their name.</summary>
    public string? valueAssembly { get; set; }

    public object? value
    {
        // The first result that is not null is kept, so the text properties must be filled before
        // value is first read. A null result is worked out again on the next read.
        get => known ??= valueType is null or None ? null : Read(valueString ?? "");
        set => Write(value);
    }

    private void Write(object? given)
    {
        known = given;
        if (given is null)
        {
            valueType = None;
            // The other texts keep their earlier contents, which does no harm to reading because
            // the getter looks at valueType first.
            return;
        }

        var type = given.GetType();
        (valueFullTypeName, valueType) = (type.FullName, given is SKColor ? "Color32" : given is SKColorF ? "Color" : type.Name);
        // Vector2(1.5, -2) becomes "1.5 -2". The Enum arm must stay before the last one, which
        // would write the member's name where ReadNumber expects digits; a member beyond the range
        // of int throws an OverflowException.
        valueString = given switch
        {
            Vector2 vector => Join(vector.X, vector.Y),
            Vector3 vector => Join(vector.X, vector.Y, vector.Z),
            Vector4 vector => Join(vector.X, vector.Y, vector.Z, vector.W),
            Quaternion turn => Join(turn.X, turn.Y, turn.Z, turn.W),
            SKColorF color => Join(color.Red, color.Green, color.Blue, color.Alpha),
            SKColor color => Join(color.Red, color.Green, color.Blue, color.Alpha),
            Enum member => Convert.ToInt32(member, Plain).ToString(Plain),
            _ => Convert.ToString(given, Plain),
        };
        if (given is not (Vector2 or Vector3 or Vector4 or Quaternion or SKColor or SKColorF))
            valueAssembly = type.AssemblyQualifiedName;
    }

    private object? Read(string text)
    {
        switch (valueType)
        {
            case "String":
                return text;
            case "Int32":
                return int.Parse(text, Plain);
            case "Single" or "Float":
                return float.Parse(text, Plain);
            case "Double":
                return double.Parse(text, Plain);
            case "Boolean":
                return bool.Parse(text);
            // The var pattern matches whatever Split returns, so the condition only names the
            // parts. A wrong count throws from Split and does not fall through to default.
            case "Vector2" when Split(text, 2) is var v:
                return new Vector2(v[0], v[1]);
            case "Vector3" when Split(text, 3) is var v:
                return new Vector3(v[0], v[1], v[2]);
            case "Vector4" when Split(text, 4) is var v:
                return new Vector4(v[0], v[1], v[2], v[3]);
            case "Quaternion" when Split(text, 4) is var v:
                return new Quaternion(v[0], v[1], v[2], v[3]);
            case "Color" when Split(text, 4) is var v:
                return new SKColorF(v[0], v[1], v[2], v[3]);
            case "Color32" when Split(text, 4) is var v:
                return new SKColor((byte)v[0], (byte)v[1], (byte)v[2], (byte)v[3]);
            default:
                return ReadNumber(text);
        }
    }

    /// <summary>Of an enumeration. The name came from outside, so only our own ones are looked up.</summary>
    private object? ReadNumber(string text)
    {
        var type = AppDomain.CurrentDomain.GetAssemblies().Where(static assembly => assembly.GetName().Name?.StartsWith("Velmora.", StringComparison.Ordinal) == true)
            .Select(assembly => assembly.GetType(valueFullTypeName ?? "")).FirstOrDefault(static found => found is not null);
        // The result is the plain int, not a member of the enumeration.
        if (type is { IsEnum: true })
            return int.Parse(text, Plain);
        Log.Warning($"Unknown type: {valueFullTypeName}/{valueType} : {text}{(type is null ? "" : $" ({type})")}");
        // A name that was not found gives an empty text, while a type that was found but is no
        // enumeration gives null.
        return type is null ? "" : null;
    }

    private static string Join(params ReadOnlySpan<float> numbers) => string.Join(' ', numbers.ToArray().Select(static number => number.ToString(Plain)));

    /// <summary>
    /// Two blanks in a row produce an empty part that counts too: "1  2" has three parts and is
    /// refused as a Vector2.
    /// </summary>
    private static float[] Split(string text, int count) =>
        text.Split(' ') is { } parts && parts.Length == count ? Array.ConvertAll(parts, static part => float.Parse(part, Plain)) : throw new FormatException($"\"{text}\" is not {count} numbers.");
}
