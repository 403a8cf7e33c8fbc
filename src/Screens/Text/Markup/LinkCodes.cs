using System.Globalization;
using System.Text.RegularExpressions;
using DODezade.RADadedudevExtensions.TextFilters;
using DODezade.Utilities;

namespace DODezade.BBCodes;

public sealed class BBCodePlayer() : AbstractBBCodeInlineRegex("player_tag", Number)
{
    protected override string GetNewValue(Match match) => $"{{{{PlayerLink|{match.Groups[2].Value}}}}}";
}

public sealed class BBCodeAlliance() : AbstractBBCodeInlineRegex("alliance_tag", Number)
{
    protected override string GetNewValue(Match match) => $"{{{{AllianceLink|{match.Groups[2].Value}}}}}";
}

/// <summary>An address with words for it.</summary>
public sealed class BBCodeLink() : AbstractBBCodeInlineRegex("urlTag", @"\[#=([^\[\]\s]+?)\](.+?)\[/\1\]")
{
    protected override string GetNewValue(Match match) => TextFilterExternalLink.Write(match.Groups[2].Value, match.Groups[3].Value);
}

/// <summary>A bare address, without the stop or bracket that ends its sentence.</summary>
public sealed class BBCodeHTTP() : AbstractBBCodeInlineRegex("urlTag", """https?://[^\s\[\]<>"{}]*[^\s\[\]<>"{}.,;:!?()]""")
{
    protected override string GetNewValue(Match match) => TextFilterExternalLink.Write(match.Value, match.Value);
}

/// <summary>
/// Two numbers, with whatever stands around them; and links to the old page of the map. A number is taken whole: one alone is no
/// place, and nobody can hold up his readers with a long row of digits.
/// </summary>
public sealed partial class BBCodeCoordinates() : AbstractBBCodeInlineRegex("coordinate_tag", @"\[#\][^\d\[−-]*((?:[−-][^\d\[]*)?(?>\d+))[^\d\[−-]*((?:[−-][^\d\[]*)?(?>\d+))[^\d\[−-]*\[/\1\]")
{
    public override TextPart Replace(string text) => base.Replace(OldMapLink().Replace(text, static link => Write(link.Groups[1].Value)));

    protected override string GetNewValue(Match match)
    {
        if (TypedNumber.Read(match.Groups[2].Value) is { } x && TypedNumber.Read(match.Groups[3].Value) is { } y)
            return Write(MapIdUtility.CoordinatesToId((x, y)).ToString(CultureInfo.InvariantCulture));
        LogsHelper.LogError($"Couldn't parse 2 coordinate values from {match.Groups[2].Value} and {match.Groups[3].Value}", nameof(BBCodeCoordinates));
        return match.Value;
    }

    private static string Write(string cell) => $"{{{{NamedCoordinates|{cell}}}}}";

    [GeneratedRegex(@"http:*[^\s\[\]]{1,200}?map\.php\?d=(\d+)(&[a-z0-9=]+)?", RegexOptions.IgnoreCase)]
    private static partial Regex OldMapLink();
}

/// <summary>The number of a report and the key that lets others read it, or a link with both.</summary>
public sealed class BBCodeReport() : AbstractBBCodeInlineRegex("report_tag")
{
    public string Wrap(int reportId, string authKey) =>
        Wrap(string.Create(CultureInfo.InvariantCulture, $"{reportId}{(authKey.StartsWith('|') ? "" : "|")}{authKey}"));

    protected override string GetNewValue(Match match)
    {
        var content = match.Groups[2].Value;
        if (content.StartsWith("http", StringComparison.OrdinalIgnoreCase))
            content = IdIn(content);
        var pieces = content.Split('|');
        if (pieces.Length != 2)
            return "";
        _ = int.TryParse(pieces[0], NumberStyles.Integer, CultureInfo.InvariantCulture, out var id);
        return string.Create(CultureInfo.InvariantCulture, $"{{{{ReportLink|{id}|{pieces[1]}}}}}");
    }

    private static string IdIn(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page))
            return "";
        var id = page.Query.TrimStart('?').Split('&').FirstOrDefault(static pair => pair.StartsWith("id=", StringComparison.Ordinal));
        return id is null ? "" : Uri.UnescapeDataString(id["id=".Length..].Replace('+', ' '));
    }
}
