using System.Globalization;

namespace Velmora.Screens.Shell;

/// <summary>What somebody typed into a field for a whole number, such as a coordinate.</summary>
public static class TypedNumber
{
    /// <summary>Takes both minus signs, that of the keyboard and that of the screen; none while it is no number.</summary>
    public static int? Read(string text) =>
        int.TryParse(text.Trim().Replace('−', '-'), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : null;
}
