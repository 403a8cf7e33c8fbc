using System.Globalization;

namespace RADadedudev;

/// <summary>A filter that can stand inside a translated text, with its names in one place.</summary>
public abstract class InlineTextFilter(int id, string shortName, string name, string parameter = "", string parameter2 = "", int everyFrames = 0)
    : BaseTextFilter
{
    public override int Id => id;

    public override string ShortName => shortName;

    public override string Name => name;

    public override string NeededParameterName => parameter;

    public override string NeededParameterName2 => parameter2;

    public override int NeedsUpdateInterval => everyFrames;

    public override bool Inlineable => true;
}

/// <summary>One that makes a text of a number.</summary>
public abstract class NumberTextFilter(int id, string shortName, string name, string parameter = "", string parameter2 = "")
    : InlineTextFilter(id, shortName, name, parameter, parameter2)
{
    public sealed override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component) =>
        Show(GetDoubleValue(textToFilter), parameter, secondParameter);

    protected abstract string Show(double value, int parameter, int secondParameter);

    /// <summary>As it is, without marks between the thousands.</summary>
    protected static string Plain(double value) => (value + 0.0).ToString("G15", CultureInfo.CurrentCulture);
}
