/*
 * Turns text into a value of a type known only at run time, through a parser that is chosen by
 * type and kept. Read and CanRead both ask ParserOf, which hands back the kept answer or lets
 * FindParser choose one; nullable types and lists go through ParserOf again for the type inside
 * them. What a parser throws for bad text leaves Read as a FormatException, with a sentence that
 * Describe completes.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>What a text means for a member of some type: numbers with a point, "#RRGGBB" or "#RRGGBBAA", "1 2" for two numbers.</summary>
public static class TextValues
{
    /// <summary>
    /// A null is kept as well, so a type without a parser is not searched again.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, Func<string, object>?> Parsers = new();

    public static bool CanRead(Type type) => ParserOf(type) is not null;

    /// <summary>Fails with a sentence that says what would have been right.</summary>
    public static object Read(string text, Type type)
    {
        var parser = ParserOf(type) ?? throw new FormatException($"no text can stand for a {type.Name}");
        try
        {
            return parser(text);
        }
        catch (Exception exception) when (exception is FormatException or OverflowException or ArgumentException)
        {
            throw new FormatException($"\"{text}\" is no {Describe(type)}", exception);
        }
    }

    private static Func<string, object>? ParserOf(Type type) => Parsers.GetOrAdd(type, FindParser);

    private static Func<string, object>? FindParser(Type type)
    {
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return ParserOf(inner);
        if (type == typeof(string) || type == typeof(object))
            return static text => text;
        if (type == typeof(bool))
            return static text => bool.Parse(text);
        if (type.IsEnum)
            return text => ReadEnum(text, type);
        if (type == typeof(SKColor))
            return static text => text[0] == '#' ? Colors.Parse(text) ?? throw new FormatException() : throw new FormatException();
        // The "is var" matches whatever comes and only names the array, so the default branch is
        // never taken.
        if (type == typeof(Vector2))
            return static text => Numbers(text, 2) is var n ? new Vector2(n[0], n[1]) : default;
        if (type == typeof(Vector3))
            return static text => Numbers(text, 3) is var n ? new Vector3(n[0], n[1], n[2]) : default;
        if (type.IsPrimitive || type == typeof(decimal))
            return text => Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        if (type.IsArray || (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)))
            return FindListParser(type);
        // Without DoNotWrapExceptions a FormatException from Parse would arrive as a
        // TargetInvocationException, which the filter in Read lets through.
        return type.GetMethod("Parse", BindingFlags.Public | BindingFlags.Static, [typeof(string)]) is { } parse && type.IsAssignableFrom(parse.ReturnType)
            ? text => parse.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [text], null)!
            : null;
    }

    // Elements stand apart by commas, which a text inside them cannot hold.
    private static Func<string, object>? FindListParser(Type type)
    {
        var elementType = type.IsArray ? type.GetElementType()! : type.GenericTypeArguments[0];
        // A list is only as readable as its elements: with no parser for them CanRead is false for
        // the list too.
        if (ParserOf(elementType) is not { } parser)
            return null;
        return text =>
        {
            // Empty pieces are dropped after trimming: "1, 2,,3" gives three elements, and an
            // empty text gives an empty list.
            var elements = text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
            var array = Array.CreateInstance(elementType, elements.Length);
            for (var i = 0; i < elements.Length; i++)
                array.SetValue(parser(elements[i]), i);
            if (type.IsArray)
                return array;
            var list = (IList)Activator.CreateInstance(type)!;
            foreach (var element in array)
                list.Add(element);
            return list;
        };
    }

    /// <summary>
    /// TryParse also takes any number that fits, so text that does not start with a letter must
    /// match a defined value: "7" fails where no member is 7. Names skip that test, which lets
    /// joined flags such as "A, B" pass.
    /// </summary>
    private static object ReadEnum(string text, Type type) =>
        Enum.TryParse(type, text, ignoreCase: true, out var value) && (char.IsLetter(text[0]) || Enum.IsDefined(type, value))
            ? value
            : throw new FormatException();

    private static float[] Numbers(string text, int count)
    {
        var numbers = Array.ConvertAll(text.Split(' ', StringSplitOptions.RemoveEmptyEntries), static part => float.Parse(part, CultureInfo.InvariantCulture));
        // A single number fills all places: "2" read for three gives 2, 2, 2, while "1 2" for
        // three fails.
        return numbers.Length == count ? numbers : numbers.Length == 1 ? [.. Enumerable.Repeat(numbers[0], count)] : throw new FormatException();
    }

    /// <summary>
    /// Bool has to come before IsPrimitive, which is true for it as well and would call it a
    /// number.
    /// </summary>
    private static string Describe(Type type) => Nullable.GetUnderlyingType(type) is { } inner ? Describe(inner) : type switch
    {
        { IsEnum: true } => $"{type.Name}; there are {string.Join(", ", Enum.GetNames(type))}",
        _ when type == typeof(bool) => "flag: write true or false",
        _ when type == typeof(SKColor) => "colour: write #RRGGBB or #RRGGBBAA",
        _ when type == typeof(Vector2) => "pair: write two numbers",
        _ when type == typeof(Vector3) => "vector: write three numbers",
        { IsPrimitive: true } => "number",
        _ => type.Name,
    };
}
