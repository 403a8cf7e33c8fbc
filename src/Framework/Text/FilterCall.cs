using System.Globalization;
using RADadedudev;

namespace Velmora.Framework;

/// <summary>A value with the filter it goes through, as texts write it: <c>variable|Filter|first|second</c>.</summary>
internal readonly record struct FilterCall(string Variable, string? Filter, string? First, string? Second)
{
    public static FilterCall Read(string written)
    {
        var pieces = written.Split('|');
        // More pieces than there are parameters mean none.
        var hasParameters = pieces.Length is 3 or 4;
        return new(pieces[0], pieces.ElementAtOrDefault(1), hasParameters ? pieces[2] : null, pieces.Length == 4 ? pieces[3] : null);
    }

    public string? Apply(BaseTextFilter filter, string? value)
    {
        (filter.optionalStringValue, filter.optionalStringValue2) = (AsText(First), AsText(Second));
        return filter.FilterInput(value, AsNumber(First), AsNumber(Second), null);
    }

    private static int AsNumber(string? parameter) =>
        int.TryParse(parameter, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>None when it is a number.</summary>
    private static string? AsText(string? parameter) =>
        int.TryParse(parameter, NumberStyles.Integer, CultureInfo.InvariantCulture, out _) ? null : parameter;
}
