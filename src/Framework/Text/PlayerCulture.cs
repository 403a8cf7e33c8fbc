using System.Globalization;

namespace Velmora.Framework;

/// <summary>How numbers and dates are written for the player.</summary>
public static class PlayerCulture
{
    /// <summary>As in his language, and where his device speaks it too, as on the device: dates of a Briton stay British.</summary>
    public static CultureInfo Of(string language, CultureInfo device)
    {
        var culture = CultureInfo.GetCultureInfo(language);
        // Some devices count the years of another calendar, and name its era in a script of their own.
        if (culture.TwoLetterISOLanguageName == device.TwoLetterISOLanguageName && device.Calendar is GregorianCalendar)
            culture = device;
        if (culture.NumberFormat.NativeDigits[0] == "0")
            return culture;

        // Digits are 0 to 9 in every language, and marks that belong to others look lost between them.
        culture = (CultureInfo)culture.Clone();
        culture.NumberFormat = (NumberFormatInfo)CultureInfo.InvariantCulture.NumberFormat.Clone();
        return culture;
    }
}
