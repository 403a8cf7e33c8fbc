/*
 * Decides whether a bound value meets a condition. CompareValues first settles the operations that
 * need no second operand, then a missing value, then list membership. What remains is either
 * ordered or masked by the pair from Numbers, or tested by AreEqual, which chooses its rule by the
 * type of the bound value. Both rely on ToNumber, where null means "not a number" and is distinct
 * from 0. The class holds no state.
 */
using System.Collections;
using System.Globalization;

namespace RADadedudev;

/// <summary>The rules by which bindings compare values.</summary>
public static class DatabindingHelper
{
    public static bool OperationRequiresParameter(Databinding.Operation op) =>
        op is not (Databinding.Operation.Null or Databinding.Operation.NotNull or Databinding.Operation.True or Databinding.Operation.False);

    /// <summary>
    /// Numbers and flags compare as numbers, a text by its content or, against a number, by its length, and an enumeration
    /// value by its name or number. A missing value is only ever "null" or "false".
    /// </summary>
    public static bool CompareValues(object? newVal, Databinding.Operation operation, object? compareTo)
    {
        switch (operation)
        {
            case Databinding.Operation.Null:
                return newVal is null;
            case Databinding.Operation.NotNull:
                return newVal is not null;
            case Databinding.Operation.True:
                return newVal is not null && IsTrue(newVal);
            case Databinding.Operation.False:
                return newVal is null || !IsTrue(newVal);
        }

        // This also covers NotEqual: a missing value compared with 5 gives false, not true.
        if (newVal is null)
            return false;
        // Membership goes by the list's own Contains without conversion, so a list of ints holding
        // 3 does not contain the text "3".
        if (operation == Databinding.Operation.ListContains)
            return newVal is IList list ? list.Contains(compareTo) : throw new InvalidCastException($"{newVal.GetType().Name} is no list.");

        var (left, right) = Numbers(newVal, operation, compareTo);
        // Bit asks for one common bit, not for all of them: 6 and 3 share 2, so Bit holds and
        // NotBit does not. Fractions are cut off before the bits are compared.
        return operation switch
        {
            Databinding.Operation.LessThan => left < right,
            Databinding.Operation.LessOrEqual => left <= right,
            Databinding.Operation.GreaterOrEqual => left >= right,
            Databinding.Operation.GreaterThan => left > right,
            Databinding.Operation.Equal => AreEqual(newVal, compareTo),
            Databinding.Operation.NotEqual => !AreEqual(newVal, compareTo),
            Databinding.Operation.Bit => ((int)left & (int)right) > 0,
            Databinding.Operation.NotBit => ((int)left & (int)right) == 0,
            _ => false,
        };
    }

    /// <summary>
    /// Numbers and texts are not converted here, so True or False on an int throws.
    /// </summary>
    private static bool IsTrue(object value) =>
        value is bool flag ? flag : throw new InvalidCastException($"{value.GetType().Name} is neither true nor false.");

    /// <summary>
    /// For the text "abc", GreaterThan 2 compares 3 with 2 and holds. An operand that cannot be
    /// read as a number counts as 0.
    /// </summary>
    private static (double Left, double Right) Numbers(object value, Databinding.Operation operation, object? compareTo) => value switch
    {
        string text => (text.Length, operation == Databinding.Operation.Equal ? 0 : ToNumber(compareTo) ?? 0),
        _ when value.GetType().IsPrimitive => (ToNumber(value) ?? 0, ToNumber(compareTo) ?? 0),
        _ => (0, 0),
    };

    /// <summary>
    /// The order of the arms matters, since the first match decides. An enumeration member Low with
    /// number 1 equals "Low", "1" and "1.0". For primitives, true equals "1" but not "true", which
    /// has no number, and 0 equals a missing operand. A char has no number either and so reaches
    /// the plain Equals at the end.
    /// </summary>
    private static bool AreEqual(object value, object? compareTo) => value switch
    {
        string text => text.Equals(compareTo ?? ""),
        Enum when compareTo is string text => value.ToString() == text || (ToNumber(text) is { } number && number == ToNumber(value)),
        Enum when compareTo is double or int => ToNumber(value) == ToNumber(compareTo),
        _ when value.GetType().IsPrimitive && ToNumber(value) is { } left => ToNumber(compareTo) is { } right && left.Equals(right),
        _ => value.Equals(compareTo),
    };

    private static double? ToNumber(object? value)
    {
        switch (value)
        {
            case null:
                return 0;
            case double number:
                return number;
            case int number:
                return number;
            case bool flag:
                return flag ? 1 : 0;
            case string text:
                // Group separators are accepted without a check of their position, so "1,5" reads
                // as 15, not as one and a half.
                return double.TryParse(text, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out var read) ? read : null;
            // This range of type codes takes in the integer types, float and decimal, and also
            // enumeration members, which report the code of their underlying type.
            case IConvertible convertible when convertible.GetTypeCode() is >= TypeCode.SByte and <= TypeCode.Decimal:
                return convertible.ToDouble(CultureInfo.InvariantCulture);
            default:
                return null;
        }
    }
}
