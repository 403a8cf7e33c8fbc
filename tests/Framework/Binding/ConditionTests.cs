/*
 * Checks the comparison behind conditional bindings as a table of left value, operation, right
 * value and expected answer. The rows fix how mixed types meet: text is read as a number beside a
 * number, and enums match by name or number.
 */
using RADadedudev;
using Op = RADadedudev.Databinding.Operation;

namespace Velmora.Tests.Framework.Binding;

public sealed class ConditionTests
{
    /// <summary>
    /// Null also fails NotEqual and NotBit, not just True. Bit takes a mask, not a position: 6
    /// contains 2, but 4 does not.
    /// </summary>
    public static TheoryData<object?, Op, object?, bool> Rows => new()
    {
        { null, Op.Null, null, true },
        { null, Op.False, null, true },
        { null, Op.True, null, false },
        { null, Op.NotEqual, 5, false },
        { null, Op.NotBit, 1, false },
        { 5, Op.Equal, "5", true },
        { 5, Op.GreaterOrEqual, "5", true },
        { 5, Op.GreaterThan, "5", false },
        { 2.5, Op.LessThan, "2.6", true },
        { 5, Op.Equal, "five", false },
        { true, Op.Equal, "True", false },
        { true, Op.Equal, true, true },
        { "abc", Op.GreaterThan, "2", true },
        { "abc", Op.Equal, "abc", true },
        { "", Op.Equal, null, true },
        { Weather.Wet, Op.Equal, "Wet", true },
        { Weather.Wet, Op.Equal, 1, true },
        { 1, Op.Equal, Weather.Wet, true },
        { 0, Op.LessThan, Weather.Wet, true },
        { 6, Op.Bit, 2, true },
        { 4, Op.Bit, 2, false },
        { 4, Op.NotBit, 2, true },
        { new List<int> { 3 }, Op.ListContains, 3, true },
    };

    [Theory, MemberData(nameof(Rows))]
    public void A_condition_holds(object? value, Op operation, object? compareTo, bool expected) =>
        Assert.Equal(expected, DatabindingHelper.CompareValues(value, operation, compareTo));

    /// <summary>
    /// The integer 1 is not accepted as true; the comparison throws.
    /// </summary>
    [Fact]
    public void What_is_no_flag_is_neither_true_nor_false() =>
        Assert.Throws<InvalidCastException>(() => DatabindingHelper.CompareValues(1, Op.True, null));
}
