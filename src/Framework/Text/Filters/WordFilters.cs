/*
 * Changes words, not numbers: one filter raises a text to capitals in the player's culture, the
 * other looks up a translation.
 */
using System.Globalization;

namespace RADadedudev;

public sealed class TextFilterToUpperCase() : InlineTextFilter(14, "ToUpperCase", "Text/To upper case")
{
    /// <summary>
    /// Null stays null.
    /// </summary>
    public override string? FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component) =>
        textToFilter?.ToUpper(CultureInfo.CurrentCulture);
}

/// <summary>The text of the key that the parameter begins and the value ends.</summary>
public sealed class TextFilterTranslateSuffixFor()
    : InlineTextFilter(26, "TranslateSuffixFor", "Text/Translate suffix for (only works in Translate. Not standalone.)", "Translation key")
{
    /// <summary>
    /// The caller must set optionalStringValue first, as FilterCall.Apply does. "Item." with the
    /// value 3 looks up "Item.3"; a parameter that is a number arrives there as null and adds
    /// nothing.
    /// </summary>
    public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component) =>
        Translate.DoTranslate(optionalStringValue + textToFilter);
}
