using System.Globalization;

namespace Velmora.Framework;

/// <summary>How numbers and dates are written for the player.</summary>
public static class PlayerCulture
{
    // Nobody sees it. Arabic dates hold it, and turn round by it only where letters stand beside them.
    private const string TurningMark = "\u200F";

    /// <summary>As in his language, and where his device speaks it too, as on the device: dates of a Briton stay British.</summary>
    public static CultureInfo Of(string language, CultureInfo device)
    {
        var culture = CultureInfo.GetCultureInfo(language);
        // Some devices count the years of another calendar, and name its era in a script of their own.
        if (culture.TwoLetterISOLanguageName == device.TwoLetterISOLanguageName && device.Calendar is GregorianCalendar)
            culture = device;
        var hasOwnDigits = culture.NumberFormat.NativeDigits[0] != "0";
        if (!hasOwnDigits && !culture.DateTimeFormat.ShortDatePattern.Contains(TurningMark, StringComparison.Ordinal))
            return culture;

        culture = (CultureInfo)culture.Clone();
        // Digits are 0 to 9 in every language, and marks that belong to others look lost between them.
        if (hasOwnDigits)
            culture.NumberFormat = (NumberFormatInfo)CultureInfo.InvariantCulture.NumberFormat.Clone();
        var dates = culture.DateTimeFormat;
        dates.DateSeparator = dates.DateSeparator.Replace(TurningMark, "", StringComparison.Ordinal);
        dates.ShortDatePattern = dates.ShortDatePattern.Replace(TurningMark, "", StringComparison.Ordinal);
        return culture;
    }
}
