using System.Globalization;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// Makes of a value what the player reads: a rounded number, a date, a link. Texts call filters by their short name,
/// a <see cref="TextFilter"/> component by their number.
/// </summary>
public abstract class BaseTextFilter
{
    public string? optionalStringValue { get; set; }

    public string? optionalStringValue2 { get; set; }

    public bool optionalBoolValue { get; set; }

    /// <summary>Who shows what this instance makes; none inside a translated text.</summary>
    public TextFilter? component { get; set; }

    public abstract int Id { get; }

    public abstract string ShortName { get; }

    /// <summary>Its place in a menu.</summary>
    public abstract string Name { get; }

    /// <summary>What the first number means; empty when the filter takes none.</summary>
    public abstract string NeededParameterName { get; }

    public virtual string NeededParameterName2 => "";

    public virtual string NeededBoolParameterName => "";

    /// <summary>Frames after which the same value reads differently; 0 for never.</summary>
    public virtual int NeedsUpdateInterval => 0;

    /// <summary>Can stand inside a translated text.</summary>
    public virtual bool Inlineable => false;

    /// <summary>Inside a translated text each place needs its own instance.</summary>
    public virtual bool InlineableButNeedsOwnObject => false;

    public virtual bool DoesNotNeedValue => false;

    /// <summary>What comes out has live tags; what players typed must have gone in through <see cref="PlayerMadeText.Literal"/>.</summary>
    public virtual bool MakesMarkup => false;

    /// <summary>
    /// What goes in is the client's own markup, also inside a translated text. To all others what players typed comes literal there.
    /// </summary>
    public virtual bool TakesMarkup => false;

    public abstract string? FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component);

    /// <summary>The component that drove it is gone, or took another filter.</summary>
    public virtual void OnDestroy()
    {
    }

    public virtual void Reset()
    {
    }

    /// <summary>0 for what is no number.</summary>
    protected double GetDoubleValue(string? text)
    {
        if (double.TryParse(text, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out var value))
            return value;
        if (!string.IsNullOrEmpty(text) && component is not null)
            Log.Info($"Value given to TextFilter is not a number: '{text}' on {component.Node.Name}", component);
        return 0;
    }

    /// <inheritdoc cref="GetDoubleValue"/>
    protected static int GetIntValue(string? text)
    {
        if (int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value))
            return value;
        if (!string.IsNullOrEmpty(text))
            Log.Warning($"Id given to TextFilter is not a number: '{text}'");
        return 0;
    }
}
