/*
 * Fits a value of one type to a member of another. TypeConvert goes down a fixed ladder and leaves
 * at the first rule that applies: values that fit already, the pluggable converter, records,
 * enums, arrays, plain values, then maps and lists. Arrays, lists and maps call it again for their
 * elements, so nested data obeys the same rules. SetValue hands in no existing value, so merging
 * in place needs a caller that passes the present collection.
 */
using System.Collections;
using System.Globalization;
using RADadedudev.Shared;

namespace RADadedudev;

public sealed partial class MemberInfoWrapper
{
    /// <summary>
    /// Tried before the rules below: takes the value, the wanted type and the value that is there already;
    /// answers null when it knows nothing of them.
    /// </summary>
    public static Func<object, Type, object?, object?>? AdditionalTypeConverter { get; set; }

    public static T? TypeConvert<T>(object? what, object? existingValueIfKnown = null) =>
        (T?)TypeConvert(what, typeof(T), existingValueIfKnown);

    /// <summary>
    /// Makes a value fit the member that receives it. Lists, maps and arrays are merged into the one that is there, so whoever
    /// observes it keeps it. Texts are read with the invariant culture; one that says nothing sensible gives the type's default.
    /// </summary>
    public static object? TypeConvert(object? sourceObject, Type destinationType, object? destinationValueIfKnown = null)
    {
        // Null stays null even for a value type. A list that already has the wanted type is
        // returned itself, not merged into the existing one.
        if (sourceObject is null || destinationType.IsInstanceOfType(sourceObject))
            return sourceObject;
        // Null means "not mine", so a converter cannot answer null as its result.
        if (AdditionalTypeConverter?.Invoke(sourceObject, destinationType, destinationValueIfKnown) is { } converted)
            return converted;
        if (sourceObject is IClientDTO record && typeof(ServerObject).IsAssignableFrom(destinationType))
            return ToServerObject(record);

        // Convert.ChangeType refuses nullable types; a boxed int serves an int? just as well.
        destinationType = Nullable.GetUnderlyingType(destinationType) ?? destinationType;
        // Numbers become enum values without a check that such a value is defined; text throws.
        if (destinationType.IsEnum)
            return sourceObject is string ? throw Mismatch(sourceObject, destinationType) : Enum.ToObject(destinationType, sourceObject);
        if (destinationType.IsArray)
            return sourceObject is Array array ? ToArray(array, destinationType.GetElementType()!, destinationValueIfKnown as Array) : null;
        if (!destinationType.IsGenericType)
            return ToPlainValue(sourceObject, destinationType);

        if (typeof(IDictionary).IsAssignableFrom(destinationType))
        {
            var map = Expect<IDictionary>(destinationValueIfKnown ?? Activator.CreateInstance(destinationType)!, destinationType);
            return Merge(Expect<IDictionary>(sourceObject, destinationType), map, destinationType.GetGenericArguments());
        }

        if (typeof(IList).IsAssignableFrom(destinationType))
        {
            var list = Expect<IList>(destinationValueIfKnown ?? Activator.CreateInstance(destinationType)!, destinationType);
            return Merge(Expect<IList>(sourceObject, destinationType), list, destinationType.GetGenericArguments()[0]);
        }

        // Other generic types, IList<T> itself among them, get the value unconverted, and the cast
        // at the receiver decides.
        return sourceObject;
    }

    /// <summary>
    /// An enum reports the type code of its underlying number, so it is ruled out first. Char and
    /// bool lie below the range, DateTime above it.
    /// </summary>
    public static bool IsNumericType(Type t) => !t.IsEnum && Type.GetTypeCode(t) is >= TypeCode.SByte and <= TypeCode.Decimal;

    /// <summary>A type as one would write it, for logs and messages.</summary>
    public static string GetFriendlyTypeName(Type type)
    {
        var name = type.IsNested ? $"{GetFriendlyTypeName(type.DeclaringType!)}.{type.Name}" : type.FullName ?? type.Name;
        // Cutting at the backtick also drops the bracketed arguments that FullName appends:
        // List`1[[...]] becomes System.Collections.Generic.List<System.Int32>.
        var arity = name.IndexOf('`', StringComparison.Ordinal);
        return arity < 0 ? name : $"{name[..arity]}<{string.Join(",", type.GetGenericArguments().Select(GetFriendlyTypeName))}>";
    }

    private static ServerObject? ToServerObject(IClientDTO record)
    {
        // The class comes from the record's name, not from the wanted type: a PlayerDTO looks for
        // a Player. If Get returns none, the result is null and the record's data goes nowhere.
        var className = record.GetType().Name.Replace("DTO", "", StringComparison.Ordinal);
        var target = CacheService.Get(className, record.GetId(), fetchIfMissing: false);
        target?.FillWithDTO(record);
        return target;
    }

    private static object? ToPlainValue(object source, Type type)
    {
        // ChangeType would throw on an empty text and the catch below would give the same zero;
        // this spares the exception.
        if (source is "" && IsNumericType(type))
            return Convert.ChangeType(0, type, CultureInfo.InvariantCulture);
        try
        {
            // Fractions round to the nearest, halves to the even number: 2.5 becomes 2 for an int.
            // The text "2.5" fails there and gives 0, as does 300 for a byte.
            return Convert.ChangeType(source, type, CultureInfo.InvariantCulture);
        }
        catch (Exception exception) when (exception is FormatException or InvalidCastException or OverflowException)
        {
            return type.IsValueType ? Activator.CreateInstance(type) : null;
        }
    }

    private static Array ToArray(Array source, Type elementType, Array? target)
    {
        // Only an array of equal length can be refilled in place; a missing one also differs here,
        // even from length zero.
        if (target?.Length != source.Length)
            target = Array.CreateInstance(elementType, source.Length);
        for (var i = 0; i < source.Length; i++)
            target.SetValue(TypeConvert(source.GetValue(i), elementType), i);
        return target;
    }

    private static IList Merge(IList source, IList target, Type elementType)
    {
        while (target.Count > source.Count)
            target.RemoveAt(target.Count - 1);
        for (var i = 0; i < source.Count; i++)
        {
            // The old element goes along, so a collection inside the list is merged too instead of
            // being replaced.
            if (i < target.Count)
                target[i] = TypeConvert(source[i], elementType, target[i]);
            else
                target.Add(TypeConvert(source[i], elementType));
        }

        return target;
    }

    private static IDictionary Merge(IDictionary source, IDictionary target, Type[] types)
    {
        // Holds the keys after conversion, since the target is compared by those: "7" from the
        // source keeps 7 in a map with int keys.
        var keys = new HashSet<object>();
        foreach (DictionaryEntry entry in source)
        {
            var key = TypeConvert(entry.Key, types[0])!;
            keys.Add(key);
            if (target.Contains(key))
                target[key] = TypeConvert(entry.Value, types[1], target[key]);
            else
                target.Add(key, TypeConvert(entry.Value, types[1]));
        }

        // The array is made first, because the filter reads the target's keys lazily while the
        // loop removes from them.
        foreach (var key in target.Keys.Cast<object>().Where(key => !keys.Contains(key)).ToArray())
            target.Remove(key);
        return target;
    }

    /// <summary>
    /// A wrong shape for a map or list throws, unlike a plain value, which falls back to its
    /// default, or an array, which becomes null.
    /// </summary>
    private static T Expect<T>(object value, Type wanted) => value is T found ? found : throw Mismatch(value, wanted);

    private static InvalidCastException Mismatch(object value, Type wanted) =>
        new($"{GetFriendlyTypeName(value.GetType())} cannot become {GetFriendlyTypeName(wanted)}.");
}
