/*
 * Does one step of arithmetic on a number and writes the result for the player. NumberTextFilter
 * reads the text, with 0 for what is no number, and hands it to Show; Plain then writes up to 15
 * digits in the player's culture. Parameters are whole numbers, and one left out of a translated
 * text arrives as 0.
 */
using System.Globalization;

namespace RADadedudev;

/// <summary>Half a digit goes to the even neighbour.</summary>
public sealed class TextFilterRound() : NumberTextFilter(0, "Round", "Math/Round", "Digits")
{
    /// <summary>
    /// Digits must be from 0 to 15, or Math.Round throws. -0.4 rounds to a negative zero, which
    /// Plain turns into 0.
    /// </summary>
    protected override string Show(double value, int parameter, int secondParameter) => Plain(Math.Round(value, parameter));
}

public sealed class TextFilterFloor() : NumberTextFilter(1, "Floor", "Math/Floor")
{
    /// <summary>
    /// Goes down, not towards zero: -1.5 becomes -2.
    /// </summary>
    protected override string Show(double value, int parameter, int secondParameter) => Plain(Math.Floor(value));
}

public sealed class TextFilterCeil() : NumberTextFilter(2, "Ceil", "Math/Ceil")
{
    protected override string Show(double value, int parameter, int secondParameter) => Plain(Math.Ceiling(value));
}

public sealed class TextFilterAdd() : NumberTextFilter(9, "Add", "Math/Add", "Value to add")
{
    protected override string Show(double value, int parameter, int secondParameter) => Plain(value + parameter);
}

public sealed class TextFilterMult() : NumberTextFilter(10, "Mult", "Math/Multiply", "Multiply with")
{
    /// <summary>
    /// Rounded after multiplying, to whole numbers unless the second parameter asks for digits:
    /// 1.26 by 2 with one digit is 2.5.
    /// </summary>
    protected override string Show(double value, int parameter, int secondParameter) => Plain(Math.Round(value * parameter, secondParameter));
}

public sealed class TextFilterDiv() : NumberTextFilter(11, "Div", "Math/Divide", "Divide by")
{
    /// <summary>
    /// The value is a double, so 7 by 2 is 3.5 before it is rounded, and 4 without digits.
    /// </summary>
    protected override string Show(double value, int parameter, int secondParameter) => Plain(Math.Round(value / parameter, secondParameter));
}

public sealed class TextFilterSign() : NumberTextFilter(12, "Sign", "Math/Sign(+-)", "Digits to round")
{
    /// <summary>
    /// A negative number brings its own minus; zero gets a plus. Unlike Plain, this format groups
    /// thousands.
    /// </summary>
    protected override string Show(double value, int parameter, int secondParameter) =>
        (value < 0 ? "" : "+") + value.ToString(FormattableString.Invariant($"n{parameter}"), CultureInfo.CurrentCulture);
}

public sealed class TextFilterAbs() : NumberTextFilter(19, "Abs", "Math/Abs", "Rounding digits")
{
    protected override string Show(double value, int parameter, int secondParameter) => Plain(Math.Round(Math.Abs(value), parameter));
}

/// <summary>The smaller of value and parameter.</summary>
public sealed class TextFilterMin() : NumberTextFilter(20, "Min", "Math/Min", "Min val to display")
{
    /// <summary>
    /// The parameter is an upper limit: 7 with 5 gives 5.
    /// </summary>
    protected override string Show(double value, int parameter, int secondParameter) => Plain(Math.Min(value, parameter));
}

/// <summary>The larger of value and parameter.</summary>
public sealed class TextFilterMax() : NumberTextFilter(23, "Max", "Math/Max", "Max val to display")
{
    /// <summary>
    /// The parameter is a lower limit: 3 with 5 gives 5.
    /// </summary>
    protected override string Show(double value, int parameter, int secondParameter) => Plain(Math.Max(value, parameter));
}
